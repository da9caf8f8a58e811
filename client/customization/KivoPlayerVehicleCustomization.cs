using Zorvik.Kivo.Catalogs.Customization;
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

    /// <param name="masterLiveryColorsIds">Becomes this look's own list.</param>
    public KivoPlayerVehicleCustomization(int masterLiveryId, List<int> masterLiveryColorsIds) =>
        (MasterLiveryId, _masterLiveryColorsIds) = (masterLiveryId, masterLiveryColorsIds);

    public KivoPlayerVehicleCustomization(KivoPlayerVehicleCustomization other) => Copy(other);

    /// <summary>Given by the backend.</summary>
    public int UniqueID { get; private set; }
    public int MasterLiveryId { get; private set; } = None;
    public IReadOnlyList<int> MasterLiveryColorsIds => _masterLiveryColorsIds;

    /// <summary>One in each place at most.</summary>
    public IReadOnlyList<KivoStickerCustomization> StickerCustomizations => _stickerCustomizations;

    /// <summary>Any livery, in its usual colours. None where there are no liveries.</summary>
    public static KivoPlayerVehicleCustomization GenerateRandomCustomization() =>
        DatabaseManager.TryGetInstance?.GetCatalog<KivoCustomizationCatalog>()?.Description?.GetRandomLivery() is { } livery
            ? new KivoPlayerVehicleCustomization(livery.UniqueID, livery.GetDefaultColorsIds()) : new KivoPlayerVehicleCustomization();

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

    public void RemoveStickers() => _stickerCustomizations = [];

    /// <summary>Stickers and their places change with the game.</summary>
    public void RemoveStickers(Predicate<KivoStickerCustomization> isGone) => _stickerCustomizations.RemoveAll(isGone);

    /// <summary>The colours stay.</summary>
    public void UpdateMasterLiveryId(int masterLiveryId) => MasterLiveryId = masterLiveryId;

    /// <param name="colorsIds">Becomes this look's own list.</param>
    public void SetColorsIds(List<int> colorsIds) => _masterLiveryColorsIds = colorsIds;

    /// <summary>What services and other players send may have fewer places than liveries have today.</summary>
    public void UpdateMasterLiveryColorId(int masterLiveryColorId, int colorIndex)
    {
        while (_masterLiveryColorsIds.Count <= colorIndex) _masterLiveryColorsIds.Add(None);
        _masterLiveryColorsIds[colorIndex] = masterLiveryColorId;
    }

    /// <summary>A place without a sticker gets an empty one.</summary>
    public KivoStickerCustomization GetStickerCustomization(int locationId)
    {
        if (_stickerCustomizations.Find(sticker => sticker.StickerLocationId == locationId) is { } placed) return placed;
        _stickerCustomizations.Add(new KivoStickerCustomization(locationId));
        return _stickerCustomizations[^1];
    }

    public void UpdateStickerId(int stickerId, int stickerLocationId) => GetStickerCustomization(stickerLocationId).UpdateStickerId(stickerId);

    public void UpdateStickerColorId(int colorId, int colorIndex, int stickerLocationId) =>
        GetStickerCustomization(stickerLocationId).UpdateStickerColorId(colorId, colorIndex);

    public bool IsStickerPlaced(int stickerId) => _stickerCustomizations.Exists(sticker => sticker.StickerId == stickerId);

    /// <summary>The first one in each place stays.</summary>
    public void RemoveStickerLocationsDuplicates() => _stickerCustomizations = [.. _stickerCustomizations.DistinctBy(static sticker => sticker.StickerLocationId)];

    /// <summary>Changes nothing when the livery is missing.</summary>
    public bool SetFromJSON(JSONNode? json)
    {
        if (json?[Keys.UID.Value] is not { } id || json[Keys.Customization.MasterLiveryUID.Value] is not { } livery
            || json[Keys.Customization.MasterLiveryColorsUIDs.Value] is not { } colors) return false;
        (UniqueID, MasterLiveryId) = (id.AsInt, livery.AsInt);
        _masterLiveryColorsIds = [.. colors.AsArray.Select(static color => color.AsInt)];
        _stickerCustomizations = [];
        foreach (JSONNode? node in json[Keys.Customization.StickersCollection.Value].AsArray)
        {
            var sticker = new KivoStickerCustomization();
            if (sticker.SetFromJSON(node)) _stickerCustomizations.Add(sticker);
        }
        RemoveStickerLocationsDuplicates();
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
