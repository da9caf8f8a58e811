using Purchase;
using Store;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Rewards;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.Shop.UI.Tile;

/// <summary>The offer for a new league: points, tickets and parts at a lower price, for a limited time.</summary>
public sealed class LeaguePackTile : IShopTile
{
    private const float DISABLE_CHECK_COOLDOWN_SECONDS = 1f;

    [Authored]
    internal LocalizedString _welcomeTitle = new();

    [Authored]
    internal LocalizedString _eliteLeagueTitle = new();

    [Authored]
    internal LocalizedString _defaultLeagueTitle = new();

    [Authored]
    internal LocalizedRichText _packTitle = null!;

    [Authored]
    internal Label _creditsAmount = null!;

    [Authored]
    internal Label _partsAmount = null!;

    [Authored]
    internal Label _resourceAmount = null!;

    private float _updateTimer;
    private bool _isOver;

    public override TileType TileType => TileType.LeaguePack;
    public override ShopContentType ShopPopupContent => ShopContentType.LeaguePack;

    private static DateTime End => KivoPlayerProfile.Current?.ShopProfile.LeaguePromoEndDate ?? DateTime.MinValue;

    public override bool Initialise(IQuorStoreItem? desc, PriorityLoad priorityLoad)
    {
        const int elite = 0;
        const int first = 8;
        StartLoading();
        var pack =
            base.Initialise(desc, priorityLoad) && StoreDescription?.Items is [var only, ..]
                ? ShopHelpers.PurchaseDesc?.GetCustom(only) as LeaguePackDescription
                : null;
        if (pack is null)
            Logger.Log(GetType().Name, $"League Pack description is null: {desc?.Id}");
        else
        {
            _resourceAmount.Text = $"x{pack.ResourcePoints}";
            _creditsAmount.Text = $"x{pack.KivoCredits}";
            _partsAmount.Text = $"x{pack.MaxPartCount}";
            int league = KivoPlayerProfile.Current?.Ranking.LeagueTier ?? pack.LeagueIndex;
            LocalizedString title =
                league == first ? _welcomeTitle
                : league == elite ? _eliteLeagueTitle
                : _defaultLeagueTitle;
            _packTitle.SetUniqueId(title.Identifier);
            _packTitle.AddReplacementString("%%leagueTier%%", $"{pack.LeagueIndex}");
            _packTitle.AddReplacementString("%%leagueSeasonName%%", TextIcon.KIVOMR_ESPORT);
            if (ShopHelpers.GetCurrentLeaguePromoDescription() is { } promotion)
                SetupPromoPricing(promotion, isFakePromo: true, End);
            else
                SetupPricing();
        }
        StopLoading();
        return pack is not null;
    }

    protected override void OnPurchaseFinished(PurchaseResult purchaseResult)
    {
        base.OnPurchaseFinished(purchaseResult);
        if (purchaseResult == PurchaseResult.Success)
            ShopOffersManager.TryGetInstance?.OnLeaguePackBought();
    }

    protected override void OnRewardsReceived(bool success, List<RewardList>? rewards)
    {
        if (success)
            RewardsHelper.DisplayRewardsFromRewardFeedbackManager(rewards ?? []);
    }

    /// <summary>Updates the shop's offers when this one has ended. Only done once.</summary>
    protected override void OnFrame()
    {
        _updateTimer += Clock.UnscaledFrameTime;
        if (_updateTimer <= DISABLE_CHECK_COOLDOWN_SECONDS || _isOver)
            return;
        _updateTimer -= DISABLE_CHECK_COOLDOWN_SECONDS;
        if (ShopHelpers.UtcNow < End)
            return;
        _isOver = true;
        ShopOffersManager.TryGetInstance?.InitOffers();
    }
}
