namespace Kel;

/// <summary>
/// A page of the mount window. While it is shown, every word of the server's about mounts fills it anew.
/// </summary>
public abstract class MountPage : UIController
{
    protected const int Stars = 10;
    private const int StarEffect = 2086, ProgressEffect = 3002;
    private const float EffectSeconds = 2;

    protected static MountManger Mounts => MountManger.Instance;

    protected static Player Me => Player.MainPlayer;

    // Only the pages where stars are raised have it.
    private SceneObject StarInfo => field ??= Object.Find("StarInfo")!;

    protected override bool HearsWhileOpen => true;

    public override void Show(params object?[] args)
    {
        base.Show(args);
        SetData();
    }

    // The window shows its page anew when it comes back.
    public override void OnDisable() => StopHearing();

    [Hears(nameof(DelegateManager.OnMountInfoMessage))]
    public abstract void SetData();

    /// <summary>The bag has changed, by a quick buy for one: draws again what depends on it.</summary>
    [Hears(nameof(DelegateManager.UpdateGoodsNum))]
    protected abstract void ShowStock();

    protected static string Named(string attribute) => $"[5A4E3EFF]{attribute}[-]";

    protected static string Valued(string value) => $"[863E08FF]{value}[-]";

    protected static string Gained(string increase) => $"[009944FF]{increase}[-]";

    protected static int Pace(bool automatic) => automatic ? 2 : 1;

    protected void ShowStars(string caption, int star, int progress, int needed)
    {
        StarInfo.Write("StarNum", caption);
        for (int i = 1; i <= Stars; i++) StarSprite(i).SpriteName = i <= star ? "xingxing" : "xingxingdi";
        StarInfo.Write("StarBar/Lb_barValue", $"{progress}/{needed}");
        StarInfo.Part<Slider>("StarBar").Value = (float)progress / needed;
    }

    protected void CelebrateStar(int star)
    {
        Sprite lit = StarSprite(Math.Min(star, Stars));
        UIManager.Instance.PlayUIEffect(StarEffect, lit.Object, lit, lastTime: EffectSeconds);
    }

    protected void CelebrateProgress()
    {
        Label value = StarInfo.Part<Label>("StarBar/Lb_barValue");
        UIManager.Instance.PlayUIEffect(ProgressEffect, value.Object, value, lastTime: EffectSeconds);
    }

    private Sprite StarSprite(int number) => StarInfo.Part<Sprite>($"StarNum/Grid/Star_{number}");
}
