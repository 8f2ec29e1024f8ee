namespace Kel.Engine;

/// <summary>All that one camera shows in one frame, gathered without touching the device.</summary>
internal sealed class CameraView(FrameGeometry frame, IGraphicsDevice device)
{
    /// <summary>How far towards the sun, and away from it, things still cast shadows into the view.</summary>
    private const float ShadowDepth = 70;

    /// <summary>Lamps are chosen around the point this far before the camera.</summary>
    private const float FocusDistance = 14;

    private readonly List<(ObjectRenderer Renderer, int Layer)> _shown = [];
    private readonly List<float> _modelDistances = [];
    private readonly List<(float Distance, Lamp Lamp)> _lamps = [];
    private ViewBlock _block;

    public DrawList List { get; } = new(frame);
    public DrawList Shadows { get; } = new(frame);
    public FarShadows FarShadows { get; } = new(frame, device);
    public Camera Camera => List.Camera;
    public Lighting Light { get; private set; } = Lighting.Day;
    public ref readonly ViewBlock Block => ref _block;

    /// <summary>Which of shadows, lamps, projector and plain shading the lit shaders need.</summary>
    public ShaderVariant Features { get; private set; }

    public Texture? ProjectedPicture { get; private set; }

    public void Gather(Camera camera, List<IDrawSource> sources)
    {
        Light = camera.ShowsWorld ? Lighting.Current : Lighting.Studio;
        _block = new ViewBlock(camera, Light);
        Features = ShaderVariant.None;
        ProjectedPicture = null;
        List.Begin(camera, _block.ViewProjection, isShadow: false);
        if (camera.ShowsWorld)
        {
            FindShown();
            List.CrowdDistance = FindCrowdDistance();
            TellAnimators();
            if (RenderQuality.Current.PlainShading) Features |= ShaderVariant.Plain;
            GatherShadows();
            AimProjector();
            ChooseLamps();
        }

        // Sources come first: they may give renderers their places.
        for (int i = 0; i < sources.Count; i++)
        {
            try
            {
                sources[i].Collect(camera, List);
            }
            catch (Exception error)
            {
                Faults.Report($"Drawing {sources[i].GetType().Name}", error);
            }
        }

        // The windows have just taken models onto their layer.
        if (!camera.ShowsWorld) FindShown();
        Submit(List, camera.CullingMask);
        List.Finish();
    }

    // PERF: once for the picture and its shadows.
    private void FindShown()
    {
        _shown.Clear();
        foreach (ObjectRenderer renderer in ObjectRenderer.Running.Items)
        {
            if (renderer.IsShownOn(Camera.CullingMask)) _shown.Add((renderer, renderer.Object.Layer));
        }
    }

    private void Submit(DrawList list, int layers)
    {
        foreach ((ObjectRenderer renderer, int layer) in _shown)
        {
            if (!Layers.Contains(layers, layer) || (list.IsShadow && !renderer.CastsShadows)) continue;

            // A model that has left a window for the world keeps its place there until the screen is painted again.
            list.Place = list.Camera.ShowsWorld ? null : renderer.Place;
            try
            {
                renderer.Submit(list);
            }
            catch (Exception error)
            {
                renderer.Report(error);
            }
        }

        list.Place = null;
    }

    private float FindCrowdDistance()
    {
        _modelDistances.Clear();
        foreach (SkinnedMeshRenderer model in SkinnedMeshRenderer.Running.Items)
        {
            if (model.IsShownOn(Camera.CullingMask) && model.DistanceIn(List) is { } distance)
                _modelDistances.Add(distance);
        }

        int detailed = Math.Max(RenderQuality.Current.DetailedModels, 1);
        if (_modelDistances.Count <= detailed) return float.MaxValue;

        _modelDistances.Sort();
        return _modelDistances[detailed - 1];
    }

    /// <summary>
    /// Before anything is drawn that hangs on a figure, so that one coming into view has it in its hand at once.
    /// </summary>
    private void TellAnimators()
    {
        foreach (SkinnedMeshRenderer model in SkinnedMeshRenderer.Running.Items)
        {
            if (model.Animator is { } animator)
                animator.Detail = model.IsShownOn(Camera.CullingMask) ? model.DetailIn(List) : ModelDetail.Full;
        }
    }

    private void GatherShadows()
    {
        RenderQuality quality = RenderQuality.Current;
        int casters = Camera.CullingMask & RenderQuality.ShadowCasters;
        if (quality.ShadowMapSize == 0 || casters == 0 || Light.ShadowStrength <= 0) return;

        Vector3 ahead = Camera.Object.Forward * quality.ShadowRange * new Vector3(0.8f, 0.4f, 0.8f);
        var near = new ShadowSquare(List.Eye + ahead, quality.ShadowRange, ShadowDepth, quality.ShadowMapSize, Light.SunDirection);
        FarShadows.Gather(Camera, near, casters);
        _block.ToShadow = near.ViewProjection;
        _block.ToFarShadow = FarShadows.Square.ViewProjection;
        _block.Shadow = new Vector4(Light.ShadowStrength, 1f / quality.ShadowMapSize, near.Texel, 0);
        _block.Switches.X = FarShadows.Square.Texel;
        Features |= ShaderVariant.Shadows;
        Shadows.Begin(Camera, _block.ToShadow, isShadow: true);
        Shadows.CrowdDistance = List.CrowdDistance;
        List.ShadowSpace = Shadows.Frustum;
        Submit(Shadows, casters);
        Shadows.Finish();
    }

    private void AimProjector()
    {
        if (ShadowProjector.Active is not { } projector) return;

        _block.ToProjector = projector.ViewProjection;
        _block.Shadow.W = projector.Intensity;
        List.ProjectedLayers = ~projector.IgnoredLayers;
        ProjectedPicture = projector.Picture;
        Features |= ShaderVariant.Projector;
    }

    private void ChooseLamps()
    {
        if (Light.LampGlow <= 0) return;

        _lamps.Clear();
        Vector3 focus = List.Eye + Camera.Object.Forward * FocusDistance;
        foreach (Scenery scenery in Scenery.Running.Items)
        {
            if (!scenery.IsShownOn(Camera.CullingMask)) continue;

            foreach (Lamp lamp in scenery.Lamps) _lamps.Add((Vector3.Distance(focus, lamp.Position), lamp));
        }

        _lamps.Sort(static (a, b) => a.Distance.CompareTo(b.Distance));
        int count = Math.Min(_lamps.Count, ViewBlock.MostLamps);
        int shown = 0;
        for (int i = 0; i < count; i++)
        {
            (float distance, Lamp lamp) = _lamps[i];
            if (!List.Frustum.Touches(lamp.Position, lamp.Reach)) continue;

            // A lamp dims as the first one that is left out comes as near, so that none is seen to switch.
            float share = _lamps.Count > count ? Maths.Clamp01((_lamps[count].Distance - distance) / 4) : 1;
            _block.LampPlaces[shown] = new Vector4(lamp.Position, 1 / (lamp.Reach * lamp.Reach));
            _block.LampColors[shown++] = (lamp.Color * Light.LampGlow * share).AsVector4();
        }

        _block.Switches.Z = shown;
        if (count > 0) Features |= ShaderVariant.Lamps;
    }
}
