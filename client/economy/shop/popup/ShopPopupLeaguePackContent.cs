/*
 * Shows the rewards of a league pack, with a title, look and list length that depend on the
 * league. Init takes the pack from the first item of the offer, adds the former price if a league
 * promotion runs, and then lets InitTitle choose the variant. The reward list is filled after
 * that, because InitTitle also sets its maximum length.
 */
using Purchase;
using Store;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.UI;
using Zorvik.Localization;

namespace Zorvik.Kivo.Shop.UI;

/// <summary>The contents of a league's pack, and its usual price.</summary>
public sealed class ShopPopupLeaguePackContent : IShopPopupContent
{
    /// <summary>
    /// These league indexes select a variant: 0 gets the elite title, layer and list length, and 8
    /// gets only its own title.
    /// </summary>
    private const int ELITE_LEAGUE_INDEX = 0;
    private const int STARTER_PACK_INDEX = 8;

    [Authored]
    internal LocalizedString _localizedEliteLeaguePack = new();

    [Authored]
    internal LocalizedString _localizedStarterPack = new();

    [Authored]
    internal Label _leagueCupText = null!;

    [Authored]
    internal SceneObject? _eliteLayer;

    [Authored]
    internal int _normalMaxRewardToDisplay = 4;

    [Authored]
    internal int _eliteMaxRewardToDisplay = 3;

    [Authored]
    internal RewardUIList _list = null!;

    [Authored]
    internal Label? _priceLabel;

    [Authored]
    internal PromoLayerUI _promoUI = null!;

    public override void Init(IQuorStoreItem item)
    {
        if (
            item.Purchasable is not StoreDescription { Items: [var only, ..] } offer
            || ShopHelpers.PurchaseDesc?.GetCustom(only) is not LeaguePackDescription pack
        )
        {
            Logger.LogError(GetType().Name, $"There is no league pack in {item.Id}");
            return;
        }
        ShowOriginalPrice(item);
        InitTitle(pack);
        _list.InitializeItems(
            pack.ResourcePoints,
            pack.KivoCredits,
            UIRewardHelper.GetUICardPackFromShopPackDescription(pack),
            false,
            1f,
            null,
            null,
            null,
            null,
            null
        );
        _promoUI.Init(offer.UniqueID, ShopContentType.LeaguePack);
    }

    /// <summary>
    /// Does nothing at all without a title label, so the cup text, the elite layer and the list
    /// length then keep their values too.
    /// </summary>
    private void InitTitle(LeaguePackDescription pack)
    {
        if (_overrideTitle == null)
            return;
        bool isElite = pack.LeagueIndex == ELITE_LEAGUE_INDEX;
        // League 3, for example, takes the normal title, and its tier placeholder becomes 3.
        LocalizedString title =
            isElite ? _localizedEliteLeaguePack
            : pack.LeagueIndex == STARTER_PACK_INDEX ? _localizedStarterPack
            : _localizedTitle;
        _overrideTitle.Text = LocalizationTools
            .GetText(title.Identifier)
            .Replace("%%leagueTier%%", $"{pack.LeagueIndex}", StringComparison.Ordinal)
            .Replace("%%leagueSeasonName%%", TextIcon.KIVOMR_ESPORT, StringComparison.Ordinal);
        _leagueCupText.Text = $"{pack.LeagueIndex}";
        if (_eliteLayer != null)
            _eliteLayer.SetActive(isElite);
        // Must be set before InitializeItems fills the list.
        _list._maxElements = isElite ? _eliteMaxRewardToDisplay : _normalMaxRewardToDisplay;
    }

    /// <summary>Adds the undiscounted price, struck through, in front of the current one.</summary>
    private void ShowOriginalPrice(IQuorStoreItem item)
    {
        // Without a price label, a running league promotion or a former price, the label stays
        // unchanged.
        if (
            _priceLabel == null
            || ShopHelpers.GetCurrentLeaguePromoDescription() is not { } promotion
            || ShopHelpers.FormatOriginalPrice(item, promotion) is not { Length: > 0 } former
        )
            return;
        // Builds on the label's present text, so the label must already hold the current price,
        // and only that, when Init runs. A former price of 9.99 then stands small and struck
        // through before 4.99.
        _priceLabel.Text =
            $"<size=80%><s>{former}</s></size> <color=#{ColorHelper.ColorToHexCode(Palette?.PromoColor ?? Color.White)}>{_priceLabel.Text}";
    }
}
