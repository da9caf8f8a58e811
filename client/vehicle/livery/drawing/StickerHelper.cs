using Zorvik.Kivo.Rendering.Sticker;

namespace Zorvik.Rendering.Sticker;

/// <summary>Creates the objects that store and draw a livery.</summary>
public static class StickerHelper
{
    public static IStickerDescription CreateStickerDescription() => new StickerDescription();

    public static IStickerGenerator CreateStickerGenerator() => new StickerGenerator();
}
