using Zorvik.Kivo.Rendering.Sticker;

namespace Zorvik.Rendering.Sticker;

/// <summary>Makes what this game draws its liveries from.</summary>
public static class StickerHelper
{
    public static IStickerDescription CreateStickerDescription() => new StickerDescription();
    public static IStickerGenerator CreateStickerGenerator() => new StickerGenerator();
}
