/*
 * Opens the mount window after noting the wanted page in MountManger; a link without one gets
 * ADVANCE.
 */
namespace Kel;

public sealed partial class UIManager
{
    public bool OpenMountUI(MountUIType page)
    {
        MountManger.Instance.defaultShowPageType = page;
        return OpenWindow(UI_ID_ENUM.UIMount);
    }

    [OpensLink(UI_ID_ENUM.UIMount)]
    private bool OpenMountLink(Link link) => OpenMountUI((MountUIType?)link[0] ?? MountUIType.ADVANCE);
}
