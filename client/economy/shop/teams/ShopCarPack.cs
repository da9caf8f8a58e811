using Purchase;
using Store;
using Vehicle;
using Zorvik.GameManagement;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Customization;
using Zorvik.Kivo.PendingReward;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Network;
using Zorvik.UI;

namespace Zorvik.Kivo.Shop.UI;

/// <summary>The car of a team. Who has a season's pass takes one of them for nothing.</summary>
public sealed class ShopCarPack : IPromotableShopPack
{
    [Authored] internal Label _model = null!;
    [Authored] internal AsyncSpriteLoader _logo = null!, _carPreview = null!;
    [Authored] internal Image _background = null!;
    [Authored] internal SceneObject _buyButton = null!, _freeButton = null!, _ownedText = null!;
    [Authored(Optional = true)] internal SceneObject? _infoButton;

    public StoreDescription? StoreDesc { get; private set; }
    public BundleDescription? Bundle { get; private set; }
    public ModelDescription? ModelDesc { get; private set; }
    public KivoTeam? Team { get; private set; }

    /// <summary>It costs nothing: there is no price to lower.</summary>
    private bool IsGift => PassGifts.IsCarWaiting;

    public override void Init(IQuorStoreItem? storeItem)
    {
        StoreDesc = storeItem?.Purchasable as StoreDescription;
        if (StoreDesc is not { } offer) return;
        (Bundle, ModelDesc) = (ShopHelpers.RetrieveVehicleBundleFromStoreDesc(offer), ShopHelpers.GetModelDescriptionFromStoreItem(storeItem!));
        Team = ModelDesc is { } model ? DatabaseManager.TryGetInstance?.GetCatalog<KivoDataCatalog>()?.GetTeamByModelDescUID(model.UniqueID, PassGifts.ShownSeason) : null;
        base.Init(storeItem);
        if (Team is not { } team) return;
        (_model.Text, _background.Color) = (team.CarModel, team.MainColor);
        if (team.LogoPath.Length > 0) _logo.LoadSprite(team.LogoPath, PriorityLoad.High, null, forceReleaseOnDestroy: false);
        string picture = DatabaseManager.Instance.GetCatalog<Catalog>()?.FindDescriptionFromModelId(ModelDesc!.UniqueID)?.ThreeQuartersRightViewBundlePath ?? "";
        if (picture.Length > 0) _carPreview.LoadSprite(picture, PriorityLoad.High, null, forceReleaseOnDestroy: false);
        UpdateBoughtStatus();
    }

    public void Refresh() => UpdateBoughtStatus();

    public void UpdateBoughtStatus()
    {
        bool isOwned = StoreItem is { } item && InventoryHelper.IsAlreadyPossessed(item.Id) || Bundle?.Items.Exists(static car => InventoryHelper.IsAlreadyPossessed(car, PurchaseType.Vehicle)) == true;
        _buyButton.SetActive(!isOwned && !IsGift);
        _freeButton.SetActive(!isOwned && IsGift);
        _ownedText.SetActive(isOwned);
        if (_infoButton != null) _infoButton!.SetActive(!IsGift);
        if (isOwned || IsGift) HidePromo();
        else SetupPromo();
    }

    // Bound to the buttons.

    public override void OnBuyButtonClicked() =>
        CashShopManager.TryGetInstance?.PurchasePack(new CashShopPackDescription(StoreItem, Bundle), OnPurchaseFinished, OnRewardsReceived);

    public override void OnFreeButtonClicked()
    {
        if (!IsGift || Bundle is null) return;
        _freeButton.SetActive(false);
        PendingRewardHelper.SetCarRewardReceived(PassGifts.Pass, Bundle.Items[0], GetComponentInParent<ShopPopupTeamSection>(includeInactive: true) is { } section ? section.RefreshShopSlide : UpdateBoughtStatus);
    }

    public void OnInfoButtonClicked() => ShopPopup.TryGetInstance?.Show(ShopContentType.CarPack, StoreItem, this);

    protected override void InitTitle()
    {
        if (_title != null) _title!.Text = Team?.Name ?? StoreItem?.Purchasable?.GetName() ?? "";
    }

    /// <summary>In the place of the usual offer its cheaper twin is sold.</summary>
    protected override void SetupPromo()
    {
        if (StoreDesc is not { PromotedIAP.Length: > 0 } offer || QuorStoreManager.TryGetInstance?.GetStoreItem(offer.PromotedIAP) is not { } usual)
        {
            HidePromo();
            return;
        }
        if (_promoPanel != null) _promoPanel!.Init(offer.UniqueID, ShopContentType.CarPack);
        if (_oldPrice == null) return;
        _oldPrice!.SceneObject.SetActive(true);
        _oldPrice.Text = $"<s>{FormatHelper.FormatPrice(usual, FormatHelper.ConsumablesSeparator.LargeSpace, FormatHelper.ConsumablesFormatting.Default, setFreeTextifEmpty: true)}</s>";
    }

    private void HidePromo()
    {
        if (_promoPanel != null) _promoPanel!.Hide();
        if (_oldPrice != null) _oldPrice!.SceneObject.SetActive(false);
    }

    protected override void OnPurchaseFinished(PurchaseResult result)
    {
        base.OnPurchaseFinished(result);
        if (this == null) return;
        if (result == PurchaseResult.Fail) GameManager.TryGetInstance?.GetGameContext<IErrorGameContext>()?.RaiseError(NetworkError.NetworkErrorType.PurchaseError, replaceIfAny: true);
        if (result != PurchaseResult.Success) return;
        RnDHelpers.RefreshMainMenuPartNotifications();
        KivoCustomizationHelpers.OnVehiclePurchased();
        Support.SupportGameplayManager.TryGetInstance?.UpdateOwnedCarsProperties();
        UpdateBoughtStatus();
    }
}
