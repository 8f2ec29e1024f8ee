namespace Kel.Engine;

/// <summary>Turns draw calls into the device's commands.</summary>
internal sealed class CallPainter(IGraphicsDevice device)
{
    /// <summary>What the vertex stage needs, and so also the shader that stands in for a broken one.</summary>
    private const ShaderVariant GeometryVariants = ShaderVariant.Skinned | ShaderVariant.Quads;

    private const ShaderVariant LightVariants = ShaderVariant.Shadows | ShaderVariant.Lamps | ShaderVariant.Projector | ShaderVariant.Plain;

    public void Draw(DrawCall call, ShaderVariant pass)
    {
        if (call.Material is not { } material)
        {
            device.SetScissor(default);
            device.Clear(null);
            return;
        }

        device.SetScissor(call.Clip);
        ShaderVariant variant = call.Variant | pass;
        RenderState state = material.State;
        if ((variant & (ShaderVariant.Outline | ShaderVariant.Quads)) != 0) variant &= ~LightVariants;
        if ((variant & ShaderVariant.Outline) != 0) state = state with { Cull = CullMode.Front };
        if ((variant & ShaderVariant.Opening) != 0) state = state with { SmoothHoles = true };
        if ((variant & (ShaderVariant.Depth | ShaderVariant.Fade)) != 0) state = state with { SmoothHoles = false };
        if ((variant & ShaderVariant.Fade) != 0)
        {
            // Depth goes first, so that a fading model shows only its nearest surface and none of its insides.
            state = state with { Blend = BlendMode.Premultiplied };
            Draw(call, material, variant & GeometryVariants | ShaderVariant.Depth, state);
        }

        Draw(call, material, variant, state);
    }

    /// <summary>Covers the current target.</summary>
    public void DrawFullScreen(Material material, RenderState state, params ReadOnlySpan<(int PropertyId, GpuTexture Texture)> inputs)
    {
        if (material.Shader.OnDevice(device, ShaderVariant.None) is not { } program) return;

        device.SetScissor(default);
        Bind(program, material, state, inputs);
        device.DrawFullScreen();
    }

    private void Draw(DrawCall call, Material material, ShaderVariant variant, RenderState state)
    {
        GpuProgram? program =
            material.Shader.OnDevice(device, variant)
                ?? ShaderLibrary.Broken.OnDevice(device, variant & GeometryVariants);
        if (program is null) return;

        Bind(program, material, state, []);
        if (call.Mesh is { } mesh)
        {
            DrawPart(call, mesh, program, variant, state);
        }
        else
        {
            device.SetTransform(call.ToWorld);
            device.DrawQuads(call.Quads!.OnDevice(device), call.First, call.Count);
        }
    }

    private void DrawPart(DrawCall call, Mesh mesh, GpuProgram program, ShaderVariant variant, RenderState state)
    {
        MeshPart part = mesh.Parts[call.Part];
        GpuGeometry geometry = mesh.OnDevice(device);
        int closed = HidesBacks(variant, state) ? part.ClosedCount : 0;
        if (closed > 0)
        {
            device.SetPipeline(program, state with { Cull = CullMode.Back });
            device.DrawInstances(geometry, part.FirstIndex, closed, call.First, call.Count);
            device.SetPipeline(program, state);
        }

        if (closed == part.IndexCount) return;

        device.DrawInstances(geometry, part.FirstIndex + closed, part.IndexCount - closed, call.First, call.Count);
    }

    /// <summary>
    /// Whether two draws are worth it, one of them without the far sides of closed surfaces: a graphics card takes more
    /// time for the draw than for the triangles. An opening lets one see inside.
    /// </summary>
    private static bool HidesBacks(ShaderVariant variant, RenderState state) =>
        state.Cull == CullMode.None && (variant & (ShaderVariant.Plain | ShaderVariant.Opening)) == ShaderVariant.Plain;

    private void Bind(GpuProgram program, Material material, RenderState state, ReadOnlySpan<(int PropertyId, GpuTexture Texture)> inputs)
    {
        device.SetPipeline(program, state);

        // The null device's programs have no parameters. It takes the pictures all the same, or the pixels would
        // stay in memory as they never do in play.
        if (Texture.IsDeviceFinal && device is NullDevice) material.TakeTexturesTo(device);
        foreach (ref readonly ProgramParameter parameter in program.Parameters)
        {
            if (parameter.IsTexture)
                device.SetTexture(parameter.Location, TextureOf(parameter.PropertyId, material, inputs));
            else device.SetParameter(parameter, material.GetVector(parameter.PropertyId));
        }
    }

    private GpuTexture TextureOf(int propertyId, Material material, ReadOnlySpan<(int PropertyId, GpuTexture Texture)> inputs)
    {
        foreach ((int id, GpuTexture texture) in inputs)
        {
            if (id == propertyId) return texture;
        }

        return (material.GetTexture(propertyId) ?? Texture.White).OnDevice(device);
    }
}
