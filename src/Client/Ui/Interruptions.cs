namespace Kel;

/// <summary>
/// Decides which windows outlast what comes between the player and them. What decides is who has opened a window: only the server's have
/// an <see cref="Urgency"/>. A return to the login closes all of them.
/// </summary>
public sealed class Interruptions : ClientFeature
{
    // Words spend nothing, and would be lost.
    private static readonly UI_ID_ENUM[] ForWriting = [UI_ID_ENUM.UIMail, UI_ID_ENUM.UI_Social];

    private long _lastInstance;
    private bool _isBack;

    /// <summary>
    /// Answers are lost with a connection, so what the player has opened may still offer what has been done and paid. It closes, and asks
    /// anew when it is opened again. For its own windows and questions the server says how they stand.
    /// </summary>
    [On(Order.First)]
    private void ReturnFromOutage(RoleReceived _)
    {
        _isBack = true;
        if (GameApp.Instance.GameState != GameState.OnlineGame) return;

        WindowMessageTips.Instance?.Clear();
        UIManager.Instance.CloseFeatureWindows(static window =>
            window is { Urgency: Urgency.None } or { Layer: UILayer.Dialog } && !ForWriting.Contains(window.ID));
    }

    /// <summary>
    /// A match or a team's leader takes the player from whatever it did while it waited, and the fight won't wait for a
    /// shop or a guide. Nor will the next one in the same place. Whoever connects again inside has lost nothing.
    /// </summary>
    [On(Order.Early, 2)]
    private void LeaveWindowsBehind(MapEntered entered)
    {
        bool goesOn = _isBack && entered.Instance == _lastInstance;
        _isBack = false;
        _lastInstance = entered.Instance;
        if (entered.IsInstance && !goesOn)
        {
            // Closed, it would forget the letter.
            if (UIManager.Instance.GetActiveWindow(UI_ID_ENUM.UIMail) is { } mail)
            {
                mail.Hide();
                UIManager.Instance.OnWindowClose(mail, showLastWindow: true, hideBySelf: true);
            }

            UIManager.Instance.CloseFeatureWindows(static window => window.Urgency != Urgency.Request);
            WindowNoviceGuide.Instance?.Postpone();
        }
        else if (!entered.IsInstance)
        {
            WindowNoviceGuide.Instance?.Resume();
        }
    }
}
