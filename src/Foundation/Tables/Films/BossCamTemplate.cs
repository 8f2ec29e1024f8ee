/*
 * Holds the camera settings for showing a boss, keyed by q_id, and unpacks the offset of the
 * tracked object on each read.
 */
namespace Kel;

/// <summary>How the camera shows a boss.</summary>
[ConfigStructAttr]
public sealed class BossCamTemplate : ITemplate<int>
{
    public int q_id;
    public float q_brainTime;
    [Holds(CellShapes.Point)] public string q_trackedObjectOffset = "";
    public float q_radius;
    public float q_heightOffset;
    public float q_m_headingBias;
    public float q_maxSpeed;
    public float q_acelTime;
    public float q_decelTime;
    public float q_axisValue;
    public float q_stayTime;

    public int GetKey() => q_id;

    /// <summary>
    /// A cell with fewer than three parts, such as an empty one, means no offset.
    /// </summary>
    public Vector3 TrackedObjectOffset =>
        q_trackedObjectOffset.Split(',') is { Length: >= 3 } axes ? PackedText.StrictVector(axes) : Vector3.Zero;
}

public sealed class BossCamTemplateData : TemplateDict<int, BossCamTemplate>;
