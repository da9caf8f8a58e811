using Zorvik.Kivo.Player;
using Zorvik.Kivo.Rewards;

namespace Zorvik.Kivo.Shop.UI.Tile;

/// <summary>The pack of the holidays. Each player can have one.</summary>
public sealed class ChristmasPackTile : SpecialOfferTile
{
    public override ShopContentType ShopPopupContent => ShopContentType.ChristmasPack;

    public override bool IsValid() => KivoPlayerProfile.Current is { } player && player.ChristmasPassProfile.IsChristmasPassOnGoing(ShopHelpers.UtcNow)
        && !InventoryHelper.IsAlreadyPossessed(storeItemUniqueId);

    protected override void OnRewardsReceived(bool success, List<RewardList>? rewards)
    {
        if (success) RewardsHelper.DisplayRewardsFromRewardFeedbackManager(rewards ?? []);
    }
}
