/*
 * Turns the lit world into the picture on the screen within one call of Run. With bloom, Filter
 * draws the bright parts into a quarter-size target, Blur softens them there, and a second Blur of
 * that result at a quarter of its size gives the wide glow. A last pass draws the world to the
 * screen together with both. The two pairs of targets belong to the object and are drawn over in
 * each run with bloom.
 */
namespace Kel.Engine;

/// <summary>From the lit world to the screen: what is brighter than white blooms, and all is graded.</summary>
internal sealed class PostProcess(IGraphicsDevice device, CallPainter painter)
{
    private static readonly int SourceId = Shader.PropertyId("_MainTex");
    private static readonly int BloomId = Shader.PropertyId("_Bloom");
    private static readonly int WideBloomId = Shader.PropertyId("_WideBloom");
    private static readonly int StepId = Shader.PropertyId("_Step");
    private static readonly int AmountId = Shader.PropertyId("_BloomAmount");

    private readonly Material _bright = new(Shader.FromFile("Bright", "Post.glsl", "BRIGHT"));
    private readonly Material _blur = new(Shader.FromFile("Blur", "Post.glsl", "BLUR"));
    private readonly Material _grade = new(Shader.FromFile("Grade", "Post.glsl"));
    private readonly Material _gradeOnly = new(Shader.FromFile("GradeOnly", "Post.glsl", "NO_BLOOM"));
    private readonly KeptTarget[] _quarter = [new(device), new(device)];
    private readonly KeptTarget[] _sixteenth = [new(device), new(device)];

    public void Run(GpuTexture world, GpuTarget screen, float bloom)
    {
        (GpuTexture narrow, GpuTexture wide) = (world, world);
        // Without bloom both glow slots hold the world itself and the NO_BLOOM material draws, so
        // none of the smaller targets is touched.
        if (bloom > 0)
        {
            TargetDescription quarter = Smaller(world);
            // The step is one texel of the world, the source, not of the smaller target.
            GpuTexture bright = Filter(
                _bright, world, _quarter[0].Fit(quarter), new Vector2(1f / world.Width, 1f / world.Height));
            narrow = Blur(bright, _quarter, quarter);
            wide = Blur(narrow, _sixteenth, Smaller(narrow));
        }

        device.BeginPass(screen);
        device.Clear(null);
        _grade.SetFloat(AmountId, bloom);
        painter.DrawFullScreen(
            bloom > 0 ? _grade : _gradeOnly, RenderState.FullScreen, (SourceId, world), (BloomId, narrow), (WideBloomId, wide));
    }

    /// <summary>
    /// Whole division: 1920 by 1080 gives 480 by 270, and that gives 120 by 67. A side under 4
    /// would become 0, so 1 is the least.
    /// </summary>
    private static TargetDescription Smaller(GpuTexture source) =>
        new(Math.Max(source.Width / 4, 1), Math.Max(source.Height / 4, 1), TextureFormat.HighRange);

    /// <summary>
    /// Goes across into pair[1], then down into pair[0]. The source may itself lie in pair[0], as
    /// the bright parts do, because it is no longer read when the second pass draws over it.
    /// </summary>
    private GpuTexture Blur(GpuTexture source, KeptTarget[] pair, TargetDescription size)
    {
        GpuTexture across = Filter(_blur, source, pair[1].Fit(size), new Vector2(1f / size.Width, 0));
        return Filter(_blur, across, pair[0].Fit(size), new Vector2(0, 1f / size.Height));
    }

    private GpuTexture Filter(Material filter, GpuTexture source, GpuTarget target, Vector2 step)
    {
        device.BeginPass(target);
        filter.SetVector(StepId, step.AsVector4());
        painter.DrawFullScreen(filter, RenderState.FullScreen, (SourceId, source));
        return target.Texture;
    }
}
