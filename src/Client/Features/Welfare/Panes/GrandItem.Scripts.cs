namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class GrandRewards
{
    public void ReSetBtn() => Find<RewardButton>("Claim").Show(RewardState.Due);

    public void RefreshBtn() => Find<RewardButton>("Claim").Show(RewardState.Taken);

    public void CantGetBtn() => Find<RewardButton>("Claim").Show(RewardState.Ahead);
}
