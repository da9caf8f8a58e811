using System.Collections;
using Vehicle;
using Zorvik.Inputs;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Driving;

/// <summary>One car alone on a circuit: the player chooses it on the grid and drives as long as he likes.</summary>
public sealed partial class TestDrive : Engine.Component, IPausable
{
    private enum State
    {
        Loading,
        Choosing,
        Driving,
    }

    /// <summary>Driven when no race asks for another one.</summary>
    [Authored] internal string _circuit = "";

    /// <summary>Cars that start before the player when no race says how many.</summary>
    [Authored] internal int _rivalCount;
    [Authored] internal Actor _template = null!, _rivalTemplate = null!, _memoryTemplate = null!;

    /// <summary>The names by which the player's choice is remembered, and the cars' numbers in the catalog.</summary>
    [Authored] internal string[] _cars = [];
    [Authored] internal int[] _models = [];
    [Authored] internal TouchController _controls = null!;
    [Authored] internal RaceCamController _views = null!;
    [Authored] internal CarVibrationController _vibrations = null!;
    [Authored] internal DriveCamera _camera = null!;
    [Authored] internal DriveHud _hud = null!;
    [Authored] internal CarChoice _choice = null!;

    private Course _course = null!;
    private RacingLineComponent _racingLines = null!;
    private TrackMeshColliderToMaterial _surfaces = null!;
    private DrivenCar? _car, _memory;
    private LapTimes? _laps;
    private LapGhost? _ghost;
    private State _state;
    private int _chosen;

    /// <summary>The car on the grid or on the road; none while things load.</summary>
    public DrivenCar? Car => _car;
    public LapTimes? Laps => _laps;
    public LapGhost? Ghost => _ghost;
    public bool IsDriving => _state == State.Driving;
    public bool IsPaused { get; private set; }

    public void OnGamePaused()
    {
        IsPaused = true;
        _ghost?.Save();
        _views.AddPreventerInput(this);
    }

    public void OnGameResumed()
    {
        IsPaused = false;
        _views.RemovePreventerInput(this);
    }

    protected override void OnFirstFrame()
    {
        StaticConstructorAttribute.Initialize();
        PauseManager.Instance.RegisterPausable(this);
        DynamicsManager.Instance.IsCollisionBetweenVehiclesEnabled = true;
        // The loading screen stays until there is something to see.
        GameManager.TryGetInstance?.AddEndTransitionPreventer(this);
        StartRoutine(LoadAll());
    }

    protected override void OnFrame()
    {
        if (_state != State.Driving || IsPaused) return;
        DynamicsManager.Instance.Update();
        _ghost!.Update();
        DriveRivals();
        _relief?.Think();
        _topSpeed = MathF.Max(_topSpeed, _car!.Dynamics.LongitudinalVelocity);
        _distance += MathF.Abs(_car.Dynamics.LongitudinalVelocity) * Clock.FrameTime;
        if (_controls.Actions is not { } actions) return;
        if (actions.backToGrid.WasPressed) Restart();
        if (actions.ghost.WasPressed) _ghost.Toggle();
    }

    protected override void OnAppQuit() => _ghost?.Save();

    protected override void OnDestroy()
    {
        // Whoever leaves before there is a car must not hold up the way out.
        GameManager.TryGetInstance?.RemoveEndTransitionPreventer(this);
        _ghost?.Save();
        _rivalDrivers?.Delete();
        InputManager.OnMainDeviceChanged -= OnMainDeviceChanged;
        if (PauseManager.HasInstance) PauseManager.Instance.UnregisterPausable(this);
        if (_state == State.Driving) KeepRecords();
        if (DynamicsManager.Instance.StartContextType == typeof(LaunchContext)) DynamicsManager.Instance.StartContextType = null;
    }

    private IEnumerator LoadAll()
    {
        _race = FindRace();
        string name = FindCircuitOf(_race) ?? _circuit;
        _trackUID = FindTrack(name);
        SceneLoading circuit = Scenes.LoadInBackground(name, additive: true);
        while (!circuit.IsDone) yield return null;
        Enter(circuit.Scene ?? throw new InvalidOperationException($"There is no circuit {name}"));
        yield return _racingLines.InitializeOrComputeRacingLineRoutine();
        DynamicsManager.Instance.StartContextType = typeof(LaunchContext);
        yield return PlaceRivals(_race?.OpponentCount ?? _rivalCount);
        _state = State.Choosing;
        // Who has driven before finds his car again.
        Choose(StoredPrefsHelper.TryGetString(StoredCar, out string last) ? Math.Max(Array.IndexOf(_cars, last), 0) : 0);
        // A message about what went wrong pauses the game, and then nobody chooses a car.
        while (_car is null && !IsPaused) yield return null;
        GameManager.TryGetInstance?.RemoveEndTransitionPreventer(this);
    }

    /// <summary>Takes the circuit into this level, so that both sleep and end together.</summary>
    private void Enter(Scene circuit)
    {
        SceneObject root = circuit.Roots[0];
        root.Transform.SetParent(Transform.Parent, keepWorldPlace: true);
        Scenes.Unload(circuit);
        _course = root.GetComponentInChildren<Course>()!;
        _racingLines = root.GetComponentInChildren<RacingLineComponent>()!;
        _surfaces = root.GetComponentInChildren<TrackMeshColliderToMaterial>() ?? root.AddComponent<TrackMeshColliderToMaterial>();
    }
}
