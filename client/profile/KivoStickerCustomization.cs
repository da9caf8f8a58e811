/*
 * Stores which sticker sits in which position of a car, and the colours chosen for it. The colour
 * list is indexed by colour slot and grows on demand, with -1 in slots that were skipped.
 * SetFromJSON and ToJSONString use the same three keys, so what one writes the other can read.
 */
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Player;

/// <summary>A sticker in one of the sticker positions of a car.</summary>
public sealed class KivoStickerCustomization
{
    private const int None = -1;

    private int _stickerId = None;
    private int _stickerLocationId = None;
    private List<int> _stickerColorsIds = [];

    public KivoStickerCustomization() { }

    public KivoStickerCustomization(int stickerLocationId) => _stickerLocationId = stickerLocationId;

    /// <summary>
    /// Copies the colour list into a new one, so that recolouring the copy doesn't change the other
    /// sticker.
    /// </summary>
    public KivoStickerCustomization(KivoStickerCustomization other) =>
        (_stickerId, _stickerLocationId, _stickerColorsIds) = (other.StickerId, other.StickerLocationId, [.. other.StickerColorsIds]);

    public int StickerId => _stickerId;
    public int StickerLocationId => _stickerLocationId;

    /// <summary>The ID of the colour in each colour slot of the sticker; -1 if none was chosen.</summary>
    public List<int> StickerColorsIds => _stickerColorsIds;

    public void UpdateStickerId(int stickerId) => _stickerId = stickerId;

    public void UpdateStickerColorId(int colorId, int colorIndex)
    {
        // Fills the gap up to the slot with -1. For the colours [7], setting colour 5 in slot 3
        // gives [7, -1, -1, 5]. The index must not be negative.
        while (_stickerColorsIds.Count <= colorIndex)
            _stickerColorsIds.Add(None);
        _stickerColorsIds[colorIndex] = colorId;
    }

    /// <summary>Clears only the colours.</summary>
    public void Clear() => _stickerColorsIds.Clear();

    public bool SetFromJSON(JSONNode? json)
    {
        // Looks up the three values before assigning any, so a missing one returns false and
        // leaves the sticker as it was.
        if (
            json?[Keys.Customization.StickerUID.Value] is not { } sticker
            || json[Keys.Customization.StickerLocationID.Value] is not { } place
            || json[Keys.Customization.StickerColorsUID.Value] is not { } colors
        )
            return false;
        _stickerId = sticker.AsInt;
        _stickerLocationId = place.AsInt;
        _stickerColorsIds = [.. colors.AsArray.Select(static color => color.AsInt)];
        return true;
    }

    /// <summary>
    /// The parameter has no effect: the sticker is written in full each time.
    /// </summary>
    public JSONNode ToJSONString(bool ignoreDirty) =>
        new JSONClass
        {
            [Keys.Customization.StickerUID.Value] = JSONNode.Text(_stickerId),
            [Keys.Customization.StickerLocationID.Value] = JSONNode.Text(_stickerLocationId),
            [Keys.Customization.StickerColorsUID.Value] = new JSONArray(_stickerColorsIds.Select(JSONNode.Text)),
        };
}
