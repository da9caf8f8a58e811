using Zorvik.Kivo.Catalogs.Customization;
using Zorvik.Kivo.Player;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Customization;

/// <summary>A car's appearance: the livery, its colours, and stickers.</summary>
public sealed class KivoPlayerVehicleCustomization
{
    private const int None = -1;

    private List<int> _masterLiveryColorsIds = [];
    private List<KivoStickerCustomization> _stickerCustomizations = [];

    public KivoPlayerVehicleCustomization() { }

    /// <param name="masterLiveryColorsIds">The list itself is used, not a copy.</param>
    public KivoPlayerVehicleCustomization(int masterLiveryId, List<int> masterLiveryColorsIds) =>
        (MasterLiveryId, _masterLiveryColorsIds) = (masterLiveryId, masterLiveryColorsIds);

    public KivoPlayerVehicleCustomization(KivoPlayerVehicleCustomization other) => Copy(other);

    /// <summary>Assigned by the backend.</summary>
    public int UniqueID { get; private set; }
    public int MasterLiveryId { get; private set; } = None;
    public IReadOnlyList<int> MasterLiveryColorsIds => _masterLiveryColorsIds;

    /// <summary>The stickers, at most one for each location.</summary>
    public IReadOnlyList<KivoStickerCustomization> StickerCustomizations => _stickerCustomizations;

    /// <summary>Returns a random livery with its default colours, or an empty object if there are no liveries.</summary>
    public static KivoPlayerVehicleCustomization GenerateRandomCustomization() =>
        DatabaseManager.TryGetInstance?.GetCatalog<KivoCustomizationCatalog>()?.Description?.GetRandomLivery() is { } livery
            ? new KivoPlayerVehicleCustomization(livery.UniqueID, livery.GetDefaultColorsIds())
            : new KivoPlayerVehicleCustomization();

    /// <summary>Copies the appearance, but not the id.</summary>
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

    public void RemoveStickers() => _stickerCustomizations = [];

    /// <summary>Removes all stickers for which the predicate returns true.</summary>
    public void RemoveStickers(Predicate<KivoStickerCustomization> isGone) => _stickerCustomizations.RemoveAll(isGone);

    /// <summary>Changes the livery and keeps the colours.</summary>
    public void UpdateMasterLiveryId(int masterLiveryId) => MasterLiveryId = masterLiveryId;

    /// <param name="colorsIds">The list itself is used, not a copy.</param>
    public void SetColorsIds(List<int> colorsIds) => _masterLiveryColorsIds = colorsIds;

    /// <summary>Sets a colour of the livery. Received data may contain too few colours, so the list is extended if necessary.</summary>
    public void UpdateMasterLiveryColorId(int masterLiveryColorId, int colorIndex)
    {
        while (_masterLiveryColorsIds.Count <= colorIndex)
            _masterLiveryColorsIds.Add(None);
        _masterLiveryColorsIds[colorIndex] = masterLiveryColorId;
    }

    /// <summary>Returns the sticker at a location. Adds an empty entry if there is none.</summary>
    public KivoStickerCustomization GetStickerCustomization(int locationId)
    {
        if (_stickerCustomizations.Find(sticker => sticker.StickerLocationId == locationId) is { } placed)
            return placed;
        _stickerCustomizations.Add(new KivoStickerCustomization(locationId));
        return _stickerCustomizations[^1];
    }

    public void UpdateStickerId(int stickerId, int stickerLocationId) =>
        GetStickerCustomization(stickerLocationId).UpdateStickerId(stickerId);

    public void UpdateStickerColorId(int colorId, int colorIndex, int stickerLocationId) =>
        GetStickerCustomization(stickerLocationId).UpdateStickerColorId(colorId, colorIndex);

    public bool IsStickerPlaced(int stickerId) => _stickerCustomizations.Exists(sticker => sticker.StickerId == stickerId);

    /// <summary>Removes all stickers except the first one at each location.</summary>
    public void RemoveStickerLocationsDuplicates() =>
        _stickerCustomizations = [.. _stickerCustomizations.DistinctBy(static sticker => sticker.StickerLocationId)];

    /// <summary>Reads the appearance. Returns false and changes nothing if a required value is missing.</summary>
    public bool SetFromJSON(JSONNode? json)
    {
        if (
            json?[Keys.UID.Value] is not { } id
            || json[Keys.Customization.MasterLiveryUID.Value] is not { } livery
            || json[Keys.Customization.MasterLiveryColorsUIDs.Value] is not { } colors
        )
            return false;
        UniqueID = id.AsInt;
        MasterLiveryId = livery.AsInt;
        _masterLiveryColorsIds = [.. colors.AsArray.Select(static color => color.AsInt)];
        _stickerCustomizations = [];
        foreach (JSONNode? node in json[Keys.Customization.StickersCollection.Value].AsArray)
        {
            var sticker = new KivoStickerCustomization();
            if (sticker.SetFromJSON(node))
                _stickerCustomizations.Add(sticker);
        }
        RemoveStickerLocationsDuplicates();
        return true;
    }

    public JSONNode ToJSONString(bool ignoreDirty) =>
        new JSONClass
        {
            [Keys.UID.Value] = JSONNode.Text(UniqueID),
            [Keys.Customization.MasterLiveryUID.Value] = JSONNode.Text(MasterLiveryId),
            [Keys.Customization.MasterLiveryColorsUIDs.Value] = new JSONArray(_masterLiveryColorsIds.Select(JSONNode.Text)),
            [Keys.Customization.StickersCollection.Value] = new JSONArray(
                _stickerCustomizations.Select(sticker => sticker.ToJSONString(ignoreDirty))
            ),
        };
}
