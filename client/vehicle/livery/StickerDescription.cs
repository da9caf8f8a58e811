using Zorvik.Rendering.Sticker;

namespace Zorvik.Kivo.Rendering.Sticker;

/// <summary>A livery that consists of this game's sticker operations.</summary>
public sealed class StickerDescription : IStickerDescription
{
    protected override IStickerOperation DeserializeOperation(string text) => StickerOperationFactory.DeserializeOperation(text);

    protected override string SerializeOperation(IStickerOperation operation) => StickerOperationFactory.SerializeOperation(operation);
}
