using Vehicle;
using Zorvik.Kivo.Race;
using Zorvik.Vehicle;

/// <summary>One car in a race, with its driver, controls, times and view.</summary>
public sealed partial class Racer
{
    /// <summary>The device id of a racer without an input device, for example an AI driver.</summary>
    public const int NoDevice = int.MaxValue;

    public delegate void MarkerCrossedDelegate(IRaceMarker crossedMarker, Actor? actor, float sign);
    public delegate void EndMarkerCrossedDelegate(IRaceMarker crossedMarker);

    private readonly SceneObject _racerSceneObject;
    private readonly PlayerControls? _playerControls;
    private IRaceMode? _raceMode;
    private Actor? _actor;
    private Listeners<MarkerCrossedDelegate> _markerCrossedEvent;
    private Listeners<EndMarkerCrossedDelegate> _endMarkerCrossedEvent;
    private Listeners<Action<ITouchController?, ITouchController?>> _controllerChangedEvent;
    private Listeners<Action> _gameControllerCreatedEvent;

    public Racer(
        IRaceMode raceMode,
        Actor? actor,
        RacerViewType viewType,
        int splitViewIndex,
        int deviceId,
        TouchController.Config config,
        PlayerControls? playerControls,
        int startGridPosition
    )
        : this(raceMode, actor, null, viewType, splitViewIndex, deviceId, config, playerControls, startGridPosition) { }

    /// <param name="splitViewIndex">Index of the racer's part of the screen.</param>
    /// <param name="startGridPosition">The position on the grid, starting at 0; -1 if the car has none.</param>
    public Racer(
        IRaceMode raceMode,
        Actor? actor,
        KivoRacerPilot? pilot,
        RacerViewType viewType,
        int splitViewIndex,
        int deviceId,
        TouchController.Config config,
        PlayerControls? playerControls,
        int startGridPosition
    )
    {
        _raceMode = raceMode;
        _actor = actor;
        Pilot = pilot;
        Config = config;
        _racerSceneObject = new SceneObject($"{actor?.Name}'s Racer");
        _racerSceneObject.Transform.SetParent(raceMode.Transform, keepWorldPlace: false);
        _playerControls = playerControls;
        StartGridPosition = startGridPosition;
        PrepareView(viewType, splitViewIndex);
        PrepareGameControllers(deviceId, config);
        raceMode.ReplayStartedEvent += OnReplayStarted;
    }

    /// <summary>Raised when the car crosses a marker. The sign is 1 in the direction of the race.</summary>
    public event MarkerCrossedDelegate MarkerCrossed
    {
        add => _markerCrossedEvent.Add(value);
        remove => _markerCrossedEvent.Remove(value);
    }

    public event EndMarkerCrossedDelegate EndMarkerCrossed
    {
        add => _endMarkerCrossedEvent.Add(value);
        remove => _endMarkerCrossedEvent.Remove(value);
    }

    /// <summary>Raised when a controller takes over the car. The arguments are the previous controller and the new one.</summary>
    public event Action<ITouchController?, ITouchController?> ControllerChanged
    {
        add => _controllerChangedEvent.Add(value);
        remove => _controllerChangedEvent.Remove(value);
    }

    public event Action GameControllerCreated
    {
        add => _gameControllerCreatedEvent.Add(value);
        remove => _gameControllerCreatedEvent.Remove(value);
    }

    public IRaceMode? RaceMode => _raceMode;
    public Actor? Actor => _actor;
    public KivoRacerPilot? Pilot { get; set; }

    /// <summary>The part of the screen that follows the racer; null for racers without one.</summary>
    public RacerView? View { get; private set; }

    /// <summary>The racer's laps and times, from the start of the mode to its stop.</summary>
    public RacerProgression? Progression { get; private set; }

    /// <summary>The parent of the racer's cameras and controllers.</summary>
    public Transform Transform => _racerSceneObject.Transform;
    public ActorType Type => _actor?.ActorType ?? ActorType.Count;

    /// <summary>The position on the grid, starting at 0; -1 if the car has none.</summary>
    public int StartGridPosition { get; } = -1;

    public void PrepareView(RacerViewType viewType, int viewSplitIndex)
    {
        CleanView();
        if (viewType == RacerViewType.UnRendered)
            return;
        View = new RacerView(this);
        View.SetupView(_raceMode!.ViewSettings, viewType, viewSplitIndex);
    }

    /// <summary>Changes the type of the view. Does nothing if the view already has this type.</summary>
    public void ModifyView(RacerViewType viewType, int splitViewIndex)
    {
        if ((View?.ViewType ?? RacerViewType.UnRendered) != viewType)
            PrepareView(viewType, splitViewIndex);
    }

    public void CleanView()
    {
        View?.Delete();
        View = null;
    }

    /// <summary>Returns the car's analyser of this type; null if it has none.</summary>
    public T? GetBehaviourAnalyzer<T>()
        where T : BaseBehaviourAnalyzer
    {
        BaseBehaviourAnalyzer? analyzer = _actor is { HasDynamics: true } ? _actor.Dynamics.BehaviourAnalyzer : null;
        if (analyzer is T found)
            return found;
        if (analyzer is not null)
            Logger.LogError(nameof(Racer), $"Behaviour Analyzer couldn't be cast into {typeof(T).Name}");
        else if (Pilot is { IsHero: true })
            Logger.LogWarning(nameof(Racer), "Dynamics' BehaviourAnalyzer is null for Hero, is it normal?");
        return null;
    }

    /// <summary>Destroys the racer's view and controllers after the race, and stops the car's simulation.</summary>
    public void Delete()
    {
        CleanGameControllers();
        CleanView();
        _actor?.PostStopRaceMode();
        _actor = null;
        TouchController = null;
        IntroTouchController = null;
        CurrentGameController = null;
        CameraController = null;
        VibrationController = null;
        EngineObject.Destroy(_racerSceneObject);
        _markerCrossedEvent = default;
        _endMarkerCrossedEvent = default;
        _controllerChangedEvent = default;
        _gameControllerCreatedEvent = default;
        if (_raceMode is not null)
            _raceMode.ReplayStartedEvent -= OnReplayStarted;
        _raceMode = null;
        StopOverridingControls();
    }
}
