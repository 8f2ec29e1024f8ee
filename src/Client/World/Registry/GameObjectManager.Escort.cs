/*
 * Accepts a role and does nothing with it.
 */
namespace Kel;

public sealed partial class GameObjectManager
{
    public void CreateBeautyObject(RoleObject role)
    {
    }
}
