/*
 * Gathers what the shaders need to know of a camera and its light, and hands it to the device as
 * raw bytes. The constructor fills the fields that follow from these two; the shadow and projector
 * matrices, Shadow and the lamps stay zero until they are set from outside, which has to happen
 * before Upload.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Kel.Engine;

/// <summary>
/// What all draws of a pass share. View.glsl has the same fields in the same order, and says what they hold.
/// </summary>
[StructLayout(LayoutKind.Sequential)]
internal struct ViewBlock
{
    public const int MostLamps = 8;

    public Matrix4x4 ViewProjection;
    public Matrix4x4 InverseViewProjection;
    public Matrix4x4 ToShadow;
    public Matrix4x4 ToFarShadow;
    public Matrix4x4 ToProjector;
    public Vector4 Eye;
    public Vector4 Forward;
    public Vector4 Sun;
    public Vector4 SunColor;
    public Vector4 SkyAmbient;
    public Vector4 GroundAmbient;
    public Vector4 FogColor;
    public Vector4 FogSunColor;
    public Vector4 RimColor;
    public Vector4 Fog;
    public Vector4 Shadow;
    public Vector4 Switches;
    public Vector4 Subject;
    public PerLamp LampPlaces;
    public PerLamp LampColors;

    public ViewBlock(Camera camera, Lighting light)
    {
        ViewProjection = camera.ViewProjection;
        Matrix4x4.Invert(ViewProjection, out InverseViewProjection);
        Eye = new Vector4(camera.Object.Position, camera.Orthographic ? 1 : 0);
        // W is the height of the view divided by its rows of pixels: a half height of 5 on 1000
        // rows gives 0.01.
        Forward = new Vector4(camera.Object.Forward, camera.HalfHeight * 2 / camera.PixelSize.Y);

        // For a camera that does not show the world, the direction turns along with the camera, so
        // the light keeps its side of the picture.
        Vector3 sun = camera.ShowsWorld ? light.SunDirection : camera.Object.Rotation.Turn(light.SunDirection);
        Sun = new Vector4(sun.Normalized(), Time.Cycle);
        SunColor = light.SunColor.AsVector4();
        SkyAmbient = light.SkyAmbient.AsVector4();
        GroundAmbient = light.GroundAmbient.AsVector4();
        FogColor = light.FogColor.AsVector4();
        FogSunColor = light.FogSunColor.AsVector4();
        RimColor = light.RimColor.AsVector4();
        Fog = new Vector4(light.FogStart, light.FogDensity, light.FogHeightFalloff, light.FogMost);
        Switches = new Vector4(0, light.Sky is null ? 0 : 1, 0, light.CloudShade);
        // An opening has a radius of at least 0.9, so a W of 0 can only mean that there is no
        // subject.
        Subject = Opening.Of(camera) is { } opening ? new Vector4(opening.Subject, opening.Radius) : default;
    }

    /// <summary>
    /// The memory goes out as it lies, so a field that is moved, added or resized shifts all that
    /// follow it.
    /// </summary>
    public readonly void Upload(IGraphicsDevice device) =>
        device.WriteViewBlock(MemoryMarshal.AsBytes(new ReadOnlySpan<ViewBlock>(in this)));

    [InlineArray(MostLamps)]
    public struct PerLamp
    {
        private Vector4 _first;
    }
}
