namespace Kel;

/// <summary>The lower edge with the experience bar.</summary>
public sealed class UIBottom : UIController
{
    private Slider _experience = null!;
    private (int Level, long Exp) _shown;

    public override bool Init()
    {
        _experience = Find<Slider>("Experience");
        return base.Init();
    }

    public override void Update()
    {
        Player player = Player.MainPlayer;
        if (_shown == (player.Level, player.Exp)) return;

        _shown = (player.Level, player.Exp);
        _experience.Value = player.GetExpSilder();
    }
}
