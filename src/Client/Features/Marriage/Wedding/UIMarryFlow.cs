/*
 * The proposal and booking steps switch pages within the marriage window, while the engagement and
 * couple steps rebuild their pop-up from the partner's friend entry. The wedding step has to ask
 * the server first, and OnResMarryMeTimesMessage turns the answer into a period to show. GiveWayTo
 * closes the marriage window before it opens a pop-up.
 */
using com.proto;

namespace Kel;

/// <summary>The steps from proposal to wedding. Each leads to its page, or shows its pop-up again.</summary>
public sealed class UIMarryFlow : MarriagePage
{
    private const int NotBooked = -1;

    protected override bool HearsWhileOpen => true;

    public override void Show(params object?[] args)
    {
        base.Show(args);
        foreach (string path in (string[])["Steps/Step2/Btn_Marriage", "Steps/Step4/Btn_Wedding", "Steps/Step5/Btn_FoodOfLove"])
        {
            // These steps end in GiveWayTo, which needs the partner's friend entry. The condition
            // is passed as a function, so it reads the partner when it is called, not when the
            // page is shown.
            Find(path).Offer(static () => Readiness.When(MarriageWidgets.Partner is not null, MarriageUiText.NoPartner));
        }
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "Btn_Proposal": TuiMarriageMain.SwitchUI(MarriageUiType.PROPOSAL); break;
            case "Btn_OrderWedding": TuiMarriageMain.SwitchUI(MarriageUiType.ORDERWEDDING); break;
            case "Btn_Wedding": new ReqMarryMeTimesMessage().SendAndWait(); break;
            case "Btn_Marriage": GiveWayTo(MarriagePopUpUiType.SUCCESSFULPROPOSAL, ""); break;
            case "Btn_FoodOfLove": GiveWayTo(MarriagePopUpUiType.MARRIED, ""); break;
        }
    }

    [MessageHandler]
    public void OnResMarryMeTimesMessage(ResMarryMeTimesMessage message)
    {
        // Ends the wait begun by SendAndWait, whichever branch follows.
        WindowWaitServer.HideWaitUI();
        // The index counts from 0 through the comma-separated periods: of three, 1 picks the
        // second. An index outside the list gives null, and the window just closes.
        if (message.marryIndex == NotBooked) MarriageUiText.NothingBooked.Toast();
        else if (MarriageWidgets.Customs?.q_time.Split(',').ElementAtOrDefault(message.marryIndex) is { } period)
        {
            GiveWayTo(MarriagePopUpUiType.WEDDINGINFO, period);
        }
        else TuiMarriageMain.Close();
    }

    private void GiveWayTo(MarriagePopUpUiType popUp, string weddingTime)
    {
        TuiMarriageMain.Close();
        if (MarriageWidgets.Partner is not { } partner) return;

        // The type stays 0, by which the pop-up knows that the player opened it and doesn't treat
        // it as a request.
        var snap = new PlayerSnap { name = partner.name, job = partner.job, sex = partner.sex };
        UIManager.Instance.OpenMarriagePopUpUI(popUp, new ResTiQinInfosMessage { playerSnaps = snap }, weddingTime);
    }
}
