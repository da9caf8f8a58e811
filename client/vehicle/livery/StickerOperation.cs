using Zorvik.Rendering.Sticker;

namespace Zorvik.Kivo.Rendering.Sticker;

/// <summary>
/// A sticker that is placed directly in the car's texture and has three colours. The class of the same name in `render/stickers` is for stickers that
/// are projected onto the car.
/// </summary>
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
