namespace Zorvik.Rendering.Sticker;

/// <summary>A list of images for stickers. The game doesn't use it, as each sticker contains the path of its own texture.</summary>
public sealed class StickerBankData : DataAsset
{
    [Authored]
    internal List<StickerData> _stickerBankData = [];

    public List<StickerData> StickerBank => _stickerBankData;

    [Storable]
    public sealed class StickerData
    {
        [Authored]
        internal string stickerName = "Sticker Name";

        [Authored]
        internal string assetPath = "";

        [Authored]
        internal string spriteName = "";

        public string StickerName => stickerName;
        public string AssetPath => assetPath;
        public string SpriteName => spriteName;
    }
}
