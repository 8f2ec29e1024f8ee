namespace Kel.Engine;

/// <summary>
/// Draws a frame on one device: first gathers what all cameras show, then runs their passes in order.
/// </summary>
internal sealed class FramePainter
{
    private static readonly RenderState BehindAll = RenderState.FullScreen with { DepthTest = true };

    private readonly FrameGeometry _geometry = new();
    private readonly List<Camera> _cameras = [];
    private readonly List<CameraView> _views = [];
    private readonly Material _sky = new(ShaderLibrary.Sky);
    private readonly CallPainter _calls;
    private readonly PostProcess _post;
    private readonly KeptTarget _screen;
    private readonly KeptTarget _world;
    private readonly KeptTarget _shadowMap;

    public FramePainter(IGraphicsDevice device)
    {
        Device = device;
        _calls = new CallPainter(device);
        _post = new PostProcess(device, _calls);
        _screen = new KeptTarget(device);
        _world = new KeptTarget(device);
        _shadowMap = new KeptTarget(device);
    }

    public IGraphicsDevice Device { get; }

    public GpuTarget ScreenTarget => _screen.Fit(ScreenSized(TextureFormat.Rgba8));

    public void Draw(List<IDrawSource> sources)
    {
        Device.Statistics = default;
        Gather(sources);
        _geometry.Upload(Device);

        GpuTarget screen = ScreenTarget;
        // The world covers all of it, and clears the depth itself.
        if (_cameras.Count == 0 || !_cameras[0].ShowsWorld)
        {
            Device.BeginPass(screen);
            Device.Clear(Color.Black.ToVector());
        }

        for (int i = 0; i < _cameras.Count; i++)
        {
            if (_cameras[i].ShowsWorld) DrawWorld(_views[i], screen);
            else DrawDirectly(_views[i], _cameras[i].Target?.TargetOn(Device) ?? screen);
        }

        Device.Resolve(screen);
        Device.Present(screen);
    }

    private static TargetDescription ScreenSized(TextureFormat format) =>
        new(Screen.Width, Screen.Height, format, RenderQuality.Current.Samples, HasDepth: true);

    private void Gather(List<IDrawSource> sources)
    {
        _cameras.Clear();
        foreach (Camera camera in Camera.Running.Items)
        {
            int place = _cameras.Count;
            while (place > 0 && _cameras[place - 1].Order > camera.Order) place--;
            _cameras.Insert(place, camera);
        }

        _geometry.Begin();
        while (_views.Count < _cameras.Count) _views.Add(new CameraView(_geometry, Device));

        // A view that is left over would keep its last scene's meshes alive.
        _views.RemoveRange(_cameras.Count, _views.Count - _cameras.Count);
        for (int i = 0; i < _cameras.Count; i++) _views[i].Gather(_cameras[i], sources);
    }

    private void DrawDirectly(CameraView view, GpuTarget target)
    {
        Device.BeginPass(target);
        Vector4 background = view.Camera.BackgroundColor.ToVector();
        Device.Clear(view.Camera.Clear == CameraClear.Depth ? null : new Vector4(background.AsVector3() * background.W, background.W));
        view.Block.Upload(Device);
        foreach (DrawCall call in view.List.Calls) _calls.Draw(call, ShaderVariant.Direct);
        if (view.Camera.Target is not null) Device.Resolve(target);
    }

    private void DrawWorld(CameraView view, GpuTarget screen)
    {
        if ((view.Features & ShaderVariant.Shadows) != 0) DrawShadowMaps(view);

        Vector2 size = Vector2.Max(
            Vector2.Round(new Vector2(Screen.Width, Screen.Height) * RenderQuality.Current.WorldScale), Vector2.One);
        GpuTarget world = _world.Fit(
            ScreenSized(TextureFormat.HighRange) with { Width = (int)size.X, Height = (int)size.Y, ShowsDepth = true });
        Device.BeginPass(world);
        Device.Clear(new Vector4(Lighting.Linear(view.Camera.BackgroundColor.ToVector().AsVector3()), 1));
        view.Block.Upload(Device);
        Device.SetTexture(SharedSlots.Sky, (view.Light.Sky ?? Texture.White).OnDevice(Device));
        Device.SetTexture(SharedSlots.Projected, (view.ProjectedPicture ?? Texture.White).OnDevice(Device));

        // The sky comes after all that is solid, and so is shaded only where it shows.
        ReadOnlySpan<DrawCall> calls = view.List.Calls;
        int solids = 0;
        while (solids < calls.Length && calls[solids].Queue <= Shader.LastOpaqueQueue) solids++;
        DrawSolids(calls[..solids], view.Features);
        if (view.Camera.Clear == CameraClear.Sky) _calls.DrawFullScreen(_sky, BehindAll);
        ShowToMirrors(world, calls[solids..]);
        DrawCalls(calls[solids..], view.Features, overlays: false);

        Device.Resolve(world);
        _post.Run(world.Texture, screen, RenderQuality.Current.Bloom ? view.Light.Bloom : 0);

        // A software driver grades the picture on its other threads while this one places the names and windows.
        Device.Flush();
        DrawCalls(calls, ShaderVariant.Direct, overlays: true);
    }

    private void DrawSolids(ReadOnlySpan<DrawCall> calls, ShaderVariant features)
    {
        int ground = 0;
        if (Device.IsSoftware && (features & ShaderVariant.Plain) != 0)
        {
            // The ground comes late, since much of it is hidden. But a software driver's other threads would have
            // nothing to paint while this one places the corners of figures and grass.
            while (ground < calls.Length && calls[ground].Material?.Shader != ShaderLibrary.Terrain) ground++;
            int end = ground;
            while (end < calls.Length && calls[end].Material?.Shader == ShaderLibrary.Terrain) end++;
            DrawCalls(calls[ground..end], features, overlays: false);
            Device.Flush();
            DrawCalls(calls[..ground], features, overlays: false);
            ground = end;
        }

        DrawCalls(calls[ground..], features, overlays: false);
    }

    /// <summary>Lets water read what has been drawn so far.</summary>
    private void ShowToMirrors(GpuTarget world, ReadOnlySpan<DrawCall> calls)
    {
        bool isMirrored = false;
        foreach (DrawCall call in calls) isMirrored |= call.Material?.Shader == ShaderLibrary.Water;
        if (!isMirrored) return;

        if (world.Depth is not null)
        {
            Device.Resolve(world, withDepth: true);
            Device.BeginPass(world);
        }

        // In a white picture everything is too far away to be met.
        GpuTexture none = Texture.White.OnDevice(Device);
        Device.SetTexture(SharedSlots.Seen, world.Depth is null ? none : world.Texture);
        Device.SetTexture(SharedSlots.SeenDepth, world.Depth ?? none);
    }

    private void DrawCalls(ReadOnlySpan<DrawCall> calls, ShaderVariant pass, bool overlays)
    {
        foreach (DrawCall call in calls)
        {
            // Depth is cleared among the overlays: the world needs its own to the end.
            if ((call.Material?.Shader.Overlay ?? true) == overlays) _calls.Draw(call, pass);
        }
    }

    private void DrawShadowMaps(CameraView view)
    {
        int side = RenderQuality.Current.ShadowMapSize;
        var size = new TargetDescription(side, side, TextureFormat.Depth);
        GpuTarget near = _shadowMap.Fit(size);
        GpuTarget far = view.FarShadows.Map.Fit(size);
        DrawDepth(view.Shadows, near, view.Block with { ViewProjection = view.Block.ToShadow });
        if (view.FarShadows.Redraw is { } casters)
            DrawDepth(casters, far, view.Block with { ViewProjection = view.Block.ToFarShadow });
        Device.SetTexture(SharedSlots.ShadowMap, near.Texture);
        Device.SetTexture(SharedSlots.FarShadowMap, far.Texture);
    }

    private void DrawDepth(DrawList casters, GpuTarget map, in ViewBlock fromSun)
    {
        Device.BeginPass(map);
        Device.Clear(null);
        fromSun.Upload(Device);
        foreach (DrawCall call in casters.Calls) _calls.Draw(call, ShaderVariant.Depth);
    }
}
