/*
 * Builds shader programs and sets their uniforms. CreateProgram compiles and links, ties the
 * shared view block and samplers to their fixed places, and lists the uniforms that a material may
 * set. SetParameter and SetTransform then write to the current program, so the right one must be
 * in use before they are called.
 */
using Silk.NET.OpenGL;

namespace Kel.Engine;

public sealed unsafe partial class GlDevice
{
    private static readonly (string Name, int Slot)[] SharedSamplers =
    [
        ("uShadowMap", SharedSlots.ShadowMap),
        ("uFarShadowMap", SharedSlots.FarShadowMap),
        ("uSky", SharedSlots.Sky),
        ("uProjected", SharedSlots.Projected),
        ("uBones", SharedSlots.Bones),
        ("uSeen", SharedSlots.Seen),
        ("uSeenDepth", SharedSlots.SeenDepth),
    ];

    /// <summary>
    /// Compiling and linking stop at the first failure, whose log becomes the error text; the
    /// unfinished program is then deleted. A program that succeeds is left as the current one.
    /// </summary>
    public GpuProgram? CreateProgram(string vertexSource, string fragmentSource, out string error)
    {
        uint handle = _gl.CreateProgram();
        string? failure = Attach(handle, ShaderType.VertexShader, vertexSource)
            ?? Attach(handle, ShaderType.FragmentShader, fragmentSource)
            ?? Link(handle);
        error = failure ?? "";
        if (failure is not null)
        {
            _gl.DeleteProgram(handle);
            return null;
        }

        // Uniform1 writes to the program in use, so this must come before the samplers are set,
        // here and in FindParameters.
        _gl.UseProgram(handle);
        uint block = _gl.GetUniformBlockIndex(handle, "View");
        // The block index is uint.MaxValue when the program has no "View" block.
        if (block != uint.MaxValue) _gl.UniformBlockBinding(handle, block, ViewBlockBinding);
        // A sampler that the program lacks has location -1, and OpenGL ignores writes to that.
        foreach ((string name, int slot) in SharedSamplers) _gl.Uniform1(_gl.GetUniformLocation(handle, name), slot);

        // UseProgram above has changed the current program, so _program must follow, or
        // SetTransform would use another program's location.
        return _program = new GlProgram(this, handle, FindParameters(handle));
    }

    /// <summary>
    /// Only for numbers: a texture parameter's Location is a slot, not a uniform location, and
    /// belongs in SetTexture.
    /// </summary>
    public void SetParameter(in ProgramParameter parameter, Vector4 value)
    {
        switch (parameter.Components)
        {
            case 1: _gl.Uniform1(parameter.Location, value.X); break;
            case 2: _gl.Uniform2(parameter.Location, value.X, value.Y); break;
            case 3: _gl.Uniform3(parameter.Location, value.X, value.Y, value.Z); break;
            default: _gl.Uniform4(parameter.Location, value.X, value.Y, value.Z, value.W); break;
        }
    }

    public void SetTransform(in Matrix4x4 toWorld)
    {
        // The matrix is passed untransposed, so its rows in memory become the shader's columns.
        fixed (Matrix4x4* numbers = &toWorld) _gl.UniformMatrix4(
            _program!.TransformLocation, 1, false, (float*)numbers);
    }

    private string? Attach(uint program, ShaderType stage, string source)
    {
        uint shader = _gl.CreateShader(stage);
        _gl.ShaderSource(shader, source);
        _gl.CompileShader(shader);
        string? failure = _gl.GetShader(shader, ShaderParameterName.CompileStatus) == 0
            ? _gl.GetShaderInfoLog(shader)
            : null;
        _gl.AttachShader(program, shader);
        // An attached shader is only marked for deletion and goes when its program does.
        _gl.DeleteShader(shader);
        return failure;
    }

    private string? Link(uint program)
    {
        _gl.LinkProgram(program);
        return _gl.GetProgram(program, ProgramPropertyARB.LinkStatus) == 0 ? _gl.GetProgramInfoLog(program) : null;
    }

    /// <summary>
    /// Samplers are numbered from 0 in the order the driver lists them, while numbers keep their
    /// uniform location. A sampler, a vec4 and a second sampler give slot 0, the vec4's location
    /// and slot 1. Shared slots begin at 8, which leaves eight for the material.
    /// </summary>
    private ProgramParameter[] FindParameters(uint program)
    {
        var parameters = new List<ProgramParameter>();
        int slot = 0;
        int count = _gl.GetProgram(program, ProgramPropertyARB.ActiveUniforms);
        for (uint i = 0; i < count; i++)
        {
            string name = _gl.GetActiveUniform(program, i, out _, out UniformType type);
            if (!name.StartsWith('_')) continue;

            int location = _gl.GetUniformLocation(program, name);
            int components = type switch
            {
                UniformType.Sampler2D => 0,
                UniformType.Float => 1,
                UniformType.FloatVec2 => 2,
                UniformType.FloatVec3 => 3,
                _ => 4,
            };
            if (components == 0) _gl.Uniform1(location, slot);
            parameters.Add(new ProgramParameter(Shader.PropertyId(name), components == 0 ? slot++ : location, components));
        }

        return [.. parameters];
    }

    private sealed class GlProgram(GlDevice device, uint handle, ProgramParameter[] parameters) : GpuProgram(device, parameters)
    {
        public uint Handle { get; } = handle;
        /// <summary>
        /// Looked up once, as SetTransform needs it often; -1 if the program has no such uniform.
        /// </summary>
        public int TransformLocation { get; } = device._gl.GetUniformLocation(handle, "uToWorld");

        protected override void OnReleased() => device._releases.Enqueue(() => device._gl.DeleteProgram(Handle));
    }
}
