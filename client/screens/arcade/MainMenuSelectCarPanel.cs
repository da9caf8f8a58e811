using Analytics;
using QuorProfile;
using Vehicle;
using Zorvik.Graphics;
using Zorvik.Inputs;
using Zorvik.Network;
using Zorvik.UI;
using static Zorvik.Brenik.UI.UIMultiDeviceVehicleSelectorItem;

namespace Zorvik.Brenik.UI;

/// <summary>The camera for one player's car.</summary>
[Storable]
public sealed class CarCameraContainer
{
    [Authored]
    internal ZorvikCamera _carCamera = null!;

    /// <summary>A layer that no other camera renders.</summary>
    [Authored]
    internal int _cameraLayer;

    public ZorvikCamera CarCamera => _carCamera;
    public int CameraLayer => _cameraLayer;
}

/// <summary>All players choose their cars at the same time, each with their own device. Continues when all are ready.</summary>
[FrameOrder(-20)]
public sealed class MainMenuSelectCarPanel : MainMenuPanel
{
    [Authored]
    internal UiRect _gridLayoutGroup = null!;

    [Authored]
    internal UIMultiDeviceVehicleSelectorItem _vehicleSelectorItemTemplate = null!;

    /// <summary>One for each player.</summary>
    [Authored]
    internal List<CarCameraContainer> _carCameras = [];

    /// <summary>Cars that are available to all players. If null, the catalog's cars for local multiplayer are used.</summary>
    [Authored]
    internal VehicleProfileGeneratorDatabase? _multiplayerVehicleProfileDatabase;

    [Authored]
    internal EngineEvent _onSelectorsValidated = new();

    // Every player can choose from both lists, including the main player's own cars.
    private readonly List<QuorVehicleProfile> _mainPlayerVehicles = [];
    private readonly List<QuorVehicleProfile> _defaultVehicles = [];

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

    /// <summary>Returns null, because each player's device is handled separately.</summary>
    public override SceneObject? GetFirstSelectable() => null;

    public UIMultiDeviceVehicleSelectorItem? GetSelectorByDeviceId(int deviceId) =>
        _vehicleSelectors.Find(selector => selector.ActionSet?.Device?.JoystickId == deviceId);

    public static bool IsClassAvailable(Class vehicleClass) =>
        Data?.CategoriesChosen is { } classes && Array.IndexOf(classes, vehicleClass) >= 0;

    /// <summary>Continues when all players are ready. Called when a player's state changes or a player has left.</summary>
    public void OnVehicleSelectorStatusChanged(MenuState state)
    {
        if (
            _vehicleSelectors.Count < UIMainMenu.NbMinPlayers
            || !_vehicleSelectors.TrueForAll(static selector => selector.CurrentMenuState == MenuState.Validated)
            || Data is not { } data
        )
            return;
        AnalyticsManager
            .TryGetInstance?.GetService<GameService>()
            ?.VehicleStatistics.ComputeVehiclesIP(
                _vehicleSelectors.Select(static selector => selector.VehicleSelector.SelectedProfile).OfType<QuorVehicleProfile>().ToList()
            );
        data.PlayerInformations = [.. _vehicleSelectors.Select(static selector => selector.PlayerInformations)];
        _onSelectorsValidated.Invoke();
    }

    protected override void OnFrame()
    {
        RefreshVehicleSelectorsDevice();
        // Don't use foreach: when the last player is ready, the panel closes and clears the list.
        for (int i = 0; i < _vehicleSelectors.Count; i++)
            _vehicleSelectors[i].UpdateInputs();
    }

    protected override void OnDestroy()
    {
        _vehicleSelectors.Clear();
        base.OnDestroy();
    }

    private void InitializeSelectors()
    {
        if (Data is not { CategoriesChosen.Length: > 0, PlayerInformations: { } players })
            return;
        CreatePlayerVehicleProfiles();
        CreateDefaultVehicleProfiles();
        ClearVehicleSelectors();
        for (int i = 0; i < players.Length; i++)
            AddNewSelector(i, players[i]!);
    }

    private void CreatePlayerVehicleProfiles()
    {
        _mainPlayerVehicles.Clear();
        _mainPlayerVehicles.AddRange(
            QuorPlayerHelper
                .RetrievePlayerCars(includeExtraVehicles: false)
                .Where(static car => car.FindModelDescription() is { } model && IsClassAvailable(model.GameplayDescription.Class))
        );
    }

    /// <summary>Lists the cars that are available to all players. Reuses the profiles of catalog cars, so that players keep their choice.</summary>
    private void CreateDefaultVehicleProfiles()
    {
        QuorVehicleProfile[] before = Data?.AvailableVehicles ?? [];
        _defaultVehicles.Clear();
        if (_multiplayerVehicleProfileDatabase != null)
        {
            foreach (VehicleProfileGeneratorSettings settings in _multiplayerVehicleProfileDatabase.ProfileList)
                if (
                    Cars?.FindModelDescription(settings.SpecificVehicle) is { } model
                    && IsClassAvailable(model.GameplayDescription.Class)
                    && settings.GenerateRandomProfile() is { } car
                )
                    _defaultVehicles.Add(car);
        }
        else
        {
            foreach (ModelDescription model in Cars?.Models ?? [])
                if (model.AvailableInLocalMulti && IsClassAvailable(model.GameplayDescription.Class))
                {
                    _defaultVehicles.Add(
                        Array.Find(before, car => car.ModelDescUniqueID == model.UniqueID) ?? model.CreateDefaultProfile(randomPaint: true)
                    );
                }
        }
        UIVehicleSelector.Sort(_defaultVehicles);
        if (Data is { } data)
            data.AvailableVehicles = [.. _defaultVehicles];
    }

    private void AddNewSelector(int index, MainMenuData.PlayerInformationsContainer player)
    {
        UIMultiDeviceVehicleSelectorItem selector = Clone(_vehicleSelectorItemTemplate, _gridLayoutGroup);
        selector.SceneObject.SetActive(true);
        _vehicleSelectors.Add(selector);
        selector.Initialize(
            PlayerMenuActions.Create(player._inputdevice!, MenuContext),
            _carCameras[index],
            _mainPlayerVehicles,
            _defaultVehicles,
            OnVehicleSelectorStatusChanged,
            index,
            player
        );
    }

    private void RefreshVehicleSelectorsDevice()
    {
        bool isSomebodyGone = false;
        for (int i = _vehicleSelectors.Count - 1; i >= 0; i--)
        {
            UIMultiDeviceVehicleSelectorItem selector = _vehicleSelectors[i];
            if (selector.ActionSet?.Device is not { } lost || lost.IsAttached)
                continue;
            if (InputManager.GetActiveDeviceById(lost.JoystickId) is { } again)
            {
                selector.SetActionSet(PlayerMenuActions.Create(again, MenuContext));
                continue;
            }
            // Keep the selector, because its player can still reconnect the device or take another one.
            if (InputManager.CanAddDeviceToActiveDeviceList(lost))
                continue;
            _vehicleSelectors.RemoveAt(i);
            DestroyNow(selector.SceneObject);
            isSomebodyGone = true;
        }
        if (!isSomebodyGone)
            return;
        for (int i = 0; i < _vehicleSelectors.Count; i++)
            _vehicleSelectors[i].SetPlayerIndex(i);
        // The remaining players may all be ready now.
        OnVehicleSelectorStatusChanged(MenuState.Validated);
    }

    private void ClearVehicleSelectors()
    {
        foreach (UIMultiDeviceVehicleSelectorItem selector in _vehicleSelectors)
            DestroyNow(selector.SceneObject);
        _vehicleSelectors.Clear();
    }
}
