namespace Kel;

/// <summary>Opens the bosses at the one that suits the player best.</summary>
public sealed class OpensBosses : FeatureButton
{
    private const int BossPage = 2;

    public OpensBosses() => Window = UI_ID_ENUM.UI_ActivityNew;

    public override void Open()
    {
        int boss = BossVisits.Nearest(Player.MainPlayer.Level)?.q_id ?? 0;
        UIManager.Instance.OpenWindow(Window, BossPage, 0, boss);
    }
}
