/*
 * Lets the player pick a camp or change it, with the server deciding what is on offer. Open shows
 * a provisional offer and sends a question; the answer reaches UpdateResFactionChoiceMessage,
 * which either starts the countdown on a proposed camp or redraws the offer around the camp the
 * player has. A click on a camp or on the random button goes through Confirm, and both a confirmed
 * question and the countdown end in Choose, which closes the window and sends the choice.
 */
using com.proto;

namespace Kel;

/// <summary>
/// The choice of a camp. Whoever has none and does not choose is given the server's proposal after half a minute.
/// </summary>
public sealed class UIJoinFaction : Window
{
    /// <summary>
    /// Asking, Chosen and Proposed are the first argument of SendFactionChoiceMessage: a query with
    /// camp 0, a camp the player picked, and the server's proposal taken by button or by countdown.
    /// </summary>
    private const int Asking = 0;
    private const int Chosen = 1;
    private const int Proposed = 2;
    private const int SecondsToChoose = 30;

    /// <summary>
    /// The marker's place for a player of Dusk; for Dawn the same place is mirrored to X = -270.
    /// </summary>
    private static readonly Vector3 DuskMarkerPlace = new(270, 20, 0);

    private Picture Camp1Bg => field ??= Find<Picture>("Box/Camp1/Bg");
    private Picture Camp2Bg => field ??= Find<Picture>("Box/Camp2/Bg");
    private SceneObject Camp1Toggle => field ??= Find("Box/Camp1/JoinCamp1");
    private SceneObject Camp2Toggle => field ??= Find("Box/Camp2/JoinCamp2");
    private SceneObject RandomToggle => field ??= Find("Box/RandomJoin");
    private SceneObject Tip_MyFaction => field ??= Find("Box/Own");
    private Label Title => field ??= Find<Label>("Box/Frame/Title");
    private Label Tiprandom => field ??= Find<Label>("Box/Hint");
    /// <summary>
    /// Kept so that Close can take the question away along with the window.
    /// </summary>
    private MessageQuestion? _question;
    private bool _hasChosen;
    private int randomFaction;

    protected override bool HearsWhileOpen => true;

    public override void Open(params object?[] args)
    {
        base.Open(args);
        _hasChosen = false;

        // Nothing of the last opening may stay: it may have been another character's.
        RandomToggle.SetActive(false);
        Tip_MyFaction.SetActive(false);
        // With own 0 and no list of open camps, every condition in Joining is met, so both camps
        // are on offer until the answer arrives.
        ShowOffer(GuildText.ChooseCamp, GuildText.ChooseCampHint, own: 0, open: []);
        MsgManager.Instance.SendFactionChoiceMessage(Asking, 0);
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        base.Close(showLastWindow, hideBySelf);

        // Whoever is away gets a camp behind the question too, and a change of camp is given once a week.
        if (_question is not null) WindowMessageTips.Instance?.CloseCurMessageTipForTeamInvite(_question);
        // Runs however the window is closed. Only Choose sets _hasChosen beforehand, so leaving by
        // a button reports "No".
        if (AllSDKManager.Instance.Exists())
            AllSDKManager.Instance.SubmitData(
                SubmitType.HideJoinFactonUI, new Dictionary<string, object> { ["PlayerJoinedFaction"] = _hasChosen ? "Yes" : "No" });
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "JoinCamp1": joincamp1(); break;
            case "JoinCamp2": joincamp2(); break;
            case "RandomJoin": joinrandomcamp(); break;
            case "Btn_Close": Close(); break;
            case "Btn_return":
                Close();
                WindowMain.Instance?.SetSubPanelActive(true, [MainSubPanel.UIFountionBtnList]);
                break;
        }
    }

    public void joincamp1() => AskToJoin(FactionManager.Dawn);

    public void joincamp2() => AskToJoin(FactionManager.Dusk);

    public void joinrandomcamp() => Confirm(GuildText.AskRandomCamp.Format(), Proposed, randomFaction);

    [Hears(nameof(DelegateManager.UpdateResFactionChoiceMessage))]
    private void UpdateResFactionChoiceMessage(ResFactionChoiceMessage answer)
    {
        // An answer made by the system carries a proposal, so the player counts as not having
        // joined yet.
        FactionManager.Instance.bJoinedFaction = !answer.bySystem;
        RandomToggle.SetActive(answer.bySystem);
        if (answer.bySystem)
        {
            Highlight(FactionManager.Dawn);
            // Used by the random button and by the countdown, whose lambda reads the field when it
            // fires, not now.
            randomFaction = answer.faction;

            // The first second is gone at once.
            AnswerIn(SecondsToChoose + 1, () => Choose(Proposed, randomFaction));
            return;
        }

        int own = Player.MainPlayer.FactionID;
        ShowOffer(GuildText.ChangeCamp, GuildText.ChangeCampHint, own, answer.factions);
        if (own is not (FactionManager.Dawn or FactionManager.Dusk)) return;

        // Lights the camp the player could change to, not the present one, which the marker shows.
        Highlight(own == FactionManager.Dawn ? FactionManager.Dusk : FactionManager.Dawn);
        Tip_MyFaction.LocalPosition = own == FactionManager.Dusk
            ? DuskMarkerPlace
            : DuskMarkerPlace with { X = -DuskMarkerPlace.X };
        Tip_MyFaction.SetActive(true);
    }

    /// <param name="open">The camps that the player may be in this week; empty for any.</param>
    private void ShowOffer(GuildText title, GuildText hint, int own, List<int> open)
    {
        Title.Text = title.Format();
        Tiprandom.Text = hint.Format();
        Camp1Toggle.Offer(() => Joining(FactionManager.Dawn));
        Camp2Toggle.Offer(() => Joining(FactionManager.Dusk));

        // With own Dawn and open holding just Dusk, Dawn fails the first condition, while Dusk
        // meets the first two and depends on DungeonManager.Outside. Whoever has no camp is spared
        // that last condition.
        Readiness Joining(int camp) => Readiness.When(own != camp, GuildText.OwnCamp)
            .Then(Readiness.When(open.Count == 0 || open.Contains(camp), GuildText.CampChangedThisWeek))
            .Then(own == 0 ? Readiness.Ready : DungeonManager.Outside);
    }

    private void Highlight(int camp) =>
        (Camp1Bg.Color, Camp2Bg.Color) = camp == FactionManager.Dawn ? (Color.White, Color.Grey) : (Color.Grey, Color.White);

    private void AskToJoin(int camp)
    {
        Highlight(camp);
        Confirm(GuildText.AskJoinCamp.Format(FactionManager.GetFactionName(camp)), Chosen, camp);
    }

    /// <summary>
    /// The camp is fixed when the question is asked; Choose runs only on a yes.
    /// </summary>
    private void Confirm(string question, int type, int camp) =>
        _question = WindowMessageTips.Confirm(question, () => Choose(type, camp));

    private void Choose(int type, int camp)
    {
        // Before closing, which reports it.
        _hasChosen = true;
        Close();
        MsgManager.Instance.SendFactionChoiceMessage(type, camp);
    }
}
