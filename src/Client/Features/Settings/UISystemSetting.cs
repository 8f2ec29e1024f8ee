/*
 * Shows one of three settings pages under a row of tabs, together with the frame rate. Open turns
 * its argument into a page and ShowPage switches to it, as does a click on a tab. One name serves
 * for the tab, the page object and the click, so PageNames must match the scene. Update rewrites
 * the frame rate only when it changes.
 */
namespace Kel;

/// <summary>
/// The settings. Its argument is the page: 1 sound, camera and account, 2 the automatic fight, 3 the display.
/// </summary>
public sealed partial class UISystemSetting : WindowSingleton<UISystemSetting>
{
    public const int BasePage = 1;
    public const int FightPage = 2;
    public const int DisplayPage = 3;

    /// <summary>
    /// In the order of the page numbers, since Open reads PageNames[page - 1].
    /// </summary>
    private static readonly string[] PageNames = ["Base", "Fight", "Display"];

    private Label FrameRate => field ??= Find<Label>("Box/FrameRate");
    /// <summary>
    /// Not a rate, so the first Update fills the label even when the rate is 0.
    /// </summary>
    private int _shownFrameRate = -1;

    /// <summary>The login opens it too, where there is no role.</summary>
    internal static bool HasRole => Player.MainPlayer.ID > 0 && SceneManager.Instance.IsMainScene;

    public override void Open(params object?[] args)
    {
        base.Open(args);
        Find("Box/Tabs/Fight").SetActive(HasRole);
        Find<GridLayout>("Box/Tabs").Arrange();

        // A missing or out-of-range argument, such as 7, gives page 1; so does 2 without a role.
        int page = args is [int wanted and >= BasePage and <= DisplayPage, ..] ? wanted : BasePage;
        if (page == FightPage && !HasRole) page = BasePage;
        ShowPage(PageNames[page - 1]);
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        UIManager.Instance.CloseWindow(UI_ID_ENUM.UIGoodsTable);
        base.Close(showLastWindow, hideBySelf);
        QuestManager.Instance.StartRegularlyCheck(updateLevel: false);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (PageNames.Contains(name)) ShowPage(name);
        else if (name == "Btn_Close") Close();
    }

    public override void Update()
    {
        // In the first minute there is no average yet.
        int rate = GameApp.Instance.statisticFPS > 0 ? GameApp.Instance.statisticFPS : GameApp.Instance.FPS;
        if (rate == _shownFrameRate) return;

        _shownFrameRate = rate;
        FrameRate.Text = rate > 0 ? SettingsText.FrameRate.With(rate) : "";
    }

    private void ShowPage(string shown)
    {
        Find<Toggle>($"Box/Tabs/{shown}").Value = true;
        foreach (string name in PageNames) Find($"Box/{name}").SetActive(name == shown);
        Find<SettingsPage>($"Box/{shown}").Draw();
    }
}
