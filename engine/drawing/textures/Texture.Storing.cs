/*
 * Stores a texture's pixels as PNG, restores them in a background task and builds the mip maps.
 * ReadPayload sets size and format at once and leaves the pixels to _decodeTask; the first read of
 * Bytes ends in Await, which stores the result. AfterLoad has to follow ReadPayload, because it
 * chains the mip maps to that task for TakeMipMaps to collect. MarkRows drops them again when
 * pixels change.
 */
using SkiaSharp;

namespace Engine;

// Images are decoded on other threads while the game continues to load. Access to the pixels waits until the image is decoded.
public partial class Texture : IPayload, IAfterLoad
{
    string IPayload.PayloadKind => "png";

    void IPayload.WritePayload(Stream target) => target.Write(EncodePng());

    void IPayload.ReadPayload(byte[] content)
    {
        var packed = SKData.CreateCopy(content);
        SKCodec? codec = SKCodec.Create(packed);
        if (codec is null)
        {
            packed.Dispose();
            throw new FormatException("it isn't an image");
        }
        Width = codec.Info.Width;
        Height = codec.Info.Height;
        Format = TextureFormat.Rgba8;
        MarkRows(0, Height);
        _decodeTask = Task.Run(() =>
        {
            // The task owns both objects from here on. They are disposed in reverse order, so the
            // data outlives the codec that reads from it.
            using (packed)
            using (codec)
            using (SKBitmap? image = Decode(codec))
                return image is null ? null : FlipRows(image);
        });
    }

    void IPayload.CopyPayload(EngineObject original)
    {
        var source = (Texture)original;
        Width = source.Width;
        Height = source.Height;
        Format = source.Format;
        HasMipMaps = source.HasMipMaps;
        _isCube = source._isCube;
        Bytes = [.. source.Bytes];
        MarkRows(0, Height);
    }

    void IPayload.BecomeStandIn()
    {
        Resize(1, 1);
        SetPixel(0, 0, Color.Magenta);
    }

    private void Await(Task<byte[]?> unpacking)
    {
        byte[]? picture = unpacking.GetAwaiter().GetResult();
        // Assigning Bytes also clears _decodeTask. WritePixel below reads Bytes, and would
        // otherwise enter this method again without end.
        Bytes = picture ?? new byte[Width * Height * BytesPerPixel];
        if (picture is not null)
            return;
        Log.Error($"The image {Name} is damaged", this);
        for (int i = 0; i < Width * Height; i++)
            WritePixel(i, Color.Magenta);
    }

    void IAfterLoad.AfterLoad()
    {
        if (!HasMipMaps || IsCube || !GameLoop.Options.HasWindow || _decodeTask is not { } unpacking)
            return;
        // Copied to locals, so that a later Resize can't change the size the background task works
        // with.
        int width = Width;
        int height = Height;
        _mipMapTask = unpacking.ContinueWith(
            picture => picture.Result is { } pixels ? MakeMipMaps(pixels, width, height) : [],
            TaskScheduler.Default
        );
    }

    /// <summary>Creates the mip maps down to a single pixel, with four bytes per pixel.</summary>
    private static byte[][] MakeMipMaps(byte[] pixels, int width, int height)
    {
        // The full size isn't included: 4 x 2 gives 2 x 1 and 1 x 1, and a single pixel gives no
        // levels.
        var levels = new List<byte[]>();
        while (width > 1 || height > 1)
        {
            int newWidth = Math.Max(1, width / 2);
            int newHeight = Math.Max(1, height / 2);
            // Byte offsets to the neighbours to average. A side of 1 gets offset 0, so its pixel
            // counts twice instead of reading past the end.
            int right = width > 1 ? 4 : 0;
            int up = height > 1 ? width * 4 : 0;
            byte[] smaller = GC.AllocateUninitializedArray<byte>(newWidth * newHeight * 4);
            for (int y = 0, to = 0; y < newHeight; y++)
            {
                for (int x = 0; x < newWidth; x++)
                {
                    int from = (2 * y * width + 2 * x) * 4;
                    for (int end = from + 4; from < end; from++, to++)
                    {
                        // Adding 2 rounds to the nearest value: 1, 2, 2 and 2 give 9 >> 2 = 2
                        // instead of 1.
                        smaller[to] = (byte)(
                            (pixels[from] + pixels[from + right] + pixels[from + up] + pixels[from + right + up] + 2) >> 2
                        );
                    }
                }
            }
            levels.Add(smaller);
            pixels = smaller;
            width = newWidth;
            height = newHeight;
        }
        return [.. levels];
    }
}
