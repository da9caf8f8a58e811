using Zorvik.Kivo.Player;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Customization;

/// <summary>How a player's car looks: a livery, a colour in each of its places, and stickers.</summary>
public sealed class KivoPlayerVehicleCustomization
{
    private const int None = -1;

    private List<int> _masterLiveryColorsIds = [];
    private List<KivoStickerCustomization> _stickerCustomizations = [];

    public KivoPlayerVehicleCustomization()
    {
    }

    public KivoPlayerVehicleCustomization(int masterLiveryId, IEnumerable<int> masterLiveryColorsIds) =>
        (MasterLiveryId, _masterLiveryColorsIds) = (masterLiveryId, [.. masterLiveryColorsIds]);

    public KivoPlayerVehicleCustomization(KivoPlayerVehicleCustomization other) => Copy(other);

    /// <summary>Given by the backend.</summary>
    public int UniqueID { get; private set; }
    public int MasterLiveryId { get; private set; } = None;
    public IReadOnlyList<int> MasterLiveryColorsIds => _masterLiveryColorsIds;

    /// <summary>One in each place at most.</summary>
    public IReadOnlyList<KivoStickerCustomization> StickerCustomizations => _stickerCustomizations;

    /// <summary>The number stays.</summary>
    public void Copy(KivoPlayerVehicleCustomization other)
    {
        MasterLiveryId = other.MasterLiveryId;
        _masterLiveryColorsIds = [.. other._masterLiveryColorsIds];
        _stickerCustomizations = other._stickerCustomizations.ConvertAll(static sticker => new KivoStickerCustomization(sticker));
    }

    public void Clear()
    {
        MasterLiveryId = None;
        _masterLiveryColorsIds = [];
        _stickerCustomizations = [];
    }

    /// <summary>Changes nothing when the livery is missing.</summary>
    public bool SetFromJSON(JSONNode? json)
    {
        if (json?[Keys.UID.Value] is not { } id || json[Keys.Customization.MasterLiveryUID.Value] is not { } livery
            || json[Keys.Customization.MasterLiveryColorsUIDs.Value] is not { } colors) return false;
        (UniqueID, MasterLiveryId) = (id.AsInt, livery.AsInt);
        _masterLiveryColorsIds = [.. colors.AsArray.Select(static color => color.AsInt)];
        var stickers = new List<KivoStickerCustomization>();
        foreach (JSONNode? node in json[Keys.Customization.StickersCollection.Value].AsArray)
        {
            var sticker = new KivoStickerCustomization();
            if (sticker.SetFromJSON(node) && !stickers.Exists(other => other.StickerLocationId == sticker.StickerLocationId)) stickers.Add(sticker);
        }
        _stickerCustomizations = stickers;
        return true;
    }

    public JSONNode ToJSONString(bool ignoreDirty) => new JSONClass
    {
        [Keys.UID.Value] = JSONNode.Text(UniqueID),
        [Keys.Customization.MasterLiveryUID.Value] = JSONNode.Text(MasterLiveryId),
        [Keys.Customization.MasterLiveryColorsUIDs.Value] = new JSONArray(_masterLiveryColorsIds.Select(JSONNode.Text)),
        [Keys.Customization.StickersCollection.Value] =
            new JSONArray(_stickerCustomizations.Select(sticker => sticker.ToJSONString(ignoreDirty))),
    };
}
