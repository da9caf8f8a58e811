using Zorvik.Rendering.Sticker;

namespace Zorvik.Kivo.Rendering.Sticker;

/// <summary>A sticker with three colours in the car's texture. Projected stickers are in `render/stickers`.</summary>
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
