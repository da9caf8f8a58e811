using Analytics;
using QuorProfile;
using RaceData;
using Vehicle;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.Graphics;
using Zorvik.Inputs;
using Zorvik.Race;

namespace Zorvik.UI;

// Manages the cars that are allowed in the race.
public sealed partial class UIChooseRaceMenu
{
    [Authored]
    internal UIVehicleSelector _vehicleSelectorTemplate = null!;

    [Authored]
    internal Camera? _carCamera;

    /// <summary>Layer of the cars, which only their camera renders. -1 keeps their own layer.</summary>
    [Authored]
    internal int _carLayer = None;

    /// <summary>Renders another player's car beside the player's own.</summary>
    [Authored]
    internal Camera? _carCamera2;

    [Authored]
    internal int _carLayer2 = None;

    /// <summary>Colour of the performance index if no difficulty is shown.</summary>
    [Authored]
    internal Color _defaultTextColor = Color.White;

    private UIVehicleSelector? _carSelectorMenu;
    private QuorVehicleProfile? _garageCar;
    private Listeners<Action> _vehicleSelectorCreatedEvent;

    public event Action VehicleSelectorCreatedEvent
    {
        add => _vehicleSelectorCreatedEvent.Add(value);
        remove => _vehicleSelectorCreatedEvent.Remove(value);
    }

    public Camera? CarCamera2 => _carCamera2.Alive;
    public UIVehicleSelector? VehicleSelectorMenu => _carSelectorMenu.Alive;

    private static AnalyticsVehicleStatistics? Statistics => AnalyticsManager.TryGetInstance?.GetService<GameService>()?.VehicleStatistics;

    public void RefreshVehicles()
    {
        if (
            VehicleSelectorMenu is not { } selector
            || _currentEvent is not { } contest
            || _currentRace is not { } race
            || FindPlayer() is null
            || GameManager.TryGetInstance?.PlayerProfile is not { } driver
        )
            return;
        bool wears = !race.CurrentRaceModeParameters.HasFlag(RaceModeDataParameters.NoWear);
        if (race.HasSpecialVehicleProfile)
        {
            if (race.VehicleprofileSettings?.GenerateRandomProfile() is { } special)
                ShowOnly(special);
        }
        else if (contest is not DailyEvent daily)
        {
            selector.Display(
                driver,
                ListCars(),
                race.GetRoadType(),
                global::Map.Map.Current?.LoadSelectedVehicleFromProfile(),
                useDefaultSelectedModelInstead: false,
                UIVehicleSelectorFilter.FromMapEvent(contest),
                forceStatisticsRefreshing: false,
                wears
            );
        }
        else if (daily.VehicleDescriptions is [var model, ..])
        {
            ShowOnly(DuelModeTools.GeneratePlayerVehicleProfile(driver, race, model, daily.Seed, canUsePlayerCars: false, targetIP: None));
        }
        RefreshSelection();

        void ShowOnly(QuorVehicleProfile car) =>
            selector.Display(
                driver,
                [car],
                race.GetRoadType(),
                defaultSelectedProfile: null,
                useDefaultSelectedModelInstead: false,
                filter: null,
                forceStatisticsRefreshing: false,
                wears
            );
    }

    /// <summary>Returns the player's own cars and the car that the garage shows. Players can drive that car without owning it.</summary>
    internal List<QuorVehicleProfile> ListCars()
    {
        List<QuorVehicleProfile> cars = QuorPlayerHelper.RetrievePlayerCars(includeExtraVehicles: true);
        if (PlayerRaces.CreateGarageCar() is not { } standing || cars.Exists(car => car.ModelDescUniqueID == standing.ModelDescUniqueID))
            return cars;
        // Reuse the profile, so that the selector keeps its cached data.
        if (_garageCar?.ModelDescUniqueID != standing.ModelDescUniqueID)
            _garageCar = standing;
        cars.Add(_garageCar);
        return cars;
    }

    private void StartCars()
    {
        _carSelectorMenu = Clone(_vehicleSelectorTemplate, _carSelectionBasePanel);
        if (_carCamera != null && _carSelectorMenu is UIVehicleSelector3D standing)
            standing.FirstInit(_carCamera!.GetComponent<ZorvikCamera>()!, _carLayer);
        _carSelectorMenu.SceneObject.SetActive(true);
        _carSelectorMenu.CarAvailable += OnCarAvailable;
        _carSelectorMenu.CarUpdated += OnCarUpdated;
        _carSelectorMenu.CarRepair += OnCarRepair;
        _ipDifficultyGauge.ChangeColor += OnIpGaugeChangeColor;
        RefreshVehicles();
        _vehicleSelectorCreatedEvent.Alive?.Invoke();
    }

    private void StopCars()
    {
        if (VehicleSelectorMenu is { } selector)
        {
            selector.CarAvailable -= OnCarAvailable;
            selector.CarUpdated -= OnCarUpdated;
            selector.CarRepair -= OnCarRepair;
        }
        if (_ipDifficultyGauge != null)
            _ipDifficultyGauge.ChangeColor -= OnIpGaugeChangeColor;
        _carSelectorMenu = null;
        _vehicleSelectorCreatedEvent = default;
    }

    private void OnCarUpdated(VehicleStatistics vehicleStatistics)
    {
        UpdateButtonsVisibility();
        if (!IsSolo || _currentRace is not { } race || _ipDifficultyGauge.Init(vehicleStatistics, race))
            return;
        Logger.Log(nameof(UIChooseRaceMenu), "VehicleStatistics not ready? try when ready");
        PlugVehicleStatisticsLoaded();
    }

    private void OnCarAvailable(bool isAvailable) => UpdateButtonsVisibility();

    /// <summary>Moves the focus from the repair button to the car.</summary>
    private void OnCarRepair(bool repaired)
    {
        if (
            repaired
            && InputManager.HasMainDevice()
            && VehicleSelectorMenu is { } selector
            && selector.Content?.GetActiveChildById(selector.SelectorCurrentElementId) is { } cell
        )
            SetCurrentSelectable(cell.SceneObject);
    }

    private void OnIpGaugeChangeColor(Color color)
    {
        if (VehicleSelectorMenu?._textAnimatorIP is { } figure && figure != null && figure.GetComponent<Label>() is { } label)
            label.Color = color;
    }

    // These methods show the difficulty of the race as soon as the cars' statistics are loaded.

    private void PlugVehicleStatisticsLoaded()
    {
        UnPlugVehicleStatisticsLoaded();
        if (Statistics is { } figures)
            figures.OnLoadedEvent += OnVehicleStatisticsLoaded;
    }

    private void UnPlugVehicleStatisticsLoaded()
    {
        if (Statistics is { } figures)
            figures.OnLoadedEvent -= OnVehicleStatisticsLoaded;
    }

    private void OnVehicleStatisticsLoaded()
    {
        if (VehicleSelectorMenu?.SelectedProfile is not { } chosen || _currentEvent is null || _currentRace is not { } race)
            Logger.LogError("OnVehicleStatisticsLoaded", "Error while re-rolling daily event");
        else if (IsSolo && _ipDifficultyGauge.Init(chosen, race))
            UnPlugVehicleStatisticsLoaded();
    }
}
