namespace Kel;

public sealed partial class UIManager
{
    public bool OpenClansmanUI(ClansmanUIType page)
    {
        ClansmanManager.Instance.UiTypeWhenMainShow = page;
        return OpenWindow(UI_ID_ENUM.UIClansman);
    }
}
