using Zorvik.Kivo.Rendering.Sticker;

namespace Zorvik.Rendering.Sticker;

/// <summary>Creates the classes with which this game draws liveries.</summary>
public static class StickerHelper
{
    public static IStickerDescription CreateStickerDescription() => new StickerDescription();
    public static IStickerGenerator CreateStickerGenerator() => new StickerGenerator();
}
