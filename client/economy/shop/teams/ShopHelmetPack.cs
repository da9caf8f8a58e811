/*
 * Shows one driver's helmet and offers it for sale, as a gift of the season's pass, or as a gift
 * of the new season's offer. Init resolves the store item to a HelmetOwner, from which the name,
 * team, colour, flag, helmet and ownership are taken, and then calls UpdateBoughtStatus to choose
 * the button. Each of the three buttons leads to its own path: a purchase ends in
 * OnPurchaseFinished, a pass claim in RefreshHelmetList, and a new season claim in
 * NewSeasonFreeHelmetReceived. The buttons rely on the Bundle that Init stored.
 */
using Purchase;
using Store;
using Zorvik.Common;
using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.PendingReward;
using Zorvik.Kivo.Player;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.Shop.UI;

/// <summary>A driver's helmet, which the player can buy or choose as a gift.</summary>
public sealed class ShopHelmetPack : IShopPack
{
    public const string COUNTRY_NAME_PREFIX = "COMMON_COUNTRY_NAME_";

    [Authored]
    internal Label? _countryLabel;

    [Authored]
    internal Label? _teamLabel;

    [Authored]
    internal Image? _background;

    [Authored]
    internal AsyncSpriteLoader _helmet = null!;

    [Authored]
    internal AsyncSpriteLoader _flagImage = null!;

    [Authored]
    internal SceneObject _buyButton = null!;

    [Authored]
    internal SceneObject _freeButton = null!;

    [Authored]
    internal SceneObject _newSeasonOfferChooseButton = null!;

    [Authored]
    internal SceneObject _ownedText = null!;

    [Authored]
    internal SceneObject? _infoButton;

    /// <summary>
    /// The driver and team behind the offer. Null before Init, when no match is found, and after
    /// OnDestroy; PilotDesc and Team are then null too.
    /// </summary>
    private HelmetOwner? _owner;

    public KivoPilot? PilotDesc => _owner?.Driver;
    public KivoTeam? Team => _owner?.Team;

    /// <summary>Index of the driver's team in the season's order; -1 if there is none.</summary>
    public int TeamOrder => _owner?.TeamOrder ?? -1;
    public StoreDescription? StoreDesc { get; private set; }
    public BundleDescription? Bundle { get; private set; }
    public AsyncSpriteLoader Helmet => _helmet;

    /// <summary>
    /// True if the offer itself is owned, or if the player has the driver's helmet under its own
    /// ID, whichever way it was obtained.
    /// </summary>
    private bool IsOwned =>
        (StoreItem is { } item && InventoryHelper.IsAlreadyPossessed(item.Id))
        || (_owner is { } owner && InventoryHelper.IsAlreadyPossessed($"{owner.Driver.HelmetUID}", PurchaseType.OfficialHelmet));

    /// <summary>Returns whether the player can choose a helmet with the season's pass.</summary>
    public static bool IsPendingReward() => PassGifts.IsHelmetAvailable;

    /// <summary>Returns whether the player can choose a helmet with the offer for the new season.</summary>
    public static bool IsNewSeasonOfferGift() => PassGifts.IsOldHelmetNext;

    public override void Init(IQuorStoreItem? storeItem)
    {
        base.Init(storeItem);
        StoreDesc = storeItem?.Purchasable as StoreDescription;
        if (StoreDesc is not { } offer)
            return;
        // Looked up on each Init, so a pack that is filled again doesn't keep the previous driver.
        _owner = HelmetOwner.Find(offer);
        Bundle = ShopHelpers.RetrieveHelmetBundleFromStoreDesc(offer);
        // Without an owner there is nothing to label, so the texts, images and buttons stay as
        // they were.
        if (_owner is not { } owner)
        {
            Logger.LogError(GetType().Name, $"No model desc found for helmet bundle : {offer.Name}");
            return;
        }
        if (_title != null)
        {
            // Shortens the first name to its initial and keeps the last name in full.
            _title.Text = StringFormattingTools.FormatNameToInitials(
                owner.Driver.Name,
                a_firstNameToInitial: true,
                a_lastnameToInitial: false
            );
        }
        if (_teamLabel != null)
            _teamLabel.Text = owner.Team.Name;
        if (_background != null)
            _background.Color = owner.Team.MainColor;
        SetCountryLabel(owner.Driver.CountryCode);
        // Needs _owner, because ownership is also tested by the driver's helmet ID.
        UpdateBoughtStatus();
        owner.ShowFlag(_flagImage);
        owner.ShowHelmet(_helmet);
    }

    public void Refresh() => UpdateBoughtStatus();

    public void SetCountryLabel(string countryCode)
    {
        // Builds the text's key from the prefix and the code, so "fr" gives
        // COMMON_COUNTRY_NAME_FR. The invariant culture keeps the key the same in each language;
        // Turkish rules, for example, would turn "i" into a dotted capital.
        if (_countryLabel != null)
            _countryLabel.Text = LocalizationTools.GetText(COUNTRY_NAME_PREFIX + countryCode.ToUpperInvariant());
    }

    public void UpdateBoughtStatus()
    {
        // An owned helmet shows only the owned text. Otherwise each kind of gift has its own
        // button, and the buy button and price appear only when neither gift is open.
        bool isOwned = IsOwned;
        bool isPending = IsPendingReward();
        bool isGift = IsNewSeasonOfferGift();
        _ownedText.SetActive(isOwned);
        if (_price != null)
            _price.SceneObject.SetActive(!isOwned && !isPending && !isGift);
        _buyButton.SetActive(!isOwned && !isPending && !isGift);
        _freeButton.SetActive(!isOwned && isPending);
        _newSeasonOfferChooseButton.SetActive(!isOwned && isGift);
        // Follows the gifts alone, so an owned helmet keeps its details while no gift is open.
        if (_infoButton != null)
            _infoButton.SetActive(!isPending && !isGift);
    }

    // Bound to the buttons.

    public override void OnBuyButtonClicked()
    {
        ShopAnalytics.ReportPurchaseIntent(StoreItem);
        CashShopManager.TryGetInstance?.PurchasePack(new CashShopPackDescription(StoreItem, Bundle), OnPurchaseFinished, OnRewardsReceived);
    }

    public override void OnFreeButtonClicked() => PendingRewardObtainForFree();

    /// <summary>Takes the helmet for free. The player wears it once the services have granted it.</summary>
    public void NewSeasonOfferChooseButtonClicked()
    {
        if (Bundle is not { } bundle)
            return;
        // Hidden before the claim is sent, so that a second press can't claim again while the
        // response is pending.
        _newSeasonOfferChooseButton.SetActive(false);
        // This gift is recorded under the offer's own ID and not under a season's pass. The first
        // item of the bundle is the helmet.
        PendingRewardHelper.SetHelmetRewardReceived(ShopHelpers.NEW_SEASON_OFFER_BUNDLE_ID, bundle.Items[0], NewSeasonFreeHelmetReceived);
    }

    public void OnInfoButtonClicked() => ShopPopup.TryGetInstance?.Show(ShopContentType.HelmetPack, StoreItem, this);

    public void PendingRewardObtainForFree()
    {
        // A claim needs a pending reward for the pass and no earlier helmet from it. Both are
        // checked at the press, because the button may show an older state.
        string pass = PassGifts.Pass;
        if (!PendingRewardHelper.DoPlayerHavePendingReward(pass))
            Logger.LogError(GetType().Name, $"Player doesn't own season pass {pass}");
        else if (PendingRewardHelper.HasPlayerReceivedHelmet(pass))
            Logger.LogError(GetType().Name, $"Player already claimed helmet for season pass {pass}");
        else if (Bundle is { } bundle)
        {
            SendSeasonPassItemSelection(pass);
            _freeButton.SetActive(false);
            PendingRewardHelper.SetHelmetRewardReceived(pass, bundle.Items[0], RefreshHelmetList);
        }
    }

    public void RefreshHelmetList()
    {
        // Runs as a callback, so the pack may have been destroyed before the response arrived.
        if (this == null)
            return;
        // The used gift changes the buttons of the other helmets as well, so the whole section is
        // refreshed if there is one.
        if (GetComponentInParent<ShopPopupTeamSection>(includeInactive: true) is { } section)
            section.RefreshShopSlide();
        else
            UpdateBoughtStatus();
    }

    protected override void OnPurchaseFinished(PurchaseResult result)
    {
        ShopHelpers.ShowStoreError(StoreItem, result);
        if (result == PurchaseResult.Success)
        {
            ShopAnalytics.Confirm(StoreItem);
            // Puts the bought helmet on at once; its ID comes from the driver, so an owner is
            // needed.
            if (_owner is { } owner)
                PurchaseHelper.WearHelmet(owner.Driver.HelmetUID);
            if (this != null)
                UpdateBoughtStatus();
        }
        base.OnPurchaseFinished(result);
    }

    protected override void OnLanguageChanged(string languageCode)
    {
        base.OnLanguageChanged(languageCode);
        // The label holds finished text and not a key, so the country has to be looked up again in
        // the new language.
        if (_owner is { } owner)
            SetCountryLabel(owner.Driver.CountryCode);
    }

    protected override void OnDestroy()
    {
        _owner = null;
        StoreDesc = null;
        base.OnDestroy();
    }

    /// <summary>
    /// Static, so it doesn't depend on the pack still existing. It sets up the offers again before
    /// it closes the window, since the claim has changed what is available.
    /// </summary>
    private static void NewSeasonFreeHelmetReceived()
    {
        ShopOffersManager.TryGetInstance?.InitOffers();
        ShopPopup.TryGetInstance?.Hide();
    }
}
