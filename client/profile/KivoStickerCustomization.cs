using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Player;

/// <summary>A sticker in one of the places of a car.</summary>
public sealed class KivoStickerCustomization
{
    private const int None = -1;

    public KivoStickerCustomization()
    {
    }

    public KivoStickerCustomization(int stickerLocationId) => StickerLocationId = stickerLocationId;

    public KivoStickerCustomization(KivoStickerCustomization other) =>
        (StickerId, StickerLocationId, StickerColorsIds) = (other.StickerId, other.StickerLocationId, [.. other.StickerColorsIds]);

    public int StickerId { get; private set; } = None;
    public int StickerLocationId { get; private set; } = None;

    /// <summary>By the places for colours that the sticker has.</summary>
    public List<int> StickerColorsIds { get; private set; } = [];

    public void UpdateStickerId(int stickerId) => StickerId = stickerId;

    public void UpdateStickerColorId(int colorId, int colorIndex)
    {
        while (StickerColorsIds.Count <= colorIndex) StickerColorsIds.Add(None);
        StickerColorsIds[colorIndex] = colorId;
    }

    /// <summary>Only the colours go.</summary>
    public void Clear() => StickerColorsIds.Clear();

    public bool SetFromJSON(JSONNode? json)
    {
        if (json?[Keys.Customization.StickerUID.Value] is not { } sticker || json[Keys.Customization.StickerLocationID.Value] is not { } place
            || json[Keys.Customization.StickerColorsUID.Value] is not { } colors) return false;
        (StickerId, StickerLocationId) = (sticker.AsInt, place.AsInt);
        StickerColorsIds = [.. colors.AsArray.Select(static color => color.AsInt)];
        return true;
    }

    public JSONNode ToJSONString(bool ignoreDirty) => new JSONClass
    {
        [Keys.Customization.StickerUID.Value] = JSONNode.Text(StickerId),
        [Keys.Customization.StickerLocationID.Value] = JSONNode.Text(StickerLocationId),
        [Keys.Customization.StickerColorsUID.Value] = new JSONArray(StickerColorsIds.Select(JSONNode.Text)),
    };
}
