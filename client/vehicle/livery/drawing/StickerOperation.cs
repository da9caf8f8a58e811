namespace Zorvik.Rendering.Sticker;

/// <summary>
/// An image that is projected onto the car. The class of the same name in `vehicle/livery` places an image directly in the car's texture.
/// </summary>
public sealed class StickerOperation : BaseStickerOperation<StickerResource, StickerPosition>
{
    public StickerOperation() => _SetDirty();

    public override string GetOperationName() => Resource.ResourceName;

    public override IStickerOperation Clone() => CloneOperation();

    public StickerOperation CloneOperation()
    {
        var clone = new StickerOperation();
        CopyTo(clone);
        return clone;
    }
}
