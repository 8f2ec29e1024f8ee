/*
 * Lists the guild's applicants and holds three pop-ups: one for the condition of joining, one to
 * invite and one to recruit. Clicks only send requests through MsgManager; the replies return
 * through the methods marked Hears, which draw from ClansmanManager. The right to audit is read
 * from the player's own member record each time, both when buttons are drawn and when they are
 * clicked, since it can change while the page is open.
 */
using com.proto;

namespace Kel;

/// <summary>The page of those who have applied, and of the ways to win more.</summary>
public sealed class UIClansmanAudit : UIController
{
    /// <summary>
    /// A result after which the list is asked for again, just as after Done.
    /// </summary>
    private const int TurnedDown = 2;
    private const int NoCondition = -1;

    private static readonly string[] Openers = ["Btn_GoSetAutoAgree", "Btn_GoInvitePlayer", "Btn_GoPublishHiring"];

    /// <summary>
    /// These are looked up at first use and then kept, so the names must match the window's tree.
    /// </summary>
    private SceneObject PopSetAutoAgree => field ??= Find("PopAuto");
    private SceneObject PopInvitePlayer => field ??= Find("PopInvite");
    private SceneObject PopPublishHiring => field ??= Find("PopHiring");
    private RecyclingList AuditListGrid => field ??= Find<RecyclingList>("Body/Scroll/List");
    private TextInput LevelField => field ??= Find<TextInput>("PopAuto/Box/Level");
    private TextInput FightingField => field ??= Find<TextInput>("PopAuto/Box/Power");
    private TextInput PlayerNameField => field ??= Find<TextInput>("PopInvite/Box/Name");
    private TextInput HiringInfoField => field ??= Find<TextInput>("PopHiring/Box/Text");

    private static ClansmanManager Clan => ClansmanManager.Instance;

    /// <summary>
    /// False as well while no member record has come.
    /// </summary>
    private static bool MayAudit => Clan.MyInfo is { check: true };

    protected override bool HearsWhileOpen => true;

    public override bool Init()
    {
        Find("PopInvite/Box/Btn_InvitePlayer").AwaitText(PlayerNameField, GuildText.TypeAPlayer);
        Find("PopHiring/Box/Btn_PublishHiring").AwaitText(HiringInfoField, GuildText.TypeAText);
        PlayerNameField.SubmitBy(Find("PopInvite/Box/Btn_InvitePlayer"));
        return base.Init();
    }

    public override void Show(params object?[] args)
    {
        base.Show(args);
        ShowRights();
        // The rows are drawn only when the reply arrives, in OnApplyListMessage. Until then the
        // list shows what it had.
        Ask(UnionBase.UNIONAPPLYLIST);
    }

    public override void Hide(bool showLastWindow = true, bool hideBySelf = true)
    {
        base.Hide(showLastWindow, hideBySelf);
        // Otherwise a form left open would still be there when the page is next shown.
        ClosePopUps();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        // Closing comes before the check of rights, so a player who loses the post while a form is
        // open can still get rid of it.
        if (name is "Btn_CloseSetAutoAgree" or "Btn_CloseInvitePlayer" or "Btn_ClosePublishHiring") ClosePopUps();
        if (!MayAudit) return;

        switch (name)
        {
            // Opens nothing yet. The form appears in OnAutoJoinConditionMessage, once the server
            // has told the present condition.
            case "Btn_GoSetAutoAgree": Ask(UnionBase.GETFILTERCONDITION); break;
            case "Btn_CleanAuto": SendCondition(clears: true, "", ""); break;
            case "Btn_SetAutoAgree": SendCondition(clears: false, LevelField.Value, FightingField.Value); break;
            case "Btn_GoInvitePlayer": OpenForm(PopInvitePlayer, PlayerNameField, ""); break;
            case "Btn_InvitePlayer": SendForm(UnionBase.INVITE, PlayerNameField, GuildText.TypeAPlayer); break;
            case "Btn_GoPublishHiring":
                OpenForm(PopPublishHiring, HiringInfoField, GuildText.Recruiting.Format(Clan.MyUnionInfo?.unionName));
                break;
            case "Btn_PublishHiring": SendForm(UnionBase.SUCKSINFO, HiringInfoField, GuildText.TypeAText); break;
            // The row's ID is the applicant's playerId, set by BeginRow. A click that belongs to
            // no row does nothing.
            case "Btn_reject" or "Btn_agree" when obj.Row() is { } row:
                MsgManager.Instance.ReqAuditJoinUnionMessage(isAgree: name == "Btn_agree", row.ID);
                break;
        }
    }

    private static void Ask(UnionBase operation, string first = "", string second = "") =>
        MsgManager.Instance.ReqUnionBaseMessage(operation, first, second);

    private static void OpenForm(SceneObject popUp, TextInput field, string text)
    {
        field.Value = text;
        popUp.SetActive(true);
    }

    /// <summary>
    /// Rows are used again for other applicants, so everything that depends on the person or on the
    /// rights is written anew each time.
    /// </summary>
    private static void FillRow(SceneObject row, int index, ApplyInfo applicant)
    {
        GuildWidgets.BeginRow(row, "AuditItem", index, applicant.playerId);
        GuildWidgets.ShowPerson(
            row, applicant.playerName, applicant.playerSex, applicant.playerVipLevel, applicant.playerLevel,
            applicant.playerJob, applicant.playerFight,
            applicant.playerPosition);
        row.Find("Btn_reject")!.Allow(static () => MayAudit);
        row.Find("Btn_agree")!.Allow(static () => MayAudit);
    }

    [Hears(nameof(DelegateManager.OnAuditJoinUnionMessage))]
    private static void OnAuditJoinUnionMessage(int result)
    {
        // The reply doesn't say who was dealt with, so the whole list is fetched again. Other
        // results leave it as it is.
        if (result is UIClansmanMain.Done or TurnedDown) Ask(UnionBase.UNIONAPPLYLIST);
    }

    /// <summary>
    /// Only the test for blanks trims: "   " is refused and the form stays open, while " Ann" is
    /// sent with its space.
    /// </summary>
    private void SendForm(UnionBase operation, TextInput field, GuildText whenBlank)
    {
        if (field.Value.Trim() == "")
        {
            whenBlank.Toast();
            return;
        }

        Ask(operation, field.Value);
        ClosePopUps();
    }

    private void SendCondition(bool clears, string level, string power)
    {
        // Set before the request goes out, so that it already fits when the reply comes.
        Clan.isCleanAutoCondition = clears;
        Ask(UnionBase.FILTERCONDITION, level, power);
        ClosePopUps();
    }

    private void ClosePopUps()
    {
        foreach (SceneObject popUp in (SceneObject[])[PopSetAutoAgree, PopInvitePlayer, PopPublishHiring])
            popUp.SetActive(false);
    }

    /// <summary>
    /// Runs when the page is shown and again when the player's guild record comes, as a new post
    /// may give or take the right. The list is refreshed because its rows have buttons that depend
    /// on it too.
    /// </summary>
    [Hears(nameof(DelegateManager.OnMyUnionMessage))]
    private void ShowRights()
    {
        foreach (string button in Openers) Find($"Body/{button}").Allow(static () => MayAudit);
        AuditListGrid.Refresh();
    }

    [Hears(nameof(DelegateManager.OnApplyListMessage))]
    private void OnApplyListMessage()
    {
        // The local variable keeps count and rows on the same list, even if a later reply replaces
        // AuditList while this one is still being drawn.
        List<ApplyInfo> applicants = Clan.AuditList;
        Find("Body/Empty").SetActive(applicants.Count == 0);
        AuditListGrid.Show(applicants.Count, (row, index) => FillRow(row, index, applicants[index]));
    }

    [Hears(nameof(DelegateManager.OnAutoJoinConditionMessage))]
    private void OnAutoJoinConditionMessage(int level, int fight)
    {
        // The power is filled in first because OpenForm writes the level and then shows the form.
        // A level of 80 with a power of -1 gives "80" and an empty field.
        FightingField.Value = fight == NoCondition ? "" : $"{fight}";
        OpenForm(PopSetAutoAgree, LevelField, level == NoCondition ? "" : $"{level}");
    }
}
