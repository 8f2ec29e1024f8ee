/*
 * Builds the list beside the map from the snapshots of GameObjectManager. SortMapFlag keeps one
 * snapshot per model and ShowGroup makes a header for each kind, with an entry in the list and a
 * marker on the map for each snapshot. Unfold and Choose answer the clicks on headers and entries.
 * Markers are placed by the size of the picture, so CreateTexture calls SortMapFlag only once that
 * is known, and ClearMapFlag must run before the list is built again.
 */
namespace Kel;

// The kinds of monsters, people and doors on the map: a flag and an entry for each.
public sealed partial class UIMap
{
    /// <summary>
    /// These names are given to the clones, and _OnClick tells a header from an entry by them.
    /// </summary>
    private const string HeaderName = "Item_Type";
    private const string EntryName = "Item_Target";
    private const float EntryPitch = 60;
    private const float FirstEntry = 4;
    private const float SmallFlag = 0.7f;

    private static readonly Color c = new(0.35f, 0.3f, 0.24f, 1);

    private readonly List<SceneObject> typeObjList = [];
    /// <summary>
    /// From an entry to the id of the snapshot to which a click on it runs.
    /// </summary>
    private readonly Dictionary<SceneObject, long> targetList = [];
    private readonly List<SceneObject> mapFlagList = [];

    private SceneObject obj_type => field ??= Find("Panel_target/Sprite_type");
    private SceneObject obj_target => field ??= Find("Panel_target/Sprite_target");
    private TableLayout tab_flag => field ??= Find<TableLayout>("Panel_target/ScrollView_flag/Table");
    private ScrollArea ScrollView_flag => field ??= Find<ScrollArea>("Panel_target/ScrollView_flag");

    /// <summary>What the signs on the map mean, in the room of the folded groups.</summary>
    private SceneObject Legend => field ??= Find("Panel_target/Legend");
    private SceneObject EmptyHint => field ??= Find("Panel_target/Empty");

    /// <summary>
    /// Bosses are listed among the monsters; whatever has no group becomes NONE, which SortMapFlag
    /// drops.
    /// </summary>
    private static MonsterType GroupOf(Snapshot snapshot) => (MonsterType)snapshot.monsterType switch
    {
        MonsterType.MONSTER or MonsterType.BOSS => MonsterType.MONSTER,
        var kind and (MonsterType.NPC or MonsterType.DOOR) => kind,
        _ => MonsterType.NONE,
    };

    /// <summary>
    /// Null for a model without a row. SortMapFlag filters those out, which is why the list code
    /// can read the row unchecked.
    /// </summary>
    private static MonsterTemplate? RowOf(Snapshot snapshot) =>
        MonsterTemplateData.FindTemplate(snapshot.person?.modelId ?? 0);

    private static string NameOf(Snapshot snapshot)
    {
        string name = LanguageTemplateData.GetString(RowOf(snapshot)!.q_showname);
        if (GroupOf(snapshot) == MonsterType.MONSTER)
            name += string.Format(MapText.MonsterLevel.Format(), snapshot.person!.level);
        // Colour marks are removed before the test for the prefix, since one at the front would
        // hide it.
        name = Helper.Instance.RemoveStrColor(name);
        // The length is tested because the cut takes two characters whatever the prefix is, and
        // would throw on a shorter name.
        return name.Length >= 2 && name.StartsWith(MapText.NamePrefix.Format(), StringComparison.Ordinal)
            ? name[2..]
            : name;
    }

    private static void SetUnfolded(SceneObject header, bool unfolded)
    {
        header.Get<Toggle>()!.SetSilently(unfolded);
        header.Get<Sprite>()!.SpriteName = unfolded ? "button_new02" : "Botton_anniu2";
        header.Find("Sprite_check")!.LocalEuler = new Vector3(0, 0, unfolded ? 0 : 180);
        header.Find("Sprite_list").SetActiveScale(unfolded);
    }

    private static void SetChosen(SceneObject entry, bool chosen)
    {
        entry.Find("Sprite_check").SetActiveScale(chosen);
        entry.Part<Label>("Label").Color = chosen ? Color.White : c;
    }

    private void SortMapFlag()
    {
        // The first snapshot of a model stands for all of its kind: ten monsters of one model give
        // one entry and one marker, and a click runs to that first one.
        var groups = GameObjectManager.Instance.Snapshots
            .Where(snapshot => GroupOf(snapshot) != MonsterType.NONE && RowOf(snapshot) is { q_showname: not 0 })
            .DistinctBy(snapshot => snapshot.person!.modelId)
            .GroupBy(GroupOf);
        // Monsters go by rising level; people and doors keep the order of the snapshots.
        foreach (IGrouping<MonsterType, Snapshot> group in groups)
            ShowGroup(group.Key, group.Key == MonsterType.MONSTER ? group.OrderBy(snapshot => snapshot.person!.level) : group);

        EmptyHint.SetActiveScale(typeObjList.Count == 0);
        // Folds all groups, arranges the table and brings up the legend if there is any group.
        Unfold(null);
    }

    private void ShowGroup(MonsterType kind, IEnumerable<Snapshot> members)
    {
        (MapText title, string flag) = kind switch
        {
            MonsterType.MONSTER => (MapText.Monsters, "Panel_flag/Sprite_monster"),
            MonsterType.NPC => (MapText.People, "Panel_flag/Sprite_npc"),
            _ => (MapText.Doors, "Panel_flag/Sprite_transfer"),
        };
        SceneObject header = obj_type.Clone(tab_flag.Object);
        header.Name = HeaderName;
        header.SetActiveScale(true);
        header.Write("Label_type", title.Format());
        typeObjList.Add(header);

        foreach ((int index, Snapshot snapshot) in members.Index())
        {
            // Entries hang below their header's list, so they fold with it and are destroyed with
            // it.
            SceneObject entry = obj_target.Clone(header.Find("Sprite_list"));
            entry.Name = EntryName;
            entry.SetActiveScale(true);
            // Entries run downwards from 4 in steps of 60: 4, -56, -116.
            entry.LocalPosition = new Vector3(0, FirstEntry - (EntryPitch * index), 0);
            entry.Write("Label", NameOf(snapshot));
            entry.Part<Sprite>("Icon").SpriteName = kind == MonsterType.DOOR ? "map_door" : RowOf(snapshot)!.q_HeadIcon;
            SetChosen(entry, false);
            targetList[entry] = snapshot.id;

            SceneObject marker = Mark(Find(flag), "Item_Flag", snapshot);
            marker.LocalScale = new Vector3(kind == MonsterType.MONSTER ? 1 : SmallFlag);
            // A flag's template may lack the label. Unlike the entry, the marker keeps the prefix
            // and shows no level.
            marker.Find("Label")?.Get<Label>()?.Text = LanguageTemplateData.GetString(RowOf(snapshot)!.q_showname);
            mapFlagList.Add(marker);
        }
    }

    /// <summary>At most one group is open: the clicked one, unless it was open already.</summary>
    private void Unfold(SceneObject? clicked)
    {
        // The clicked header's toggle has already switched, so its value tells whether the click
        // opened or closed it; the other headers are folded in any case.
        foreach (SceneObject header in typeObjList)
            SetUnfolded(header, header == clicked && header.Get<Toggle>()!.Value);
        // Folding changes the height of the groups, so the table is arranged after it.
        tab_flag.Arrange();
        ScrollView_flag.ResetToStart();
        Legend.SetActiveScale(typeObjList.Count > 0 && !typeObjList.Exists(static header => header.Get<Toggle>()!.Value));
    }

    private void Choose(SceneObject? clicked)
    {
        if (clicked is null || !targetList.TryGetValue(clicked, out long id)) return;

        foreach (SceneObject entry in targetList.Keys) SetChosen(entry, entry == clicked);
        Tip.ShowName(clicked.Part<Label>("Label").Text);
        // RunTo gives the destination, which ShowWalk marks unless it is default.
        ShowWalk(Player.MainPlayer.RunTo(id, 0));
    }

    private void ClearMapFlag()
    {
        // Markers lie under the map's flags, not under the headers, and need destroying on their
        // own; entries go with their headers.
        foreach (SceneObject piece in mapFlagList.Concat(typeObjList)) piece.Destroy();
        mapFlagList.Clear();
        typeObjList.Clear();
        targetList.Clear();
    }
}
