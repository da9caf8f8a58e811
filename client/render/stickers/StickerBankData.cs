namespace Zorvik.Rendering.Sticker;

/// <summary>The images that liveries may use. Stored liveries refer to them by name.</summary>
public sealed class StickerBankData : DataAsset
{
    [Authored] internal List<StickerData> _stickerBankData = [];

    public List<StickerData> StickerBank => _stickerBankData;

    [Storable]
    public sealed class StickerData
    {
        [Authored] internal string stickerName = "Sticker Name";
        [Authored] internal string assetPath = "", spriteName = ""; // Stored; nothing reads spriteName.

        public string StickerName => stickerName;
        public string AssetPath => assetPath;
        public string SpriteName => spriteName;
    }
}
