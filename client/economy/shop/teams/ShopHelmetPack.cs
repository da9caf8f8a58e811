using Purchase;
using Store;
using Zorvik.GameManagement;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.PendingReward;
using Zorvik.Kivo.Player;
using Zorvik.Localization;
using Zorvik.Network;
using Zorvik.UI;

namespace Zorvik.Kivo.Shop.UI;

/// <summary>The helmet of a driver. One of them comes with a season's pass.</summary>
public sealed class ShopHelmetPack : IShopPack
{
    private const string COUNTRY_NAME_PREFIX = "COMMON_COUNTRY_NAME_";

    [Authored(Optional = true)] internal Label? _countryLabel;
    [Authored] internal Image _background = null!;
    [Authored] internal AsyncSpriteLoader _helmet = null!, _flagImage = null!;
    [Authored] internal SceneObject _buyButton = null!, _freeButton = null!, _ownedText = null!;

    private HelmetOwner? _owner;

    public KivoPilot? PilotDesc => _owner?.Driver;
    public KivoTeam? Team => _owner?.Team;
    public BundleDescription? Bundle { get; private set; }

    private static bool IsGift => PassGifts.IsHelmetWaiting && !PassGifts.IsCarWaiting || ShopHelpers.IsNewSeasonNonCarOwnerPackWaitingForHelmet();

    public override void Init(IQuorStoreItem? storeItem)
    {
        if (storeItem?.Purchasable is not StoreDescription offer) return;
        (_owner, Bundle) = (HelmetOwner.Find(offer), ShopHelpers.RetrieveHelmetBundleFromStoreDesc(offer));
        if (_owner is not { } owner)
        {
            Logger.LogError(GetType().Name, $"No model desc found for helmet bundle : {offer.Name}");
            return;
        }
        base.Init(storeItem);
        _background.Color = owner.Team.MainColor;
        if (_countryLabel != null) _countryLabel!.Text = LocalizationTools.GetText(COUNTRY_NAME_PREFIX + owner.Driver.CountryCode.ToUpperInvariant());
        owner.ShowFlag(_flagImage);
        owner.ShowHelmet(_helmet);
        UpdateBoughtStatus();
    }

    public void Refresh() => UpdateBoughtStatus();

    public void UpdateBoughtStatus()
    {
        bool isOwned = StoreItem is { } item && InventoryHelper.IsAlreadyPossessed(item.Id) || _owner is { } owner && InventoryHelper.IsAlreadyPossessed($"{owner.Driver.HelmetUID}", PurchaseType.OfficialHelmet);
        _buyButton.SetActive(!isOwned && !IsGift);
        _freeButton.SetActive(!isOwned && IsGift);
        _ownedText.SetActive(isOwned);
    }

    // Bound to the buttons.

    public override void OnBuyButtonClicked() =>
        CashShopManager.TryGetInstance?.PurchasePack(new CashShopPackDescription(StoreItem, Bundle), OnPurchaseFinished, OnRewardsReceived);

    public override void OnFreeButtonClicked()
    {
        if (!IsGift || Bundle is null) return;
        _freeButton.SetActive(false);
        string pass = PassGifts.IsHelmetWaiting ? PassGifts.Pass : ShopHelpers.NEW_SEASON_OFFER_BUNDLE_ID;
        PendingRewardHelper.SetHelmetRewardReceived(pass, Bundle.Items[0], GetComponentInParent<ShopPopupTeamSection>(includeInactive: true) is { } section ? section.RefreshShopSlide : UpdateBoughtStatus);
    }

    public void OnInfoButtonClicked() => ShopPopup.TryGetInstance?.Show(ShopContentType.HelmetPack, StoreItem, this);

    protected override void InitTitle()
    {
        if (_title != null) _title!.Text = _owner?.Driver.Name ?? "";
    }

    /// <summary>He puts it on at once, and others see him in it.</summary>
    protected override void OnPurchaseFinished(PurchaseResult result)
    {
        base.OnPurchaseFinished(result);
        if (result == PurchaseResult.Fail) GameManager.TryGetInstance?.GetGameContext<IErrorGameContext>()?.RaiseError(NetworkError.NetworkErrorType.PurchaseError, replaceIfAny: true);
        if (result != PurchaseResult.Success) return;
        if (_owner is { } owner && KivoPlayerProfile.Current is { } player)
        {
            player.Helmet = owner.Driver.HelmetUID;
            PurchaseHelper.UpdatePlayerDetails();
        }
        if (this != null) UpdateBoughtStatus();
    }
}
