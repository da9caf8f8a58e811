using Zorvik.Serialization;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.Race;

/// <summary>
/// Lets duelling cars pass through each other before one can spoil the other's race: when they would meet at very different speeds, and when
/// they rub along each other for long.
/// </summary>
public sealed partial class CollisionPreventionSystem : IDisposable
{
    /// <summary>How the limits change with the radius of the curve.</summary>
    public record struct CurvatureRadiusScale
    {
        [DtdSerializeField] internal float _curvatureRadius;
        [DtdSerializeField] internal float _scaleToVelocityDiffLongitudinal;
        [DtdSerializeField] internal float _scaleToVelocityDiffLateral;

        public readonly float CurvatureRadius => _curvatureRadius;
        public readonly float ScaleToVelocityDiffLongitudinal => _scaleToVelocityDiffLongitudinal;
        public readonly float ScaleToVelocityDiffLateral => _scaleToVelocityDiffLateral;
        internal readonly bool IsSet => _curvatureRadius > 0f && _scaleToVelocityDiffLongitudinal > 0f && _scaleToVelocityDiffLateral > 0f;
    }

    // Contacts a second, and how many make it a series.
    private const float ContactFrequency = 3f;
    private const int LeastContacts = 2;

    private readonly float _diffLongitudinalVelocityToRemoveCollisions, _diffLateralVelocityToRemoveCollisions, _durationToDetectContinuousContact;
    private readonly CurvatureRadiusScale _minCurvatureRadiusScale, _maxCurvatureRadiusScale;
    private readonly float _oldDurationToReactivateGhostCollision;

    /// <summary>The cars that race, the player's first.</summary>
    private readonly List<Dynamics> _listDynamics = [];
    private readonly Dictionary<Dynamics, ContinuousCollisionDetection> _contacts = new(ReferenceEqualityComparer.Instance);

    private float _durationForceDeactivateCollision = -1f, _curTimeElapsedForceDeactivateCollision;
    private Listeners<Action<bool, BaseCollider, BaseCollider>> _onCollisionsStateChanged;

    /// <param name="diffLongitudinalVelocityToRemoveCollisions">In m/s, as the lateral one; below 0 the direction doesn't count.</param>
    /// <param name="durationToDetectContinuousContact">Seconds of rubbing; below 0 nobody looks for it.</param>
    /// <param name="durationToReactivateCollision">Seconds until cars that are no danger any more are solid again.</param>
    public CollisionPreventionSystem(float diffLongitudinalVelocityToRemoveCollisions, float diffLateralVelocityToRemoveCollisions,
        float durationToDetectContinuousContact, CurvatureRadiusScale minCurvatureRadiusScale, CurvatureRadiusScale maxCurvatureRadiusScale,
        float durationToReactivateCollision)
    {
        _diffLongitudinalVelocityToRemoveCollisions = diffLongitudinalVelocityToRemoveCollisions;
        _diffLateralVelocityToRemoveCollisions = diffLateralVelocityToRemoveCollisions;
        _durationToDetectContinuousContact = durationToDetectContinuousContact;
        (_minCurvatureRadiusScale, _maxCurvatureRadiusScale) = (minCurvatureRadiusScale, maxCurvatureRadiusScale);
        DynamicsManager manager = DynamicsManager.Instance;
        _oldDurationToReactivateGhostCollision = manager.DurationToReactivateGhostCollision;
        manager.DurationToReactivateGhostCollision = durationToReactivateCollision;
    }

    /// <summary>Two cars begin to pass through each other, or with false no longer do.</summary>
    public event Action<bool, BaseCollider, BaseCollider> OnIgnoreCollisionsStateChangedHandler
    {
        add => _onCollisionsStateChanged.Add(value);
        remove => _onCollisionsStateChanged.Remove(value);
    }

    public void AddDynamics(Dynamics dynamics)
    {
        if (_listDynamics.Contains(dynamics)) return;
        dynamics.Collider.CollisionIgnoreStateEventHandler += OnIgnoreStateChanged;
        if (_durationToDetectContinuousContact >= 0f)
            _contacts[dynamics] = new ContinuousCollisionDetection(dynamics, _durationToDetectContinuousContact, ContactFrequency, LeastContacts);
        _listDynamics.Insert(dynamics.IsHero ? 0 : _listDynamics.Count, dynamics);
    }

    public void RemoveDynamics(Dynamics dynamics)
    {
        if (_listDynamics.Remove(dynamics)) Forget(dynamics);
    }

    /// <summary>For so many seconds all cars pass through each other.</summary>
    public void SetForceDeactivateCollisionDuration(float duration) =>
        (_durationForceDeactivateCollision, _curTimeElapsedForceDeactivateCollision) = (duration, 0f);

    public void UpdateForceDeactivateCollisionDuration(float deltaTime)
    {
        if (_durationForceDeactivateCollision <= 0f) return;
        _curTimeElapsedForceDeactivateCollision += deltaTime;
        if (_curTimeElapsedForceDeactivateCollision >= _durationForceDeactivateCollision) SetForceDeactivateCollisionDuration(0f);
    }

    /// <summary>Decides once a frame which cars may touch each other.</summary>
    public void Update(float deltaTime)
    {
        UpdateForceDeactivateCollisionDuration(deltaTime);
        for (int i = 0; i < _listDynamics.Count; i++)
        {
            Dynamics first = _listDynamics[i];
            if (_contacts.TryGetValue(first, out ContinuousCollisionDetection? contacts)) contacts.Update(deltaTime);
            for (int j = i + 1; j < _listDynamics.Count; j++) Apply(first, _listDynamics[j], HasToPrevent(first, _listDynamics[j], contacts));
        }
    }

    public void Dispose()
    {
        foreach (Dynamics dynamics in _listDynamics) Forget(dynamics);
        _listDynamics.Clear();
        if (DynamicsManager.HasInstance) DynamicsManager.Instance.DurationToReactivateGhostCollision = _oldDurationToReactivateGhostCollision;
    }

    private void Apply(Dynamics first, Dynamics second, bool isPrevented)
    {
        (Dynamics receiver, Dynamics other) = second.IsHero ? (second, first) : (first, second);
        if (isPrevented) receiver.DisableCollisionWith(other, this);
        else receiver.EnableCollisionWith(other, this);
        // The other player's game does the same with his car.
        if (!receiver.IsHero || DynamicsManager.Instance.TryGetClientPlayer(receiver) is not { } player) return;
        if (!isPrevented) player.DynamicsIdIgnoreCollision = NetworkClientPlayer.Nobody;
        else if (DynamicsManager.Instance.TryGetClientPlayer(other) is { } opponent) player.DynamicsIdIgnoreCollision = (sbyte)opponent.Id;
    }

    /// <summary>The car may be gone by now.</summary>
    private void Forget(Dynamics dynamics)
    {
        if (dynamics != null && dynamics.Collider is { } collider) collider.CollisionIgnoreStateEventHandler -= OnIgnoreStateChanged;
        if (_contacts.Remove(dynamics!, out ContinuousCollisionDetection? contacts)) contacts.Dispose();
    }

    private void OnIgnoreStateChanged(bool isIgnored, BaseCollider own, BaseCollider opponent) =>
        _onCollisionsStateChanged.Alive?.Invoke(isIgnored, own, opponent);
}
