using Zorvik.UI;
using Zorvik.UI.RaceHUD;
using Zorvik.Vehicle;

/// <summary>How a racer's view is shown: alone, on a shared screen, or not at all.</summary>
public enum RacerViewType
{
    FullScreen = 0,
    Split_2 = 1,
    Split_3 = 2,
    Split_4 = 3,
    UnRendered = 4,
}

/// <summary>Presents one racer on a part of the screen: cameras, HUD and racing line.</summary>
public partial class RacerView(Racer? racer)
{
    private const int NoSplit = int.MaxValue;

    /// <summary>Name of the layer for each part of the screen. The cameras of the part have the same tag.</summary>
    private static readonly Dictionary<int, string> LayersBySplit = new()
    {
        [0] = "Split#0",
        [NoSplit] = "Split#0",
        [1] = "Split#1",
        [2] = "Split#2",
        [3] = "Split#3",
    };

    private static Listeners<Action<RacerView, RacerViewType>> _viewTypeModifiedEvent;
    private static Listeners<Action<RaceModeCameraType>> _cameraChangedEvent;

    private Racer? _racer = racer;
    private SceneObject? _raceUISceneObject;
    private SceneObject? _racerlessUISceneObject;
    private RacingLineAnalyzer? _racingLineAnalyzer;
    private int _splitIndex = NoSplit;
    private string _cameraFrameTag = "";
    private Vehicle.RacingLineRenderer? _racingLine;
    private Listeners<Action<bool>> _wrongWayEvent;

    static RacerView() =>
        GameLoop.Ended += static () =>
        {
            _viewTypeModifiedEvent = default;
            _cameraChangedEvent = default;
        };

    /// <summary>Raised with true when the racer starts to drive the wrong way, with false when that ends.</summary>
    public event Action<bool> WrongWay
    {
        add => _wrongWayEvent.Add(value);
        remove => _wrongWayEvent.Remove(value);
    }

    /// <summary>Raised when the type of any racer's view has changed.</summary>
    public static event Action<RacerView, RacerViewType> ViewTypeModified
    {
        add => _viewTypeModifiedEvent.Add(value);
        remove => _viewTypeModifiedEvent.Remove(value);
    }

    /// <summary>Raised when the camera of any racer's view has changed.</summary>
    public static event Action<RaceModeCameraType> CameraChangedEvent
    {
        add => _cameraChangedEvent.Add(value);
        remove => _cameraChangedEvent.Remove(value);
    }

    public Racer? Racer => _racer;
    public RacerViewType ViewType { get; private set; } = RacerViewType.UnRendered;
    public int SplitIndex => _splitIndex;
    public Rect SplitViewport { get; private set; }
    public string LayerName => LayersBySplit[_splitIndex];
    public int SplitLayer => Layers.Find(LayerName);

    /// <summary>The HUD that the player sees while driving.</summary>
    public IUIRaceHud? RaceHud { get; private set; }

    /// <summary>Returns the viewport of a view, in fractions of the screen from the bottom left.</summary>
    public static Rect ComputeSplitViewport(RacerViewType viewType, int splitIndex) =>
        viewType switch
        {
            RacerViewType.FullScreen => new Rect(0f, 0f, 1f, 1f),
            RacerViewType.Split_2 => new Rect(splitIndex == 0 ? 0f : 0.5f, 0f, 0.5f, 1f),
            RacerViewType.Split_3 or RacerViewType.Split_4 => new Rect(
                splitIndex % 2 == 0 ? 0f : 0.5f,
                splitIndex <= 1 ? 0.5f : 0f,
                0.5f,
                0.5f
            ),
            _ => throw new NotImplementedException($"There is no viewport for {viewType}."),
        };

    public void SetupView(RacerViewSettings? settings, RacerViewType viewType, int splitIndex)
    {
        ViewType = viewType;
        _splitIndex = splitIndex;
        SplitViewport = ComputeSplitViewport(viewType, splitIndex);
        _cameraFrameTag = viewType == RacerViewType.FullScreen ? "" : LayersBySplit[splitIndex];
        if (_racer is null)
            PrepareUIWithoutRacer(settings);
        else
        {
            SubscribeToRacingLine();
            PrepareCameras(settings);
            PrepareUI(settings);
        }
        _viewTypeModifiedEvent.Alive?.Invoke(this, viewType);
    }

    /// <summary>Shows the player's preferred camera in full-screen views, and the camera behind the car in split screen.</summary>
    public void OnGameModeStart()
    {
        ChooseCamera(
            ViewType == RacerViewType.FullScreen
                ? GameManager.TryGetInstance?.PlayerProfile?.SettingsProfile.CameraType ?? RaceModeCameraType.Follow
                : RaceModeCameraType.Follow
        );
        if (_racingLineAnalyzer is null)
            SubscribeToRacingLine();
        PrepareRacingLine();
    }

    public void OnGameModeStop()
    {
        if (_racingLineAnalyzer is not null)
            _racingLineAnalyzer.EventHandler -= HandleRacingLineAnalyzerEvent;
    }

    /// <summary>Returns whether the racing line is switched on. The race may override the player's setting.</summary>
    public bool IsRacingLineOn() =>
        _racingLine is not null
        && (
            _racer?.RaceMode?.RaceModeData?.RaceSettingsOverride?.ShowRacingLine
            ?? GameManager.TryGetInstance?.PlayerProfile?.SettingsProfile.ShowRacingLine == true
        );

    public void EnableRacingLine(bool isEnabled) => _racingLine?.ShowMeshFading(isEnabled);

    public void ResetRacingLineStartDelay() => _racingLine?.ResetStartDelay();

    public void Delete()
    {
        // The current camera is null if the camera manager has already been destroyed, for example at the end of the game.
        if (CurrentCamera is not null && CameraType != RaceModeCameraType.Count)
            CameraManager.Instance.PopCamera(CameraTransition.Cut, frameTag: _cameraFrameTag);
        if (ViewType != RacerViewType.UnRendered)
        {
            ViewType = RacerViewType.UnRendered;
            _viewTypeModifiedEvent.Alive?.Invoke(this, ViewType);
        }
        OnGameModeStop();
        if (_racingLine != null)
            EngineObject.Destroy(_racingLine.SceneObject);
        _racingLine = null;
        DestroyCameras();
        if (_raceUISceneObject != null)
            EngineObject.Destroy(_raceUISceneObject);
        if (_racerlessUISceneObject != null)
            EngineObject.Destroy(_racerlessUISceneObject);
        _racer = null;
        _racingLineAnalyzer = null;
        RaceHud = null;
        _raceUISceneObject = null;
        _racerlessUISceneObject = null;
        _wrongWayEvent = default;
    }

    private void PrepareRacingLine()
    {
        if (
            _racingLine is not null
            || RaceFxManager.GetRacingLineDrawOptions() is not { Enabled: true } options
            || _racingLineAnalyzer is null
        )
            return;
        var track = (_racer!.RaceMode as Zorvik.Kivo.Race.IKivoRaceMode)?.Track;
        _racingLine = new SceneObject("RacingLine").AddComponent<Vehicle.RacingLineRenderer>();
        _racingLine.Transform.SetParent(_racer.Transform, keepWorldPlace: false);
        _racingLine.CreateMesh(
            _racer.Actor!.Dynamics,
            options,
            Zorvik.Graphics.SceneLayers.IgnoreReflection,
            track?.RacingLineTurnCurvatureCoefficient ?? 1f,
            track?.RacingLineTurnMaxVelocityCoefficient ?? 1f,
            track?.RacingLineDistanceRangeRatios
        );
        // Show the racing line only to its own driver.
        CameraTagCuller culler = _racingLine.MeshSceneObject!.AddComponent<CameraTagCuller>();
        culler.AddCullingTag(LayerName);
        if (SplitIndex == 0)
            culler.AddCullingTag(CameraManager.MainCameraTag);
        _racingLine.ShowMeshInstant(false);
    }

    private void PrepareUI(RacerViewSettings? settings)
    {
        if (_raceUISceneObject != null)
            EngineObject.Destroy(_raceUISceneObject);
        _raceUISceneObject = null;
        RaceHud = null;
        if (settings?.RaceUITemplate is not { } template || template == null)
            return;
        _raceUISceneObject = EngineObject.Clone(template, _racer!.Transform);
        foreach (Camera camera in _raceUISceneObject.GetComponentsInChildren<Camera>(includeInactive: true))
            camera.Rect = SplitViewport;
        RaceHud = _raceUISceneObject.GetComponentInChildren<IUIRaceHud>(includeInactive: true);
        foreach (Component part in _raceUISceneObject.GetComponentsInChildren<Component>(includeInactive: true))
            if (part is IRacerViewUI display)
                display.Init(this);
    }

    private void PrepareUIWithoutRacer(RacerViewSettings? settings)
    {
        if (_racerlessUISceneObject != null)
            EngineObject.Destroy(_racerlessUISceneObject);
        _racerlessUISceneObject = null;
        if (settings?.NoRacerUITemplate is not { } template || template == null)
            return;
        _racerlessUISceneObject = EngineObject.Clone(template);
        foreach (Camera camera in _racerlessUISceneObject.GetComponentsInChildren<Camera>(includeInactive: true))
            camera.Rect = SplitViewport;
    }

    private void SubscribeToRacingLine()
    {
        OnGameModeStop();
        _racingLineAnalyzer = _racer!.Actor is { HasDynamics: true } car ? car.Dynamics.RacingLineAnalyzer : null;
        if (_racingLineAnalyzer is not null)
            _racingLineAnalyzer.EventHandler += HandleRacingLineAnalyzerEvent;
    }

    private void HandleRacingLineAnalyzerEvent(object sender, EventType eventType)
    {
        if (_racer?.RaceMode is not { IsRaceStarted: true } race || eventType is not (EventType.StartWrongWay or EventType.StopWrongWay))
            return;
        bool isWrong = eventType == EventType.StartWrongWay;
        _wrongWayEvent.Alive?.Invoke(isWrong);
        // Hide the racing line while the racer drives the wrong way.
        if (!race.IsFinished && IsRacingLineOn())
            EnableRacingLine(!isWrong);
    }
}
