using System.Globalization;
using Purchase;
using Zorvik.Common.Player;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.UI;

namespace Zorvik.Kivo.Rewards;

/// <summary>Applies rewards to the player's profile, and shows them.</summary>
public static class RewardsHelper
{
    private const string Tag = "RewardHelper";

    private static PurchaseDescription? Purchases => DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description;

    /// <summary>Applies the rewards to the profile and shows the items.</summary>
    /// <param name="callback">Called when the player has seen all of them.</param>
    public static void DisplayRewardsFromRewardFeedbackManager(IReadOnlyCollection<RewardList> rewardLists, Action? callback = null)
    {
        if (KivoPlayerProfile.Current is { } player)
            foreach (RewardList list in rewardLists)
                Apply(list, player);
        Reveal(rewardLists, callback);
    }

    /// <summary>Shows the items without applying the rewards to the profile.</summary>
    /// <param name="callback">Called when the player has seen all of them. Also called if there are none.</param>
    public static void Reveal(IReadOnlyCollection<RewardList> rewardLists, Action? callback)
    {
        if (KivoRewardFeedbackManager.TryGetInstance is not { } reveal)
        {
            callback.Alive?.Invoke();
            return;
        }
        List<PerformancePartDescription> parts = [];
        foreach (
            ItemDescription item in rewardLists.SelectMany(static list => list.Items).Select(GetItemDescription).OfType<ItemDescription>()
        )
        {
            if (item.Type is PurchaseType.Vehicle or PurchaseType.KivoSticker or PurchaseType.Livery or PurchaseType.OfficialHelmet)
                reveal.AddItemRewardFeedback(item);
            else if (item.Type != PurchaseType.PerformancePart)
                Logger.LogError(Tag, $"Unknown reward type {item.Type}");
            else if (FindPart(item) is { } part)
                parts.Add(part);
        }
        if (parts.Count > 0)
        {
            reveal.SetPartsFeedback(parts);
            RnDHelpers.RefreshMainMenuPartNotifications();
        }
        reveal.DisplayAllRewards(callback, displayEquipButton: false);
    }

    /// <summary>Returns the item with this id. For a bundle, returns the car in the bundle.</summary>
    public static ItemDescription? GetItemDescription(string itemId)
    {
        if (Purchases is not { } goods)
            return null;
        ItemDescription? item = goods.GetItem(itemId)
            ?? goods.GetBundle(itemId)?.Items.Select(goods.GetItem).FirstOrDefault(static item => item?.Type == PurchaseType.Vehicle);
        if (item is null)
            Logger.LogWarning(Tag, $"Unknown item {itemId}");
        return item;
    }

    /// <summary>Returns the part that an item stands for. Logs an error and returns null if the part is unknown.</summary>
    public static PerformancePartDescription? FindPart(ItemDescription item)
    {
        if (int.TryParse(item.UniqueID, CultureInfo.InvariantCulture, out int uid) && RnDHelpers.FindPartDesc(uid) is { } part)
            return part;
        Logger.LogError(Tag, $"Unknown part UID {item.UniqueID}");
        return null;
    }

    /// <summary>Applies the rewards to the profile. An ArgumentException is logged, so that other lists can still be applied.</summary>
    /// <param name="silent">Whether to skip the animation of the counters.</param>
    public static void Apply(RewardList list, IPlayerProfile player, bool silent = false)
    {
        try
        {
            list.ApplyRewardsToProfile(player, silent);
        }
        catch (ArgumentException error)
        {
            Logger.LogError(Tag, error.Message, error);
        }
    }
}
