using com.proto;

namespace Kel;

public sealed partial class UIManager
{
    public bool OpenActiveDetailUI(ActivityInfo info) => OpenWindow(UI_ID_ENUM.UI_ActiveDetail, info);
}
