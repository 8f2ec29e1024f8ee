namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public partial class RoleObject
{
    public MyTradeInfo myTrade = new();

    /// <summary>The height of that layer's ground under the point; 0 without any.</summary>
    public static float IsAutoRun(Vector3 vec3, string layerName)
    {
        const float Reach = 100;
        var down = new Ray(vec3 + Vector3.UnitY * Reach, -Vector3.UnitY);
        return Physics.Raycast(down, out RayHit hit, Reach, Layers.Mask(Layers.ByName(layerName))) ? hit.Point.Y : 0;
    }
}
