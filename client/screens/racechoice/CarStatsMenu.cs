using System.Collections;
using QuorProfile;
using Vehicle;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Graphics;

namespace Zorvik.UI;

/// <summary>Shows another player's car as a 3D model that can be turned, with its statistics.</summary>
public sealed class CarStatsMenu : Component
{
    private const int AnyLayer = -1;

    [Authored]
    internal SceneObject _mainPanel = null!;

    [Authored]
    internal MechanicalGauges _gauges = new();

    [Authored]
    internal MechanicalStatsSceneObjects _mechStatsObjects = new();

    /// <summary>Emblem of the car's class.</summary>
    [Authored]
    internal Image _classBlazon = null!;

    [Authored]
    internal Label _IPText = null!;

    [Authored]
    internal PlayerInfo? _playerInfo;

    /// <summary>Shows a single car, so it has no list of cars to select from.</summary>
    [Authored]
    internal UIVehicleSelector3D _vehicleSelector = null!;

    /// <summary>Shown instead of the car if there is no data.</summary>
    [Authored]
    internal Label _noDataText = null!;

    [Authored]
    internal SceneObject _headerContent = null!;

    [Authored]
    internal PostEffectImage _carTexture = null!;

    /// <summary>The background shows the league of the car's owner. It has one sprite for each <see cref="LeagueLevel"/>.</summary>
    [Authored]
    internal Image _leagueBackground = null!;

    [Authored]
    internal Sprite?[] _leagueSprites = new Sprite?[Enum.GetValues<LeagueLevel>().Length];

    [Authored]
    internal SceneObject _offroadLogo = null!;

    /// <summary>One for each <see cref="RoadType"/>.</summary>
    [Authored]
    internal Sprite?[] _roadTypeBackgrounds = new Sprite?[Enum.GetValues<RoadType>().Length];

    [Authored]
    internal Image _background = null!;

    [Authored]
    internal UIObjectRotator _rotator = null!;

    private QuorVehicleProfile? _vehicleProfile;
    private QuorPlayerProfile? _playerProfile;
    private ZorvikCamera? _carCamera;
    private UIVehicleSelectorActorLoader? _loader;
    private int _carLayer = AnyLayer;
    private string _blazonPath = "";

    private (CatalogPartTypeUID Type, DynamicPointProgressBar Gauge, SceneObject Row)[] Rows =>
        [
            (CatalogPartTypeUID.Aerodynamism, _gauges.Aero, _mechStatsObjects.Aero),
            (CatalogPartTypeUID.Brakes, _gauges.Brakes, _mechStatsObjects.Brakes),
            (CatalogPartTypeUID.Engine, _gauges.Engine, _mechStatsObjects.Engine),
            (CatalogPartTypeUID.Gearbox, _gauges.Gearbox, _mechStatsObjects.Gearbox),
            (CatalogPartTypeUID.Tires, _gauges.Tires, _mechStatsObjects.Tires),
            (CatalogPartTypeUID.TiresRally, _gauges.RallyTires, _mechStatsObjects.RallyTires),
            (CatalogPartTypeUID.BodyWeight, _gauges.Weight, _mechStatsObjects.Weight),
            (CatalogPartTypeUID.Suspension, _gauges.Suspension, _mechStatsObjects.Suspension),
            (CatalogPartTypeUID.Transmission, _gauges.Transmission, _mechStatsObjects.Transmission),
        ];

    /// <param name="vehicleProfile">null if there is no data.</param>
    /// <param name="playerProfile">Owner of the car.</param>
    public void Init(QuorVehicleProfile? vehicleProfile, QuorPlayerProfile? playerProfile, RoadType targetedRoadType)
    {
        _vehicleProfile = vehicleProfile?.FindModelDescription() is null ? null : vehicleProfile;
        _playerProfile = playerProfile;
        if (playerProfile is not null && _playerInfo != null)
            _playerInfo.Init(playerProfile);
        _headerContent.SetActive(true);
        if (_vehicleProfile is { } car)
        {
            _noDataText.SceneObject.SetActive(false);
            FindCamera();
            ShowClass(car);
            foreach ((CatalogPartTypeUID type, DynamicPointProgressBar gauge, SceneObject row) in Rows)
            {
                bool hasParts = GetLevels(type, out int level, out int most);
                if (hasParts)
                    gauge.SetProgress(level, level, most);
                row.SetActive(hasParts);
            }
            _leagueBackground.Sprite = _leagueSprites[(int)(playerProfile?.MapProfile.LeagueProfile.LeagueLevel ?? LeagueLevel.Starter)];
            ShowCar(car, targetedRoadType);
        }
        else
        {
            ReleaseLoader();
            ReleaseBlazon();
            _classBlazon.SceneObject.SetActive(false);
            _IPText.Text = "";
            _vehicleSelector.Display(
                ownerProfile: null,
                [],
                targetedRoadType,
                defaultSelectedProfile: null,
                useDefaultSelectedModelInstead: false,
                filter: null,
                forceStatisticsRefreshing: false,
                showWearBar: false
            );
            ShowContent(false);
            _noDataText.SceneObject.SetActive(true);
        }
        ApplyRoadType(targetedRoadType);
    }

    /// <summary>Shows or hides the content. Also hides the message about missing data, because the data may still arrive.</summary>
    public void ShowContent(bool enable)
    {
        _mainPanel.SetActive(enable);
        _noDataText.SceneObject.SetActive(false);
        if (_carCamera != null)
            _carCamera.SceneObject.SetActive(enable);
        if (enable && SceneObject.ActiveInHierarchy)
            StartRoutine(RefreshTexts());
    }

    public void ShowHeader(bool enable) => _headerContent.SetActive(enable);

    protected override void OnWake() => _vehicleSelector.CarUpdated += OnCarUpdated;

    protected override void OnDisable()
    {
        ReleaseLoader();
        if (_carCamera != null)
            _carCamera.SceneObject.SetActive(false);
    }

    protected override void OnDestroy()
    {
        _vehicleSelector.CarUpdated -= OnCarUpdated;
        ReleaseBlazon();
        _vehicleProfile = null;
        _playerProfile = null;
        _carCamera = null;
    }

    /// <summary>Finds the camera that shows the car. The camera belongs to the race menu, even if this component is part of another menu.</summary>
    private void FindCamera()
    {
        if (
            (GetComponentInParent<UIChooseRaceMenu>(includeInactive: true) ?? Map.Map.Current?.ChooseRaceMenu)
            is not { CarCamera2: { } camera } menu
        )
            return;
        _carCamera = camera.GetComponent<ZorvikCamera>();
        _carLayer = menu._carLayer2;
        _carTexture.SetRenderingCamera(_carCamera);
    }

    private void ShowClass(QuorVehicleProfile car)
    {
        ReleaseBlazon();
        _blazonPath = ActorHelper.RetrieveBlazonPath(VehicleHelpers.GetVehicleSubClass(car.DescUniqueID));
        _classBlazon.Sprite = ResourceManager.TryGetInstance?.GetResource<Sprite>(_blazonPath);
        _classBlazon.SceneObject.SetActive(_classBlazon.Sprite is not null);
        _IPText.Text = "";
    }

    private void ReleaseBlazon()
    {
        if (_blazonPath.Length > 0)
            ResourceManager.TryGetInstance?.DisposeResource(_blazonPath);
        _blazonPath = "";
        if (_classBlazon != null)
            _classBlazon.Sprite = null;
    }

    private void ShowCar(QuorVehicleProfile car, RoadType road)
    {
        ReleaseLoader();
        _carTexture.SceneObject.SetActive(_carCamera != null);
        if (_carCamera != null)
            _vehicleSelector.FirstInit(_carCamera, _carLayer);
        _vehicleSelector.Display(
            ownerProfile: null,
            [car],
            road,
            defaultSelectedProfile: null,
            useDefaultSelectedModelInstead: false,
            filter: null,
            forceStatisticsRefreshing: false,
            showWearBar: true
        );
        _vehicleSelector.ForceSelection(car);
        if (_vehicleSelector.DisplayedActorLoaders is not [var loader, ..])
            return;
        _loader = loader;
        loader.LoadStateChanged += OnLoadStateChanged;
        loader.Load(place: 0, _carLayer);
        if (loader.CurrentLoadState == IActorLoader.LoadState.Loaded)
            OnLoadStateChanged(IActorLoader.LoadState.Loaded);
    }

    private void ReleaseLoader()
    {
        if (_loader is not { } loader)
            return;
        loader.LoadStateChanged -= OnLoadStateChanged;
        loader.Unload();
        _loader = null;
        _rotator.Target = null;
    }

    private void OnLoadStateChanged(IActorLoader.LoadState state)
    {
        if (state == IActorLoader.LoadState.Loaded)
            _rotator.Target = _vehicleSelector.SelectedActor?.Transform;
    }

    /// <summary>Shows the performance index. This index is computed, because other players' cars have no stored index.</summary>
    private void OnCarUpdated(VehicleStatistics statistics) => _IPText.Text = $"{MathF.Round(statistics.OverallIP)}";

    /// <summary>Finds the level of the car's part and the highest level of this type. Returns false if the model has no such parts.</summary>
    private bool GetLevels(CatalogPartTypeUID partType, out int level, out int most)
    {
        level = 0;
        most = 0;
        List<PartDescription> parts = [];
        _vehicleProfile?.FindModelDescription()?.RetrieveInstallableParts((int)partType, parts);
        if (parts is not [.., var best])
            return false;
        level = _vehicleProfile!.FindCurrentPartDescriptionByType((int)partType)?.Level ?? 0;
        most = best.Level;
        return true;
    }

    /// <summary>Shows the parts that matter for the type of road, even if the car doesn't have them.</summary>
    private void ApplyRoadType(RoadType road)
    {
        _mechStatsObjects.Tires.SetActive(road == RoadType.Normal);
        ReadOnlySpan<SceneObject> offRoadParts =
        [
            _mechStatsObjects.RallyTires,
            _mechStatsObjects.Suspension,
            _mechStatsObjects.Transmission,
            _offroadLogo,
        ];
        foreach (SceneObject part in offRoadParts)
            part.SetActive(road == RoadType.OffRoad);
        _background.Sprite = _roadTypeBackgrounds[(int)road];
    }

    /// <summary>Updates the layout of the texts.</summary>
    private IEnumerator RefreshTexts()
    {
        Label[] shown = _mainPanel
            .GetComponentsInChildren<Label>(includeInactive: true)
            .Where(static text => text.SceneObject.ActiveSelf)
            .ToArray();
        foreach (Label text in shown)
            text.SceneObject.SetActive(false);
        yield return null;
        foreach (Label text in shown)
            if (text != null)
                text.SceneObject.SetActive(true);
    }
}
