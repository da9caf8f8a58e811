using Store;
using Zorvik.Kivo.PendingReward;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Rewards;
using Zorvik.Kivo.SeasonPass;
using Zorvik.Localization;

namespace Zorvik.Kivo.Shop.UI.Tile;

/// <summary>Sells an item with gifts, and stays until the player has chosen them all.</summary>
public abstract class IGiftOfferTile : SpecialOfferTile
{
    [Authored]
    internal LocalizedString _chooseText = new();

    /// <summary>Whether the tile offers the choice of a gift instead of a purchase.</summary>
    private bool _showsChooseText;

    protected abstract bool CanChoose { get; }
    protected abstract bool IsForSale { get; }

    public sealed override bool IsValid() => CanChoose == _showsChooseText && (CanChoose || IsForSale);

    public override bool Initialise(IQuorStoreItem? desc, PriorityLoad priorityLoad)
    {
        if (!base.Initialise(desc, priorityLoad))
            return false;
        _showsChooseText = CanChoose;
        if (_showsChooseText)
            Footer?.Initialize(_chooseText, null);
        return true;
    }

    public override void OnInfoButtonClicked() => OnBuyButtonClicked();

    public override void OnBuyButtonClicked()
    {
        if (CanChoose)
            Choose();
        else
            Sell();
    }

    protected virtual void Sell() => base.OnBuyButtonClicked();

    protected abstract void Choose();
}

/// <summary>The pass of the year, with a car and a helmet.</summary>
public sealed class YearPassTile : IGiftOfferTile
{
    public override ShopContentType ShopPopupContent => ShopContentType.SeasonPass;

    protected override bool CanChoose => PassGifts.IsCarAvailable || PassGifts.IsHelmetAvailable;

    /// <summary>Whether the pass is for sale. Players who own all cars can't buy the pass, because they would only get a helmet.</summary>
    protected override bool IsForSale =>
        StoreDescription?.HasExpired() == false && !PendingRewardHelper.DoPlayerHavePendingReward(PassGifts.Pass) && !PassGifts.HasAllCars;

    protected override void Sell() => SeasonPassHelper.OpenShopPopUpForYearPass(PassGifts.Pass);

    protected override void Choose() => ShopMenuPanel.SetupPendingRewardIfNeeded();
}

/// <summary>The offer at the start of a season. It is available for a day, and includes a helmet that the player chooses.</summary>
public sealed class NewSeasonOfferTile : IGiftOfferTile
{
    private DateTime? _end;

    protected override bool CanChoose => PassGifts.IsOldHelmetNext;
    protected override bool IsForSale => ShopHelpers.UtcNow < _end && !InventoryHelper.IsAlreadyPossessed(ShopHelpers.NewSeasonOffer);

    public override bool Initialise(IQuorStoreItem? desc, PriorityLoad priorityLoad)
    {
        if (!base.Initialise(desc, priorityLoad))
            return false;
        _end = ShopHelpers.FindEndOfNewSeasonOffer();
        if (_end is { } end && !CanChoose)
            Banner?.ShowPromoCountdown(end, "", null);
        return true;
    }

    protected override void Choose() => PassGifts.ChooseOldHelmet();

    /// <summary>Shows the contents first, and then the choice of the helmet.</summary>
    protected override void OnRewardsReceived(bool success, List<RewardList>? rewards)
    {
        if (success)
            RewardsHelper.DisplayRewardsFromRewardFeedbackManager(rewards ?? [], PassGifts.ChooseOldHelmet);
    }
}
