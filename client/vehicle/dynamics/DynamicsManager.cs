using System.Diagnostics.CodeAnalysis;

namespace Zorvik.Vehicle;

/// <summary>Knows every vehicle of the race, and the clock that they all follow.</summary>
public sealed partial class DynamicsManager : TrueSingleton<DynamicsManager>
{
    /// <summary>
    /// Guards who is registered and the opponents' data. Vehicles take it while they hold their own lock, never the other way round.
    /// </summary>
    private readonly Lock _locker = new();

    private readonly List<Dynamics> _dynamicsList = [];
    private readonly Dictionary<RigidBody, Dynamics> _dynamicsByRigidbody = new(ReferenceEqualityComparer.Instance);
    private bool _isCollisionBetweenVehiclesEnabled;

    /// <summary>All vehicles; once the race has begun, in the order of the grid.</summary>
    public List<Dynamics> DynamicsList => _dynamicsList;
    public Dynamics[] DynamicsArray => [.. _dynamicsList];
    public int DynamicsCount => _dynamicsList.Count;

    /// <summary>The vehicle that the player drives here.</summary>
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
            // From now on nobody looks for overlaps.
            if (value) return;
            foreach (Dynamics dynamics in _dynamicsList) dynamics.IsOverlappingOpponent = false;
        }
    }

    public bool StartContextOnlyOnHero => true;

    /// <summary>The kind of start by which the race judges a vehicle; none for races that just begin.</summary>
    public Type? StartContextType { get; set; }
    public bool HasStartContextType => StartContextType is not null;
    public bool BehaviourAnalyzerOnlyOnHero { get; set; } = true;
    public Type? BehaviourAnalyzerType { get; set; }
    public bool HasBehaviourAnalyzerType => BehaviourAnalyzerType is not null;

    public bool IsSimulationPauseDisabled { get; set; }
    public bool IsBackOnTrackDisabled { get; set; }
    public bool IsFakeSimulationDisabled { get; set; }
    public bool IsPartBreakingDisabled => false;

    /// <summary>Vehicles that the player doesn't drive may step on workers.</summary>
    public bool IsMultiThreaded { get; set; }

    /// <summary>Replays and rewinding may be recorded.</summary>
    public bool IsRewindModeEnabled { get; set; } = true;

    /// <summary>How long a ghost stays one at least, in seconds.</summary>
    public float DurationToReactivateGhostCollision { get; set; } = 1f;

    /// <summary>The surface under the front wheels stands for the whole car.</summary>
    public bool UseLegacyMaterialDetection => true;
    public int NumberOfWheelToBeOffRoad => 4;

    protected override void OnEnable() => StartClock();

    public bool TryAddDynamics(Dynamics dynamics)
    {
        lock (_locker)
        {
            if (_dynamicsList.Contains(dynamics)) return false;
            if (dynamics.Rigidbody is { } body && !_dynamicsByRigidbody.TryAdd(body, dynamics))
            {
                Logger.LogError(nameof(DynamicsManager), $"{dynamics.Name} has the body of another vehicle");
                return false;
            }
            _dynamicsList.Add(dynamics);
            _isRaceInitialized = false;
        }
        dynamics.EventHandler += HandleDynamicsEvent;
        if (IsUsingLoopsManager) dynamics.UseUpdateCallbacks = false;
        return true;
    }

    /// <summary>Takes a vehicle out: the others forget it, and race on. False when it wasn't registered.</summary>
    public bool TryRemoveDynamics(Dynamics dynamics)
    {
        lock (_locker)
        {
            if (!_dynamicsList.Remove(dynamics)) return false;
            RemoveBodyOf(dynamics);
            foreach (Dynamics other in _dynamicsList) other.Collider.RemoveDynamics(dynamics);
            if (_isRaceInitialized) UpdateOpponents();
            // The others may have waited for this one alone.
            else if (!TryInitializeRace()) RemoveOpponent(dynamics);
        }
        dynamics.EventHandler -= HandleDynamicsEvent;
        return true;
    }

    public bool TryGetDynamics(RigidBody? rigidbody, [NotNullWhen(true)] out Dynamics? dynamics)
    {
        dynamics = null;
        if (rigidbody is null) return false;
        lock (_locker) return _dynamicsByRigidbody.TryGetValue(rigidbody, out dynamics);
    }

    /// <summary>Lets a vehicle pass through all others, or takes that wish back. They stay ghosts while another one wants it.</summary>
    public void IgnoreOpponentCollision(Dynamics dynamics, bool isOpponentCollisionIgnored)
    {
        dynamics.IsOpponentCollisionIgnored = isOpponentCollisionIgnored;
        foreach (Dynamics other in _dynamicsList)
        {
            if (ReferenceEquals(other, dynamics)) continue;
            if (isOpponentCollisionIgnored) dynamics.DisableCollisionWith(other, this);
            else dynamics.EnableCollisionWith(other, this);
        }
    }

    /// <summary>Removes the body of a vehicle. It may be gone by now, so the vehicle itself is looked for.</summary>
    private void RemoveBodyOf(Dynamics dynamics)
    {
        foreach ((RigidBody body, Dynamics owner) in _dynamicsByRigidbody)
        {
            if (!ReferenceEquals(owner, dynamics)) continue;
            _dynamicsByRigidbody.Remove(body);
            return;
        }
    }
}
