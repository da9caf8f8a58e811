/*
 * Holds the id of the free pack and writes it as JSON together with the ids of the daily entries,
 * which it looks up in the purchase catalog on each call.
 */
using Zorvik.Catalogs;
using Zorvik.Serialization;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters.Purchase;

namespace Purchase;

/// <summary>The daily offers of the shop.</summary>
public sealed class DailyPackSettings : StoredRecord
{
    /// <summary>
    /// An entry must have all three tags to be listed; other tags on it don't matter.
    /// </summary>
    private static readonly ServerTag[] _dailyItems = [ServerTag.PerformanceParts, ServerTag.Daily, ServerTag.InGame];

    [DtdSerializeField]
    internal string _freePackUID = "";

    public string FreePackUID => _freePackUID;

    /// <summary>
    /// Null without a database manager or a purchase catalog. The JSON then lists no daily items,
    /// and GetPackName returns an empty string for a non-empty id.
    /// </summary>
    private static PurchaseDescription? Catalog => DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description;

    public static string GetPackName(string packUid) =>
        packUid.Length == 0 ? "Select a Pack above" : Catalog?.GetPurchasable(packUid)?.GetName() ?? "";

    public JSONNode ToJSONString() =>
        new JSONClass
        {
            [Keys.FreeBonusPack.Value] = _freePackUID,
            [Keys.DailyItems.Value] = new JSONArray(
                (Catalog?.GetPurchasableItems() ?? [])
                    .Where(static entry => entry.HasTags(_dailyItems, hasAll: true))
                    .Select(static entry => (JSONNode?)entry.UniqueID)
            ),
        };
}
