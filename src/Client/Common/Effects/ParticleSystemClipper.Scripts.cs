/*
 * Clips the materials of a given object to a rectangle through shader parameters. InitClip works
 * out the rectangle from the panel, Clip collects the materials through Take, and Apply writes the
 * rectangle to those collected. Disabling lifts the clipping and forgets the materials; enabling
 * collects them again from curParent.
 */
namespace Kel;

public enum EClipType
{
    ECT_Particle = 0,
    ECT_Model = 1,
}

/// <summary>
/// Beside a soft-clipped panel: cuts effects to it that don't hang under it. Those that do are cut by the panel itself.
/// </summary>
public sealed class ParticleSystemClipper : Component
{
    public const float ClipInterval = 0.5f;

    private const string ParticleShader = "KEL/Particles/Additive Area Clip";
    private const string ModelShader = "KEL/Model/RenderClip";
    private const string SheenShader = "Effect/UI_liuguang";

    public SceneObject? curParent;
    public EClipType clipType;

    /// <summary>Min x, min y, max x, max y in the world; all zero for none.</summary>
    public Vector4 calcClipArea;

    /// <summary>
    /// When false, InitClip leaves calcClipArea as it was set from outside.
    /// </summary>
    public bool isAutoSet = true;
    /// <summary>
    /// Read only in OnEnable, so a change takes effect the next time the component is enabled.
    /// </summary>
    public bool isUpdate;

    private readonly List<Material> MaterialList = [];
    private ClipPanel? m_targetPanel;

    public string ShaderName => clipType == EClipType.ECT_Model ? ModelShader : ParticleShader;

    public static void SetScale(SceneObject target) => target.SetParticleScale(target.LocalScale.X);

    public override void Start() => InitClip();

    public override void OnEnable()
    {
        // The timer writes the current area again to the materials already collected; it doesn't
        // look for new ones.
        if (isUpdate) StartTimer(nameof(Clip), Clip, 0, ClipInterval);
        Clip(curParent);
    }

    public override void OnDisable()
    {
        CancelTimer(nameof(Clip));
        // Must come before the list is cleared, or the materials would stay clipped.
        Apply(default);
        MaterialList.Clear();
    }

    public void InitClip()
    {
        // While the object isn't shown, the panel stays unset and Clip tries again. Once a panel
        // is found, Clip no longer works out the area; that takes another call of this method.
        if (!Object.IsActiveInHierarchy() || (m_targetPanel = Get<ClipPanel>()) is not { Clip: Clipping.Soft } panel
            || !isAutoSet) return;

        Vector4 region = panel.FinalRegion;
        Vector2 centre = new Vector2(Object.Position.X + region.X, Object.Position.Y + region.Y);
        // The region holds an offset and a full size: at position (10, 20), a region of (0, 0,
        // 100, 40) gives the area (-40, 0, 60, 40).
        Vector2 half = new Vector2(region.Z, region.W) / 2;
        calcClipArea = new Vector4(centre - half, centre.X + half.X, centre.Y + half.Y);
    }

    public void Clip() => Clip(null);

    public void Clip(SceneObject? parent)
    {
        if (!this.Exists() || !Object.ActiveInHierarchy) return;

        if (m_targetPanel is null) InitClip();
        if (parent.Exists())
        {
            curParent = parent;
            foreach (ObjectRenderer renderer in parent.GetAllBelow<ObjectRenderer>()) Take(renderer);
        }

        Apply(calcClipArea);
    }

    private void Take(ObjectRenderer renderer)
    {
        // Set first, because ShaderName depends on it. Afterwards it tells the kind of the last
        // renderer taken.
        clipType = renderer is EffectRenderer ? EClipType.ECT_Particle : EClipType.ECT_Model;
        foreach (Material material in renderer.Materials)
        {
            // A sheen material keeps its shader, as does any material when the clip shader isn't
            // found; both are still collected and given the area.
            if (material.Shader.Name != SheenShader && ShaderLibrary.Find(ShaderName) is { } shader)
                material.Shader = shader;
            if (!MaterialList.Contains(material)) MaterialList.Add(material);
        }
    }

    private void Apply(Vector4 area)
    {
        foreach (Material material in MaterialList)
        {
            material.SetVector("_Area", area);
            // An area of four zeros switches clipping off rather than cutting everything away.
            material.SetFloat("_IsClip", area == default ? 0 : 1);
        }
    }
}
