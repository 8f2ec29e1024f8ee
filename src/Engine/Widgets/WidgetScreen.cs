using System.Runtime.CompilerServices;

namespace Kel.Engine;

/// <summary>The flat interface over the world: its root, its camera, and what is under a point of it.</summary>
public static class WidgetScreen
{
    public const string RootName = "_UIRoot";

    private const string CameraName = "Camera";
    private const float CameraOrder = 100;
    private const float ModelDepth = 1000;

    private static readonly WidgetOrder Hits = new(forHits: true);
    private static SceneObject? _root;
    private static Camera? _camera;

    static WidgetScreen()
    {
        Renderer.AddSource(new ScreenPainter());
        RuntimeHelpers.RunClassConstructor(typeof(Touch).TypeHandle);
        Screen.Resized += FitCamera;
    }

    /// <summary>All windows hang under it. It lies at the world's origin, one world unit to a unit, and is made on first use.</summary>
    public static SceneObject Root => _root is { IsDestroyed: false } ? _root : MakeRoot();

    /// <summary>Draws the widgets, and what else is on the layer <see cref="Layers.UI"/>.</summary>
    public static Camera Camera => Root.Find(CameraName)!.Get<Camera>()!;

    /// <summary>From the units of <see cref="Input.Pointer"/> to the place among the widgets.</summary>
    public static Vector3 ToWorld(Vector2 pointer) => new(pointer - Screen.DesignSize / 2, 0);

    /// <summary>The reverse of <see cref="ToWorld"/>.</summary>
    public static Vector2 ToPointer(Vector3 world) => world.AsVector2() + Screen.DesignSize / 2;

    /// <summary>Prepares atlases, fonts and code in the background. Making the root starts it; it never has to be waited for.</summary>
    public static Task WarmUp() => WidgetWarmUp.Start();

    internal static bool Owns(Camera camera) => camera == _camera;

    internal static bool IsRoot(SceneObject target) => target == _root;

    /// <summary>What a press at this point reaches.</summary>
    internal static HitArea? HitTest(Vector2 pointer) => HitTest(pointer, out _);

    /// <summary>The topmost area at a point. A small control also takes a near miss, unless that hits another control.</summary>
    /// <param name="turned">What lies over it and takes only drags.</param>
    internal static HitArea? HitTest(Vector2 pointer, out HitArea? turned)
    {
        turned = null;
        if (!_root.Exists()) return null;

        Vector3 point = ToWorld(pointer);
        Span<OrderedItem> items = Hits.Walk(_root);
        HitArea? nearMiss = null;
        for (int i = items.Length - 1; i >= 0; i--)
        {
            var area = (HitArea)items[i].Target;
            if (!items[i].Clip.Bounds.Contains(point.AsVector2())) continue;

            Bounds2 bounds = area.Bounds;
            Bounds2 reach = bounds.Union(Bounds2.Around(bounds.Centre, new Vector2(HitArea.SmallestSide)));
            if (!reach.Transformed(area.Object.WorldMatrix).Contains(point.AsVector2())) continue;

            if (bounds.Contains(area.Object.ToLocal(point with { Z = area.Object.Position.Z }).AsVector2()))
            {
                if (!area.TakesOnlyDrags) return area.Reacts ? area : nearMiss ?? area;

                turned ??= area;
            }
            else if (!area.TakesOnlyDrags) nearMiss ??= area;
        }

        return nearMiss ?? turned;
    }

    private static SceneObject MakeRoot()
    {
        if (!Time.IsDriven) WarmUp();
        _root = new SceneObject(RootName) { Layer = Layers.UI, SurvivesSceneChange = true };
        _root.Add<ClipPanel>();
        _camera = new SceneObject(CameraName, _root).Add<Camera>();
        _camera.Orthographic = true;
        _camera.Clear = CameraClear.Depth;
        _camera.Order = CameraOrder;
        _camera.NearClip = -ModelDepth;
        _camera.FarClip = ModelDepth;
        _camera.CullingMask = Layers.Mask(Layers.UI);
        FitCamera();
        return _root;
    }

    private static void FitCamera() => _camera?.OrthographicSize = Screen.Size.Y / 2;
}
