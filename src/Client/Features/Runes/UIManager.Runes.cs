/*
 * Opens the rune window at a wanted page; a link whose first value is null leads to inlaying.
 */
namespace Kel;

public sealed partial class UIManager
{
    public bool OpenRuneUI(RuneUiType page) => OpenWindow(UI_ID_ENUM.UIRune, page);

    public bool OpenRuneTowerUI() => OpenRuneUI(RuneUiType.TOWER);

    [OpensLink(UI_ID_ENUM.UIRune)]
    private bool OpenRuneLink(Link link) => OpenRuneUI((RuneUiType?)link[0] ?? RuneUiType.INLAY);
}
