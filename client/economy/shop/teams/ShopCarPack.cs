/*
 * Fills one team's car offer in the shop and keeps its buttons in step with what the player owns.
 * Init or InitForSeasonPass takes the store item, passes it to the base class and ends in
 * UpdateBoughtStatus, which picks between buying, taking for free and owned. The same method runs
 * again after a purchase, a claim or a Refresh, so the display is derived afresh from
 * InventoryHelper and PassGifts. The field _doNotShowPromo carries the gift state over to
 * SetupPromo, so it has to be set before that call.
 */
using Purchase;
using Store;
using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Customization;
using Zorvik.Kivo.PendingReward;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.UI;

namespace Zorvik.Kivo.Shop.UI;

/// <summary>Sells a team's car with a part. With a season's pass, the player gets one car for free, but without the part.</summary>
public sealed class ShopCarPack : IShopCarPack
{
    private const string RarityPlaceholder = "%%rarity%%";

    [Authored]
    internal AsyncSpriteLoader _carPreview = null!;

    [Authored]
    internal SceneObject _buyButton = null!;

    [Authored]
    internal SceneObject _freeButton = null!;

    [Authored]
    internal SceneObject _ownedText = null!;

    [Authored]
    internal SceneObject? _infoButton;

    /// <summary>The area around the part.</summary>
    [Authored]
    internal SceneObject? _cardArea;

    [Authored]
    internal PerformancePartUILite? _partCard;

    /// <summary>The rarity of the part.</summary>
    [Authored]
    internal LocalizedRichText? _epicPartText;

    /// <summary>The price without the league's promotion.</summary>
    [Authored]
    internal Label? _realValue;

    /// <summary>Whether the car is free, so that there is no price to reduce.</summary>
    private bool _doNotShowPromo;

    /// <summary>
    /// True if the offer itself is owned, or if its bundle holds a car that the player already has
    /// as a vehicle, for example from another offer. A missing item or bundle counts as not owned.
    /// </summary>
    private bool IsOwned =>
        (StoreItem is { } item && InventoryHelper.IsAlreadyPossessed(item.Id))
        || Bundle?.Items.Exists(static car => InventoryHelper.IsAlreadyPossessed(car, PurchaseType.Vehicle)) == true;

    /// <summary>Shows the part that an offer includes, or hides the card.</summary>
    public static void InitPerformancePart(IQuorStoreItem? storeItem, PerformancePartUILite? partCard)
    {
        // Without a card or an offer nothing is touched, so the card keeps the state it had.
        if (partCard == null || storeItem?.Purchasable is not StoreDescription offer)
            return;
        PerformancePartDescription? part = FindPart(offer);
        partCard.SceneObject.SetActive(part is not null);
        if (part is not null)
            partCard.Init(part);
        else
            Logger.LogError(nameof(ShopCarPack), "No performance part was found in the given Store Description");
    }

    public override void Init(IQuorStoreItem? storeItem)
    {
        base.Init(storeItem);
        if (StoreDesc is null)
            return;
        InitPerformancePart(storeItem, _partCard);
        NameRarity();
        UpdateBoughtStatus();
    }

    public override void InitForSeasonPass(IQuorStoreItem? storeItem)
    {
        // Set before base.Init, so that a SetupPromo call during it already hides the promotion.
        // UpdateBoughtStatus then replaces the value with the current gift state.
        _doNotShowPromo = true;
        base.Init(storeItem);
        NameRarity();
        UpdateBoughtStatus();
    }

    public override void Refresh()
    {
        InitPerformancePart(StoreItem, _partCard);
        UpdateBoughtStatus();
    }

    public void UpdateBoughtStatus()
    {
        // Both states are read once, so that the controls agree. An owned car shows the owned text
        // without buttons or price. Otherwise an open gift shows the free button, and no gift
        // shows the buy button with the price.
        bool isOwned = IsOwned;
        bool isGift = PassGifts.IsCarAvailable;
        _buyButton.SetActive(!isOwned && !isGift);
        // A player who already owns the car can't choose it as the free one.
        _freeButton.SetActive(!isOwned && isGift);
        _ownedText.SetActive(isOwned);
        if (_price != null)
            _price.SceneObject.SetActive(!isOwned && !isGift);
        // The details and the part follow the gift alone, whether or not the car is owned, because
        // the free car comes without the part.
        if (_infoButton != null)
            _infoButton.SetActive(!isGift);
        if (_cardArea != null)
            _cardArea.SetActive(!isGift);
        // SetupPromo reads the flag, so it is updated first. Once the gift is used, this lets the
        // promotion appear again.
        _doNotShowPromo = isGift;
        SetupPromo();
    }

    public void OnCarBought(IQuorStoreItem storeItem)
    {
        if (storeItem.Id == StoreItem?.Id)
            UpdateBoughtStatus();
    }

    // Bound to the buttons.

    public override void OnBuyButtonClicked()
    {
        // The intent is reported before the purchase starts, so it also counts purchases that are
        // cancelled or fail.
        ShopAnalytics.ReportPurchaseIntent(StoreItem);
        CashShopManager.TryGetInstance?.PurchasePack(new CashShopPackDescription(StoreItem, Bundle), OnPurchaseFinished, null);
    }

    /// <summary>Opens a popup that shows only this car. The player can take the car there, or return to the cars of all teams.</summary>
    public override void OnFreeButtonClicked()
    {
        // Nothing is claimed here; ObtainForFree is handed over as the action to run on
        // confirmation.
        if (StoreItem is { } item)
            PassGifts.ConfirmCar(item, ObtainForFree);
    }

    public void OnInfoButtonClicked() => ShopPopup.TryGetInstance?.Show(ShopContentType.CarPack, StoreItem, this);

    /// <summary>Takes the car for free. All buttons are updated after the response.</summary>
    public void ObtainForFree()
    {
        // The pass and an earlier claim are checked at the moment of the claim, not when the
        // button was drawn. Without a bundle there is no car to claim, and the method ends without
        // a message.
        string pass = PassGifts.Pass;
        if (!PendingRewardHelper.DoPlayerHavePendingReward(pass))
            Logger.LogError(GetType().Name, $"Player doesn't own season pass {pass}");
        else if (PendingRewardHelper.HasPlayerReceivedCar(pass))
            Logger.LogError(GetType().Name, $"Player already claimed car for season pass {pass}");
        else if (Bundle is { } bundle)
        {
            SendSeasonPassItemSelection(pass);
            // Hidden before the claim is sent, so that it can't be pressed again while the
            // response is pending.
            _freeButton.SetActive(false);
            // The first item of the bundle is claimed as the car. Using up the gift changes the
            // buttons of the other teams too, so the callback refreshes the whole section; a pack
            // outside a section updates only itself.
            PendingRewardHelper.SetCarRewardReceived(
                pass,
                bundle.Items[0],
                GetComponentInParent<ShopPopupTeamSection>(includeInactive: true) is { } section
                    ? section.RefreshShopSlide
                    : UpdateBoughtStatus
            );
        }
    }

    protected override void InitPrice()
    {
        base.InitPrice();
        // Resets the colour that an earlier promotion may have left.
        if (_price != null)
            _price.Color = Color.White;
        // Cars that the player owns or can take for free show no original price.
        string usual = "";
        if (
            !IsOwned
            && !PassGifts.IsCarAvailable
            && Bundle is { IsPromo: true }
            && StoreItem is { } item
            && ShopHelpers.GetCurrentLeaguePromoDescription() is { } promotion
        )
            usual = ShopHelpers.FormatOriginalPrice(item, promotion);
        // An empty text means no promotion. The label is hidden explicitly, so that an old price
        // doesn't stay when the pack is filled again.
        if (_realValue != null)
            _realValue.SceneObject.SetActive(usual.Length > 0);
        if (usual.Length == 0)
            return;
        if (_realValue != null)
            _realValue.Text = $"<s>{usual}</s>";
        if (_price != null)
            _price.Color = Palette?.PromoColor ?? Color.White;
    }

    protected override void SetupPromo()
    {
        // The flag covers only the gift, so ownership is tested as well.
        if (_doNotShowPromo || IsOwned)
            HidePromo();
        else
            base.SetupPromo();
    }

    /// <summary>Shows the team's colour and the image of the car.</summary>
    protected override void InitBackground()
    {
        if (_background != null && Team is { } team)
            _background.Color = team.MainColor;
        switch (StoreItem?.ImagePaths)
        {
            // The second path is preferred, and the first is the fallback. For example, ["a", "b"]
            // loads b, while ["a"] and ["a", ""] load a in its own proportions. [""] has entries
            // but no usable path and reaches the default case.
            case [_, { Length: > 0 } car, ..]:
                Load(car, keepsShape: false);
                break;
            case [{ Length: > 0 } only, ..]:
                Logger.LogWarning(GetType().Name, "Backing up on image path at index 0");
                Load(only, keepsShape: true);
                break;
            case [] or null:
                Logger.LogError(GetType().Name, "No image paths defined for team");
                break;
            default:
                Logger.LogError(GetType().Name, "No valid image path defined for team");
                break;
        }
    }

    /// <summary>
    /// The rarity is inserted as finished text, so it has to be inserted again in the new language.
    /// </summary>
    protected override void OnLanguageChanged(string languageCode) => NameRarity();

    protected override void OnPurchaseFinished(PurchaseResult result)
    {
        ShopHelpers.ShowStoreError(StoreItem, result);
        if (result == PurchaseResult.Success)
        {
            ShopAnalytics.Confirm(StoreItem);
            // The pack may have been destroyed while the purchase ran. The calls below concern the
            // rest of the game, so they run in either case.
            if (this != null)
                UpdateBoughtStatus();
            RnDHelpers.RefreshMainMenuPartNotifications();
            KivoCustomizationHelpers.OnVehiclePurchased();
            Support.SupportGameplayManager.TryGetInstance?.UpdateOwnedCarsProperties();
        }
        base.OnPurchaseFinished(result);
    }

    private void NameRarity()
    {
        if (_epicPartText != null)
        {
            // Epic is named when there is no offer or its part can't be found.
            _epicPartText.AddReplacementString(
                RarityPlaceholder,
                RnDHelpers.GetRarityLocalization(StoreDesc is { } offer && FindPart(offer) is { } part ? part.Rarity : PartRarity.Epic)
            );
        }
    }

    /// <summary>
    /// Returns null if the offer has no part, if the part's ID isn't a whole number, or if no
    /// description is found for that number.
    /// </summary>
    private static PerformancePartDescription? FindPart(StoreDescription offer) =>
        ShopHelpers.GetPerformancePartFromStoreDesc(offer) is { } item && int.TryParse(item.UniqueID, out int uid)
            ? RnDHelpers.FindPartDesc(uid)
            : null;

    private void Load(string picture, bool keepsShape)
    {
        // Set on each load, because the same image is reused and would otherwise keep the setting
        // of an earlier picture.
        if (_carPreview._image is { } image)
            image.KeepsAspectRatio = keepsShape;
        _carPreview.LoadSprite(picture, PriorityLoad.High, null, forceReleaseOnDestroy: false);
    }
}
