namespace Kel;

public sealed partial class UIManager
{
    private static readonly UI_ID_ENUM[] MainScreen =
        [UI_ID_ENUM.UIMain, UI_ID_ENUM.UIShowHitTip, UI_ID_ENUM.UINoviceGuide, UI_ID_ENUM.UIEffect];

    /// <summary>The buttons at the top right are unfolded.</summary>
    public bool IsShowTopRight;

    /// <summary>The window that <see cref="HideFunctionUI"/> has put aside.</summary>
    public UI_ID_ENUM winID;

    /// <summary>Opens the main window and the overlays that belong to it, unless it is shown, or comes back by itself after a talk.</summary>
    public void ShowMainWindow()
    {
        if (isActiveWindow(UI_ID_ENUM.UIMain) || (GetActiveWindow(UI_ID_ENUM.UIMain) is { } hidden && IsCovered(hidden))) return;

        Assets.UnloadUnused();
        foreach (UI_ID_ENUM id in MainScreen) OpenWindow(id);
    }

    public void OpenMainWindow()
    {
        if (TimeLineManager.Instance.FilmGroupID != 0) TimeLineManager.Instance.ShowUI();
        else ShowMainWindow();
    }

    /// <summary>Closes the feature window in front, and keeps its id for whoever brings it back.</summary>
    public void HideFunctionUI()
    {
        if (Array.Find(
            FrontToBack(), window => IsShown(window) && window.uiData is { Layer: UILayer.Second, Passive: false }) is not { } front)
        {
            return;
        }

        winID = front.uiData!.ID;
        front.Close();
    }

    /// <summary>
    /// A window's button sends the player on his way. Nothing that he has opened may lie over that, not even what was behind the button.
    /// </summary>
    public void ClearTheWay() => CloseFeatureWindows(static window => window.Urgency == Urgency.None);

    /// <summary>Closes these of the windows over the main screen, also one that is still loading. An open question goes unanswered.</summary>
    internal void CloseFeatureWindows(Predicate<UIData> which)
    {
        Predicate<UIData> closes = data =>
            data is { Passive: false, IsInSlot: false, Layer: >= UILayer.Second and <= UILayer.Dialog } && which(data);
        foreach (UI_ID_ENUM id in _loading.Keys) _overtaken[id] = closes;
        foreach (Window window in FrontToBack())
        {
            if (!_active.Contains(window) || !closes(window.uiData!)) continue;

            if (WindowNoviceGuide.Instance is { } guide && guide.PointsInto(window.Object)) guide.Postpone();
            Guard(window, () => window.Close());
        }
    }

    /// <summary>Closes what belongs to the map that is being left.</summary>
    public void ClearCurSceneUI()
    {
        CloseWindow(UI_ID_ENUM.UIMap);
        CloseWindow(UI_ID_ENUM.UIProgressBar, showLastWindow: false);
        if (DungeonManager.Instance.CurrentType > 0) CloseWindow(UI_ID_ENUM.UINewFunction);
    }

    /// <summary>Queues a line for the banner. A higher <paramref name="num"/> comes sooner; 0 comes last.</summary>
    public void ShowBroadcastTip(string str, int num = 0) => Global.Instance.AddBroadcastTip(PrepareNotice(str), num);

    /// <summary>The same for the notice in the middle of the screen.</summary>
    public void ShowHoveringTip(string str, int num = 0) => Global.Instance.AddHoveringTip(PrepareNotice(str), num);

    private string PrepareNotice(string text)
    {
        if (!isActiveWindow(UI_ID_ENUM.UI_Broadcast)) OpenWindow(UI_ID_ENUM.UI_Broadcast);
        foreach (GoodsTemplate goods in Helper.Instance.DealGoodsID(ref text))
        {
            text = text.Replace(
                $"{{{goods.DisplayName}}}", Helper.ColorTextByQuality(goods.s_quality, $"【{goods.DisplayName}】"));
        }

        return text;
    }
}
