namespace Kel;

/// <summary>
/// The targets that a team can have, under their types, of which one at a time is unfolded. Its owner
/// hands it the clicks.
/// </summary>
public sealed class TeamTargetTree : Component
{
    /// <summary>The type of the row that stands for all targets.</summary>
    public const int AllTypes = 0;

    private const float RowPitch = 50;

    private readonly Dictionary<int, SceneObject> typeDic = [];
    private readonly Dictionary<int, SceneObject> targetDic = [];
    private int? _unfolded;

    private TableLayout tab_target => field ??= Find<TableLayout>("Scroll/Table");

    /// <summary>The type that a clicked type row stands for.</summary>
    public static int TypeOf(SceneObject row) => row.Get<UICommonItem>()!.Type;

    public static TeamTemplate? TargetOf(SceneObject? row) =>
        TeamTemplateData.FindTemplate((int)(row?.Get<UICommonItem>()?.ID ?? 0));

    /// <summary>Tells the player why the own team can't have that target, if it can't.</summary>
    public static bool Refuses(TeamTemplate target, UserTeamInfo team)
    {
        TeamText? refusal = Player.MainPlayer.Level < target.q_lv ? TeamText.TargetTooHigh
            : target.q_scale != 0 && target.q_scale != team.teamState ? TeamText.TargetNeedsOtherSize
            : null;
        refusal?.Toast();
        return refusal is not null;
    }

    /// <summary>
    /// Shows the targets for the player's level as it is now, all folded, with a tick on the chosen one.
    /// </summary>
    /// <param name="isFilter">The tree begins with the row for all, and leaves out what is too high;
    /// otherwise it says what that needs.</param>
    public void Show(int chosenTarget, bool isFilter = false)
    {
        int level = Player.MainPlayer.Level;
        if (isFilter) TypeRow(AllTypes, (int)TeamText.AllTargets).Find("Arrow")!.SetActive(false);
        foreach (IGrouping<int, TeamTemplate> type in TeamTemplateData.Rows.GroupBy(target => target.q_type))
        {
            SceneObject heading = TypeRow(type.Key, TeamTemplateData.GetTypeLanguage(type.Key));
            int listed = 0;
            foreach (TeamTemplate target in type)
            {
                SceneObject row = TargetRow(target, heading.Find("List")!);
                row.SetActive(!isFilter || level >= target.q_lv);
                row.Write("Level", level < target.q_lv ? TeamText.NeedsLevel.With(target.q_lv) : "");
                if (row.ActiveSelf) row.LocalPosition = new Vector3(0, -RowPitch * listed++, 0);
            }

            heading.SetActive(listed > 0);
        }

        Tick(chosenTarget);
        Unfold(null);
    }

    public void Tick(int chosenTarget)
    {
        foreach (SceneObject row in targetDic.Values)
            row.Find("Check")!.SetActive(TargetOf(row)?.q_function_id == chosenTarget);
    }

    /// <summary>A click on a type's row.</summary>
    public void Toggle(SceneObject typeRow) => Unfold(TypeOf(typeRow) == _unfolded ? null : TypeOf(typeRow));

    public void Unfold(int? type)
    {
        _unfolded = type;
        foreach ((int own, SceneObject row) in typeDic)
        {
            row.Find("List")!.SetActive(own == type);
            row.Find("Arrow")!.LocalEuler = new Vector3(0, 0, own == type ? 180 : 0);
        }

        tab_target.Arrange();
        Find<ScrollArea>("Scroll").ResetToStart();
    }

    private SceneObject TypeRow(int type, int name)
    {
        if (typeDic.TryGetValue(type, out SceneObject? known)) return known;

        SceneObject row = typeDic[type] = NewRow("Item_Type", tab_target.Object, name);
        row.GetOrAdd<UICommonItem>().SetType(type);
        return row;
    }

    private SceneObject TargetRow(TeamTemplate target, SceneObject list)
    {
        if (targetDic.TryGetValue(target.q_id, out SceneObject? known)) return known;

        SceneObject row = targetDic[target.q_id] = NewRow("Item_Target", list, target.q_Languagepack);
        row.GetOrAdd<UICommonItem>().SetID(target.q_id);
        return row;
    }

    private SceneObject NewRow(string template, SceneObject parent, int name)
    {
        SceneObject row = Find($"Templates/{template}").Clone(parent);
        row.Write("Label", LanguageTemplateData.GetString(name));
        return row;
    }
}
