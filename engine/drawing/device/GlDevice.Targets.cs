/*
 * Creates render textures on the graphics card, draws into them through cached framebuffers and
 * makes their contents readable. SetTarget and the copying methods ask GetFramebuffer for a
 * framebuffer, which first lets Prepare create missing textures and buffers. Drawing marks a
 * texture stale through MarkTarget, and PrepareForReading later resolves its samples and generates
 * its mip maps. Once PrepareScreen has run, drawing for the window goes to the _screen texture,
 * and ShowScreen copies that to the real window. Code that binds the read and draw framebuffers
 * separately must invalidate _boundFramebuffer and then restore the target.
 */
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>A render texture on the graphics card, with its depth buffer and its multisampled buffer.</summary>
internal sealed class GlRenderTexture(GlDevice device, uint name, TextureTarget target) : GlTexture(device, name, target)
{
    /// <summary>The multisampled buffer, which is resolved into the texture.</summary>
    public GlName? Samples;
    /// <summary>
    /// The depth renderbuffer that goes with the colour. It stays null without depth bits, and for
    /// a depth-only texture, which is itself the depth attachment.
    /// </summary>
    public GlName? Depth;

    /// <summary>Whether the samples must be resolved or the mip maps generated before the texture is read.</summary>
    public bool IsStale;
}

internal sealed unsafe partial class GlDevice
{
    /// <summary>Identifies a framebuffer by its attachments. Colour and depth can come from different textures.</summary>
    private readonly record struct FramebufferKey(uint Color, bool IsBuffer, int Face, uint Depth, bool IsDepthTexture);

    /// <summary>
    /// Holds one framebuffer per combination of attachments. An entry must go when one of its
    /// attachments is deleted, which DeleteFramebuffers does.
    /// </summary>
    private readonly Dictionary<FramebufferKey, uint> _framebuffers = [];

    /// <summary>The texture that receives everything drawn to the window. Unlike the window, it can be read at any time.</summary>
    private RenderTexture? _screen;
    /// <summary>
    /// The current target after the window has been replaced by _screen. RestoreTarget returns to
    /// it after work on other framebuffers.
    /// </summary>
    private DrawTarget _target;
    /// <summary>
    /// The framebuffer bound for both reading and drawing, or uint.MaxValue when the two may
    /// differ, which forces the next BindFramebuffer to call OpenGL.
    /// </summary>
    private uint _boundFramebuffer;
    private (int X, int Y, int Width, int Height) _viewport;

    public override void SetTarget(in DrawTarget target, int x, int y, int width, int height)
    {
        // Until PrepareScreen has created _screen, a screen target stays as it is and
        // GetFramebuffer maps it to framebuffer 0, the window.
        _target = target.IsScreen && _screen is not null ? DrawTarget.Of(_screen) : target;
        BindFramebuffer(GetFramebuffer(_target));
        if (_viewport == (x, y, width, height))
            return;
        // The viewport and the scissor rectangle are set together, so one cached value stands for
        // both. The scissor is needed because clears ignore the viewport.
        _viewport = (x, y, width, height);
        _gl.Viewport(x, y, (uint)width, (uint)height);
        _gl.Scissor(x, y, (uint)width, (uint)height);
    }

    /// <summary>
    /// Creates the screen texture at first and later assigns it a new description, so the same
    /// RenderTexture object follows changes of window size and quality. An AntiAliasing of 0
    /// becomes 1 sample, which Prepare treats as no multisampling.
    /// </summary>
    private void PrepareScreen()
    {
        var description = new RenderTextureDescription(Screen.Width, Screen.Height, RenderTextureFormat.Rgba8, 24)
        {
            Samples = Camera.DrawsWorldOnScreen ? Math.Max(1, QualitySettings.AntiAliasing) : 1,
        };
        if (_screen is null)
            _screen = new RenderTexture(description) { Name = "Screen" };
        else
            _screen.Description = description;
    }

    private void ShowScreen()
    {
        if (_screen is null)
            return;
        // GetFramebuffer runs before this bind takes effect. It may create a framebuffer and bind
        // it for both uses, so the window has to be bound for drawing afterwards.
        _gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, GetFramebuffer(DrawTarget.Of(_screen)));
        _gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, 0);
        HoldFence(0);
        CopyPixels(_screen.Width, _screen.Height);
    }

    /// <summary>
    /// Copies the whole depth buffer of the source into a rectangle of the current target, scaling
    /// it if the sizes differ. The scissor test is not switched off here, so while it is on the
    /// copy is also clipped to the current scissor rectangle.
    /// </summary>
    public override void CopyDepths(RenderTexture from, int x, int y, int width, int height)
    {
        // Both framebuffers are looked up before either is bound, because a lookup can create a
        // framebuffer and change both bindings.
        uint source = GetFramebuffer(DrawTarget.Of(from));
        uint target = GetFramebuffer(_target);
        _gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, source);
        _gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, target);
        // This goes through the cached setter, so the next SetState notices the change and
        // restores the depth writing it needs.
        SetDepthWrite(true);
        HoldFence(target);
        _gl.BlitFramebuffer(
            0,
            0,
            from.Width,
            from.Height,
            x,
            y,
            x + width,
            y + height,
            ClearBufferMask.DepthBufferBit,
            BlitFramebufferFilter.Nearest
        );
        // The read and draw bindings were set apart from the cache. Without this reset,
        // RestoreTarget could take the target for bound and leave the source bound for reading.
        _boundFramebuffer = uint.MaxValue;
        RestoreTarget();
    }

    /// <summary>Copies pixels from the read framebuffer to the draw framebuffer, resolving the samples.</summary>
    private void CopyPixels(int width, int height)
    {
        // A blit is clipped by the scissor rectangle, which still belongs to the last SetTarget.
        // With a 100 by 100 viewport, a larger picture would otherwise be copied in part.
        _gl.Disable(EnableCap.ScissorTest);
        _gl.BlitFramebuffer(0, 0, width, height, 0, 0, width, height, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
        _gl.Enable(EnableCap.ScissorTest);
        _boundFramebuffer = uint.MaxValue;
        RestoreTarget();
    }

    /// <summary>Marks the target as changed, so that it is resolved before it is read.</summary>
    private void MarkTarget()
    {
        // A target without colour has nothing to mark, so drawing depth alone leaves the flag
        // unchanged.
        if (_target.Color?.OnDevice is GlRenderTexture color)
            color.IsStale = true;
    }

    private void RestoreTarget() => BindFramebuffer(GetFramebuffer(_target));

    private void BindFramebuffer(uint frame)
    {
        if (_boundFramebuffer != frame)
            _gl.BindFramebuffer(FramebufferTarget.Framebuffer, _boundFramebuffer = frame);
    }

    /// <summary>
    /// Finds or creates the framebuffer for a target. Creating one leaves it bound, so callers that
    /// need a certain binding set it after this call.
    /// </summary>
    private uint GetFramebuffer(in DrawTarget target)
    {
        if (target.IsScreen)
            return 0;
        GlRenderTexture? color = target.Color is null ? null : Prepare(target.Color);
        GlRenderTexture? depth = target.Depth is null ? null : Prepare(target.Depth);
        bool depthIsTexture = target.Depth?.Description.IsDepthOnly == true;
        // Drawing goes to the multisampled buffer if there is one, otherwise straight to the
        // texture. The name 0 means that there is no colour attachment.
        uint colorName = color is null ? 0 : color.Samples?.Name ?? color.Name;
        uint depthName = (depthIsTexture ? depth?.Name : depth?.Depth?.Name) ?? 0;
        // Textures and renderbuffers are numbered separately, so a texture 5 and a renderbuffer 5
        // can exist together. The two flags keep their keys apart.
        var key = new FramebufferKey(colorName, color?.Samples is not null, target.Face, depthName, depthIsTexture);
        if (_framebuffers.TryGetValue(key, out uint frame))
            return frame;

        frame = _gl.GenFramebuffer();
        _framebuffers[key] = frame;
        // The attachment calls below act on the bound framebuffer, so it has to be bound first.
        BindFramebuffer(frame);
        if (key.IsBuffer)
        {
            _gl.FramebufferRenderbuffer(
                FramebufferTarget.Framebuffer,
                FramebufferAttachment.ColorAttachment0,
                RenderbufferTarget.Renderbuffer,
                key.Color
            );
        }
        else if (key.Color != 0)
        {
            AttachTexture(FramebufferAttachment.ColorAttachment0, color!, target.Face);
        }
        else
        {
            // Without a colour attachment, the draw and read buffers must be turned off, or OpenGL
            // may report the framebuffer as incomplete. The setting is stored in the framebuffer,
            // so once is enough.
            _gl.DrawBuffer(DrawBufferMode.None);
            _gl.ReadBuffer(ReadBufferMode.None);
        }
        if (key.IsDepthTexture)
        {
            AttachTexture(FramebufferAttachment.DepthAttachment, depth!, target.Face);
        }
        else if (key.Depth != 0)
        {
            _gl.FramebufferRenderbuffer(
                FramebufferTarget.Framebuffer,
                FramebufferAttachment.DepthAttachment,
                RenderbufferTarget.Renderbuffer,
                key.Depth
            );
        }
        // A refused framebuffer is logged but stays in the dictionary, so the message appears once
        // per key rather than at each bind.
        GLEnum status = _gl.CheckFramebufferStatus(FramebufferTarget.Framebuffer);
        if (status is not GLEnum.FramebufferComplete)
            Log.Error($"The graphics card refuses the target {(target.Color ?? target.Depth)!.Name}: {status}");
        return frame;
    }

    /// <summary>
    /// Attaches mip level 0. The six cube faces have consecutive enum values, so face 2 becomes
    /// PositiveX + 2, which is PositiveY.
    /// </summary>
    private void AttachTexture(FramebufferAttachment place, GlTexture texture, int face) =>
        _gl.FramebufferTexture2D(
            FramebufferTarget.Framebuffer,
            place,
            texture.Target is TextureTarget.TextureCubeMap ? TextureTarget.TextureCubeMapPositiveX + face : texture.Target,
            texture.Name,
            0
        );

    public override void Create(RenderTexture texture) => Prepare(texture);

    public override void Release(RenderTexture texture)
    {
        // A texture that was never created, or that belongs to another device, is left alone.
        if (texture.OnDevice is not GlRenderTexture onDevice || onDevice.Device != this)
            return;
        texture.OnDevice = null;
        onDevice.Samples?.Free();
        onDevice.Depth?.Free();
        onDevice.Free();
    }

    /// <summary>Deletes the framebuffers that use an attachment, because OpenGL may reuse its name.</summary>
    private void DeleteFramebuffers(uint part)
    {
        // Removing entries during the loop is allowed, since Dictionary.Remove does not invalidate
        // the enumerator. The name is compared without regard to its kind, so a framebuffer using
        // a renderbuffer of the same number goes too, and GetFramebuffer creates it again when
        // needed.
        foreach ((FramebufferKey key, uint frame) in _framebuffers)
        {
            if (key.Color != part && key.Depth != part)
                continue;
            // OpenGL falls back to framebuffer 0 when the bound one is deleted. Binding 0 first
            // keeps _boundFramebuffer in agreement with that.
            if (_boundFramebuffer == frame)
                BindFramebuffer(0);
            _gl.DeleteFramebuffer(frame);
            _framebuffers.Remove(key);
        }
    }

    /// <summary>
    /// Returns the device texture for drawing, creating it on first use, and does not resolve
    /// anything. The overload for Texture sends render textures to PrepareForReading instead, so
    /// the static type of the argument decides which of the two runs.
    /// </summary>
    private GlRenderTexture Prepare(RenderTexture texture)
    {
        if (texture.OnDevice is GlRenderTexture deviceTexture && deviceTexture.Device == this)
            return deviceTexture;
        RenderTextureDescription what = texture.Description;
        uint width = (uint)Math.Max(1, what.Width);
        uint height = (uint)Math.Max(1, what.Height);
        var made = new GlRenderTexture(
            this,
            _gl.GenTexture(),
            what.Dimension is TextureDimension.Cube ? TextureTarget.TextureCubeMap : TextureTarget.Texture2D
        );
        // Assigned before Create is called, so that a call from there back into this method finds
        // the texture and returns instead of making a second one.
        texture.OnDevice = made;
        texture.Create();

        (InternalFormat store, PixelFormat format, PixelType type) = FormatOf(what);
        BindForWork(made);
        // A null pointer reserves storage without sending pixels. A cube map needs this for each
        // of its six faces.
        for (int face = 0; face < (made.Target is TextureTarget.TextureCubeMap ? 6 : 1); face++)
        {
            TextureTarget target = made.Target is TextureTarget.TextureCubeMap ? TextureTarget.TextureCubeMapPositiveX + face : made.Target;
            _gl.TexImage2D(target, 0, store, width, height, 0, format, type, null);
        }
        // Automatic mip maps are generated when the texture is read.
        if (what.HasMipMaps && what.AutoGenerateMipMaps)
            made.IsStale = true;
        else if (what.HasMipMaps)
            _gl.GenerateMipmap(made.Target);
        if (what.Format is RenderTextureFormat.ShadowMap)
        {
            // With comparison on, a shadow sampler returns the result of a test instead of the
            // stored depth: a reference of 0.4 against a stored 0.5 passes Lequal and gives 1.
            _gl.TexParameter(made.Target, TextureParameterName.TextureCompareMode, (int)TextureCompareMode.CompareRefToTexture);
            _gl.TexParameter(made.Target, TextureParameterName.TextureCompareFunc, (int)DepthFunction.Lequal);
        }

        // A request for 8 samples on a card that allows 4 gives 4, while 0 or 1 gives 0, meaning
        // no multisampled buffer.
        uint samples = what.Samples > 1 ? (uint)Math.Min(what.Samples, _gl.GetInteger(GLEnum.MaxSamples)) : 0;
        if (samples > 0 && !what.IsDepthOnly)
            made.Samples = NewBuffer(store, samples);
        if (what.DepthBits > 0 && !what.IsDepthOnly)
        {
            // The depth buffer gets the same sample count as the colour, because a framebuffer
            // with differing counts is incomplete.
            made.Depth = NewBuffer(
                what.DepthBits switch
                {
                    16 => InternalFormat.DepthComponent16,
                    32 => InternalFormat.DepthComponent32f,
                    _ => InternalFormat.DepthComponent24,
                },
                samples
            );
        }
        return made;

        // Uses the width and height of the enclosing method. With 0 samples the multisample call
        // reserves ordinary storage, so one path serves both cases.
        GlName NewBuffer(InternalFormat format, uint samples)
        {
            var buffer = new GlName(this, GlKind.RenderBuffer, _gl.GenRenderbuffer());
            _gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, buffer.Name);
            _gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, samples, format, width, height);
            return buffer;
        }
    }

    /// <summary>Resolves the samples and generates mip maps if anything was drawn since the texture was last read.</summary>
    private GlRenderTexture PrepareForReading(RenderTexture texture)
    {
        GlRenderTexture onDevice = Prepare(texture);
        if (onDevice.SamplingVersion != texture.SamplingVersion)
            SetSampling(texture, onDevice);
        if (!onDevice.IsStale)
            return onDevice;
        onDevice.IsStale = false;
        // The samples are merged before the mip maps are generated, because the smaller levels are
        // computed from the merged level 0.
        if (onDevice.Samples is not null)
            Merge(texture, onDevice);
        if (texture.HasMipMaps && texture.Description.AutoGenerateMipMaps)
        {
            BindForWork(onDevice);
            _gl.GenerateMipmap(onDevice.Target);
        }
        return onDevice;
    }

    /// <summary>
    /// Resolves the multisampled buffer into the texture by a blit between two framebuffers.
    /// GetFramebuffer would choose the multisampled buffer for both, so the one around the plain
    /// texture is looked up and built here.
    /// </summary>
    private void Merge(RenderTexture texture, GlRenderTexture onDevice)
    {
        uint from = GetFramebuffer(new DrawTarget(texture, null));
        var key = new FramebufferKey(onDevice.Name, false, 0, 0, false);
        if (!_framebuffers.TryGetValue(key, out uint to))
        {
            to = _gl.GenFramebuffer();
            _framebuffers[key] = to;
            BindFramebuffer(to);
            AttachTexture(FramebufferAttachment.ColorAttachment0, onDevice, 0);
        }
        _gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, from);
        _gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, to);
        HoldFence(to);
        CopyPixels(texture.Width, texture.Height);
    }

    /// <summary>
    /// Binds the resolved texture for reading pixels, because ReadPixels cannot read a multisampled
    /// framebuffer. A null source means the screen texture, which PrepareScreen must have created.
    /// The caller has to call RestoreTarget afterwards.
    /// </summary>
    private void BindForReading(RenderTexture? source)
    {
        GlRenderTexture onDevice = PrepareForReading(source ?? _screen!);
        var key = new FramebufferKey(onDevice.Name, false, 0, 0, false);
        if (!_framebuffers.TryGetValue(key, out uint frame))
        {
            frame = _gl.GenFramebuffer();
            _framebuffers[key] = frame;
            BindFramebuffer(frame);
            AttachTexture(FramebufferAttachment.ColorAttachment0, onDevice, 0);
        }
        BindFramebuffer(frame);
    }

    /// <summary>
    /// Gives the storage format, then the pixel format and type that TexImage2D requires even
    /// without pixels. Integer storage must be paired with an integer pixel format, or OpenGL
    /// rejects the call. Depth textures get 16 bits if asked for exactly that, otherwise 24.
    /// </summary>
    private static (InternalFormat, PixelFormat, PixelType) FormatOf(RenderTextureDescription what) =>
        what.Format switch
        {
            RenderTextureFormat.Depth or RenderTextureFormat.ShadowMap => (
                what.DepthBits == 16 ? InternalFormat.DepthComponent16 : InternalFormat.DepthComponent24,
                PixelFormat.DepthComponent,
                PixelType.UnsignedInt
            ),
            RenderTextureFormat.DefaultHdr or RenderTextureFormat.Rgba16Float => (
                InternalFormat.Rgba16f,
                PixelFormat.Rgba,
                PixelType.HalfFloat
            ),
            RenderTextureFormat.Rgba16 => (InternalFormat.Rgba16, PixelFormat.Rgba, PixelType.UnsignedShort),
            RenderTextureFormat.Rgba32Float => (InternalFormat.Rgba32f, PixelFormat.Rgba, PixelType.Float),
            RenderTextureFormat.R11G11B10Float => (InternalFormat.R11fG11fB10f, PixelFormat.Rgb, PixelType.Float),
            RenderTextureFormat.Rgb10A2 => (InternalFormat.Rgb10A2, PixelFormat.Rgba, PixelType.UnsignedByte),
            RenderTextureFormat.Rgb565 => (InternalFormat.Rgb8, PixelFormat.Rgb, PixelType.UnsignedByte),
            RenderTextureFormat.Rgba4 => (InternalFormat.Rgba4, PixelFormat.Rgba, PixelType.UnsignedByte),
            RenderTextureFormat.Rgb5A1 => (InternalFormat.Rgb5A1, PixelFormat.Rgba, PixelType.UnsignedByte),
            RenderTextureFormat.R8 => (InternalFormat.R8, PixelFormat.Red, PixelType.UnsignedByte),
            RenderTextureFormat.R16Float => (InternalFormat.R16f, PixelFormat.Red, PixelType.HalfFloat),
            RenderTextureFormat.R32Float => (InternalFormat.R32f, PixelFormat.Red, PixelType.Float),
            RenderTextureFormat.Rg16Float => (InternalFormat.RG16f, PixelFormat.RG, PixelType.HalfFloat),
            RenderTextureFormat.Rg32Float => (InternalFormat.RG32f, PixelFormat.RG, PixelType.Float),
            RenderTextureFormat.R32Int => (InternalFormat.R32i, PixelFormat.RedInteger, PixelType.Int),
            RenderTextureFormat.Rg32Int => (InternalFormat.RG32i, PixelFormat.RGInteger, PixelType.Int),
            RenderTextureFormat.Rgba32Int => (InternalFormat.Rgba32i, PixelFormat.RgbaInteger, PixelType.Int),
            _ => (InternalFormat.Rgba8, PixelFormat.Rgba, PixelType.UnsignedByte),
        };
}
