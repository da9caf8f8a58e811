using QuorProfile;
using Vehicle;
using Zorvik.Inputs;
using Zorvik.UI;

namespace Zorvik.Brenik.UI;

/// <summary>One player's part of the car panel: their car, their driving options, and whether they are ready.</summary>
public sealed partial class UIMultiDeviceVehicleSelectorItem : Component
{
    public enum MenuState
    {
        DuringVehicleSelection = 0,
        DuringControlChanges = 1,
        Validated = 2,
    }

    public enum VehiclesSet
    {
        Default = 0,
        MainPlayer = 1,
    }

    private const string NumberPlaceholder = "%%playerNumber%%";
    private const float StickThreshold = 0.5f;

    /// <summary>The text for each set of cars. It offers to switch to the set that isn't shown.</summary>
    private static readonly Dictionary<VehiclesSet, string> VehicleSetLocalizedNames = new()
    {
        [VehiclesSet.Default] = "MENUMULTIPLAYER_CAMPAIGNVEHICLESET",
        [VehiclesSet.MainPlayer] = "MENUMULTIPLAYER_STANDARDVEHICLESET",
    };

    [Authored]
    internal UIVehicleSelector _vehicleSelector = null!;

    [Authored]
    internal List<SceneObject> _ongoingStateSceneObjects = [];

    [Authored]
    internal List<SceneObject> _validatedStateSceneObjects = [];

    [Authored]
    internal List<SceneObject> _controlStateSceneObjects = [];

    [Authored]
    internal LocalizedRichText _vehicleSetLocalizedText = null!;

    /// <summary>Texts with the player's keys.</summary>
    [Authored]
    internal List<LocalizedRichText> _hints = [];

    /// <summary>Shown if the main player has no car of the chosen classes.</summary>
    [Authored]
    internal SceneObject _noCampaignVehicleText = null!;

    [Authored]
    internal LocalizedRichText _playerLocalizedText = null!;

    [Authored]
    internal Label _deviceName = null!;

    private List<QuorVehicleProfile> _mainPlayerVehicles = [];
    private List<QuorVehicleProfile> _defaultVehicles = [];
    private StandaloneActionSet? _actionSet;
    private VehiclesSet _currentSet = VehiclesSet.MainPlayer;
    private Action<MenuState>? _onVehicleSelectorStatusChanged;
    private MainMenuData.PlayerInformationsContainer? _playerInformations;

    public UIVehicleSelector VehicleSelector => _vehicleSelector;
    public StandaloneActionSet? ActionSet => _actionSet;
    public int PlayerIndex { get; private set; } = -1;
    public MainMenuData.PlayerInformationsContainer? PlayerInformations => _playerInformations;
    public MenuState CurrentMenuState { get; private set; }

    public void Initialize(
        StandaloneActionSet actionSet,
        CarCameraContainer carCamera,
        List<QuorVehicleProfile> mainPlayerVehicles,
        List<QuorVehicleProfile> defaultVehicles,
        Action<MenuState> onVehicleSelectorStatusChanged,
        int playerIndex,
        MainMenuData.PlayerInformationsContainer? playerInformations
    )
    {
        _vehicleSelector.CarUpdated += OnCarUpdated;
        _playerInformations = playerInformations;
        _mainPlayerVehicles = mainPlayerVehicles;
        _defaultVehicles = defaultVehicles;
        QuorVehicleProfile? car = playerInformations?._vehicleProfile;
        bool hasOwn = car is null ? mainPlayerVehicles.Count > defaultVehicles.Count : mainPlayerVehicles.Contains(car);
        _currentSet = hasOwn ? VehiclesSet.MainPlayer : VehiclesSet.Default;
        _onVehicleSelectorStatusChanged = onVehicleSelectorStatusChanged;
        carCamera.CarCamera.SceneObject.SetActive(true);
        (_vehicleSelector as UIVehicleSelector3D)?.FirstInit(carCamera.CarCamera, carCamera.CameraLayer);
        SetActionSet(actionSet);
        SetPlayerIndex(playerIndex);
        // Players without a previous choice start with different cars.
        UpdateVehicleSet(car ?? GetCurrentVehicleSet().ElementAtOrDefault(playerIndex));
        SetControlsInitialStates();
        SetMenuState(MenuState.DuringVehicleSelection, force: true);
    }

    /// <summary>Sets the input of the player's device, also after a reconnection.</summary>
    public void SetActionSet(StandaloneActionSet? actionSet)
    {
        _actionSet?.Destroy();
        _actionSet = actionSet;
        if (actionSet is null)
            return;
        if (actionSet.Device is { } device)
            _playerInformations?.AssignDevice(device);
        ReadOnlySpan<PlayerAction> directions =
        [
            actionSet.up,
            actionSet.down,
            actionSet.left,
            actionSet.right,
            actionSet.secondaryUp,
            actionSet.secondaryDown,
            actionSet.secondaryLeft,
            actionSet.secondaryRight,
        ];
        foreach (PlayerAction way in directions)
            way.StateThreshold = StickThreshold;
        _deviceName.Text = PlayerMenuActions.GetDeviceName(actionSet.Device);
        UpdateAllLocalizedText();
        UpdateIconSpriteInputSetup();
    }

    public void SetPlayerIndex(int value)
    {
        PlayerIndex = value;
        _playerLocalizedText.AddReplacementString(NumberPlaceholder, $"{value + 1}");
    }

    /// <summary>Changes the player's state. Players can't be ready without a car.</summary>
    public void SetMenuState(MenuState state, bool force)
    {
        if (state == MenuState.Validated && _vehicleSelector.SelectedProfile is null)
            return;
        if (state == CurrentMenuState && !force)
            return;
        if (state == MenuState.Validated && CurrentMenuState == MenuState.DuringControlChanges)
            SetMenuState(MenuState.DuringVehicleSelection, force: false);
        CurrentMenuState = state;
        // Store the car now. CarUpdated is only raised after the car's statistics are computed.
        if (state == MenuState.Validated && _playerInformations is not null)
            _playerInformations._vehicleProfile = _vehicleSelector.SelectedProfile;
        Show(_ongoingStateSceneObjects, MenuState.DuringVehicleSelection);
        Show(_controlStateSceneObjects, MenuState.DuringControlChanges);
        Show(_validatedStateSceneObjects, MenuState.Validated);
        UpdateNoCampaignVehicleSet();
        _onVehicleSelectorStatusChanged?.Invoke(state);

        void Show(List<SceneObject> parts, MenuState of)
        {
            foreach (SceneObject part in parts)
                part.SetActive(state == of);
        }
    }

    public void SwitchVehicleSet()
    {
        _currentSet = _currentSet == VehiclesSet.MainPlayer ? VehiclesSet.Default : VehiclesSet.MainPlayer;
        UpdateVehicleSet(null);
    }

    public List<QuorVehicleProfile> GetCurrentVehicleSet() =>
        _currentSet == VehiclesSet.MainPlayer ? _mainPlayerVehicles : _defaultVehicles;

    // Bound to buttons for players with a mouse.

    public void OnValidatePressed() =>
        SetMenuState(CurrentMenuState == MenuState.Validated ? MenuState.DuringVehicleSelection : MenuState.Validated, force: false);

    public void OnControlsPressed() =>
        SetMenuState(
            CurrentMenuState == MenuState.DuringControlChanges ? MenuState.DuringVehicleSelection : MenuState.DuringControlChanges,
            force: false
        );

    protected override void OnDestroy()
    {
        _actionSet?.Destroy();
        _actionSet = null;
        if (_vehicleSelector != null)
            _vehicleSelector.CarUpdated -= OnCarUpdated;
        _onVehicleSelectorStatusChanged = null;
    }

    private void OnCarUpdated(VehicleStatistics vehicleStatistics)
    {
        if (_playerInformations is not null)
            _playerInformations._vehicleProfile = vehicleStatistics.Profile;
    }

    private void UpdateVehicleSet(QuorVehicleProfile? defaultVehicle)
    {
        if (VehicleSetLocalizedNames.TryGetValue(_currentSet, out string? name))
            _vehicleSetLocalizedText.SetUniqueId(name);
        UpdateNoCampaignVehicleSet();
        _vehicleSelector.Display(
            null,
            GetCurrentVehicleSet(),
            RoadType.Normal,
            defaultVehicle,
            useDefaultSelectedModelInstead: _currentSet != VehiclesSet.MainPlayer,
            null,
            forceStatisticsRefreshing: false,
            showWearBar: false
        );
    }

    private void UpdateNoCampaignVehicleSet() =>
        _noCampaignVehicleText.SetActive(
            CurrentMenuState == MenuState.DuringVehicleSelection && _currentSet == VehiclesSet.MainPlayer && _mainPlayerVehicles.Count == 0
        );

    /// <summary>Makes all texts show the keys of the player's device.</summary>
    private void UpdateAllLocalizedText()
    {
        PlayerMenuActions.ShowKeyNames(_actionSet?.Device, _vehicleSetLocalizedText);
        foreach (LocalizedRichText hint in _hints)
            PlayerMenuActions.ShowKeyNames(_actionSet?.Device, hint);
    }
}
