using Vehicle;
using Zorvik.GameManagement;
using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.Catalogs.Customization;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.Customization.UI;

// The paint shop, which opens above the garage. Only the car of the generic team can be customized.
public sealed partial class CustoPanelPreviewer : IBackButtonUser
{
    /// <summary>Contains the controls for selecting a car.</summary>
    [Authored]
    internal SceneObject? _previewPart;

    /// <summary>Opens the paint shop.</summary>
    [Authored]
    internal SceneObject? _customizeButton;

    [Authored]
    internal Button? _closeUpButton;

    /// <summary>One for the livery, one for stickers.</summary>
    [Authored]
    internal ICustomizationSubPanel[] _subPanels = [];

    [Authored]
    internal CustoFreeCameraManager? _freeCameraManager;

    private CustomizationPanelType _displayedSubPanel;
    private VisitCustomizationData _analyticsData;
    private bool _sendAnalytics;

    public CustomizationPanelType DisplayedSubPanel => _displayedSubPanel;
    public CustoFreeCameraManager? CustoFreeCameraManager => _freeCameraManager.Alive;

    /// <summary>The control above the list of cars, for keys and gamepads.</summary>
    public Selectable? AboveCars =>
        _customizeButton is { ActiveSelf: true } paint ? paint.GetComponent<Selectable>()
        : _infoButton is { ActiveSelf: true } offer ? offer.GetComponent<Selectable>()
        : _closeUpButton;

    /// <summary>
    /// The button that selects the car, or else the control above the list. Never the purchase button, which buys the car without confirmation.
    /// </summary>
    public Selectable? MainSelectable => _selectButton.ActiveSelf ? _selectButton.GetComponent<Selectable>() : AboveCars;

    /// <summary>Returns the displayed car, or null while it's loading.</summary>
    public static Actor? GetDisplayedVehicleActor()
    {
        int model = MainMenuNavigator.TryGetInstance?.FocusedButton?.PreviewPanel is CustoPanelPreviewer page
            ? page.DisplayedModelDescUID
            : KivoPlayerProfile.Current?.Car.ModelDescriptionUID ?? -1;
        if (model < 0)
        {
            Logger.LogError(nameof(CustoPanelPreviewer), "No displayed model found");
            return null;
        }
        Actor? car = VehicleGarage.TryGetInstance?.GetActor(model);
        if (car is null)
            Logger.Log(nameof(CustoPanelPreviewer), $"Actor not found : {model}");
        return car;
    }

    public static KivoPlayerCustomizationProfile? GetCustomizationProfile() => KivoPlayerProfile.Current?.CustomizationProfile;

    /// <summary>Returns the customization of the selected car. The object is replaced whenever the player's profile is loaded.</summary>
    public static KivoPlayerVehicleCustomization? GetSelectedVehicleCustomization() =>
        GetCustomizationProfile()?.GetSelectedVehicleCustomization();

    /// <summary>Stores a change that the player has made, and raises <see cref="CustomizationChangedEvent"/>.</summary>
    public void OnCustomizationProfileDirty(CustomizationChangeType changeType)
    {
        if (KivoPlayerProfile.Current is { } player)
        {
            player.CustomizationProfile._SetDirty();
            player.CustomizationProfile.StoreUnsent(player);
        }
        RaiseCustomizationChanged(changeType);
        _analyticsData = new VisitCustomizationData(
            _analyticsData.HasChangedLivery || changeType == CustomizationChangeType.Livery,
            _analyticsData.HasChangedLiveryColor || changeType == CustomizationChangeType.LiveryColor,
            _analyticsData.HasChangedSticker || changeType == CustomizationChangeType.Sticker,
            _analyticsData.HasChangedStickerColor || changeType == CustomizationChangeType.StickerColor,
            _analyticsData.HasChangedCar
        );
    }

    // Opens the paint shop, and selects the displayed car for the player. Bound to the button.
    public void OnCustomizationLocationsClicked()
    {
        BackButton.TryGetInstance?.RegisterUser(this);
        ShowPreview(false);
        Open(CustomizationPanelType.MainLivery);
        SelectCar();
    }

    public void OnBackButtonClicked()
    {
        CustomizationPanelType left = _displayedSubPanel;
        if (left == CustomizationPanelType.None)
            return;
        if (left == CustomizationPanelType.Stickers)
            Open(CustomizationPanelType.MainLivery);
        else
            ClosePaintShop();
        TrySaveCustomizationProfileOnServer();
        if (left == CustomizationPanelType.MainLivery)
            ParentMenu?.ShowCurrentPanel();
        // Select the button that opened the paint shop, or the first control of the livery panel.
        ParentMenu?.SetCurrentSelectable(_displayedSubPanel == CustomizationPanelType.None ? _customizeButton : GetFirstSelectable());
    }

    /// <summary>Returns the first control of the open panel.</summary>
    public override SceneObject? GetFirstSelectable() => FindSubPanel(_displayedSubPanel)?.FirstSelectable ?? base.GetFirstSelectable();

    protected override void OnDestroy()
    {
        if (VehicleGarage.TryGetInstance is { } garage)
            garage.VehicleLoaded -= OnVehicleLoaded;
        CustoLocationsManager.CustoLocationClickedEvent -= OnCustoLocationClicked;
        foreach (ICustomizationSubPanel panel in _subPanels)
            panel.OnParentPanelDestroyed();
        base.OnDestroy();
    }

    private void InitPaintShop()
    {
        foreach (ICustomizationSubPanel panel in _subPanels)
            panel.Init(this);
        CustoLocationsManager.CustoLocationClickedEvent += OnCustoLocationClicked;
    }

    private void OnCustoLocationClicked(int custoLocationId)
    {
        _sendAnalytics = true;
        Open(custoLocationId < 0 ? CustomizationPanelType.MainLivery : CustomizationPanelType.Stickers, custoLocationId);
    }

    private ICustomizationSubPanel? FindSubPanel(CustomizationPanelType type) =>
        Array.FindLast(_subPanels, panel => panel.GetPanelType() == type);

    private void Open(CustomizationPanelType type, int stickerLocationId = -1)
    {
        FindSubPanel(_displayedSubPanel)?.Hide();
        _displayedSubPanel = type;
        if (FindSubPanel(type) is StickerCustoPanel stickers)
            stickers.Display(stickerLocationId);
        else
            FindSubPanel(type)?.Display();
        ParentMenu?.RefreshSelection();
    }

    private void ClosePaintShop()
    {
        if (_displayedSubPanel == CustomizationPanelType.None)
            return;
        FindSubPanel(_displayedSubPanel)?.Hide();
        _displayedSubPanel = CustomizationPanelType.None;
        BackButton.TryGetInstance?.UnregisterUser(this);
        ShowPreview(true);
        ParentMenu?.SetCameraCustoPosition(false);
    }

    private void ShowPreview(bool isShown)
    {
        if (_previewPart != null)
            _previewPart.SetActive(isShown);
        if (isShown)
            ParentMenu?.ShowNavigator();
        else
            ParentMenu?.HideNavigator();
    }

    /// <summary>
    /// Updates the car and sends the changes. Raises <see cref="CustomizationChangedEvent"/> with None if the services haven't stored them.
    /// </summary>
    private void TrySaveCustomizationProfileOnServer()
    {
        if (GetCustomizationProfile() is not { } profile || !profile.IsDirty())
            return;
        if (DatabaseManager.TryGetInstance?.GetCatalog<KivoCustomizationCatalog>()?.Description is { } records)
            profile.GetSelectedVehicleCustomization()?.RemoveStickers(sticker => !records.HasStickerLocation(sticker.StickerLocationId));
        GetDisplayedVehicleActor()?.GetComponent<KivoCustomizer>()?.UpdateGraphics();
        profile.SendChanges(static isStored =>
        {
            if (!isStored)
                RaiseCustomizationChanged(CustomizationChangeType.None);
        });
        profile.SaveLiveryPresets();
    }

    private void SendVisit()
    {
        if (!_sendAnalytics)
            return;
        KivoMainMenuService.Get()?.VisitCustomization(IPlayerProfileGameContext.GetAnalyticsPlayerData(), _analyticsData);
        _sendAnalytics = false;
        _analyticsData = default;
    }
}
