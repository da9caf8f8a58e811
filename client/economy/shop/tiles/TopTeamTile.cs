/*
 * Builds one slide for each pack of the teams in a tier. Nothing is shown until SetTargetTeamTier
 * has been called, because GetOffers returns an empty list without a tier. GetOffers puts the
 * rotation's team first, matches packs to teams through their car models, and picks the discounted
 * or the regular store item. Each change of the offers runs it again, and the base class rebuilds
 * the tiles only if the resulting items differ.
 */
using Purchase;
using Store;
using Vehicle;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Player;

namespace Zorvik.Kivo.Shop.UI.Tile;

/// <summary>
/// Shows the packs of all teams that start in the same part of the grid, such as the front. At regular intervals, a different team gets the first
/// slide.
/// </summary>
public sealed class TopTeamTile : ShopTileSliderTile
{
    private const int NoTier = -1;

    [Authored]
    internal string _singleTeamTileWidePath = "";

    [Authored]
    internal string _singleTeamTilePath = "";

    private int _targetTeamTier = NoTier;

    /// <summary>
    /// Tier 0 gets the wide template, all other tiers share the normal one.
    /// </summary>
    private string TemplatePath => _targetTeamTier == 0 ? _singleTeamTileWidePath : _singleTeamTilePath;

    /// <param name="allowAutoSlide">Whether the slides also change automatically, and not only when the player changes them.</param>
    public void SetTargetTeamTier(int tier, bool allowAutoSlide)
    {
        // A delay of this length is never reached in practice, which leaves only slides changed by
        // the player.
        if (!allowAutoSlide)
            DelayBetweenSlides = float.MaxValue;
        // Has to be set before the refresh, which reads it both for the teams and for the
        // template.
        _targetTeamTier = tier;
        OnRefreshContent(null);
    }

    protected override List<IShopOffer> GetOffers()
    {
        if (
            _targetTeamTier == NoTier
            || DatabaseManager.TryGetInstance is not { } database
            || database.GetCatalog<Catalog>() is not { } cars
            || database.GetCatalog<KivoDataCatalog>() is not { } series
            || QuorStoreManager.TryGetInstance is not { } store
        )
            return [];
        List<KivoTeam> teams = series.GetCurrentSeasonOfficialTeamsByTier(_targetTeamTier);
        if (teams.Count == 0)
            return [];
        // Swaps two teams and doesn't shift the others: with A, B, C and C in rotation, the order
        // becomes C, B, A. An index of 0 or -1, for a team already in front or not found, changes
        // nothing.
        int first = teams.FindIndex(team => team.UniqueID == series.GetCurrentRotationTeamByTier(_targetTeamTier)?.UniqueID);
        if (first > 0)
            (teams[0], teams[first]) = (teams[first], teams[0]);

        bool isPromotion = ShopHelpers.GetGroupedPromoByContentType(ShopContentType.TeamPack) is not null;
        // The search is for the discounted packs only. Their regular counterparts are reached
        // later through PromotedIAP.
        ServerTag[] tags =
        [
            ServerTag.Team,
            ServerTag.InApp,
            TaggedPurchasable.GetYearTag(KivoPlayerInfoManager.GetSeasonYear()),
            ServerTag.Discount,
        ];
        List<(int Team, StoreDescription Pack)> packs = [];
        IEnumerable<StoreDescription> offers = ShopHelpers
            .GetItemsByTags(tags, matchExactly: true)
            .OfType<StoreDescription>()
            .Where(static pack => pack.ShowInCashShop);
        foreach (StoreDescription pack in offers)
        {
            string bundle = ShopHelpers.RetrieveVehicleBundleFromStoreDesc(pack)?.UniqueID ?? "";
            if (cars.FindModelDescriptionByPurchasableBundleId(bundle) is not { } model)
                Logger.LogWarning(GetType().Name, $"Failed to retrieve car model for Store Item: {pack.UniqueID} : {bundle}");
            else if (series.GetCurrentSeasonTeamByModelDescUID(model.UniqueID) is not { } team)
                Logger.LogWarning(GetType().Name, $"Failed to retrieve team for model: {model.Name} : {model.UniqueID}");
            else
                packs.Add((team.UniqueID, pack));
        }
        // The outer loop runs over the teams, so their order decides the order of the offers,
        // whatever order the packs were found in. A team without a pack is left out. A promotion
        // for the whole group or for this pack selects the discounted item; otherwise the item
        // named by PromotedIAP is offered.
        return
        [
            .. from team in teams
            from pack in packs
            where pack.Team == team.UniqueID
            let isDiscounted = isPromotion || ShopHelpers.GetPromoDescription(pack.Pack.UniqueID, anyTime: false) is not null
            select new GenericShopOffer(store.GetStoreItem(isDiscounted ? pack.Pack.UniqueID : pack.Pack.PromotedIAP)),
        ];
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (ShopOffersManager.TryGetInstance is { } offers)
            offers.OffersChangedEvent += OnOffersChanged;
    }

    /// <summary>
    /// Changes missed while disabled are picked up by the base class, which requests the offers
    /// again when the tile is enabled.
    /// </summary>
    protected override void OnDisable()
    {
        base.OnDisable();
        if (ShopOffersManager.TryGetInstance is { } offers)
            offers.OffersChangedEvent -= OnOffersChanged;
    }

    protected override void OnRefreshContent(IShopTile? tile)
    {
        // Passing null keeps the tile's item in the list, whereas the base class would remove it.
        // A pack that was just bought thus stays visible as owned.
        base.OnRefreshContent(null);
        tile?.Banner?.Hide(resetType: false);
    }

    protected override void _UpdateContent(List<IShopOffer> offers)
    {
        for (int i = 0; i < offers.Count; i++)
        {
            // In tier 0 all packs load at once with the highest urgency used here. In other tiers
            // only the first does: three packs get Instant, High and High.
            if (offers[i].StoreItem is { } item && item.Purchasable is StoreDescription)
                InstantiateSubTile(TemplatePath, item, _targetTeamTier == 0 || i == 0 ? PriorityLoad.Instant : PriorityLoad.High);
            else
                Logger.LogError(GetType().Name, $"Target store description is null => StoreItem is: {offers[i].StoreItem?.Id}");
        }
    }

    /// <summary>Replaces the packs if their promotion has begun or ended.</summary>
    private void OnOffersChanged(List<IShopOffer> newOffers) => UpdateContent(GetOffers());
}
