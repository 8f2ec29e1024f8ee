/*
 * Edits a draft of the team's target and level range and sends it only on Button_over. Open copies
 * the values from the team into the fields here; choosing a target or leaving a text field changes
 * only that draft, and SetLevel writes it back to the inputs. Closing in any other way sends
 * nothing, and the next Open copies the team's values afresh.
 */
using System.Globalization;

namespace Kel;

/// <summary>
/// The leader's dialog for the team's target and the levels that may join. Nothing is sent before it is confirmed.
/// </summary>
public sealed class UITeamCreate : Window
{
    private TeamTargetTree Tree => field ??= Find<TeamTargetTree>("Box/Tree");
    private TextInput inp_min => field ??= Find<TextInput>("Box/Min");
    private TextInput inp_max => field ??= Find<TextInput>("Box/Max");
    private int curType;
    private int curTarget;
    private int minLv = 1;
    private int maxLv = 1;

    public override bool Init()
    {
        inp_min.FocusLost = ClickMinLabel;
        inp_max.FocusLost = ClickMaxLabel;
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        // Without a team there is nothing to edit, so the window does not open at all.
        if (TeamManagerNew.Instance.uti is not { } team) return;

        base.Open(args);
        curType = team.type;
        curTarget = team.target;
        minLv = team.minLv;
        maxLv = team.maxLv;
        Tree.Show(curTarget);
        SetLevel();
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        curType = curTarget = 0;
        base.Close(showLastWindow, hideBySelf);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        TeamManagerNew teams = TeamManagerNew.Instance;
        if (teams.uti is not { } team) return;

        switch (name)
        {
            case "Button_close": Close(); break;
            case "Button_over":
                // The flag is set before the request goes out; size and invite setting are sent
                // unchanged.
                teams.changeTarget = true;
                teams.OnReqCreateOrganization(team.teamState, curType, curTarget, minLv, maxLv, team.isInvite);
                Close();
                break;
            case "Item_Type" when obj is not null: Tree.Toggle(obj); break;
            case "Item_Target" when TeamTargetTree.TargetOf(obj) is { } target && !TeamTargetTree.Refuses(target, team):
                curType = target.q_type;
                curTarget = target.q_function_id;
                // A new target brings its own lowest level, while the chosen maximum is kept.
                minLv = target.q_lv;
                Tree.Tick(curTarget);
                SetLevel();
                break;
        }
    }

    /// <summary>The dialog lies within the team centre.</summary>
    protected override void SortLayer()
    {
    }

    /// <summary>Null unless the field holds a level within the bounds.</summary>
    private static int? Typed(TextInput field, int least, int most) =>
        int.TryParse(field.Value, NumberStyles.None, CultureInfo.InvariantCulture, out int level)
            && level > 0
            && level >= least
            && level <= most ? level : null;

    private void ClickMinLabel()
    {
        // Text that is no valid level keeps the old value, and SetLevel then overwrites it in the
        // field. With a maximum of 60, typing 70 brings the previous minimum back.
        minLv = Typed(inp_min, minLv, maxLv) ?? minLv;
        SetLevel();
    }

    private void ClickMaxLabel()
    {
        // No more than MaxLevel can be typed; a higher maximum taken from the team survives until
        // a valid level replaces it.
        maxLv = Typed(inp_max, minLv, MapObject.MaxLevel) ?? maxLv;
        SetLevel();
    }

    private void SetLevel()
    {
        inp_min.Value = $"{minLv}";
        inp_max.Value = $"{maxLv}";
        // Above MaxLevel the plain number is joined by its peak form; at or below it the label is
        // emptied.
        Find<Label>("Box/Peak").Text = maxLv > MapObject.MaxLevel
            ? Helper.SetLevelorPeakLevel(maxLv, suffix: false)
            : "";
    }
}
