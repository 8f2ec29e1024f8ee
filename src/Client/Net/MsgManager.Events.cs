namespace Kel;

/// <summary>What the receiver of one of the hub's general events is to do.</summary>
public enum MethodControlFlag
{
    DeleteSellGoods = 0,
    UpdateMallGem = 1,
    moveUI = 2,
}

// The events through which the windows of the shop and of the bag talk to each other.
public sealed partial class MsgManager
{
    static MsgManager() => FrameLoop.Resetting += () =>
    {
        updateSkillCoolTimeEVENT = null;
        OurmoneyUpData = null;
        clearSellList = null;
        tipUpdateLevelUp_ = null;
        showPage = null;
        OneLongMethod_ = null;
        NoParameterMethod_ = null;
        sellClear = null;
    };

    public delegate void ClearSellList();

    public delegate void ShowPage(int page);

    public delegate void oneLongMethod(MethodControlFlag flag, long parameter);

    public delegate void SellClear();

    public static event ClearSellList? clearSellList;

    public static event ShowPage? showPage;

    public static event oneLongMethod? OneLongMethod_;

    public static event SellClear? sellClear;

    public void clearSellList_() => clearSellList?.Invoke();

    public void showPage_(int page) => showPage?.Invoke(page);

    public void OneLongMethod(MethodControlFlag flag, long parameter) => OneLongMethod_?.Invoke(flag, parameter);

    public void sellClear_() => sellClear?.Invoke();
}
