using Analytics;
using QuorProfile;
using Vehicle;
using Zorvik.Graphics;
using Zorvik.Inputs;
using Zorvik.Network;
using Zorvik.UI;
using static Zorvik.Brenik.UI.UIMultiDeviceVehicleSelectorItem;

namespace Zorvik.Brenik.UI;

/// <summary>Films the car of one player.</summary>
[Storable]
public sealed class CarCameraContainer
{
    [Authored] internal ZorvikCamera _carCamera = null!;

    /// <summary>What no other camera sees.</summary>
    [Authored] internal int _cameraLayer;

    public ZorvikCamera CarCamera => _carCamera;
    public int CameraLayer => _cameraLayer;
}

/// <summary>All players choose their cars at the same time, each with his own device. When everybody has one, it goes on.</summary>
[FrameOrder(-20)]
public sealed class MainMenuSelectCarPanel : MainMenuPanel
{
    [Authored] internal UiRect _gridLayoutGroup = null!;
    [Authored] internal UIMultiDeviceVehicleSelectorItem _vehicleSelectorItemTemplate = null!;

    /// <summary>One for each player.</summary>
    [Authored] internal List<CarCameraContainer> _carCameras = [];

    /// <summary>Cars for everybody. Without it, those that the catalog marks.</summary>
    [Authored(Optional = true)] internal VehicleProfileGeneratorDatabase? _multiplayerVehicleProfileDatabase;
    [Authored] internal EngineEvent _onSelectorsValidated = new();

    // All players choose from the same two lists.
    private readonly List<QuorVehicleProfile> _mainPlayerVehicles = [], _defaultVehicles = [];
    private readonly List<UIMultiDeviceVehicleSelectorItem> _vehicleSelectors = [];

    public IReadOnlyList<UIMultiDeviceVehicleSelectorItem> VehicleSelectors => _vehicleSelectors;

    private static Catalog? Cars => DatabaseManager.TryGetInstance?.GetCatalog<Catalog>();

    public override void InitializePanel(UIMainMenu parentMenu)
    {
        base.InitializePanel(parentMenu);
        parentMenu.RefreshPlayerInformationsDevice();
        InitializeSelectors();
    }

    public override void TerminatePanel()
    {
        ClearVehicleSelectors();
        ZorvikStandaloneInputModule.Module()?.ActionSet?.submit.ClearInputState();
    }

    public override MenuContext CreateMenuContext() => new MenuContextMainMenuPanelCarSelection(this);

    /// <summary>Presses belong to the players.</summary>
    public override SceneObject? GetFirstSelectable() => null;

    public UIMultiDeviceVehicleSelectorItem? GetSelectorByDeviceId(int deviceId) =>
        _vehicleSelectors.Find(selector => selector.ActionSet?.Device?.JoystickId == deviceId);

    public static bool IsClassAvailable(Class vehicleClass) => Data?.CategoriesChosen is { } classes && Array.IndexOf(classes, vehicleClass) >= 0;

    /// <summary>Somebody has got further, or is gone.</summary>
    public void OnVehicleSelectorStatusChanged(MenuState state)
    {
        if (_vehicleSelectors.Count < UIMainMenu.NbMinPlayers || !_vehicleSelectors.TrueForAll(static selector => selector.CurrentMenuState == MenuState.Validated)
            || Data is not { } data) return;
        AnalyticsManager.TryGetInstance?.GetService<GameService>()?.VehicleStatistics.ComputeVehiclesIP(
            [.. _vehicleSelectors.Select(static selector => selector.VehicleSelector.SelectedProfile).OfType<QuorVehicleProfile>()]);
        data.PlayerInformations = [.. _vehicleSelectors.Select(static selector => selector.PlayerInformations)];
        _onSelectorsValidated.Invoke();
    }

    protected override void OnFrame()
    {
        RefreshVehicleSelectorsDevice();
        // The last one to be ready closes the panel.
        for (int i = 0; i < _vehicleSelectors.Count; i++) _vehicleSelectors[i].UpdateInputs();
    }

    protected override void OnDestroy()
    {
        _vehicleSelectors.Clear();
        base.OnDestroy();
    }

    private void InitializeSelectors()
    {
        if (Data is not { CategoriesChosen.Length: > 0, PlayerInformations: { } players }) return;
        CreatePlayerVehicleProfiles();
        CreateDefaultVehicleProfiles();
        ClearVehicleSelectors();
        for (int i = 0; i < players.Length; i++) AddNewSelector(i, players[i]!);
    }

    private void CreatePlayerVehicleProfiles()
    {
        _mainPlayerVehicles.Clear();
        _mainPlayerVehicles.AddRange(QuorPlayerHelper.RetrievePlayerCars(includeExtraVehicles: false)
            .Where(static car => car.FindModelDescription() is { } model && IsClassAvailable(model.GameplayDescription.Class)));
    }

    /// <summary>The same objects as before, so that everybody finds the car that he had.</summary>
    private void CreateDefaultVehicleProfiles()
    {
        QuorVehicleProfile[] before = Data?.AvailableVehicles ?? [];
        _defaultVehicles.Clear();
        if (_multiplayerVehicleProfileDatabase != null)
        {
            foreach (VehicleProfileGeneratorSettings settings in _multiplayerVehicleProfileDatabase.ProfileList)
                if (Cars?.FindModelDescription(settings.SpecificVehicle) is { } model && IsClassAvailable(model.GameplayDescription.Class)
                    && settings.GenerateRandomProfile() is { } car) _defaultVehicles.Add(car);
        }
        else
        {
            foreach (ModelDescription model in Cars?.Models ?? [])
                if (model.AvailableInLocalMulti && IsClassAvailable(model.GameplayDescription.Class))
                    _defaultVehicles.Add(Array.Find(before, car => car.ModelDescUniqueID == model.UniqueID) ?? model.CreateDefaultProfile(randomPaint: true));
        }
        UIVehicleSelector.Sort(_defaultVehicles);
        if (Data is { } data) data.AvailableVehicles = [.. _defaultVehicles];
    }

    private void AddNewSelector(int index, MainMenuData.PlayerInformationsContainer player)
    {
        UIMultiDeviceVehicleSelectorItem selector = Clone(_vehicleSelectorItemTemplate, _gridLayoutGroup);
        selector.SceneObject.SetActive(true);
        _vehicleSelectors.Add(selector);
        selector.Initialize(PlayerMenuActions.Create(player._inputdevice!, MenuContext), _carCameras[index], _mainPlayerVehicles, _defaultVehicles,
            OnVehicleSelectorStatusChanged, index, player);
    }

    private void RefreshVehicleSelectorsDevice()
    {
        bool isSomebodyGone = false;
        for (int i = _vehicleSelectors.Count - 1; i >= 0; i--)
        {
            UIMultiDeviceVehicleSelectorItem selector = _vehicleSelectors[i];
            if (selector.ActionSet?.Device is not { IsAttached: false } lost) continue;
            if (InputManager.GetActiveDeviceById(lost.JoystickId) is { } again)
            {
                selector.SetActionSet(PlayerMenuActions.Create(again, MenuContext));
                continue;
            }
            // He may still take up another one.
            if (InputManager.CanAddDeviceToActiveDeviceList(lost)) continue;
            _vehicleSelectors.RemoveAt(i);
            DestroyNow(selector.SceneObject);
            isSomebodyGone = true;
        }
        if (!isSomebodyGone) return;
        for (int i = 0; i < _vehicleSelectors.Count; i++) _vehicleSelectors[i].SetPlayerIndex(i);
        // The other players may have waited for him.
        OnVehicleSelectorStatusChanged(MenuState.Validated);
    }

    private void ClearVehicleSelectors()
    {
        foreach (UIMultiDeviceVehicleSelectorItem selector in _vehicleSelectors) DestroyNow(selector.SceneObject);
        _vehicleSelectors.Clear();
    }
}
