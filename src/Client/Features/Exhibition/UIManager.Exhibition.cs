/*
 * Opens the showcase, passing kind and id in the order that UIExhibition.Open matches.
 */
namespace Kel;

public sealed partial class UIManager
{
    public bool OpenExhibitionUI(EEXhibitionType type, int showId) =>
        OpenWindow(UI_ID_ENUM.UI_Exhibition, type, showId);
}
