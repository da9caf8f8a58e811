using Zorvik.Rendering.Sticker;

namespace Zorvik.Kivo.Rendering.Sticker;

/// <summary>A livery with the sticker types of this game.</summary>
public sealed class StickerDescription : IStickerDescription
{
    protected override IStickerOperation DeserializeOperation(string text) => StickerOperationFactory.DeserializeOperation(text);
    protected override string SerializeOperation(IStickerOperation operation) => StickerOperationFactory.SerializeOperation(operation);
}
