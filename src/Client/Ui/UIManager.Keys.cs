namespace Kel;

public sealed partial class UIManager
{
    /// <summary>
    /// The keys steer and fight, unless the player is dead, could be typing or answering, talks to somebody who must stay near, a
    /// prize hides the world, or nobody hears of it.
    /// </summary>
    public bool KeysReachWorld =>
        !Input.IsTyping && !AwaitsWords() && !ShowsPrize && GetActiveWindow(UI_ID_ENUM.UI_QuestTalk) is not { Object.IsShown: true }
            && !MsgManager.Instance.IsReconnecting && Player.MainPlayer.IsAlive;

    /// <summary>
    /// Offers this frame's Escape and Enter to the windows, from the front. A key that one takes is gone
    /// for all others.
    /// </summary>
    public void OfferKeys()
    {
        Offer(Key.Escape, Key.Escape);
        Offer(Key.Enter, Key.Enter);
        Offer(Key.KeypadEnter, Key.Enter);
    }

    private void OnPressedAnywhere(SceneObject? pressed)
    {
        UIData? target = pressed?.GetAbove<UIData>();
        if (target is { Layer: > UILayer.First } or { HasField: true })
        {
            target.HasLostKeys = false;
            return;
        }

        foreach (Window window in _loaded.Values)
        {
            if (window.Exists()) window.uiData!.HasLostKeys = true;
        }
    }

    /// <summary>
    /// A dialog is open, or a window with a field, even if that is on another page or hasn't the caret. Beside the chat one can go on
    /// playing: a press on the world or its buttons takes the keys back there.
    /// </summary>
    private bool AwaitsWords()
    {
        foreach (Window window in _loaded.Values)
        {
            if (window.Exists()
                && window.uiData is { Layer: UILayer.Dialog, Passive: false } or { HasField: true, HasLostKeys: false }
                && window.Object.IsShown)
            {
                return true;
            }
        }

        return false;
    }

    private void Offer(Key pressed, Key meaning)
    {
        if (!Input.WasPressed(pressed)) return;

        // The loading screen is on no list, and a question asked behind it would turn up out of nowhere.
        if (WindowLoading.Instance is { Object.ActiveSelf: true })
        {
            Input.Consume(pressed);
            return;
        }

        foreach (Window window in FrontToBack())
        {
            if (!window.Exists() || !window.Object.IsShown) continue;

            // Nothing is confirmed behind the window that the player looks at, nor closed behind one that has come by itself.
            if (window.OnKey(meaning) || (window.uiData is { Passive: false } front && (meaning == Key.Enter || front.IsUnasked)))
            {
                Input.Consume(pressed);
                return;
            }
        }
    }
}
