/*
 * Renders small scenes with real OpenGL and reads colours back from the frame. The constructor
 * makes the offscreen window first, because Renderer.Start looks up its functions in that window's
 * context, and Dispose takes both down in the opposite order. A test builds its scene with Box,
 * Square, AddYieldingSlab or AddProjector, runs Frames, and asks At for the colour where a point
 * of the world appears. At sees only the last frame, so Frames must come between a change and its
 * check. Thresholds leave room for lighting, and where possible a test compares two points or two
 * frames instead.
 */
namespace Kel.Engine.Tests;

/// <summary>Needs a context without a display and away from the main thread, which only Linux gives.</summary>
public sealed class OpenGlFactAttribute : FactAttribute
{
    /// <summary>
    /// A Skip of null lets the test run; a text skips it and is shown as the reason.
    /// </summary>
    public OpenGlFactAttribute() => Skip = OperatingSystem.IsLinux() ? null : "Offscreen OpenGL needs Linux.";
}

/// <summary>
/// Draws small pictures with real OpenGL, and looks at the pixels where points of the world should be.
/// </summary>
public sealed class OpenGlTests : EngineTest
{
    private readonly NativeWindow _window;
    private readonly Camera _camera;

    public OpenGlTests()
    {
        _window = new NativeWindow("Test", 160, 120, offscreen: true);
        _camera = new SceneObject("Camera") { Position = new Vector3(0, 1, -8) }.Add<Camera>();
        Renderer.Start(NativeWindow.FindFunction);
        RenderQuality.Current = RenderQuality.High with { ShadowMapSize = 512 };
        // A plain background in place of the sky, so that a gap has a known colour.
        _camera.Clear = CameraClear.Color;
    }

    public override void Dispose()
    {
        // Stops the renderer while the window's context still exists; after the next line there
        // would be none to clean up in.
        Renderer.Start(null);
        _window.Dispose();
        base.Dispose();
    }

    [OpenGlFact]
    public void Every_shader_compiles_for_the_world_and_for_windows()
    {
        Lighting.Current = Lighting.Dusk;
        _camera.Clear = CameraClear.Sky;
        new SceneObject("Lamps").Add<Scenery>().AddLamp(Vector3.Zero, Vector3.One, 5);
        AddProjector(Texture.White);
        // A second camera at the same place that clears only depth, so every shader is also drawn
        // over the first picture.
        new SceneObject("Windows") { Position = _camera.Object.Position }.Add<Camera>().Clear = CameraClear.Depth;
        SceneObject template = SampleModel.Load();
        foreach (Shader shader in ShaderLibrary.All.Where(shader => !shader.Overlay))
        {
            template.Clone().GetBelow<ModelRenderer>()!.SharedMaterial = new Material(shader);
            // Each shader is used on a skinned model and on a half-transparent box, which covers
            // its variants for both. A failed compile shows up as a fault below.
            Box(Vector3.Zero, Color.White with { A = 0.6f }).SharedMaterial!.Shader = shader;
        }

        Frames();
        // The second quality draws everything again, along paths that the high one doesn't take.
        RenderQuality.Current = RenderQuality.Low;
        Frames();
        Assert.Empty(Logged.Faults);
    }

    [OpenGlFact]
    public void A_broken_shader_is_logged_once_with_its_line_and_drawn_magenta()
    {
        // The error is on the second line of the source, and the log must count lines as the
        // source does, whatever is put before it.
        Box(Vector3.One, Color.White).SharedMaterial = new Material(new Shader("Odd.glsl", "void main() {\n    nonsense;\n}"));
        RenderQuality.Current = RenderQuality.Low;
        // Two frames, so that a fault logged anew with each draw would be seen.
        Frames(2);

        Assert.True(At(Vector3.One) is { R: > 0.7f, G: < 0.3f, B: > 0.7f });
        Assert.Contains("Odd.glsl:2", Assert.Single(Logged.Faults));
    }

    [OpenGlFact]
    public void Scenery_before_the_subject_has_a_round_opening_and_stays_whole_behind_it()
    {
        AddYieldingSlab(Matrix4x4.CreateScale(12, 8, 0.2f) * Matrix4x4.CreateTranslation(0, 2, 0));
        Vector3 corner = new(3.4f, 3.4f, 0);
        Frames();
        // Taken while no subject is set, as the measure for the whole slab.
        float solid = At(corner).G;
        Assert.True(At(Vector3.Zero).G > 0.2f);

        foreach (RenderQuality quality in (RenderQuality[])[RenderQuality.High, RenderQuality.Low])
        {
            RenderQuality.Current = quality;
            // Now the slab at z = 0 stands between the eye at z = -8 and the subject. The middle
            // must show the dark background, while the corner, outside the round opening, keeps
            // its colour.
            _camera.Subject = new Vector3(0, 0, 4);
            Frames();
            Assert.Equal(solid, At(corner).G, 0.05f);
            Assert.True(At(Vector3.Zero).G < 0.05f);

            // With the subject before the slab nothing is hidden, so the same place must be filled
            // again.
            _camera.Subject = new Vector3(0, 0, -3);
            Frames();
            Assert.True(At(Vector3.Zero).G > 0.2f);
        }
    }

    [OpenGlFact]
    public void Grass_beside_the_eye_stays_at_the_fastest_quality()
    {
        RenderQuality.Current = RenderQuality.Low;
        // 2.3 before the eye and 0.8 beside the line to the subject: close enough to fill much of
        // the picture, but not in the way.
        Vector3 grass = new(0.8f, 0.8f, -5.7f);
        AddYieldingSlab(Matrix4x4.CreateTranslation(grass));
        _camera.Subject = new Vector3(0, 0, 4);
        Frames();
        Assert.True(At(grass).G > 0.2f);
    }

    [OpenGlFact]
    public void The_floor_before_the_subject_stays_solid()
    {
        // A ramp that rises by 30 degrees away from the camera and passes over the subject, which
        // is set below.
        AddYieldingSlab(
            Matrix4x4.CreateScale(12, 0.2f, 16) * Matrix4x4.CreateRotationX(-MathF.PI / 6) * Matrix4x4.CreateTranslation(0, 1.7f, 7));
        // Both points lie on the ramp's upper side. The line from the eye to the subject passes at
        // height 0.31 over the first, so right at it, and at 0.51 over the second, 2.2 above it.
        Vector3 top = new(0, 0.3f, 4.4f);
        Vector3 foot = new(0, -1.7f, 0.9f);
        Frames();
        float solidTop = At(top).G;
        float solidFoot = At(foot).G;

        _camera.Subject = new Vector3(0, 0, 10);
        Frames();
        Assert.InRange(At(top).G, 0, solidTop * 0.4f);
        Assert.Equal(solidFoot, At(foot).G, 0.02f);
    }

    [OpenGlFact]
    public void The_skin_follows_the_bones()
    {
        Animator animator = SampleModel.Load().Clone().Get<Animator>()!;
        // The triangle lies along the arm, which points to negative x after the import. The
        // quarter turn sets it upright above the shoulder at (0, 1, 0).
        Vector3 lowered = new(-0.8f, 1, 0);
        Vector3 raised = new(0, 1.8f, 0);
        Frames();
        Assert.True(At(lowered).G > 0.2f && At(raised).G < 0.05f);

        animator.Play("raise", 1);
        Frames();
        Assert.True(At(lowered).G < 0.05f && At(raised).G > 0.2f);
    }

    [OpenGlFact]
    public void Sun_and_projector_darken_the_ground_under_a_caster()
    {
        // The sun stands almost straight above, so the shadow falls right below the box. The open
        // point is 2 nearer to the camera and gets none.
        Lighting.Current = Lighting.Day with { SunDirection = new Vector3(0, 1, 0.01f) };
        _camera.Object.Position = new Vector3(0, 6, -10);
        _camera.Object.LookAt(Vector3.Zero);
        Box(Vector3.Zero, Color.Grey).Object.LocalScale = new Vector3(30, 0.01f, 30);
        Box(new Vector3(2, 2, 1), Color.White).Object.Layer = Layers.Player;
        Vector3 under = new(2, 0, 1);
        Vector3 open = new(2, 0, -1);
        Frames();
        Assert.True(At(under).R < At(open).R - 0.1f);

        // Without casters for the sun both points must be equally bright, so the darkening checked
        // at the end comes from the projector alone.
        RenderQuality.ShadowCasters = 0;
        Frames();
        Assert.Equal(At(open).R, At(under).R, 0.03f);

        var picture = new RenderTexture(128, 128, samples: 4);
        // This camera sits on the projector and looks down as it does, so what it draws falls in
        // the right place on the ground.
        Camera above = AddProjector(picture).Add<Camera>();
        above.Target = picture;
        above.Orthographic = true;
        above.OrthographicSize = 10;
        // Drawn ahead of the main camera, which needs the finished picture in the same frame.
        above.Order = -1;
        // Only the box is on this layer. The ground would otherwise fill the picture and darken
        // itself everywhere.
        above.CullingMask = Layers.Mask(Layers.Player);
        above.BackgroundColor = Color.Clear;
        Frames();
        Assert.True(At(under).R < At(open).R - 0.1f);
    }

    [OpenGlFact]
    public void Far_scenery_casts_a_shadow_for_as_long_as_it_stands()
    {
        // Fog and clouds would change the two points unequally, so both are off and only the
        // shadow is left.
        Lighting.Current = Lighting.Day with { SunDirection = new Vector3(0, 1, 0.01f), FogMost = 0, CloudShade = 0 };
        Vector3 under = new(0, 0, 70);
        Vector3 open = new(20, 0, 70);
        _camera.Object.Position = new Vector3(0, 25, 0);
        _camera.Object.LookAt(under);
        Box(under, Color.Grey).Object.LocalScale = new Vector3(90, 0.01f, 90);
        // A frame without the roof comes first, so a far shadow that is kept between frames must
        // be renewed when the roof is added, and again when it is switched off.
        Frames();

        Scenery roof = new SceneObject("Roof").Add<Scenery>();
        roof.Add(Shapes.Cube, [new(ShaderLibrary.Lit)], [new(Matrix4x4.CreateScale(12, 1, 12) * Matrix4x4.CreateTranslation(0, 12, 70))]);
        Frames(2);
        Assert.True(At(under).R < At(open).R - 0.1f);

        roof.Enabled = false;
        Frames();
        Assert.Equal(At(open).R, At(under).R, 0.03f);
    }

    [OpenGlFact]
    public void A_model_in_a_window_lies_between_quads_and_is_cut_to_its_panel()
    {
        _camera.Clear = CameraClear.Depth;
        _camera.Orthographic = true;
        _camera.OrthographicSize = 3;
        MeshRenderer model = Box(new Vector3(0, 1, 0), Color.Green);
        model.Object.LocalScale = new Vector3(4);
        // Queue 3001 puts the model between the squares. The area is the upper half of the screen,
        // which here means heights from 1 upwards.
        model.Place = new DrawPlace(3001, new Vector4(0, 0.5f, 1, 1));
        // Blue is made first and must still end up on top, so the queue decides and not the order
        // of creation.
        Square(Color.Blue, left: 1, queue: 3002);
        Square(Color.Red, left: -4, queue: 3000);
        Frames();

        Assert.True(At(new Vector3(-1, 2, 0)) is { R: < 0.3f, G: > 0.5f });
        // The cube reaches down to -1, but is cut away here, and the red square behind it shows
        // without any tint.
        Assert.Equal(Color.Red, At(new Vector3(-1, 0, 0)));
        Assert.Equal(Color.Blue, At(new Vector3(1.5f, 2, 0)));
    }

    [OpenGlFact]
    public void The_clipping_shader_cuts_a_glow_to_its_area_and_leaves_it_see_through()
    {
        _camera.BackgroundColor = Color.Blue;
        MeshRenderer glow = Box(new Vector3(0, 1, 0), Color.Red);
        glow.Object.LocalScale = new Vector3(4, 4, 0.01f);
        glow.Material!.Shader = ShaderLibrary.Effect;
        // Replaces the shader set just before. The glow must go on blending after the change,
        // which the check for red and blue together shows.
        glow.Material.Shader = Shader.Find("KEL/Model/RenderClip")!;
        // Leaves x from 0 to 9 and y from -9 to 9, so the glow's left half is cut off.
        glow.Material.SetVector("_Area", new Vector4(0, -9, 9, 9));
        glow.Material.SetFloat("_IsClip", 1);
        Frames();

        Assert.True(At(new Vector3(1, 1, 0)) is { R: > 0.7f, B: > 0.7f });
        Assert.True(At(new Vector3(-1, 1, 0)) is { R: < 0.3f, B: > 0.7f });
    }

    [OpenGlFact]
    public void A_fading_model_shows_what_is_behind_it()
    {
        _camera.BackgroundColor = Color.Blue;
        Box(Vector3.One, Color.Red with { A = 0.5f });
        Frames();

        Assert.True(At(Vector3.One) is { R: > 0.2f, B: > 0.5f and < 0.85f });
    }

    private static void AddYieldingSlab(Matrix4x4 toWorld)
    {
        var material = new Material(ShaderLibrary.Lit);
        // Marks the slab as scenery that may open before the camera's subject. Without it the
        // material is drawn solid.
        material.SetFloat("_GivesWay", 1);
        new SceneObject("Slab").Add<Scenery>().Add(Shapes.Cube, [material], [new MeshInstance(toWorld)], castsShadows: false);
    }

    private static MeshRenderer Box(Vector3 position, Color color) =>
        new SceneObject("Box") { Position = position }.Add<MeshRenderer>(
            box =>
            {
                box.Mesh = Shapes.Cube;
                box.SharedMaterial = new Material(ShaderLibrary.Lit) { Color = color };
            });

    private static void Square(Color color, float left, int queue) =>
        new SceneObject("Square") { Position = new Vector3(left, -3, 0) }.Add<FlatSquare>(
            square => square.SharedMaterial = new Material(ShaderLibrary.Interface) { Color = color, RenderQueue = queue });

    private static SceneObject AddProjector(Texture picture)
    {
        var material = new Material(Shader.Find("KEL/ProjectorShadow")!);
        material.SetTexture("_ShadowTex", picture);
        material.SetFloat("_Intensity", 0.7f);
        // Turned by 90 degrees about x, it looks straight down from height 20.
        var holder = new SceneObject("Projector") { Position = new Vector3(0, 20, 0), Euler = new Vector3(90, 0, 0) };
        holder.Add<ShadowProjector>().Material = material;
        return holder;
    }

    private Color At(Vector3 point)
    {
        Vector2 pixel = Screen.UnitsToPixel(_camera.WorldToScreenPoint(point).AsVector2());
        // The picture has four bytes a pixel, row after row. At a width of 160, pixel (80, 60)
        // starts at (60 * 160 + 80) * 4 = 38,720. A point outside the picture reads another pixel
        // or throws.
        Span<byte> rgb = Renderer.ReadPixels().AsSpan(((int)pixel.Y * Screen.Width + (int)pixel.X) * 4);
        return Color.FromBytes(rgb[0], rgb[1], rgb[2]);
    }

    private sealed class FlatSquare : ObjectRenderer
    {
        protected internal override void Submit(DrawList list)
        {
            // Gives room for one quad's four corners inside the list itself, so writing to the
            // span is all that is needed.
            Span<SpriteVertex> corners = list.AddQuads(
                1, SharedMaterial!, SharedMaterial!.RenderQueue, Object.Position);
            for (int i = 0; i < 4; i++)
            {
                // The corners go round the square: (0, 0), (8, 0), (8, 8), (0, 8).
                var offset = new Vector3(i is 1 or 2 ? 8 : 0, i >= 2 ? 8 : 0, 0);
                corners[i] = new SpriteVertex(Object.Position + offset, default, SharedMaterial.Color.Packed);
            }
        }
    }
}
