using SkiaSharp;

namespace Engine;

// Pictures are unpacked side by side on other threads, while the game goes on loading. Whoever needs the pixels waits for them.
public partial class Texture : IPayload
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
            throw new FormatException("this is no picture");
        }
        (Width, Height, Format) = (codec.Info.Width, codec.Info.Height, TextureFormat.Rgba8);
        MarkRows(0, Height);
        _unpacking = Task.Run(() =>
        {
            using (packed)
            using (codec)
            using (SKBitmap? image = Decode(codec)) return image is null ? null : Upright(image);
        });
    }

    void IPayload.CopyPayload(EngineObject original)
    {
        var source = (Texture)original;
        (Width, Height, Format, HasMipMaps, _isCube) = (source.Width, source.Height, source.Format, source.HasMipMaps, source._isCube);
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
        Bytes = picture ?? new byte[Width * Height * BytesPerPixel];
        if (picture is not null) return;
        Log.Error($"The picture {Name} is damaged", this);
        for (int i = 0; i < Width * Height; i++) Put(i, Color.Magenta);
    }
}
