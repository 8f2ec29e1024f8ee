/*
 * Covers the screen while SceneManager changes scenes. Init asks for the recommended picture and
 * two of the others, and LoadBackground files each in bgTextureDic when it arrives. Open picks one
 * of those present, resets the bar and hides the rest of the UI, which Close brings back. In
 * between, SetProgress and the creep in Update both move the bar through ShowProgress, which keeps
 * curProgress and the slider equal.
 */
namespace Kel;

/// <summary>Covers a change of scene with a picture, a tip and a bar.</summary>
public sealed class WindowLoading : WindowSingleton<WindowLoading>
{
    private const string BackgroundPrefix = "loading_bg";
    private const string RecommendedBackground = BackgroundPrefix + "0";
    private const int OtherBackgrounds = 7;
    private const float UsualRecommendRate = 0.5f;
    private const float CreepPerFrame = 0.001f;
    private const float maxProgress = 1;

    private readonly Dictionary<string, Texture> bgTextureDic = [];
    private Label Tips => field ??= Find<Label>("bottom/Label_Tips");
    private Slider slideBar => field ??= Find<Slider>("bottom/Slider_Plan");
    private Picture bgTexture => field ??= Find<Picture>("center/TextureBg");
    private float curProgress;

    public override bool Init()
    {
        // The second pick is the first plus 1 to 6, modulo 7, so the two differ: 5 and a step of 4
        // give 2, which loads loading_bg6 and loading_bg3.
        int first = Chance.Range(0, OtherBackgrounds);
        int second = (first + Chance.Range(1, OtherBackgrounds)) % OtherBackgrounds;
        LoadBackground(RecommendedBackground);
        LoadBackground($"{BackgroundPrefix}{first + 1}");
        LoadBackground($"{BackgroundPrefix}{second + 1}");
        return base.Init();
    }

    /// <summary>
    /// The loading screen stays off the list of open windows, so that it is never the one that another's
    /// closing brings back.
    /// </summary>
    public override void Open(params object?[] args)
    {
        UIManager.Instance.OnWindowOpen(this, addToActive: false);
        ShowBg();
        Tips.Text = LoadingTipsTemplateData.GetLoadingTips();
        ShadowManager.ClearAllShadowProjector();
        // Goes round SetProgress, which would keep the higher value of the last load.
        ShowProgress(0);
        SetActive(true);
        UIManager.Instance.HideAllUI(true);
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        SetActive(false);
        UIManager.Instance.HideAllUI(false);
    }

    /// <summary>The bar never goes back while the screen is open.</summary>
    public void SetProgress(float progress) => ShowProgress(Math.Max(curProgress, progress));

    /// <summary>
    /// Adds a thousandth per frame so that the bar moves between reports; ShowProgress stops it at
    /// 1.
    /// </summary>
    public override void Update() => ShowProgress(curProgress + CreepPerFrame);

    private void ShowProgress(float progress) => slideBar.Value = curProgress = Math.Min(progress, maxProgress);

    private void LoadBackground(string name) => AssetLoader.LoadAsset<Texture>(name, texture =>
    {
        if (texture is not null) bgTextureDic[name] = texture;
    });

    private void ShowBg()
    {
        float rate = GlobalConfigTemplateData.GetNumber("LoadingRecommendRate", UsualRecommendRate);
        // If none of the other pictures has arrived, the list is empty and the previous picture
        // stays.
        string[] names = Chance.Value > rate
            ? [.. bgTextureDic.Keys.Where(name => name != RecommendedBackground)]
            : [RecommendedBackground];
        if (names.Length > 0 && bgTextureDic.TryGetValue(names[Chance.Range(0, names.Length)], out Texture? picture))
        {
            bgTexture.Image = picture;
        }
    }
}
