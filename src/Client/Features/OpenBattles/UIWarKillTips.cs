namespace Kel;

/// <summary>A word on a kill, with a head. Whoever shows one fills it, and ends it.</summary>
public sealed class UIWarKillTips : Window
{
    public Label TipLabel = null!; // bound in Init
    public Sprite HeadIcon = null!;

    public override bool Init()
    {
        TipLabel = Find<Label>("DescLabel");
        HeadIcon = Find<Sprite>("HeadIcon");
        return base.Init();
    }

    public void End() => Object.Destroy();
}
