namespace Kel;

/// <summary>The main screen: ten panels along the edges, which are opened and closed only through it.</summary>
public sealed partial class WindowMain : WindowSingleton<WindowMain>
{
    public UITopRight? uiTopRight;
    public UITopLeft? uiTopLeft;

    public static bool isShow => Instance is { Object.ActiveInHierarchy: true };

    public static void ShowChapterUI(bool show) => DelegateManager.OnSetChapterBaseUI?.Invoke(show);

    public void UpdateUI(int type) { }
    public void SetSubPanelActive(bool active, params ReadOnlySpan<MainSubPanel> panels) { }
    public void SetparentMain(SceneObject trans, MainSubPanel mainPos) { }
    public void SetAutoIcon(int state) { }
    public void SetSkillData() { }
    public void OnResetSkill() { }
    public void ShowSelectHead() { }
    public void HideSelectHead() { }
    public void AddDungeonDeadAmount() { }
}
