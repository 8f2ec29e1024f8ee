/*
 * Opens the marriage windows with positional arguments, which UIMarriageMain and
 * UIMarriagePopUpMain match by type and order in their Open, so both ends must change together.
 * The link handlers read the page from the link's first value and use a default page when it is
 * null.
 */
using com.proto;

namespace Kel;

public sealed partial class UIManager
{
    public bool OpenFoodOfLoveUI(FoodOfLoveUiType page) => OpenWindow(UI_ID_ENUM.UIFoodOfLove, page);

    public bool OpenMarriageUI(MarriageUiType page) => OpenWindow(UI_ID_ENUM.UIMarriage, page);

    public bool OpenMarriagePopUpUI(MarriagePopUpUiType type, ResTiQinInfosMessage? message, string weddingTime = "") =>
        OpenWindow(UI_ID_ENUM.UIMarriagePopUp, type, message, weddingTime);

    [OpensLink(UI_ID_ENUM.UIFoodOfLove)]
    private bool OpenCoupleLink(Link link) => OpenFoodOfLoveUI((FoodOfLoveUiType?)link[0] ?? FoodOfLoveUiType.INFO);

    [OpensLink(UI_ID_ENUM.UIMarriage)]
    private bool OpenMarriageLink(Link link) =>
        OpenMarriageUI((MarriageUiType?)link[0] ?? MarriageUiType.MARRIAGEOPTION);
}
