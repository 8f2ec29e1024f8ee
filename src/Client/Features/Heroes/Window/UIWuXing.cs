namespace Kel;

public enum WuXing { jin = 1, mu, tu, shui, huo }

/// <summary>The chart of the five elements, with a frame around a hero's.</summary>
public sealed class UIWuXing : WindowSingleton<UIWuXing>
{
    private WuXing wuxing;

    /// <param name="args">The element's number; without it the last one.</param>
    public override void Open(params object?[] args)
    {
        if (args is [int element, ..]) wuxing = (WuXing)element;
        CleanAll();
        ShowCurWuXing(wuxing);
        base.Open(args);
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        CleanAll();
        base.Close(showLastWindow, hideBySelf);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "block") Close(showLastWindow: false);
    }

    public void ShowCurWuXing(WuXing element) => Object.Find($"MainSprite/{element}/frame")?.SetActive(true);

    private void CleanAll()
    {
        foreach (WuXing element in Enum.GetValues<WuXing>()) Find($"MainSprite/{element}/frame").SetActive(false);
    }
}
