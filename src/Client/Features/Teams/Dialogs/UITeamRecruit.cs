/*
 * Composes a recruiting text, suggested from the team's type, target and level range, and posts it
 * to a chat channel with the team's id as the link. OnChatMessage makes the checks in turn, and
 * the first that fails shows its tip and keeps the text. The time of the last post lives in
 * TeamManagerNew, so closing this window doesn't shorten the pause.
 */
using com.proto;

namespace Kel;

/// <summary>Writes a line with a link into the team.</summary>
[Undrawn("Button_two")]
public sealed class UITeamRecruit : UIController
{
    private const int RecruitToken = 1214001;
    private const int WaysToGet = 2;
    private const int TeamLink = 1;
    /// <summary>
    /// Counted on the server's clock: after a post at 50,000 the next is refused up to 59,999 and
    /// accepted from 60,000.
    /// </summary>
    private const int Pause = 10_000;

    private TextInput lab_inp => field ??= Find<TextInput>("Box/Input");
    private Label lab_item => field ??= Find<Label>("Box/Token/Count");

    private static TeamManagerNew Teams => TeamManagerNew.Instance;

    public override bool Init()
    {
        Find("Box/Button_one").AwaitText(
            lab_inp, TeamText.NoRecruitText, static () => Readiness.From(Teams.lastTimeRecruit + Pause));
        return base.Init();
    }

    public void ShowPanel()
    {
        SetActive(true);
        lab_item.Text = $"x{Player.MainPlayer.GetGoodsNum(RecruitToken)}";
        // Without a team or a target there is nothing to suggest, and the input keeps what it
        // holds.
        if (Teams.uti is not { target: not 0 } team) return;

        string type = LanguageTemplateData.GetString(TeamTemplateData.GetTypeLanguage(team.type));
        lab_inp.Value =
            $"{type}-{TeamManagerNew.TargetName(team.target)}({Helper.SetLevelorPeakLevel(team.minLv)}-{Helper.SetLevelorPeakLevel(team.maxLv)})";
    }

    public void ClearPanel()
    {
        lab_inp.Value = "";
        SetActive(false);
    }

    public void OnChatMessage(Protos_ChatType channel)
    {
        string text = lab_inp.Value.Trim();
        if (channel == Protos_ChatType.PARTY && Player.MainPlayer.UnionHeadName == "") ChatText.NoGuild.Toast();
        else if (text == "" || text == TeamText.RecruitPrompt.Format()) TeamText.NoRecruitText.Toast();
        else if (GameApp.ServerTime < Teams.lastTimeRecruit + Pause) TeamText.TooFast.Toast();
        else if (Teams.uti is { } team)
        {
            // Runs before sending because it writes its result back into text, and that is what
            // gets posted.
            WordsTemplateData.CheckWords(text, out text);
            Teams.lastTimeRecruit = GameApp.ServerTime;
            ChatManagerNew.Instance.OnChatReqChatMessage(channel, "", null, TeamLink, team.teamID, text);
            TeamText.RecruitPosted.Toast();
            ClearPanel();
        }
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "Button_close": ClearPanel(); break;
            // Applies only when no token is left, and then nothing is posted. With one or more,
            // the same button falls to the case below and posts.
            case "Button_three" when Player.MainPlayer.GetGoodsNum(RecruitToken) <= 0:
                UIManager.Instance.OpenWindow(UI_ID_ENUM.UICommonGoto, null, RecruitToken, WaysToGet);
                break;
            case "Button_one" or "Button_two" or "Button_three": OnChatMessage(Protos_ChatType.RECRUIT); break;
        }
    }
}
