namespace Engine;

public partial class Texture : IPayload
{
    string IPayload.PayloadKind => "png";

    void IPayload.WritePayload(Stream target) => target.Write(EncodePng());

    void IPayload.ReadPayload(byte[] content)
    {
        using SkiaSharp.SKData data = SkiaSharp.SKData.CreateCopy(content);
        using SkiaSharp.SKBitmap image = Decode(data) ?? throw new FormatException("this is no picture");
        Take(image);
    }

    void IPayload.CopyPayload(EngineObject original)
    {
        var source = (Texture)original;
        (Width, Height, Format, HasMipMaps, _isCube) = (source.Width, source.Height, source.Format, source.HasMipMaps, source._isCube);
        _pixels = [.. source._pixels];
        MarkRows(0, Height);
    }

    void IPayload.BecomeStandIn()
    {
        Resize(1, 1);
        SetPixel(0, 0, Color.Magenta);
    }
}
