/*
 * Fills a set of reward cards either from a catalog reward or from the reward lists of a player,
 * and arranges the visible ones. Both ways hide and reset the cards first, then fill and show
 * those that have something to display, and finally update the rows and the fan. The catalog way
 * sets each amount once and can apply a factor, while the list way adds up entry by entry. Whether
 * a card is active serves as shared state: it tells if a type has been filled already and which
 * rows are needed.
 */
using Purchase;
using Zorvik.Kivo.Rewards;
using Zorvik.Kivo.UI;
using static Zorvik.Kivo.Event.UI.GPEventRewardItemType;

namespace Zorvik.Kivo.Event.UI;

/// <summary>Shows rewards as a fan of cards, one for each type of reward.</summary>
public sealed class GPEventRewardsUI : Component
{
    [Authored]
    internal RewardSocketFan? _rewardFan;

    /// <summary>One of each type, in any order.</summary>
    [Authored]
    internal List<GPEventRewardItem> _rewards = [];

    /// <summary>Replaces the cards if there are none.</summary>
    [Authored]
    internal SceneObject? _noRewardTextContainer;

    [Authored]
    internal SceneObject? _topRowRewards;

    [Authored]
    internal SceneObject? _bottomRowRewards;

    /// <summary>
    /// null while there is no database manager or purchase catalog; packs can't be found then.
    /// </summary>
    private static PurchaseDescription? Purchases => DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description;

    /// <summary>Shows a reward as defined in the catalog.</summary>
    /// <param name="rewardFactor">Factor of the season pass for money and parts.</param>
    /// <param name="hideValues">Whether to show only the pictures.</param>
    public void InitializeReward(GPEventReward? eventRewards, float rewardFactor, bool hideValues = false)
    {
        Clear();
        if (eventRewards is null)
            Logger.LogError(nameof(GPEventRewardsUI), "Tried to initialize rewards without an eventRewards");
        else
        {
            ShowAmount(KivoTicket, Scale(eventRewards.KivoCredits));
            ShowAmount(ResourcePoint, Scale(eventRewards.ResourcePoints));
            // An ID without a pack gives 0, which leaves the card hidden.
            ShowAmount(Cards, FindPack(eventRewards.CardPackID) is { } pack ? CountParts(pack) : 0);
            // Only stickers show how many there are. The other item types pass 0, so their cards
            // have a picture but no amount.
            ShowItems(Stickers, eventRewards.StickersUIDs, eventRewards.StickersUIDs.Count);
            // A car includes its livery.
            ShowItems(Livery, eventRewards.CarIDs.Count > 0 ? [] : eventRewards.LiveryUIDs, 0);
            ShowItems(Helmet, eventRewards.HelmetIDs, 0);
            ShowItems(Car, eventRewards.CarIDs, 0);
            ShowItems(Physical, eventRewards.PhysicalRewardIDs, 0);
            // Must come after the amounts, because SetNbElements would show the texts again.
            // Hidden cards are included, but only their texts change.
            foreach (GPEventRewardItem card in _rewards)
                if (hideValues)
                    card.SetupPreviewMode();
                else
                    card.SetupValueMode();
        }
        // Also runs after the error above, so that the text for no rewards appears instead of an
        // empty panel.
        Arrange();

        // Rounds up: 3 with a factor of 1.5 is 4.5 and becomes 5.
        int Scale(int amount) => (int)MathF.Ceiling(amount * rewardFactor);

        // Rounds each rarity on its own, so the sum can exceed the scaled total. One part of each
        // rarity with a factor of 1.5 gives 2 + 2 + 2 + 2 = 8, not 6.
        int CountParts(IShopPackDescription pack) =>
            Scale(pack.GuaranteedRegularParts)
            + Scale(pack.GuaranteedRareParts)
            + Scale(pack.GuaranteedEpicParts)
            + Scale(pack.GuaranteedLegendaryParts);
    }

    /// <summary>Shows the rewards of all given lists. Amounts of the same type are added up.</summary>
    /// <param name="cardPackReward">Parts that aren't in the lists.</param>
    public void InitializeReward(IReadOnlyCollection<RewardList>? rewardLists, UICardPackReward? cardPackReward)
    {
        // Needed because Add builds on the existing count; otherwise amounts from an earlier call
        // would be included.
        Clear();
        if (rewardLists is null)
            Logger.LogError(nameof(GPEventRewardsUI), "Tried to initialize rewards without a RewardList");
        foreach (RewardList list in rewardLists ?? [])
        {
            // Items without a description, or of a type without a card, are left out.
            foreach (ItemDescription item in list.Items.Select(RewardsHelper.GetItemDescription).OfType<ItemDescription>())
                if (GetGPEventRewardItem(item) is { } card)
                    Add(card, 1, item.UniqueID);
            // Fractions are cut off: 2.9 counts as 2, and values below 1 don't show a card.
            foreach (Reward reward in list.Rewards)
                if (GetGPEventRewardItem(reward.Type) is { } card && reward.Value >= 1f)
                    Add(card, (int)reward.Value, null);
        }
        // Added on top of the parts already counted from the lists.
        if (cardPackReward is not null && Find(Cards) is { } parts)
            Add(parts, cardPackReward.MaxPartCount, null);
        Arrange();
    }

    /// <summary>Arranges the cards again. Called when cards have been shown or hidden.</summary>
    public void RefreshFan()
    {
        if (_rewardFan != null)
            _rewardFan.AutoPlaceFan();
    }

    public void ResetFan()
    {
        if (_rewardFan != null)
            _rewardFan.ResetRotations();
    }

    /// <summary>
    /// Returns null if the panel has no card of this type. Callers then skip the reward.
    /// </summary>
    private GPEventRewardItem? Find(GPEventRewardItemType type) => _rewards.Find(card => card.ItemType == type);

    private GPEventRewardItem? GetGPEventRewardItem(ItemDescription item) =>
        item.Type switch
        {
            PurchaseType.Vehicle => Find(Car),
            PurchaseType.PerformancePart => Find(Cards),
            PurchaseType.KivoSticker => Find(Stickers),
            PurchaseType.Livery => Find(Livery),
            PurchaseType.OfficialHelmet => Find(Helmet),
            _ => null,
        };

    private GPEventRewardItem? GetGPEventRewardItem(Consumable currency) =>
        currency switch
        {
            Consumable.ResourcePoint => Find(ResourcePoint),
            Consumable.KivoTicket => Find(KivoTicket),
            _ => null,
        };

    /// <summary>
    /// An empty ID means that the reward has no pack and isn't logged, unlike an ID that is unknown
    /// or belongs to something else.
    /// </summary>
    private static IShopPackDescription? FindPack(string id)
    {
        if (id.Length == 0)
            return null;
        if (Purchases?.GetCustom(id) is IShopPackDescription pack)
            return pack;
        Logger.LogWarning(nameof(GPEventRewardsUI), $"Unable to find card Pack with id: {id}");
        return null;
    }

    /// <summary>
    /// Hiding matters as much as resetting: Add takes a hidden card as one without any items yet.
    /// </summary>
    private void Clear()
    {
        foreach (GPEventRewardItem card in _rewards)
        {
            card.Clear();
            card.Hide();
        }
    }

    private void ShowAmount(GPEventRewardItemType type, int amount)
    {
        if (amount < 1 || Find(type) is not { } card)
            return;
        card.SetNbElements(amount);
        card.Show();
    }

    /// <summary>Shows the card for a type of item, with a picture of the first item.</summary>
    private void ShowItems(GPEventRewardItemType type, List<string> ids, int amount)
    {
        // An empty list leaves the card hidden.
        if (ids is not [var first, ..] || Find(type) is not { } card)
            return;
        card.SetNbElements(amount);
        card.LoadImage(first, null);
        card.Show();
    }

    private static void Add(GPEventRewardItem card, int amount, string? uid)
    {
        // The card is still hidden at its first item, so only that one sets the picture. Two
        // stickers give the picture of the first and the amount x2. This check must stay before
        // Show.
        if (uid is not null && !card.SceneObject.ActiveSelf)
            card.LoadImage(uid, null);
        card.AddNbElements(amount);
        // Brings back the title if the card was last used in preview mode, which Clear doesn't
        // undo.
        card.SetupValueMode();
        card.Show();
    }

    private void Arrange()
    {
        // Relies on the order of the enum and on cards having been shown or hidden before.
        bool hasTop = _rewards.Exists(static card => card.ItemType <= Stickers && card.SceneObject.ActiveSelf);
        bool hasBottom = _rewards.Exists(static card => card.ItemType > Stickers && card.SceneObject.ActiveSelf);
        if (_topRowRewards != null)
            _topRowRewards.SetActive(hasTop);
        if (_bottomRowRewards != null)
            _bottomRowRewards.SetActive(hasBottom);
        if (_noRewardTextContainer != null)
            _noRewardTextContainer.SetActive(!hasTop && !hasBottom);
        // Comes last, once the visibility of cards and rows is final.
        RefreshFan();
    }
}
