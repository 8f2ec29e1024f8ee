namespace Kel;

public sealed partial class UIManager
{
    partial void OnFunctionButtonsChanged()
    {
        WindowMain.Instance?.uiTopRight?.UpdateButtons();
        WindowMain.Instance?.uiBottomRight?.UpdateButtons();
        WindowMain.Instance?.uiFountionBtnList?.FitPlate();
        WindowMain.Instance?.uiBottom?.UpdateButtons();
        WindowMain.Instance?.uiTopLeft?.ShowPKBtnIfUnlocked();
    }
}
