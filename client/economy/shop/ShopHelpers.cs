using Purchase;
using Store;
using Zorvik.GameManagement;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.UI;
using Zorvik.Localization;
using Zorvik.Network;

namespace Zorvik.Kivo.Shop;

/// <summary>What the shop can sell, asked by screens.</summary>
public static partial class ShopHelpers
{
    public static PurchaseDescription? PurchaseDesc => DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description;

    /// <summary>Everything that can be had and has all of the tags.</summary>
    /// <param name="matchExactly">It has no others.</param>
    public static List<TaggedPurchasable> GetItemsByTags(ServerTag[] tags, bool matchExactly = false) =>
        PurchaseDesc is not { } catalog ? [] : [.. catalog.GetPurchasableItems().Where(entry => entry.HasTags(tags, hasAll: !matchExactly, hasExactly: matchExactly))];

    public static TaggedPurchasable? GetTaggedPurchasable(string uniqueId) => PurchaseDesc?.GetTaggedPurchasable(uniqueId);

    public static void ClaimDailyPart(KivoPlayerProfile profile, int slotIndex, Action<bool, RnDProfile?, KivoShopProfile?, ShopDailySlot?>? callback) =>
        GSManager.Instance.AddRequest(new GSClaimDailyPartRequest(profile, slotIndex, callback));

    /// <summary>"Free" for what costs nothing.</summary>
    public static string FormatPrice(IQuorStoreItem item) => item.StoreType == QuorStoreType.InGame
        ? FormatHelper.FormatPrice(item, FormatHelper.ConsumablesSeparator.LargeSpace, FormatHelper.ConsumablesFormatting.Default, setFreeTextifEmpty: true)
        : FormatHelper.FormatISOPrice(item.PriceInLocalCurrency, item.IsoCurrencySymbol, setFreeTextifEmpty: true);

    /// <summary>What the game calls it. Names of the same thing in other leagues differ behind the underscore.</summary>
    public static string FindTitle(IQuorStoreItem item)
    {
        string text = $"CASHSHOP_{item.LocalizedTitle.Split('_')[0]}";
        // Cars and drivers are called the same in all languages.
        return item.StoreType == QuorStoreType.InGame && LocalizationTools.Catalog?.HasString(text) == true ? LocalizationTools.GetText(text) : item.LocalizedTitle;
    }

    /// <summary>What is had once can't be bought again. Anything else should have been sold.</summary>
    internal static void ShowDuplicateError(IQuorStoreItem? item, PurchaseResult result)
    {
        if (result != PurchaseResult.Duplicate) return;
        bool isOnce = item?.Purchasable?.GetConsumableState() != ConsumableState.Consumable;
        GameManager.TryGetInstance?.GetGameContext<IErrorGameContext>()?.RaiseError(
            isOnce ? NetworkError.NetworkErrorType.DuplicateTransaction : NetworkError.NetworkErrorType.PurchaseError, replaceIfAny: true);
    }

    /// <summary>For stores outside of the game. Whoever takes the game's own currencies has told the player already, and knows whether he was refused.</summary>
    internal static void ShowStoreError(IQuorStoreItem? item, PurchaseResult result)
    {
        if (result == PurchaseResult.Fail && item?.StoreType != QuorStoreType.InGame)
            GameManager.TryGetInstance?.GetGameContext<IErrorGameContext>()?.RaiseError(NetworkError.NetworkErrorType.PurchaseError, replaceIfAny: true);
    }

    /// <summary>Turns over the cards of what was bought. The player has the parts already.</summary>
    public static void RevealParts(IEnumerable<RewardList> rewards)
    {
        List<int> parts = [];
        foreach (string id in rewards.SelectMany(static list => list.Items))
        {
            if (int.TryParse(id, out int uid)) parts.Add(uid);
            else Logger.LogError(nameof(ShopHelpers), "One of the received reward UIDs was not an integer and could not be given to the player");
        }
        RevealParts(parts);
    }

    /// <inheritdoc cref="RevealParts(IEnumerable{RewardList})"/>
    public static void RevealParts(IReadOnlyCollection<int> partUIDs)
    {
        List<PerformancePartDescription> parts = [];
        foreach (int uid in partUIDs)
        {
            if (RnDHelpers.FindPartDesc(uid) is { } part) parts.Add(part);
            else Logger.LogError(nameof(ShopHelpers), $"You are trying to display a non-existing part with UID {uid}");
        }
        if (parts.Count > 0) KivoRewardFeedbackManager.TryGetInstance?.DisplayPartsFeedback(parts, null, haveNext: false);
        RnDHelpers.RefreshMainMenuPartNotifications();
    }
}
