using Purchase;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Shop;
using Zorvik.Kivo.Tutorial;
using Zorvik.Localization;
using Zorvik.Network;
using Zorvik.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>A new season has come: first it hands over the academy's new cars, then the official ones to those who own any.</summary>
public sealed class NewSeasonCarConversionPopupWidget : PopupWidget
{
    private const string NamePlaceholder = "%%playerNickname%%";

    [Authored] internal SceneObject _closeButton = null!;

    // The two steps.
    [Authored] internal SceneObject _genericCarCollectionUI = null!, _officialCarCollectionUI = null!;
    [Authored] internal LocalizedRichText _genericConversionHeader = null!, _carOwnerConversionHeader = null!;

    public override void Show()
    {
        base.Show();
        // Who has no name yet would be greeted as a guest.
        string name = GameManager.TryGetInstance?.PlayerProfile is { Nickname.Length: > 0 } ? NicknameManager.TryGetInstance?.RetrieveOwnName() ?? "" : "";
        bool hasName = name.Length > 0 && name != DatabaseManager.TryGetInstance?.GetCatalog<KivoGameSettingsCatalog>()?.Description?.KivoPlayerProfileSettings.DefaultNickname;
        foreach (LocalizedRichText header in (ReadOnlySpan<LocalizedRichText>)[_genericConversionHeader, _carOwnerConversionHeader])
        {
            header.SceneObject.SetActive(hasName);
            if (hasName) header.AddReplacementString(NamePlaceholder, Label.WithoutTags(name));
        }
        if (!IsNewPlayerFirstLaunch())
        {
            _genericCarCollectionUI.SetActive(true);
            return;
        }
        ShopOffersManager.TryGetInstance?.InitOffers();
        // There is nothing to see for who has just come.
        if (IsOfficalCarOwner()) _closeButton.SetActive(true);
        else DeletePopup();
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

    /// <summary>It is made anew for the next season.</summary>
    public void DeletePopup()
    {
        Hide();
        SceneObject.SetActive(false);
        EngineObject.Destroy(SceneObject);
    }

    /// <summary>The back key means the same as the button in sight.</summary>
    public override void OnBack()
    {
        if (_genericCarCollectionUI.ActiveSelf) OnCollectGenericCarsClicked();
        else if (_officialCarCollectionUI.ActiveSelf) OnCollectOfficialCarsClicked();
        else OnClosePopupClicked();
    }
}
