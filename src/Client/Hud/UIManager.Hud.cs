namespace Kel;

public sealed partial class UIManager
{
    /// <param name="localPos">As "x,y,z".</param>
    public bool ShowIconTips(string iconName, string iconBgName, Action? callBack, int type, string localPos) =>
        OpenWindow(UI_ID_ENUM.UI_IconTip, iconName, iconBgName, callBack, type, localPos);

    partial void OnFunctionButtonsChanged()
    {
        WindowMain.Instance?.uiTopRight?.UpdateButtons();
        WindowMain.Instance?.uiBottomRight?.UpdateButtons();
        WindowMain.Instance?.uiFountionBtnList?.FitPlate();
        WindowMain.Instance?.uiBottom?.UpdateButtons();
        WindowMain.Instance?.uiTopLeft?.ShowPKBtnIfUnlocked();
        WindowMain.Instance?.uiLeft?.UpdateChapterBaseUI();
    }
}
