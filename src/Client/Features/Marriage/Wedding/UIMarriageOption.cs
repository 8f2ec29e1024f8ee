/*
 * Turns clicks into moves: the flow and divorce buttons switch pages inside the marriage window
 * through SwitchUI, while the mall button opens another window and leaves the current page as it
 * is.
 */
namespace Kel;

/// <summary>The marriage window's first page.</summary>
public sealed class UIMarriageOption : MarriagePage
{
    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "Btn_MarryFlow": TuiMarriageMain.SwitchUI(MarriageUiType.MARRYFLOW); break;
            case "Btn_MarryMall":
                UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_Efficient, EfficientType.MARRAYINGLOCAL);
                break;
            case "Btn_Divorce": TuiMarriageMain.SwitchUI(MarriageUiType.DIVORCE); break;
        }
    }
}
