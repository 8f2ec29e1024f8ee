namespace Kel;

// What is shown follows from the situation. A feature changes that, and never shows or hides another's part.
public sealed partial class WindowMain
{
    private ScreenSituation? _shownFor;

    public bool IsInBattle => _shownFor is { IsBattle: true };

    /// <summary>
    /// After all that may have changed the situation in this frame, so that nobody needs to remember to tell.
    /// </summary>
    public override void LateUpdate() => FollowSituation();

    /// <param name="isReopened">All panels have just been opened, whatever was shown before.</param>
    public void FollowSituation(bool isReopened = false)
    {
        var now = ScreenSituation.Now;
        if (now == _shownFor && !isReopened) return;

        ScreenSituation? before = _shownFor;
        _shownFor = now;
        ScreenParts parts = now.Parts;
        Show(MainSubPanel.UITopRight, parts.HasFlag(ScreenParts.MapCorner));
        Show(MainSubPanel.UILeft, parts.HasFlag(ScreenParts.LeftEdge));
        Show(MainSubPanel.UIRight, parts.HasFlag(ScreenParts.RightEdge));
        Show(MainSubPanel.UIFunctionNotice, parts.HasFlag(ScreenParts.NextFunction));
        ShowChapterUI(parts.HasFlag(ScreenParts.Chapter));
        UIActivityTips.Instance?.SetGridShow(parts.HasFlag(ScreenParts.Announcements));
        uiBottom?.ShowOwnParts(parts.HasFlag(ScreenParts.BottomEdge), parts.HasFlag(ScreenParts.Belongings));
        uiBottomRight?._FilmUITop(parts.HasFlag(ScreenParts.Menu));
        uiTopLeft?.FilmUITop(parts.HasFlag(ScreenParts.Menu));

        Vector3 choices = parts.HasFlag(ScreenParts.Choices) ? Vector3.One : Vector3.Zero;
        uiTopLeft?.SetShowPKBtnScale(choices);
        uiBottomRight?.SetAutoFightBtnScale(choices);
        uiTopRight?.SetTopRightRootScale(choices);

        uiLeft?.SetTaskPanelEnable(now.Tracker != UIQuestTrackNew.PanelType.Nomarl);

        // Between two changes the player may fold the buttons, and turn to another tab.
        if (now.UnfoldsButtons != before?.UnfoldsButtons) uiTopRight?.OnSetTopRightButList(now.UnfoldsButtons);
        if (now.Tracker != before?.Tracker) uiLeft?.uiQuestTrack?.Turn(now.Tracker);
    }

    private void Show(MainSubPanel panel, bool isShown)
    {
        if (IsSubPanelActive(panel) != isShown) SetSubPanelActive(isShown, panel);
    }
}
