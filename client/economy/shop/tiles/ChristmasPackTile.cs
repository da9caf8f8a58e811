/*
 * Offers the holiday pack while the holiday pass is running and the pack isn't owned yet, and
 * displays the rewards after a successful purchase.
 */
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Rewards;

namespace Zorvik.Kivo.Shop.UI.Tile;

/// <summary>The holiday pack, which each player can buy once.</summary>
public sealed class ChristmasPackTile : SpecialOfferTile
{
    public override ShopContentType ShopPopupContent => ShopContentType.ChristmasPack;

    public override bool IsValid() =>
        KivoPlayerProfile.Current is { } player
        && player.ChristmasPassProfile.IsChristmasPassOnGoing(ShopHelpers.UtcNow)
        && !InventoryHelper.IsAlreadyPossessed(storeItemUniqueId);

    protected override void OnRewardsReceived(bool success, List<RewardList>? rewards)
    {
        // A failed purchase displays nothing, and a missing list counts as empty.
        if (success)
            RewardsHelper.DisplayRewardsFromRewardFeedbackManager(rewards ?? []);
    }
}
