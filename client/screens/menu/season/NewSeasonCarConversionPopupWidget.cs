using Purchase;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Shop;
using Zorvik.Kivo.Tutorial;
using Zorvik.Localization;
using Zorvik.Network;
using Zorvik.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Explains what the player keeps in a new season, and leads to the season's offer.</summary>
public sealed class NewSeasonCarConversionPopupWidget : PopupWidget
{
    private const string NamePlaceholder = "%%playerNickname%%";

    [Authored]
    internal SceneObject _closeButton = null!;

    // The first two steps: one for all players, one for owners of a team's car.
    [Authored]
    internal SceneObject _genericCarCollectionUI = null!;

    [Authored]
    internal SceneObject _officialCarCollectionUI = null!;

    [Authored]
    internal LocalizedRichText _genericConversionHeader = null!;

    [Authored]
    internal LocalizedRichText _carOwnerConversionHeader = null!;

    /// <summary>Texts about the season's offer, one below each step.</summary>
    [Authored]
    internal LocalizedRichText[] _offers = [];

    private bool _leadsToOffer;

    public override void Show()
    {
        base.Show();
        // Players who haven't chosen a name aren't greeted with the default one.
        string name = GameManager.TryGetInstance?.PlayerProfile is { Nickname.Length: > 0 }
            ? NicknameManager.TryGetInstance?.RetrieveOwnName() ?? ""
            : "";
        KivoGameSettingsDescription? settings = DatabaseManager.TryGetInstance?.GetCatalog<KivoGameSettingsCatalog>()?.Description;
        bool hasName = name.Length > 0 && name != settings?.KivoPlayerProfileSettings.DefaultNickname;
        ReadOnlySpan<LocalizedRichText> headers = [_genericConversionHeader, _carOwnerConversionHeader];
        foreach (LocalizedRichText header in headers)
        {
            header.SceneObject.SetActive(hasName);
            if (hasName)
                header.AddReplacementString(NamePlaceholder, Label.WithoutTags(name));
        }
        if (!IsNewPlayerFirstLaunch())
        {
            _genericCarCollectionUI.SetActive(true);
            return;
        }
        ShopOffersManager.TryGetInstance?.InitOffers();
        // New players have nothing from an earlier season, so they skip both steps. They only see the last page, and only if they own a team's car.
        if (IsOfficalCarOwner())
            _closeButton.SetActive(true);
        else
            DeletePopup();
    }

    /// <summary>Announces the season's offer in the popup. When the popup is closed, the offer opens in the shop.</summary>
    /// <param name="showDefaultOffer">false if the player has bought the offer but not selected its helmet yet.</param>
    public void ShowOffer(bool showDefaultOffer)
    {
        _leadsToOffer = true;
        foreach (LocalizedRichText offer in _offers)
        {
            offer.SetUniqueId(showDefaultOffer ? "SEASON_OFFER" : "SEASON_HELMET");
            offer.SceneObject.SetActive(true);
        }
        if (!IsOpen)
            OpenOffer();
    }

    public static bool IsNewPlayerFirstLaunch() =>
        GameManager.TryGetInstance?.NumberOfLaunchSinceLastUpdate == 1 && TutorialManager.IsPlayerInTutorialLeague();

    public static bool IsOfficalCarOwner() => PurchaseHelper.DoPlayerOwnAnyItems(PurchaseType.Vehicle);

    // Bound to the buttons.

    public void OnCollectGenericCarsClicked()
    {
        bool isOwner = IsOfficalCarOwner();
        _genericCarCollectionUI.SetActive(false);
        if (isOwner)
        {
            _officialCarCollectionUI.SetActive(true);
            RefreshSelection();
            return;
        }
        DeletePopup();
        ShopOffersManager.TryGetInstance?.InitOffers();
    }

    public void OnCollectOfficialCarsClicked()
    {
        _officialCarCollectionUI.SetActive(false);
        _closeButton.SetActive(true);
        ShopOffersManager.TryGetInstance?.InitOffers();
        RefreshSelection();
    }

    public void OnClosePopupClicked() => DeletePopup();

    /// <summary>Closes and destroys the popup. The next time, a new popup is created.</summary>
    public void DeletePopup()
    {
        Hide();
        SceneObject.SetActive(false);
        EngineObject.Destroy(SceneObject);
        if (_leadsToOffer)
            OpenOffer();
    }

    /// <summary>Does the same as the button of the current step. If no step is shown, closes the popup.</summary>
    public override void OnBack()
    {
        if (_genericCarCollectionUI.ActiveSelf)
            OnCollectGenericCarsClicked();
        else if (_officialCarCollectionUI.ActiveSelf)
            OnCollectOfficialCarsClicked();
        else
            OnClosePopupClicked();
    }

    private static void OpenOffer() => Shop.UI.ShopMenuPanel.Open(ShopSectionCategory.OfferTab);
}
