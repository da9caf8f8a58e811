using Purchase;
using Store;
using Zorvik.GameManagement;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.UI;
using Zorvik.Localization;
using Zorvik.Network;

namespace Zorvik.Kivo.Shop;

/// <summary>Finds the shop's items and promotions for the screens, and formats their titles and prices.</summary>
public static partial class ShopHelpers
{
    public static PurchaseDescription? PurchaseDesc => DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description;

    /// <summary>Returns the catalog's entries that have all of these tags.</summary>
    /// <param name="matchExactly">Whether they must have no other tags.</param>
    public static List<TaggedPurchasable> GetItemsByTags(ServerTag[] tags, bool matchExactly = false) =>
        PurchaseDesc is not { } catalog
            ? []
            : [.. catalog.GetPurchasableItems().Where(entry => entry.HasTags(tags, hasAll: !matchExactly, hasExactly: matchExactly))];

    public static TaggedPurchasable? GetTaggedPurchasable(string uniqueId) => PurchaseDesc?.GetTaggedPurchasable(uniqueId);

    public static void ClaimDailyPart(
        KivoPlayerProfile profile,
        int slotIndex,
        Action<bool, RnDProfile?, KivoShopProfile?, ShopDailySlot?>? callback
    ) => GSManager.Instance.AddRequest(new GSClaimDailyPartRequest(profile, slotIndex, callback));

    /// <summary>Returns the price, or "Free" if it is 0.</summary>
    public static string FormatPrice(IQuorStoreItem item) =>
        item.StoreType == QuorStoreType.InGame
            ? FormatHelper.FormatPrice(
                item,
                FormatHelper.ConsumablesSeparator.LargeSpace,
                FormatHelper.ConsumablesFormatting.Default,
                setFreeTextifEmpty: true
            )
            : FormatHelper.FormatISOPrice(item.PriceInLocalCurrency, item.IsoCurrencySymbol, setFreeTextifEmpty: true);

    /// <summary>Returns the item's translated title. Items share a translation if their names are the same up to the first underscore.</summary>
    public static string FindTitle(IQuorStoreItem item)
    {
        string text = $"CASHSHOP_{item.LocalizedTitle.Split('_')[0]}";
        // There are no texts for cars and drivers, because their names aren't translated.
        return item.StoreType == QuorStoreType.InGame && LocalizationTools.Texts?.HasString(text) == true
            ? LocalizationTools.GetText(text)
            : item.LocalizedTitle;
    }

    /// <summary>Shows an error if the purchase failed because the player already owned the item.</summary>
    internal static void ShowDuplicateError(IQuorStoreItem? item, PurchaseResult result)
    {
        if (result != PurchaseResult.Duplicate)
            return;
        bool isOnce = item?.Purchasable?.GetConsumableState() != ConsumableState.Consumable;
        GameManager
            .TryGetInstance?.GetGameContext<IErrorGameContext>()
            ?.RaiseError(
                isOnce ? NetworkError.NetworkErrorType.DuplicateTransaction : NetworkError.NetworkErrorType.PurchaseError,
                replaceIfAny: true
            );
    }

    /// <summary>Shows an error if a purchase in a store outside the game has failed. The game's own store shows its errors itself.</summary>
    internal static void ShowStoreError(IQuorStoreItem? item, PurchaseResult result)
    {
        if (result == PurchaseResult.Fail && item?.StoreType != QuorStoreType.InGame)
        {
            GameManager
                .TryGetInstance?.GetGameContext<IErrorGameContext>()
                ?.RaiseError(NetworkError.NetworkErrorType.PurchaseError, replaceIfAny: true);
        }
    }

    /// <summary>Reveals the purchased parts on cards. The player already owns them.</summary>
    public static void RevealParts(IEnumerable<RewardList> rewards)
    {
        List<int> parts = [];
        foreach (string id in rewards.SelectMany(static list => list.Items))
        {
            if (int.TryParse(id, out int uid))
            {
                parts.Add(uid);
            }
            else
            {
                Logger.LogError(
                    nameof(ShopHelpers),
                    "One of the received reward UIDs was not an integer and could not be given to the player"
                );
            }
        }
        RevealParts(parts);
    }

    /// <inheritdoc cref="RevealParts(IEnumerable{RewardList})"/>
    public static void RevealParts(IReadOnlyCollection<int> partUIDs)
    {
        List<PerformancePartDescription> parts = [];
        foreach (int uid in partUIDs)
        {
            if (RnDHelpers.FindPartDesc(uid) is { } part)
                parts.Add(part);
            else
                Logger.LogError(nameof(ShopHelpers), $"You are trying to display a non-existing part with UID {uid}");
        }
        if (parts.Count > 0)
            KivoRewardFeedbackManager.TryGetInstance?.DisplayPartsFeedback(parts, null, haveNext: false);
        RnDHelpers.RefreshMainMenuPartNotifications();
    }
}
