using Zorvik.Vehicle;

namespace Vehicle;

/// <summary>What the rest of the game asks of a car's simulation. Without one, only the questions that say so are answered.</summary>
public sealed partial class Actor
{
    /// <summary>Steps that let a car settle on its springs where it is put.</summary>
    private const int SettlingSteps = 50;

    private bool _isMotionLocked = true;
    private Listeners<Action<Transform>> _respawn;
    private Listeners<Action> _transformSet;

    /// <summary>The car stands somewhere else all at once.</summary>
    public event Action<Transform> RespawnEventHandler { add => _respawn.Add(value); remove => _respawn.Remove(value); }

    public event Action TransformSetEventHandler { add => _transformSet.Add(value); remove => _transformSet.Remove(value); }

    public bool HasDynamics => _dynamics is not null;

    /// <summary>The car's simulation; none for a car that only stands in a menu.</summary>
    public Dynamics Dynamics => _dynamics!;

    /// <summary>The car drives itself, and its parts don't break.</summary>
    public bool IsAutomatic
    {
        get => _isAutomatic;
        set
        {
            _isAutomatic = value;
            if (_dynamics is not null) _dynamics.IsAutomatic = _dynamics.IsPartBreakingDisabled = value;
        }
    }

    public bool HasCollision
    {
        get => _hasCollision;
        set
        {
            _hasCollision = value;
            if (_dynamics is not null) _dynamics.HasCollision = value;
        }
    }

    /// <summary>Counts from the next step on.</summary>
    public bool IsMotionLocked
    {
        get => _isMotionLocked;
        set
        {
            _isMotionLocked = value;
            if (_dynamics is not null) _dynamics.IsMotionLockedNextUpdate = value;
        }
    }

    public bool IsVisible => Dynamics.IsVisible;
    public bool IsHero => Dynamics.IsHero;
    public DynamicsSimulationMode SimulationMode { get => Dynamics.SimulationMode; set => Dynamics.SimulationMode = value; }
    public float StabilityAssistanceCoefficient
    {
        get => Dynamics.StabilityAssistanceCoefficient;
        set => Dynamics.StabilityAssistanceCoefficient = value;
    }

    /// <summary>How far the car has driven, in metres.</summary>
    public float Distance => Dynamics.Distance;
    public int OpponentCount => Dynamics.OpponentCount;

    /// <summary>The controls that drive the car.</summary>
    public void SetGameController(IInputs? gameController) => Dynamics.Inputs = gameController;

    /// <summary>Puts the car there.</summary>
    /// <param name="initializeTransform">Settles it on its springs.</param>
    /// <param name="isRestartTransform">The place is a line that the car's front touches, and where restarts bring it back.</param>
    /// <param name="offset">From the place, in its own axes.</param>
    /// <param name="initialLongitudinalVelocity">In m/s, for the moment when the car may go.</param>
    public void SetMotion(Transform transform, bool initializeTransform, bool isRestartTransform, bool forcePhysXTransform, Vector3 offset,
        float initialLongitudinalVelocity, int raceLapIndexBegin)
    {
        Dynamics.SetMotion(transform, initializeTransform, isRestartTransform, offset, forcePhysXTransform, initialLongitudinalVelocity,
            SettlingSteps, raceLapIndexBegin);
        Dynamics.HasCollision = _hasCollision;
        _transformSet.Alive?.Invoke();
    }

    /// <summary>Puts the car on the road again where it left it.</summary>
    public bool TryBackOnTrack(float initialLongitudinalVelocity) => Dynamics.TryBackOnTrack(initialLongitudinalVelocity);

    private void RaiseRespawn()
    {
        _respawn.Alive?.Invoke(Transform);
    }
}
