using Store;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Player;

namespace Zorvik.Kivo.Shop.UI.Tile;

/// <summary>The holiday pass, until the player owns it or the holidays are over.</summary>
public sealed class ChristmasOfferTile : SpecialOfferTile
{
    public override ShopContentType ShopPopupContent => ShopContentType.ChristmasPass;

    private static KivoChristmasPassProfile? Pass => KivoPlayerProfile.Current?.ChristmasPassProfile;

    /// <summary>Shows the pass with a countdown to the end of its promotion or of the holidays.</summary>
    public override bool Initialise(IQuorStoreItem? desc, PriorityLoad priorityLoad)
    {
        if (!base.Initialise(desc, priorityLoad))
            return false;
        if (StoreDescription is { } offer && ShopHelpers.GetPromoDescription(offer, anyTime: true, ShopContentType.Count) is { } promotion)
            Banner?.ShowPromoCountdown(promotion.EndDate, "", null);
        else if (
            DatabaseManager.TryGetInstance?.GetCatalog<KivoGameSettingsCatalog>()?.Description?.KivoChristmasPassDescription is { } holidays
        )
            Banner?.ShowPromoCountdown(holidays.GetJanuaryEndDate(), "", null);
        return true;
    }

    public override bool IsValid() => Pass is { } pass && pass.IsChristmasPassOnGoing(ShopHelpers.UtcNow) && !pass.IsChristmasPassOwned();

    public override void OnBuyButtonClicked() => Pass?.PopupBuyButtonClicked(RaiseRefresh);

    public override void OnInfoButtonClicked() => Pass?.ShowChristmasPassPurchasePopup(RaiseRefresh);
}
