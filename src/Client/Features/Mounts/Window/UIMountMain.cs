/*
 * Switches between the collection, advance and equipment pages and opens or closes the soul panel
 * above them. Tab clicks and outside requests both go through SwitchUI, which remembers the page
 * so that Show can restore it. Opening the window also asks the server for fresh mount data.
 */
namespace Kel;

/// <summary>The mount window: three pages, and the soul panel over them.</summary>
public sealed class UIMountMain : Window
{
    private (MountUIType Type, string Tab, MountPage Page)[] Pages => field ??=
    [
        (MountUIType.COLLECT, "Btn_collect", Find<UIMountCollect>("UI_Collect")),
        (MountUIType.ADVANCE, "Btn_advance", Find<UIMountAdvance>("UI_Advance")),
        (MountUIType.EWUIP, "Btn_equip", Find<UIMountEquip>("UI_Equip")),
    ];

    private UIMountSoul TuiMountSoul => field ??= Find<UIMountSoul>("UI_Soul");
    private MountUIType _shown;

    public override void Open(params object?[] args)
    {
        base.Open(args);
        TuiMountSoul.Close();
        SwitchUI(MountManger.Instance.defaultShowPageType);
        MsgManager.Instance.ReqMountInfoMessage();
    }

    // While the window was hidden, it lost the page's model and listeners.
    public override void Show(params object?[] args)
    {
        base.Show(args);
        SwitchUI(_shown);
    }

    public void SwitchUI(MountUIType page)
    {
        (MountUIType type, string tab, MountPage panel) = Array.Find(Pages, entry => entry.Type == page);
        // Array.Find gives a default entry when nothing matches, and its type is read as NULL. A
        // click on a button that is no tab therefore ends here without changing the page.
        if (type == MountUIType.NULL) return;

        _shown = page;
        Find<Toggle>($"BtnList/{tab}").Value = true;
        Pages.Select(static entry => entry.Page).TurnTo(panel);

        // Opening the panel again makes it ask for its list anew.
        if (page == MountUIType.ADVANCE && TuiMountSoul.Object.IsShown) TuiMountSoul.Open();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name is "Btn_close" or "Btn_return") Close();
        if (name == "Btn_return") WindowMain.Instance?.SetSubPanelActive(true, MainSubPanel.UIFountionBtnList);
        else if (name == "SoulBtn") TuiMountSoul.Open();
        else if (name == "Soul_close") TuiMountSoul.Close();
        else SwitchUI(Array.Find(Pages, entry => entry.Tab == name).Type);
    }
}
