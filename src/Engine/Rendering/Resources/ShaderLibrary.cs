/*
 * Builds the engine's built-in shaders once and keeps them in a table keyed by name. Field
 * initialisers make the shaders that code refers to directly, then the static constructor adds
 * those reached through the table alone. Figure and Unlit fill in shared settings and pass them to
 * Add, which loads the source, sets state and queue, and registers the result. WarmUp then asks
 * for chosen variants on the device, mixing shaders from the table with shaders from the fields.
 */
using System.Collections.Concurrent;

namespace Kel.Engine;

/// <summary>The shaders that can be found by name.</summary>
public static class ShaderLibrary
{
    // Solid things that hide much are drawn first, so that the costly ground is shaded only where it shows.
    private const int FoliageQueue = Shader.OpaqueQueue + 100;
    private const int TerrainQueue = Shader.OpaqueQueue + 200;
    private const int BlobQueue = Shader.LastOpaqueQueue - 50;
    private const int WaterQueue = Shader.TransparentQueue - 100;

    /// <summary>
    /// This table and TwoSided must stay above the shader fields: static initialisers run in
    /// textual order, and Add and Figure use both while those fields are being filled.
    /// </summary>
    private static readonly ConcurrentDictionary<string, Shader> ByName = new();
    private static readonly RenderState TwoSided = RenderState.Opaque with { Cull = CullMode.None };

    public static readonly Shader Character = Figure("Character");
    public static readonly Shader Lit = Add("Lit", "Surface.glsl", RenderState.Opaque, Shader.OpaqueQueue, "WIND");
    public static readonly Shader Foliage =
        Add("Foliage", "Surface.glsl", TwoSided with { SmoothHoles = true }, FoliageQueue, "WIND", "FOLIAGE");
    public static readonly Shader Terrain = Add("Terrain", "Terrain.glsl", RenderState.Opaque, TerrainQueue);
    public static readonly Shader Water = Add(
        "Water", "Water.glsl", RenderState.Transparent with { Blend = BlendMode.Alpha }, WaterQueue);
    public static readonly Shader Effect = Unlit("Effect");
    public static readonly Shader Particle = Unlit("Particle");

    /// <summary>A round glow or shade that needs no texture.</summary>
    public static readonly Shader Halo = Unlit("Halo", "SOFT_DISC");

    /// <summary>
    /// Bypasses Unlit because it needs its own queue, so it is built without AREA_CLIP.
    /// </summary>
    public static readonly Shader BlobShadow = Add(
        "BlobShadow", "Effect.glsl", RenderState.Transparent, BlobQueue, "SOFT_DISC");

    public static readonly Shader Interface =
        Add("Interface", "Interface.glsl", RenderState.Transparent with { DepthTest = false }, Shader.TransparentQueue);

    /// <summary>
    /// Sky and Broken skip Add, so Find and All don't return them and they keep the state and queue
    /// that FromFile gives them.
    /// </summary>
    internal static readonly Shader Sky = Shader.FromFile("Sky", "Sky.glsl");
    internal static readonly Shader Broken = Shader.FromFile("Broken", "Broken.glsl");

    static ShaderLibrary()
    {
        Interface.Overlay = true;
        Figure("KEL/MainRole");
        Figure("KEL/Cutout/Diffuse");
        Figure("KEL/FlashColor", "FLASH");
        Figure("KEL/Model/RenderClip", "AREA_CLIP").OnlyAddsClipping = true;
        Unlit("KEL/Particles/Additive Area Clip").OnlyAddsClipping = true;
        Unlit("Effect/UI_liuguang");
        // A projector only reads this material's properties; the lit shaders do the drawing.
        Unlit("KEL/ProjectorShadow");
    }

    /// <summary>
    /// Values is a snapshot in no fixed order, so registering a shader during a walk doesn't
    /// disturb it.
    /// </summary>
    public static IEnumerable<Shader> All => ByName.Values;

    /// <summary>
    /// Names match exactly, including case; an unknown one gives null.
    /// </summary>
    public static Shader? Find(string name) => ByName.GetValueOrDefault(name);

    /// <summary>Lets a shader be found by its name, in place of any that had it.</summary>
    public static Shader Register(Shader shader) => ByName[shader.Name] = shader;

    /// <summary>
    /// Compiles what the world usually needs at the current quality, so that no first sight or first hit
    /// stalls a frame.
    /// </summary>
    public static void WarmUp()
    {
        // The lit flags follow the quality at the time of the call: with a shadow map size of 1024
        // and plain shading they are Shadows | Plain, with size 0 and no plain shading None.
        ShaderVariant lit = RenderQuality.Current.ShadowMapSize > 0 ? ShaderVariant.Shadows : ShaderVariant.None;
        if (RenderQuality.Current.PlainShading) lit |= ShaderVariant.Plain;
        // Goes by the table, so figures without a field, such as KEL/MainRole, are compiled too;
        // KEL/Model/RenderClip has an outline but is left out by its clipping flag.
        foreach (Shader shader in All.Where(shader => shader.HasOutline && !shader.OnlyAddsClipping))
        {
            foreach (ShaderVariant pass in (ShaderVariant[])[lit, lit | ShaderVariant.Fade, ShaderVariant.Outline, ShaderVariant.Depth])
            {
                shader.OnDevice(Renderer.Device, pass | ShaderVariant.Skinned);
            }
        }

        foreach (Shader shader in (Shader[])[Character, Lit, Foliage, Terrain, Water, Effect])
            shader.OnDevice(Renderer.Device, lit);
        if (RenderQuality.Current.PlainShading) Lit.OnDevice(Renderer.Device, lit | ShaderVariant.Corners);
        Character.OnDevice(Renderer.Device, lit | ShaderVariant.Fade);
        foreach (ShaderVariant pass in (ShaderVariant[])[lit, ShaderVariant.Outline])
        {
            Character.OnDevice(Renderer.Device, pass | ShaderVariant.Skinned | ShaderVariant.Opening);
        }

        foreach (Shader shader in (Shader[])[Lit, Foliage])
        {
            foreach (ShaderVariant pass in (ShaderVariant[])[lit | ShaderVariant.Opening, ShaderVariant.Depth])
            {
                shader.OnDevice(Renderer.Device, pass);
            }
        }

        // Particles are unlit, so the quality flags are left off.
        Particle.OnDevice(Renderer.Device, ShaderVariant.Quads);
    }

    private static Shader Figure(string name, params string[] defines)
    {
        Shader shader = Add(name, "Surface.glsl", TwoSided, Shader.OpaqueQueue, ["HAIR", .. defines]);
        // This flag also puts the shader into WarmUp's skinned passes.
        shader.HasOutline = true;
        return shader;
    }

    private static Shader Unlit(string name, params string[] defines) =>
        Add(name, "Effect.glsl", RenderState.Transparent, Shader.TransparentQueue, ["AREA_CLIP", .. defines]);

    private static Shader Add(string name, string file, RenderState state, int queue, params string[] defines)
    {
        Shader shader = Shader.FromFile(name, file, defines);
        shader.State = state;
        shader.Queue = queue;
        // Registering replaces only the table entry; a static field keeps the shader it was given.
        return Register(shader);
    }
}
