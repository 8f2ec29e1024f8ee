namespace Kel;

public sealed partial class UIManager
{
    public bool OpenRankUI(int page, int sortType) => OpenWindow(UI_ID_ENUM.UI_Rank, page, sortType);
}
