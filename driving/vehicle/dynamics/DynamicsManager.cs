using System.Diagnostics.CodeAnalysis;

namespace Zorvik.Vehicle;

/// <summary>Manages all vehicles of a race and their common clock.</summary>
public sealed partial class DynamicsManager : TrueSingleton<DynamicsManager>
{
    /// <summary>
    /// Protects the list of vehicles and the opponents' data. A thread that needs this lock and a vehicle's lock must take the vehicle's lock first.
    /// </summary>
    private readonly Lock _locker = new();

    private readonly List<Dynamics> _dynamicsList = [];
    private readonly Dictionary<RigidBody, Dynamics> _dynamicsByRigidbody = new(ReferenceEqualityComparer.Instance);
    private bool _isCollisionBetweenVehiclesEnabled;

    /// <summary>All vehicles. After the start of the race, in the order of the grid.</summary>
    public List<Dynamics> DynamicsList => _dynamicsList;
    public Dynamics[] DynamicsArray => [.. _dynamicsList];
    public int DynamicsCount => _dynamicsList.Count;

    /// <summary>The local player's vehicle.</summary>
    public Dynamics? HeroDynamics { get; set; }

    public Type ColliderType { get; } = typeof(CarCollider);
    public int DynamicsCollisionLayer => Layers.IgnoreRays;

    public bool IsCollisionBetweenVehiclesEnabled
    {
        get => _isCollisionBetweenVehiclesEnabled;
        set
        {
            Physics.IgnoreLayers(DynamicsCollisionLayer, DynamicsCollisionLayer, !value);
            _isCollisionBetweenVehiclesEnabled = value;
            // Without collisions, overlaps are no longer detected, so clear the last result.
            if (value)
                return;
            foreach (Dynamics dynamics in _dynamicsList)
                dynamics.IsOverlappingOpponent = false;
        }
    }

    public bool StartContextOnlyOnHero => true;

    /// <summary>Type of the context that rates the start of a vehicle. Null for races that don't rate the start.</summary>
    public Type? StartContextType { get; set; }
    public bool HasStartContextType => StartContextType is not null;
    public bool BehaviourAnalyzerOnlyOnHero { get; set; } = true;
    public Type? BehaviourAnalyzerType { get; set; }
    public bool HasBehaviourAnalyzerType => BehaviourAnalyzerType is not null;

    public bool IsSimulationPauseDisabled { get; set; }
    public bool IsBackOnTrackDisabled { get; set; }
    public bool IsFakeSimulationDisabled { get; set; }
    public bool IsPartBreakingDisabled => false;

    /// <summary>Whether vehicles other than the player's may be simulated on worker threads.</summary>
    public bool IsMultiThreaded { get; set; }

    /// <summary>Whether rewinding is available in races and replays.</summary>
    public bool IsRewindModeEnabled { get; set; } = true;

    /// <summary>
    /// Seconds until two vehicles can collide again after the last reason to disable their collisions has ended. Longer if the vehicles still
    /// overlap.
    /// </summary>
    public float DurationToReactivateGhostCollision { get; set; } = 1f;

    /// <summary>Whether the surface under the front wheels also determines the grip of the rear wheels.</summary>
    public bool UseLegacyMaterialDetection => true;
    public int NumberOfWheelToBeOffRoad => 4;

    protected override void OnEnable() => StartClock();

    public bool TryAddDynamics(Dynamics dynamics)
    {
        lock (_locker)
        {
            if (_dynamicsList.Contains(dynamics))
                return false;
            if (dynamics.Rigidbody is { } body && !_dynamicsByRigidbody.TryAdd(body, dynamics))
            {
                Logger.LogError(nameof(DynamicsManager), $"{dynamics.Name} has the body of another vehicle");
                return false;
            }
            _dynamicsList.Add(dynamics);
            _isRaceInitialized = false;
        }
        dynamics.EventHandler += HandleDynamicsEvent;
        if (IsUsingLoopsManager)
            dynamics.UseUpdateCallbacks = false;
        return true;
    }

    /// <summary>Removes a vehicle. The others continue without it. Returns false if it wasn't registered.</summary>
    public bool TryRemoveDynamics(Dynamics dynamics)
    {
        lock (_locker)
        {
            if (!_dynamicsList.Remove(dynamics))
                return false;
            RemoveBodyOf(dynamics);
            foreach (Dynamics other in _dynamicsList)
                other.Collider.RemoveDynamics(dynamics);
            if (_isRaceInitialized)
            {
                UpdateOpponents();
            }
            else
            {
                // The race may have been waiting only for this vehicle.
                if (!TryInitializeRace())
                    RemoveOpponent(dynamics);
            }
        }
        dynamics.EventHandler -= HandleDynamicsEvent;
        return true;
    }

    public bool TryGetDynamics(RigidBody? rigidbody, [NotNullWhen(true)] out Dynamics? dynamics)
    {
        dynamics = null;
        if (rigidbody is null)
            return false;
        lock (_locker)
            return _dynamicsByRigidbody.TryGetValue(rigidbody, out dynamics);
    }

    /// <summary>
    /// Disables or enables a vehicle's collisions with all others. Collisions stay disabled as long as anything else prevents them.
    /// </summary>
    public void IgnoreOpponentCollision(Dynamics dynamics, bool isOpponentCollisionIgnored)
    {
        dynamics.IsOpponentCollisionIgnored = isOpponentCollisionIgnored;
        foreach (Dynamics other in _dynamicsList)
        {
            if (ReferenceEquals(other, dynamics))
                continue;
            if (isOpponentCollisionIgnored)
                dynamics.DisableCollisionWith(other, this);
            else
                dynamics.EnableCollisionWith(other, this);
        }
    }

    /// <summary>Removes the rigid body of a vehicle. Searches by vehicle, because the body may be destroyed already.</summary>
    private void RemoveBodyOf(Dynamics dynamics)
    {
        foreach ((RigidBody body, Dynamics owner) in _dynamicsByRigidbody)
        {
            if (!ReferenceEquals(owner, dynamics))
                continue;
            _dynamicsByRigidbody.Remove(body);
            return;
        }
    }
}
