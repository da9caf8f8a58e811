using Purchase;
using Store;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.UI;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.Shop.UI.Tile;

/// <summary>A pack of parts for the player's league. Its contents are revealed card by card.</summary>
public sealed class PartPackTile : IShopTile
{
    private const string NoPack = "-1";

    [Authored]
    internal Label _title = null!;

    [Authored]
    internal PackPartContent _packContent = null!;

    [Authored]
    internal AsyncSpriteLoader _packIcon = null!;

    [Authored]
    internal LocalizedRichText _leagueTierText = null!;

    [Authored]
    internal LocalizedString _eliteLeagueLocalizedString = new();

    [Authored]
    internal LocalizedString _leagueTierLocalizedString = new();

    private IShopPackDescription? _desc;

    public override TileType TileType => TileType.PartPack;
    public override ShopContentType ShopPopupContent => ShopContentType.PerformancePartsPack;

    public override bool Initialise(IQuorStoreItem? desc, PriorityLoad priorityLoad)
    {
        StartLoading();
        _desc = base.Initialise(desc, priorityLoad) ? desc!.Purchasable as IShopPackDescription : null;
        if (_desc is { } pack)
        {
            UpdateTitle(pack);
            NameLeague(_leagueTierText, _eliteLeagueLocalizedString, _leagueTierLocalizedString);
            if (StoreItem!.ImagePaths is [var picture, ..])
                _packIcon.LoadSprite(picture, priorityLoad, null, forceReleaseOnDestroy: false);
            SetPrice(pack, priorityLoad);
        }
        StopLoading();
        return _desc is not null;
    }

    protected override void OnLanguageChanged(string languageCode)
    {
        if (_desc is { } pack)
            UpdateTitle(pack);
    }

    /// <summary>Blocks all input until the pack is delivered.</summary>
    protected override void OnResult(PurchaseResult result)
    {
        if (result == PurchaseResult.Success)
            KivoRewardFeedbackManager.TryGetInstance?.BlockInputs(true);
        base.OnResult(result);
    }

    protected override void OnRewardsReceived(bool success, List<RewardList>? rewards)
    {
        KivoRewardFeedbackManager.TryGetInstance?.BlockInputs(false);
        if (!success || rewards is null)
            return;
        ShopHelpers.RevealParts(rewards);
        if (KivoPlayerProfile.Current?.ShopProfile is not { } shop || StoreItem is not { } item)
            return;
        if (item.Id == shop.FreePackUID)
        {
            shop.FreePackUID = NoPack;
            shop.OnFreePackOpened();
        }
        else if (item.Id == shop.NextFreePackUID)
            shop.NextFreePackUID = NoPack;
    }

    /// <summary>Returns the kind of the pack. The names of packs for different leagues only differ after the underscore.</summary>
    private static string GetPackType(IPurchasable pack) => pack.GetName().Split('_')[0];

    private void UpdateTitle(IShopPackDescription desc)
    {
        _title.Text = LocalizationTools.GetText($"CASHSHOP_{GetPackType(desc)}");
        int better = desc.GuaranteedRareParts + desc.GuaranteedEpicParts + desc.GuaranteedLegendaryParts;
        _packContent.SetCardRepartition(
            desc.MaxPartCount - better,
            desc.GuaranteedRareParts,
            desc.GuaranteedEpicParts,
            desc.GuaranteedLegendaryParts
        );
    }

    /// <summary>Sets the price. During a promotion the discounted version of the pack is sold.</summary>
    private void SetPrice(IShopPackDescription pack, PriorityLoad priority)
    {
        KivoPromoDescription? promotion = ShopHelpers.GetGroupedDateBasedPromoByContentType(ShopContentType.PerformancePartsPack)
            ?? ShopHelpers.GetDateBasedPromoByContentId(pack.UniqueID, ignoreDate: false);
        IShopPackDescription? twin = promotion is null
            ? null
            : ShopHelpers
                .GetItemsByTags([.. pack.ServerTags, ServerTag.Discount])
                .OfType<IShopPackDescription>()
                .FirstOrDefault(other => GetPackType(other) == GetPackType(pack));
        if (twin is null || !base.Initialise(new QuorInGameStoreItem(twin, twin), priority))
        {
            SetupPricing();
            return;
        }
        _desc = twin;
        SetupPromoPricing(promotion!, isFakePromo: false);
    }
}
