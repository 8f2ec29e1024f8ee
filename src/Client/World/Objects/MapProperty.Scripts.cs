/*
 * Keeps a map's values with the scene and, once the component starts, passes the shadow intensity
 * to the fast shadow, provided one exists.
 */
namespace Kel;

/// <summary>The settings that a map's scene carries.</summary>
public sealed class MapProperty : Component
{
    public float shadowIntensity = 0.2f;
    public float endX = 128;
    public float endZ = 128;
    public float agentRadius = 0.5f;
    public float startX;
    public float startZ;

    public override void Start()
    {
        if (MobileFastShadow.Instance.Exists()) MobileFastShadow.Instance.SetIntensity(shadowIntensity);
    }
}
