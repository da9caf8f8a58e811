using Purchase;
using Store;
using Zorvik.GameManagement;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.UI;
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

    /// <summary>What is had once can't be bought again. Anything else should have been sold.</summary>
    internal static void TellOfDuplicate(IQuorStoreItem? item, PurchaseResult result)
    {
        if (result != PurchaseResult.Duplicate) return;
        bool isOnce = item?.Purchasable?.GetConsumableState() != ConsumableState.Consumable;
        GameManager.TryGetInstance?.GetGameContext<IErrorGameContext>()?.RaiseError(
            isOnce ? NetworkError.NetworkErrorType.DuplicateTransaction : NetworkError.NetworkErrorType.PurchaseError, replaceIfAny: true);
    }

    /// <summary>Turns over the cards of what was bought. The player has the parts already.</summary>
    public static void RevealParts(IEnumerable<RewardList> rewards)
    {
        List<PerformancePartDescription> parts = [];
        foreach (string id in rewards.SelectMany(static list => list.Items))
        {
            if (int.TryParse(id, out int uid) && RnDHelpers.FindPartDesc(uid) is { } part) parts.Add(part);
            else Logger.LogError(nameof(ShopHelpers), "One of the received reward UIDs was not an integer and could not be given to the player");
        }
        if (parts.Count > 0) KivoRewardFeedbackManager.TryGetInstance?.DisplayPartsFeedback(parts, null, haveNext: false);
        RnDHelpers.RefreshMainMenuPartNotifications();
    }
}
