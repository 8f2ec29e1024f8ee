namespace Kel;

/// <summary>Asks for the ranking race, whose window opens with the answer, and counts it.</summary>
public sealed class OpensRankingRace : FeatureButton
{
    public OpensRankingRace() => Window = UI_ID_ENUM.UI_ChongBang;

    public override void Open()
    {
        MsgManager.Instance.ReqShowChongBangListMessage();
        Count(SubmitType.ChongBangBtn);
    }
}
