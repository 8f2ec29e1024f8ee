/*
 * Shows the progress of the resource check and turns the player's clicks into its next step.
 * Opening the window calls Restart, which runs the CheckData routine; that routine reports through
 * ShowProgress and ends in a question when it can't go on. The buttons restart the check, quit the
 * game or set StartDown, the flag by which a click reaches the running routine.
 */
namespace Kel;

/// <summary>The first window: it shows how far the resource check has come, and asks its questions.</summary>
public sealed partial class WindowCheckData : Window
{
    private const float UsualRecommendRate = 0.5f;
    private const int LastBackground = 7;

    private SceneObject ScheduleObj => field ??= Find("schedule");
    private Label tipsLabel => field ??= Find<Label>("schedule/Label");
    private Slider tipsSlider => field ??= Find<Slider>("schedule/Slider");
    private SceneObject NetTips => field ??= Find("NetTips");
    private SceneObject checkUpdateObj => field ??= Find("checkUpdate");
    private SceneObject maskSureDownloadObj => field ??= Find("makeSureDownload");
    private Label labelMakeSureDownLabel => field ??= Find<Label>("makeSureDownload/label");
    private SceneObject checkAgainObj => field ??= Find("checkAgain");
    private Label CheckAgainLabel => field ??= Find<Label>("checkAgain/label");
    private SceneObject downProgramObj => field ??= Find("downProgram");

    private Routine? _check;
    /// <summary>
    /// UpdateAssets polls this each frame and downloads once it is true; on a mobile network only
    /// the player's consent sets it.
    /// </summary>
    private bool StartDown;

    /// <summary>A size in bytes as "1.5M" or "512KB".</summary>
    public static string GetFormat(float bytes)
    {
        const float Kilo = 1024;
        float megabytes = bytes / Kilo / Kilo;
        // 1572864 bytes give "1.5M". Exactly 1048576 are not above 1 and give "1024KB"; the KB
        // figure is not rounded.
        return megabytes > 1 ? $"{megabytes:##.##}M" : $"{bytes / Kilo}KB";
    }

    public override bool Init()
    {
        ScheduleObj.SetActiveScale(false);
        Find<Picture>("bg").PictureName = ChooseBackground();
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        Restart();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "btn_ok_down":
                maskSureDownloadObj.SetActive(false);
                StartDown = true;
                break;
            case "btn_canel_down":
                maskSureDownloadObj.SetActive(false);
                StartDown = false;
                GameApp.QuitGame();
                break;
            case "btn_ok_again" or "Btn_Ok":
                Restart();
                break;
            case "btn_ok_program":
                Device.OpenAddress(GameApp.Instance.Gameconfigure.RUrl.DownAppUrl);
                GameApp.QuitGame();
                break;
            case "btn_canel_again" or "btn_canel_program":
                GameApp.QuitGame();
                break;
        }
    }

    public void TryAgainCheck(bool show) => checkAgainObj.SetActive(show);

    public void NeedDownProgram(bool show) => downProgramObj.SetActive(show);

    private static string ChooseBackground()
    {
        // This window opens before the tables are loaded, so there may be no configured rate; the
        // null then fails to parse and the usual rate applies.
        string? configured = GlobalConfigTemplateData.IsInited
            ? GlobalConfigTemplateData.GetStr("LoadingRecommendRate")
            : null;
        float rate = float.TryParse(configured, out float parsed) ? parsed : UsualRecommendRate;
        // A draw above the rate picks a picture numbered from 1, any other loading_bg0, so a
        // higher rate favours loading_bg0.
        return $"loading_bg{(Chance.Value > rate ? Chance.Range(1, LastBackground + 1) : 0)}";
    }

    /// <summary>
    /// There is one check at a time. It runs on the window manager, as it ends by closing this window.
    /// </summary>
    private void Restart()
    {
        // A check that still runs would go on changing the same widgets and StartDown beside the
        // new one.
        _check?.Stop();
        StartDown = false;
        NetTips.SetActive(false);
        TryAgainCheck(false);
        _check = UIManager.Instance.StartRoutine(CheckData());
    }

    private void ShowProgress(float fraction, string? text = null)
    {
        tipsSlider.Value = fraction;
        if (text is not null) tipsLabel.Text = text;
    }

    /// <summary>
    /// The panel shown here is also a signal: CheckAssets goes on to the login only while
    /// checkAgainObj is inactive.
    /// </summary>
    private void AskToTryAgain(string reason)
    {
        ScheduleObj.SetActive(false);
        checkUpdateObj.SetActive(false);
        CheckAgainLabel.Text = reason;
        TryAgainCheck(true);
    }
}
