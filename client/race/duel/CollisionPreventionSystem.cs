using Zorvik.Serialization;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.Race;

/// <summary>Disables collisions between duelling cars where contact would spoil the race, for example at very different speeds.</summary>
public sealed partial class CollisionPreventionSystem : IDisposable
{
    /// <summary>Factors for the allowed speed difference between two cars, in a curve with a certain radius.</summary>
    public record struct CurvatureRadiusScale
    {
        [DtdSerializeField]
        internal float _curvatureRadius;

        [DtdSerializeField]
        internal float _scaleToVelocityDiffLongitudinal;

        [DtdSerializeField]
        internal float _scaleToVelocityDiffLateral;

        public readonly float CurvatureRadius => _curvatureRadius;
        public readonly float ScaleToVelocityDiffLongitudinal => _scaleToVelocityDiffLongitudinal;
        public readonly float ScaleToVelocityDiffLateral => _scaleToVelocityDiffLateral;
        internal readonly bool IsSet => _curvatureRadius > 0f && _scaleToVelocityDiffLongitudinal > 0f && _scaleToVelocityDiffLateral > 0f;
    }

    // Cars rub against each other if they touch at least this many times per second, and at least this many times in all.
    private const float ContactFrequency = 3f;
    private const int MinContacts = 2;

    private readonly float _diffLongitudinalVelocityToRemoveCollisions;
    private readonly float _diffLateralVelocityToRemoveCollisions;
    private readonly float _durationToDetectContinuousContact;
    private readonly CurvatureRadiusScale _minCurvatureRadiusScale;
    private readonly CurvatureRadiusScale _maxCurvatureRadiusScale;
    private readonly float _oldDurationToReactivateGhostCollision;

    /// <summary>The racing cars, the player's first.</summary>
    private readonly List<Dynamics> _listDynamics = [];
    private readonly Dictionary<Dynamics, ContinuousCollisionDetection> _contacts = new(ReferenceEqualityComparer.Instance);

    private float _durationForceDeactivateCollision = -1f;
    private float _curTimeElapsedForceDeactivateCollision;
    private Listeners<Action<bool, BaseCollider, BaseCollider>> _onCollisionsStateChanged;

    /// <param name="diffLongitudinalVelocityToRemoveCollisions">In m/s, like the lateral limit. A negative value ignores this direction.</param>
    /// <param name="durationToDetectContinuousContact">
    /// Seconds of rubbing after which collisions are disabled. A negative value turns the detection off.
    /// </param>
    /// <param name="durationToReactivateCollision">Seconds until cars collide again when there is no danger any more.</param>
    public CollisionPreventionSystem(
        float diffLongitudinalVelocityToRemoveCollisions,
        float diffLateralVelocityToRemoveCollisions,
        float durationToDetectContinuousContact,
        CurvatureRadiusScale minCurvatureRadiusScale,
        CurvatureRadiusScale maxCurvatureRadiusScale,
        float durationToReactivateCollision
    )
    {
        _diffLongitudinalVelocityToRemoveCollisions = diffLongitudinalVelocityToRemoveCollisions;
        _diffLateralVelocityToRemoveCollisions = diffLateralVelocityToRemoveCollisions;
        _durationToDetectContinuousContact = durationToDetectContinuousContact;
        _minCurvatureRadiusScale = minCurvatureRadiusScale;
        _maxCurvatureRadiusScale = maxCurvatureRadiusScale;
        DynamicsManager manager = DynamicsManager.Instance;
        _oldDurationToReactivateGhostCollision = manager.DurationToReactivateGhostCollision;
        manager.DurationToReactivateGhostCollision = durationToReactivateCollision;
    }

    /// <summary>Raised when collisions between two cars are switched off (true) or on again (false).</summary>
    public event Action<bool, BaseCollider, BaseCollider> OnIgnoreCollisionsStateChangedHandler
    {
        add => _onCollisionsStateChanged.Add(value);
        remove => _onCollisionsStateChanged.Remove(value);
    }

    public void AddDynamics(Dynamics dynamics)
    {
        if (_listDynamics.Contains(dynamics))
            return;
        dynamics.Collider.CollisionIgnoreStateEventHandler += OnIgnoreStateChanged;
        if (_durationToDetectContinuousContact >= 0f)
        {
            _contacts[dynamics] = new ContinuousCollisionDetection(
                dynamics,
                _durationToDetectContinuousContact,
                ContactFrequency,
                MinContacts
            );
        }
        _listDynamics.Insert(dynamics.IsHero ? 0 : _listDynamics.Count, dynamics);
    }

    public void RemoveDynamics(Dynamics dynamics)
    {
        if (_listDynamics.Remove(dynamics))
            RemoveVehicle(dynamics);
    }

    /// <summary>Disables all collisions between the cars for this many seconds.</summary>
    public void SetForceDeactivateCollisionDuration(float duration)
    {
        _durationForceDeactivateCollision = duration;
        _curTimeElapsedForceDeactivateCollision = 0f;
    }

    public void UpdateForceDeactivateCollisionDuration(float deltaTime)
    {
        if (_durationForceDeactivateCollision <= 0f)
            return;
        _curTimeElapsedForceDeactivateCollision += deltaTime;
        if (_curTimeElapsedForceDeactivateCollision >= _durationForceDeactivateCollision)
            SetForceDeactivateCollisionDuration(0f);
    }

    /// <summary>Updates which cars collide with each other. Called once per frame.</summary>
    public void Update(float deltaTime)
    {
        UpdateForceDeactivateCollisionDuration(deltaTime);
        for (int i = 0; i < _listDynamics.Count; i++)
        {
            Dynamics first = _listDynamics[i];
            if (_contacts.TryGetValue(first, out ContinuousCollisionDetection? contacts))
                contacts.Update(deltaTime);
            for (int j = i + 1; j < _listDynamics.Count; j++)
                Apply(first, _listDynamics[j], HasToPrevent(first, _listDynamics[j], contacts));
        }
    }

    public void Dispose()
    {
        foreach (Dynamics dynamics in _listDynamics)
            RemoveVehicle(dynamics);
        _listDynamics.Clear();
        if (DynamicsManager.HasInstance)
            DynamicsManager.Instance.DurationToReactivateGhostCollision = _oldDurationToReactivateGhostCollision;
    }

    private void Apply(Dynamics first, Dynamics second, bool isPrevented)
    {
        (Dynamics receiver, Dynamics other) = second.IsHero ? (second, first) : (first, second);
        if (isPrevented)
            receiver.DisableCollisionWith(other, this);
        else
            receiver.EnableCollisionWith(other, this);
        // Makes the other player's game ignore the same collision.
        if (!receiver.IsHero || DynamicsManager.Instance.TryGetClientPlayer(receiver) is not { } player)
            return;
        if (!isPrevented)
            player.DynamicsIdIgnoreCollision = NetworkClientPlayer.NoPlayer;
        else if (DynamicsManager.Instance.TryGetClientPlayer(other) is { } opponent)
            player.DynamicsIdIgnoreCollision = (sbyte)opponent.Id;
    }

    /// <summary>Removes a car, which may already be destroyed.</summary>
    private void RemoveVehicle(Dynamics dynamics)
    {
        if (dynamics != null && dynamics.Collider is { } collider)
            collider.CollisionIgnoreStateEventHandler -= OnIgnoreStateChanged;
        if (_contacts.Remove(dynamics!, out ContinuousCollisionDetection? contacts))
            contacts.Dispose();
    }

    private void OnIgnoreStateChanged(bool isIgnored, BaseCollider own, BaseCollider opponent) =>
        _onCollisionsStateChanged.Alive?.Invoke(isIgnored, own, opponent);
}
