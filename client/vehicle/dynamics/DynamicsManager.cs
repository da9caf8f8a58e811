using Zorvik.Multithreading;

namespace Zorvik.Vehicle;

/// <summary>Knows every vehicle of the race, and the clock that they all follow.</summary>
public sealed class DynamicsManager : TrueSingleton<DynamicsManager>
{
    private readonly List<Dynamics> _dynamicsList = [];
    private float _timeScale = 1f;
    private Action? _timeScaleChangeEventHandler;

    public event Action TimeScaleChangeEventHandler
    {
        add => _timeScaleChangeEventHandler = _timeScaleChangeEventHandler - value + value;
        remove => _timeScaleChangeEventHandler -= value;
    }

    public List<Dynamics> DynamicsList => _dynamicsList;
    public Dynamics? HeroDynamics { get; set; }
    public float FixedDeltaTime { get; set; } = 0.016666668f;

    public float TimeScale
    {
        get => _timeScale;
        set
        {
            _timeScale = MathF.Max(0.01f, value);
            _timeScaleChangeEventHandler?.Invoke();
        }
    }

    public bool IsTimeScaleLocked { get; set; }
    public float ScaledFixedDeltaTime => _timeScale * FixedDeltaTime;
    public Type ColliderType { get; set; } = typeof(CarCollider);
    public int DynamicsCollisionLayer => Layers.IgnoreRays;
    public bool IsCollisionBetweenVehiclesEnabled { get; set; }
    public bool StartContextOnlyOnHero => true;
    public Type? StartContextType { get; set; }
    public bool HasStartContextType => StartContextType is not null;
    public bool BehaviourAnalyzerOnlyOnHero { get; set; } = true;
    public Type? BehaviourAnalyzerType { get; set; }
    public bool HasBehaviourAnalyzerType => BehaviourAnalyzerType is not null;
    public bool IsSimulationPauseDisabled { get; set; }
    public bool IsBackOnTrackDisabled { get; set; }
    public bool IsFakeSimulationDisabled { get; set; }
    public bool IsPartBreakingDisabled => false;
    public bool IsMultiThreaded { get; set; }
    public bool IsRewindModeEnabled { get; set; } = true;
    public float OpponentMassCoefficient { get; set; } = 1f;
    public float ControlledRemotelyOpponentMassCoefficient { get; set; } = 1f;
    public float PositionLerpCoefficient { get; set; } = 0.05f;
    public float ControlledRemotelyPositionLerpCoefficient { get; set; } = 0.05f;
    public float RotationLerpCoefficient { get; set; } = 0.05f;
    public float ControlledRemotelyRotationLerpCoefficient { get; set; } = 0.1f;
    public float DurationToReactivateGhostCollision { get; set; } = 1f;
    public bool UseLegacyMaterialDetection => true;
    public int NumberOfWheelToBeOffRoad => 4;
    public ILoopsManager? LoopsManager => null;

    public bool TryAddDynamics(Dynamics dynamics)
    {
        if (_dynamicsList.Contains(dynamics)) return false;
        _dynamicsList.Add(dynamics);
        return true;
    }

    public bool TryRemoveDynamics(Dynamics dynamics) => _dynamicsList.Remove(dynamics);

    public bool TryGetDynamics(RigidBody? rigidbody, out Dynamics? dynamics)
    {
        dynamics = null;
        return false;
    }

    public void IgnoreOpponentCollision(Dynamics dynamics, bool isOpponentCollisionIgnored) { }

    /// <summary>On each physics step.</summary>
    public void FixedUpdate() { }

    /// <summary>Each frame while the game runs.</summary>
    public void Update() { }
}
