/*
 * Opens the dungeon windows through OpenWindow and returns its answer; a link with missing parts
 * falls back to the personal list and id 0.
 */
using com.proto;

namespace Kel;

public sealed partial class UIManager
{
    public bool OpenDungeonMainUI(DungeonListType type, int dungeonId = 0) =>
        OpenWindow(UI_ID_ENUM.UIDungeon, type, dungeonId);

    public bool ShowLayer(ResInstanceInfoChangeMessage msg) => OpenWindow(UI_ID_ENUM.UI_LayerShow, msg);

    [OpensLink(UI_ID_ENUM.UIDungeon)]
    private bool OpenDungeonLink(Link link) =>
        OpenDungeonMainUI((DungeonListType?)link[0] ?? DungeonListType.PERSONAL, link[1] ?? 0);
}
