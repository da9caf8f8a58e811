using Store;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Player;

namespace Zorvik.Kivo.Shop.UI.Tile;

/// <summary>The pass of the holidays, until the player has it or they are over.</summary>
public sealed class ChristmasOfferTile : SpecialOfferTile
{
    public override ShopContentType ShopPopupContent => ShopContentType.ChristmasPass;

    private static KivoChristmasPassProfile? Pass => KivoPlayerProfile.Current?.ChristmasPassProfile;

    /// <summary>It tells how long it is cheaper, or else how long the holidays last.</summary>
    public override bool Initialise(IQuorStoreItem? desc, PriorityLoad priorityLoad)
    {
        if (!base.Initialise(desc, priorityLoad)) return false;
        if (StoreDescription is { } offer && ShopHelpers.GetPromoDescription(offer, anyTime: true, ShopContentType.Count) is { } promotion)
            Banner?.ShowPromoCountdown(promotion.EndDate, "", null);
        else if (DatabaseManager.TryGetInstance?.GetCatalog<KivoGameSettingsCatalog>()?.Description?.KivoChristmasPassDescription is { } holidays)
            Banner?.ShowPromoCountdown(holidays.GetJanuaryEndDate(), "", null);
        return true;
    }

    public override bool IsValid() => Pass is { } pass && pass.IsChristmasPassOnGoing(ShopHelpers.UtcNow) && !pass.IsChristmasPassOwned();

    public override void OnBuyButtonClicked() => Pass?.PopupBuyButtonClicked(RaiseRefresh);

    public override void OnInfoButtonClicked() => Pass?.ShowChristmasPassPurchasePopup(RaiseRefresh);
}
