using Purchase;
using Store;
using Vehicle;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.UI;

namespace Zorvik.Kivo.Shop.UI;

/// <summary>The car of a team, with details about the team.</summary>
public abstract class IShopCarPack : IPromotableShopPack
{
    [Authored]
    internal Label? _model;

    [Authored]
    internal AsyncSpriteLoader? _logo;

    [Authored]
    internal Image? _background;

    public Image? Background => _background;
    public StoreDescription? StoreDesc { get; private set; }

    /// <summary>The bundle that contains the car.</summary>
    public BundleDescription? Bundle { get; private set; }
    public ModelDescription? ModelDesc { get; private set; }
    public KivoTeam? Team { get; private set; }

    public override void Init(IQuorStoreItem? storeItem)
    {
        StoreDesc = storeItem?.Purchasable as StoreDescription;
        if (StoreDesc is { } offer)
        {
            Bundle = ShopHelpers.RetrieveVehicleBundleFromStoreDesc(offer);
            ModelDesc = ShopHelpers.GetModelDescriptionFromStoreItem(storeItem!);
            KivoDataCatalog? series = DatabaseManager.TryGetInstance?.GetCatalog<KivoDataCatalog>();
            Team = ModelDesc is { } model ? series?.GetTeamByModelDescUID(model.UniqueID, PassGifts.ShownSeason) : null;
        }
        base.Init(storeItem);
        if (Team is not { } team)
            return;
        if (_model != null)
            _model.Text = team.CarModel;
        if (_logo != null && team.LogoPath.Length > 0)
            _logo.LoadSprite(team.LogoPath, PriorityLoad.High, null, forceReleaseOnDestroy: false);
        InitBackground();
    }

    /// <summary>Shows a car that the player may choose for free.</summary>
    public abstract void InitForSeasonPass(IQuorStoreItem? storeItem);

    /// <summary>Called when the player may have bought or chosen other items.</summary>
    public virtual void Refresh() { }

    protected abstract void InitBackground();

    protected override void InitTitle()
    {
        if (_title != null && Team is { } team)
            _title.Text = team.Name;
        else
            base.InitTitle();
    }

    /// <summary>Shows the promotion, with the normal price struck through beside the reduced one.</summary>
    protected override void SetupPromo()
    {
        HidePromo();
        if (
            StoreDesc is not { } offer
            || ShopHelpers.GetPromoDescription(offer, anyTime: false, ShopContentType.CarPack) is not { } promotion
        )
            return;
        if (_promoPanel != null)
            _promoPanel.Init(promotion.KivoPromoItemDescription?.DescriptionUID ?? "", ShopContentType.CarPack);
        if (offer.PromotedIAP.Length == 0 || QuorStoreManager.TryGetInstance?.GetStoreItem(offer.PromotedIAP) is not { } usual)
            return;
        if (_oldPrice != null)
        {
            _oldPrice.SceneObject.SetActive(true);
            _oldPrice.Text = $"<s>{ShopHelpers.FormatPrice(usual)}</s>";
        }
        if (_price != null && StoreItem is { } item)
        {
            _price.Text =
                $"<color=#{ColorHelper.ColorToHexCode(Palette?.PromoColor ?? Color.White)}>{ShopHelpers.FormatPrice(item)}</color>";
        }
    }

    /// <summary>Hides the promotion and the old price.</summary>
    protected void HidePromo()
    {
        if (StoreItem is not null)
            InitPrice();
        if (_promoPanel != null)
            _promoPanel.Hide();
        if (_oldPrice == null)
            return;
        _oldPrice.Text = "";
        _oldPrice.SceneObject.SetActive(false);
    }

    protected override void OnDestroy()
    {
        StoreDesc = null;
        Bundle = null;
        ModelDesc = null;
        Team = null;
        base.OnDestroy();
    }
}
