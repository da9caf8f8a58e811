using Zorvik.Vehicle;

namespace Vehicle;

/// <summary>Access to the car's simulation. Most members throw an exception if the car has no simulation.</summary>
public sealed partial class Actor
{
    /// <summary>Simulation steps in which a car settles on its springs after it was placed.</summary>
    private const int SettlingSteps = 50;

    private bool _isMotionLocked = true;
    private Listeners<Action<Transform>> _respawn;
    private Listeners<Action> _transformSet;

    /// <summary>Raised when a restart has returned the car to its start position.</summary>
    public event Action<Transform> RespawnEventHandler
    {
        add => _respawn.Add(value);
        remove => _respawn.Remove(value);
    }

    public event Action TransformSetEventHandler
    {
        add => _transformSet.Add(value);
        remove => _transformSet.Remove(value);
    }

    public bool HasDynamics => _dynamics is not null;

    /// <summary>The car's simulation. Null for a car that only stands in a menu.</summary>
    public Dynamics Dynamics => _dynamics!;

    /// <summary>Whether the car drives by itself. Its parts don't break then.</summary>
    public bool IsAutomatic
    {
        get => _isAutomatic;
        set
        {
            _isAutomatic = value;
            if (_dynamics is not null)
            {
                _dynamics.IsPartBreakingDisabled = value;
                _dynamics.IsAutomatic = value;
            }
        }
    }

    public bool HasCollision
    {
        get => _hasCollision;
        set
        {
            _hasCollision = value;
            if (_dynamics is not null)
                _dynamics.HasCollision = value;
        }
    }

    /// <summary>Whether the car's motion is locked. A change takes effect in the next step.</summary>
    public bool IsMotionLocked
    {
        get => _isMotionLocked;
        set
        {
            _isMotionLocked = value;
            if (_dynamics is not null)
                _dynamics.IsMotionLockedNextUpdate = value;
        }
    }

    public bool IsVisible => Dynamics.IsVisible;
    public bool IsHero => Dynamics.IsHero;
    public DynamicsSimulationMode SimulationMode
    {
        get => Dynamics.SimulationMode;
        set => Dynamics.SimulationMode = value;
    }

    public float StabilityAssistanceCoefficient
    {
        get => Dynamics.StabilityAssistanceCoefficient;
        set => Dynamics.StabilityAssistanceCoefficient = value;
    }

    /// <summary>Distance that the car has driven, in metres.</summary>
    public float Distance => Dynamics.Distance;
    public int OpponentCount => Dynamics.OpponentCount;

    /// <summary>Sets the controls that drive the car.</summary>
    public void SetGameController(IInputs? gameController) => Dynamics.Inputs = gameController;

    /// <summary>Places the car.</summary>
    /// <param name="initializeTransform">Whether the car settles on its springs at the new position.</param>
    /// <param name="isRestartTransform">
    /// Whether restarts return the car to this position. If the car also settles, its front is placed there instead of its centre.
    /// </param>
    /// <param name="offset">Offset from the transform's position, along the transform's axes.</param>
    /// <param name="initialLongitudinalVelocity">In m/s, applied when the car may start to move.</param>
    public void SetMotion(
        Transform transform,
        bool initializeTransform,
        bool isRestartTransform,
        bool forcePhysXTransform,
        Vector3 offset,
        float initialLongitudinalVelocity,
        int raceLapIndexBegin
    )
    {
        Dynamics.SetMotion(
            transform,
            initializeTransform,
            isRestartTransform,
            offset,
            forcePhysXTransform,
            initialLongitudinalVelocity,
            SettlingSteps,
            raceLapIndexBegin
        );
        Dynamics.HasCollision = _hasCollision;
        _transformSet.Alive?.Invoke();
    }

    /// <summary>Returns the car to the nearest position on the racing line. Returns false if there is none.</summary>
    public bool TryBackOnTrack(float initialLongitudinalVelocity) => Dynamics.TryBackOnTrack(initialLongitudinalVelocity);

    private void RaiseRespawn()
    {
        _respawn.Alive?.Invoke(Transform);
    }
}
