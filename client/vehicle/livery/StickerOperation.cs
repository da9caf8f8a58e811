using Zorvik.Rendering.Sticker;

namespace Zorvik.Kivo.Rendering.Sticker;

/// <summary>A picture in three colours that is laid flat into the car's texture. One that is projected is in `render/stickers`.</summary>
public sealed class StickerOperation : BaseStickerOperation<StickerResource, StickerPosition>
{
    public override string GetOperationName() => Resource.ResourceName;

    public override IStickerOperation Clone()
    {
        var clone = new StickerOperation();
        CopyTo(clone);
        return clone;
    }
}
