/*
 * Sends textures, their mip maps and their sampling settings to the graphics card, and reads
 * pixels back. Prepare is the entry point: it creates the device texture if needed, applies
 * changed settings through SetSampling and uploads changed rows through Send, while render
 * textures go to PrepareForReading. Uploads and settings use a texture unit of their own through
 * BindForWork. _boundTextures and _activeUnit mirror the bindings in OpenGL, so binds should go
 * through BindTo and Activate.
 */
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>A texture on the graphics card.</summary>
internal class GlTexture(GlDevice device, uint name, TextureTarget target) : GlName(device, GlKind.Texture, name)
{
    public readonly TextureTarget Target = target;
    /// <summary>
    /// The version of the sampling settings last sent. A difference from the texture's own version
    /// makes SetSampling run again.
    /// </summary>
    public int SamplingVersion;
    /// <summary>
    /// The size of the storage that Send last reserved. It starts as (0, 0), so the first upload of
    /// a flat texture reserves storage.
    /// </summary>
    public (int Width, int Height) Size;
}

internal sealed unsafe partial class GlDevice
{
    private const int MaxTextureUnits = 16;

    /// <summary>The texture unit for uploads and settings. The other units keep the textures of the current draw.</summary>
    private const int WorkUnit = MaxTextureUnits;

    /// <summary>
    /// Texture names by unit. The extra slot belongs to WorkUnit, so with 16 units the indices run
    /// from 0 to 16.
    /// </summary>
    private readonly uint[] _boundTextures = new uint[MaxTextureUnits + 1];
    private int _activeUnit;

    public override void Upload(Texture texture) => Prepare(texture);

    private GlTexture Prepare(Texture texture)
    {
        if (texture is RenderTexture target)
            return PrepareForReading(target);
        if (texture.OnDevice is not GlTexture onDevice || onDevice.Device != this)
        {
            texture.OnDevice = onDevice = new GlTexture(
                this,
                _gl.GenTexture(),
                texture.IsCube ? TextureTarget.TextureCubeMap : TextureTarget.Texture2D
            );
            // A new device texture has no contents yet, so the whole image must count as changed,
            // whatever was sent before.
            texture.MarkAllStale();
        }
        // Set the sampling before the pixels, or the driver allocates the texture's memory twice.
        if (onDevice.SamplingVersion != texture.SamplingVersion)
            SetSampling(texture, onDevice);
        // An end row of 0 means that nothing changed. Send needs the pixels in memory, so a
        // texture that is not readable is skipped.
        if (texture.StaleRows.To > 0 && texture.IsReadable)
            Send(texture, onDevice);
        return onDevice;
    }

    private void Send(Texture texture, GlTexture onDevice)
    {
        bool isAlpha = texture.Format is TextureFormat.Alpha8;
        PixelFormat format = isAlpha ? PixelFormat.Red : PixelFormat.Rgba;
        BindForWork(onDevice);
        if (texture.IsCube)
        {
            SendFaces(texture);
            return;
        }
        (int from, int to) = texture.StaleRows;
        fixed (byte* pixels = texture.Pixels)
        {
            // A new size needs new storage and sends the whole image. With an unchanged size, the
            // changed rows are enough.
            if (onDevice.Size != (texture.Width, texture.Height))
            {
                onDevice.Size = (texture.Width, texture.Height);
                _gl.TexImage2D(
                    TextureTarget.Texture2D,
                    0,
                    isAlpha ? InternalFormat.R8 : InternalFormat.Rgba8,
                    (uint)texture.Width,
                    (uint)texture.Height,
                    0,
                    format,
                    PixelType.UnsignedByte,
                    pixels
                );
                if (isAlpha)
                {
                    // Alpha8 is stored in the red channel. The swizzle makes shaders read it as
                    // white with that alpha, so a stored 255 gives (1, 1, 1, 1) and a 0 gives (1,
                    // 1, 1, 0).
                    int* swizzle = stackalloc int[] { (int)GLEnum.One, (int)GLEnum.One, (int)GLEnum.One, (int)GLEnum.Red };
                    _gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureSwizzleRgba, swizzle);
                }
            }
            else
            {
                // For an RGBA texture 64 pixels wide, a row takes 256 bytes, so stale rows 2 to 5
                // start at byte 512 and three rows are sent: the end row is exclusive.
                nint row = texture.Width * (isAlpha ? 1 : 4);
                _gl.TexSubImage2D(
                    TextureTarget.Texture2D,
                    0,
                    0,
                    from,
                    (uint)texture.Width,
                    (uint)(to - from),
                    format,
                    PixelType.UnsignedByte,
                    pixels + from * row
                );
            }
        }
        // This follows the base level, because generated mip maps are computed from it.
        if (texture.HasMipMaps)
            SendMipMaps(texture);
        texture.ClearStaleRows();
    }

    private void SendMipMaps(Texture texture)
    {
        // Ready-made levels are used if the texture has them, otherwise the driver generates them.
        if (texture.TakeMipMaps() is not { Length: > 0 } levels)
        {
            _gl.GenerateMipmap(TextureTarget.Texture2D);
            return;
        }
        for (int i = 0; i < levels.Length; i++)
        {
            // The array leaves out the base, so levels[0] is mip level 1. Each side halves but
            // stops at 1: for 256 by 64, level 7 is 2 by 1.
            uint width = (uint)Math.Max(1, texture.Width >> (i + 1));
            uint height = (uint)Math.Max(1, texture.Height >> (i + 1));
            fixed (byte* pixels = levels[i])
                _gl.TexImage2D(
                    TextureTarget.Texture2D,
                    i + 1,
                    InternalFormat.Rgba8,
                    width,
                    height,
                    0,
                    PixelFormat.Rgba,
                    PixelType.UnsignedByte,
                    pixels
                );
        }
    }

    /// <summary>
    /// Sends all six faces whichever rows changed. They lie one after another in Pixels, so at size
    /// 64 a face takes 16384 bytes and face 2 starts at 32768.
    /// </summary>
    private void SendFaces(Texture cube)
    {
        uint size = (uint)cube.Width;
        fixed (byte* pixels = cube.Pixels)
            for (int face = 0; face < 6; face++)
            {
                _gl.TexImage2D(
                    TextureTarget.TextureCubeMapPositiveX + face,
                    0,
                    InternalFormat.Rgba8,
                    size,
                    size,
                    0,
                    PixelFormat.Rgba,
                    PixelType.UnsignedByte,
                    pixels + face * (nint)(size * size * 4)
                );
            }
        if (cube.HasMipMaps)
            _gl.GenerateMipmap(TextureTarget.TextureCubeMap);
        cube.ClearStaleRows();
    }

    private void SetSampling(Texture texture, GlTexture onDevice)
    {
        onDevice.SamplingVersion = texture.SamplingVersion;
        BindForWork(onDevice);
        bool mips = texture.HasMipMaps;
        // A filter that uses mip maps on a texture without them makes it incomplete, and it would
        // sample as black. Hence each mode has a variant for either case.
        TextureMinFilter small = texture.Filter switch
        {
            FilterMode.Point => mips ? TextureMinFilter.NearestMipmapNearest : TextureMinFilter.Nearest,
            FilterMode.Linear => mips ? TextureMinFilter.LinearMipmapNearest : TextureMinFilter.Linear,
            _ => mips ? TextureMinFilter.LinearMipmapLinear : TextureMinFilter.Linear,
        };
        TextureWrapMode wrap = texture.Wrap switch
        {
            WrapMode2D.Clamp => TextureWrapMode.ClampToEdge,
            WrapMode2D.Mirror => TextureWrapMode.MirroredRepeat,
            _ => TextureWrapMode.Repeat,
        };
        _gl.TexParameter(onDevice.Target, TextureParameterName.TextureMinFilter, (int)small);
        _gl.TexParameter(
            onDevice.Target,
            TextureParameterName.TextureMagFilter,
            (int)(texture.Filter is FilterMode.Point ? TextureMagFilter.Nearest : TextureMagFilter.Linear)
        );
        _gl.TexParameter(onDevice.Target, TextureParameterName.TextureWrapS, (int)wrap);
        _gl.TexParameter(onDevice.Target, TextureParameterName.TextureWrapT, (int)wrap);
        int anisotropy = QualitySettings.AnisotropyFor(texture);
        // The requested level is capped by what the driver supports: 16 with a maximum of 8 gives
        // 8.
        if (anisotropy > 1 && _maxAnisotropy > 1f)
            _gl.TexParameter(onDevice.Target, (TextureParameterName)GLEnum.TextureMaxAnisotropy, MathF.Min(anisotropy, _maxAnisotropy));
    }

    /// <summary>
    /// Activate comes first because BindTo returns early when the texture is already bound, leaving
    /// another unit active. The following TexImage2D or TexParameter call would then change a
    /// texture of the current draw.
    /// </summary>
    private void BindForWork(GlTexture texture)
    {
        Activate(WorkUnit);
        BindTo(WorkUnit, texture);
    }

    private void Activate(int unit)
    {
        if (_activeUnit != unit)
            _gl.ActiveTexture(TextureUnit.Texture0 + (_activeUnit = unit));
    }

    private void BindTo(int unit, GlTexture texture)
    {
        if (_boundTextures[unit] == texture.Name)
            return;
        Activate(unit);
        _gl.BindTexture(texture.Target, _boundTextures[unit] = texture.Name);
    }

    /// <summary>
    /// Takes x and y from the lower left corner, as OpenGL does, and writes four bytes per pixel.
    /// The span must hold at least width times height entries, since ReadPixels receives a bare
    /// pointer.
    /// </summary>
    public override void Read(RenderTexture? source, int x, int y, int width, int height, Span<Color32> pixels)
    {
        BindForReading(source);
        fixed (byte* target = MemoryMarshal.AsBytes(pixels))
            _gl.ReadPixels(x, y, (uint)width, (uint)height, PixelFormat.Rgba, PixelType.UnsignedByte, target);
        // BindForReading left another framebuffer bound, and without this later draws would land
        // in it.
        RestoreTarget();
    }
}
