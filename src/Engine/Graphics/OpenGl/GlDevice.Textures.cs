/*
 * Creates textures and the targets that passes draw to, and copies finished pictures on. Textures
 * are changed through Edit on a slot of their own, while SetTexture binds them for drawing and
 * remembers each slot in _boundTextures. A target has one framebuffer around its texture and, if
 * multisampled, a second one to draw on. Resolve must then copy the second into the first before
 * Present, ReadPixels or a shader can see the picture.
 */
using Silk.NET.OpenGL;

namespace Kel.Engine;

public sealed unsafe partial class GlDevice
{
    private const GLEnum MaxAnisotropy = (GLEnum)0x84FE;

    private readonly int _mostSamples;
    private readonly int _anisotropy;

    public GpuTexture CreateTexture(int width, int height, TextureFormat format)
    {
        var texture = new GlTexture(this, width, height, format);
        Edit(texture);
        // Passing null reserves the storage without filling it, so the contents are undefined
        // until written or drawn.
        _gl.TexImage2D(
            TextureTarget.Texture2D, 0, StorageOf(format), (uint)width, (uint)height, 0, ChannelsOf(format), PixelType.UnsignedByte, null);
        // OpenGL's default filter expects mipmaps, and a texture without them would read as
        // incomplete, so sampling is set at once.
        SetSampling(texture, new Sampling(TextureWrap.Clamp, Smooth: true, Mipmaps: false));
        // Relies on SetSampling having left this texture bound. MeasuredDepth goes without the
        // comparison, so a shader reads its plain value.
        if (format == TextureFormat.Depth) SetOption(GLEnum.TextureCompareMode, GLEnum.CompareRefToTexture);
        return texture;
    }

    public void WriteRows(GpuTexture texture, int top, int rows, ReadOnlySpan<byte> pixels)
    {
        Edit(texture);
        PixelFormat channels = ChannelsOf(texture.Format);
        // Only the full-size level changes. Smaller levels keep the old picture until SetSampling
        // renews them.
        _gl.TexSubImage2D(TextureTarget.Texture2D, 0, 0, top, (uint)texture.Width, (uint)rows, channels, PixelType.UnsignedByte, pixels);
    }

    public void SetSampling(GpuTexture texture, Sampling sampling)
    {
        Edit(texture);
        GLEnum filter = sampling.Smooth ? GLEnum.Linear : GLEnum.Nearest;
        GLEnum wrap = sampling.Wrap == TextureWrap.Repeat ? GLEnum.Repeat : GLEnum.ClampToEdge;
        GLEnum mipmapFilter = sampling.BlendsMipmaps ? GLEnum.LinearMipmapLinear : GLEnum.LinearMipmapNearest;
        // With mipmaps, shrinking is always linear within a level, so Smooth then matters only for
        // magnifying.
        SetOption(GLEnum.TextureMinFilter, sampling.Mipmaps ? mipmapFilter : filter);
        SetOption(GLEnum.TextureMagFilter, filter);
        SetOption(GLEnum.TextureWrapS, wrap);
        SetOption(GLEnum.TextureWrapT, wrap);
        if (!sampling.Mipmaps) return;

        _gl.GenerateMipmap(TextureTarget.Texture2D);
        if (_anisotropy > 1) SetOption(MaxAnisotropy, (GLEnum)_anisotropy);
    }

    public void SetTexture(int slot, GpuTexture texture)
    {
        // Skips the driver call when the slot already holds the texture. This works only while
        // bindings of these slots go through _boundTextures, which is why Edit uses another slot.
        if (_boundTextures[slot] == texture) return;

        var own = (GlTexture)texture;
        _boundTextures[slot] = own;
        _gl.ActiveTexture(TextureUnit.Texture0 + slot);
        _gl.BindTexture(TextureTarget.Texture2D, own.Handle);
    }

    public GpuTarget CreateTarget(TargetDescription description)
    {
        var texture = (GlTexture)CreateTexture(description.Width, description.Height, description.Format);
        // The driver's limit wins: 8 samples asked with a limit of 4 gives 4. The target's
        // Description still says 8.
        int samples = Math.Min(description.Samples, _mostSamples);
        // Without multisampling there is no readable depth, so Depth can be null even though the
        // description asks for it.
        bool showsDepth = description.ShowsDepth && samples > 1;
        var target = new GlTarget(this, description, texture, samples > 1)
        {
            Depth = showsDepth ? CreateTexture(description.Width, description.Height, TextureFormat.MeasuredDepth) : null,
        };
        bool isDepth = description.Format == TextureFormat.Depth;

        _gl.BindFramebuffer(FramebufferTarget.Framebuffer, target.TextureBuffer);
        GLEnum place = isDepth ? GLEnum.DepthAttachment : GLEnum.ColorAttachment0;
        _gl.FramebufferTexture2D(GLEnum.Framebuffer, place, GLEnum.Texture2D, texture.Handle, 0);
        if (isDepth)
        {
            // A framebuffer without colour must say so, or OpenGL 3.3 may call it incomplete.
            _gl.DrawBuffer(DrawBufferMode.None);
            _gl.ReadBuffer(ReadBufferMode.None);
        }

        if (target.Depth is GlTexture depth)
        {
            _gl.FramebufferTexture2D(GLEnum.Framebuffer, GLEnum.DepthAttachment, GLEnum.Texture2D, depth.Handle, 0);
        }

        // For a single-sampled target this is the same framebuffer as above, so drawing goes
        // straight into the texture.
        _gl.BindFramebuffer(FramebufferTarget.Framebuffer, target.DrawBuffer);
        if (samples > 1) AttachStorage(target, GLEnum.ColorAttachment0, description.Format, samples);
        // Depth and MeasuredDepth share one storage format, which OpenGL demands when Resolve
        // copies depth from one to the other.
        if (description.HasDepth) AttachStorage(target, GLEnum.DepthAttachment, TextureFormat.Depth, samples);

        GLEnum status = _gl.CheckFramebufferStatus(FramebufferTarget.Framebuffer);
        // A failure is only logged; the caller still gets the target.
        if (status != GLEnum.FramebufferComplete)
            Log.Fault($"The graphics driver cannot draw to {description}: {status}");
        return target;
    }

    public void Resolve(GpuTarget target, bool withDepth = false)
    {
        var own = (GlTarget)target;
        // A single-sampled target was drawn directly into its texture.
        if (own.DrawBuffer == own.TextureBuffer) return;

        ClearBufferMask parts = ClearBufferMask.ColorBufferBit | (withDepth ? ClearBufferMask.DepthBufferBit : 0);
        Copy(own.DrawBuffer, own.TextureBuffer, own.Description, turnOver: false, parts);
    }

    /// <summary>
    /// Framebuffer 0 is the window. Its rows count from the bottom while targets keep their top row
    /// first, so the copy is turned over. Nothing is scaled.
    /// </summary>
    public void Present(GpuTarget target) =>
        Copy(((GlTarget)target).TextureBuffer, 0, target.Description, turnOver: true);

    public void ReadPixels(GpuTarget target, Span<byte> pixels)
    {
        (int width, int height) = (target.Description.Width, target.Description.Height);
        // Four bytes to a pixel, so 640 by 480 needs 1,228,800. The driver writes through a bare
        // pointer, so a shorter span must be refused here.
        ArgumentOutOfRangeException.ThrowIfLessThan(pixels.Length, width * height * 4);
        _gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, ((GlTarget)target).TextureBuffer);
        _gl.ReadPixels(0, 0, (uint)width, (uint)height, PixelFormat.Rgba, PixelType.UnsignedByte, pixels);
    }

    private static InternalFormat StorageOf(TextureFormat format) => format switch
    {
        TextureFormat.R8 => InternalFormat.R8,
        TextureFormat.HighRange => InternalFormat.Rgba16f,
        TextureFormat.Depth or TextureFormat.MeasuredDepth => InternalFormat.DepthComponent24,
        _ => InternalFormat.Rgba8,
    };

    /// <summary>
    /// Must suit StorageOf: OpenGL rejects colour channels for depth storage, even when no pixels
    /// are passed.
    /// </summary>
    private static PixelFormat ChannelsOf(TextureFormat format) => format switch
    {
        TextureFormat.R8 => PixelFormat.Red,
        TextureFormat.Depth or TextureFormat.MeasuredDepth => PixelFormat.DepthComponent,
        _ => PixelFormat.Rgba,
    };

    // Software rasterisers offer it too, and then take minutes for one picture.
    private int ChooseAnisotropy() =>
        !IsSoftware && _gl.IsExtensionPresent("GL_EXT_texture_filter_anisotropic") ? 4 : 1;

    /// <summary>Binds a texture to a slot that no program reads, so that changing it disturbs no draw.</summary>
    private void Edit(GpuTexture texture)
    {
        _gl.ActiveTexture(TextureUnit.Texture0 + SharedSlots.Count);
        _gl.BindTexture(TextureTarget.Texture2D, ((GlTexture)texture).Handle);
    }

    private void SetOption(GLEnum option, GLEnum value) => _gl.TexParameter(GLEnum.Texture2D, option, (int)value);

    /// <summary>
    /// Attaches to the framebuffer bound at the time, so the caller binds it first. The buffer is
    /// noted in Storages so that it can be deleted with the target.
    /// </summary>
    private void AttachStorage(GlTarget target, GLEnum place, TextureFormat format, int samples)
    {
        uint storage = _gl.GenRenderbuffer();
        target.Storages.Add(storage);
        _gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, storage);
        (uint width, uint height) = ((uint)target.Description.Width, (uint)target.Description.Height);
        _gl.RenderbufferStorageMultisample(
            GLEnum.Renderbuffer, samples > 1 ? (uint)samples : 0, StorageOf(format), width, height);
        _gl.FramebufferRenderbuffer(GLEnum.Framebuffer, place, GLEnum.Renderbuffer, storage);
    }

    private void Copy(
        uint from, uint to, TargetDescription size, bool turnOver, ClearBufferMask parts = ClearBufferMask.ColorBufferBit)
    {
        // The scissor limits copies as well, and one left from drawing would cut the picture.
        SetScissor(default);
        _gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, from);
        _gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, to);
        (int first, int last) = turnOver ? (size.Height, 0) : (0, size.Height);
        _gl.BlitFramebuffer(
            0, 0, size.Width, size.Height, 0, first, size.Width, last, parts, BlitFramebufferFilter.Nearest);
    }

    private sealed class GlTexture(GlDevice device, int width, int height, TextureFormat format)
        : GpuTexture(device, width, height, format)
    {
        public uint Handle { get; } = device._gl.GenTexture();

        /// <summary>
        /// Queued for the same reason as in GlGeometry: a finalizer may be the caller.
        /// </summary>
        protected override void OnReleased() => device._releases.Enqueue(() => device._gl.DeleteTexture(Handle));
    }

    private sealed class GlTarget : GpuTarget
    {
        private readonly GlDevice _device;

        public GlTarget(GlDevice device, TargetDescription description, GlTexture texture, bool isMultisampled)
            : base(device, description, texture)
        {
            _device = device;
            TextureBuffer = device._gl.GenFramebuffer();
            // Equal handles mark a target without multisampling; Resolve and OnReleased both test
            // for that.
            DrawBuffer = isMultisampled ? device._gl.GenFramebuffer() : TextureBuffer;
        }

        public uint TextureBuffer { get; }
        public uint DrawBuffer { get; }
        public List<uint> Storages { get; } = [];

        protected override void OnReleased()
        {
            // Disposes of the textures, which queue their own deletion.
            base.OnReleased();
            _device._releases.Enqueue(() =>
            {
                _device._gl.DeleteFramebuffer(TextureBuffer);
                if (DrawBuffer != TextureBuffer) _device._gl.DeleteFramebuffer(DrawBuffer);
                foreach (uint storage in Storages) _device._gl.DeleteRenderbuffer(storage);
            });
        }
    }
}
