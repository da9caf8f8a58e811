using Zorvik.Vehicle;

namespace Zorvik.Kivo.Race;

/// <summary>Detects a car that keeps rubbing against the side of another one.</summary>
public sealed class ContinuousCollisionDetection : IDisposable
{
    /// <summary>The maximum number of opponents whose contacts are checked at the same time.</summary>
    public const int NB_MAX_COLLISION_TO_CHECK = 5;

    private sealed class CollisionFrequency
    {
        public float DurationSinceLastContact;
        public float DurationValid;
        public int ContactCount;

        public void Clear()
        {
            DurationSinceLastContact = 0f;
            DurationValid = 0f;
            ContactCount = 0;
        }
    }

    private readonly Dynamics _dynamics;
    private readonly float _durationMinAtGoodContactsFrequency;
    private readonly float _durationMaxBetweenContacts;
    private readonly int _nbContactsMinimum;
    private readonly Dictionary<Dynamics, CollisionFrequency> _dynamicsCollision = new(
        NB_MAX_COLLISION_TO_CHECK,
        ReferenceEqualityComparer.Instance
    );
    private readonly Stack<CollisionFrequency> _free = new(NB_MAX_COLLISION_TO_CHECK);
    private readonly List<Dynamics> _ended = new(NB_MAX_COLLISION_TO_CHECK);

    /// <param name="durationMinAtGoodContactsFrequency">Seconds after which a series of contacts counts as continuous.</param>
    /// <param name="contactMaxFrequency">Contacts per second. A series of contacts ends when they become rarer than this.</param>
    public ContinuousCollisionDetection(
        Dynamics dynamics,
        float durationMinAtGoodContactsFrequency,
        float contactMaxFrequency,
        int nbContactMinimum
    )
    {
        _dynamics = dynamics;
        _durationMinAtGoodContactsFrequency = durationMinAtGoodContactsFrequency;
        _nbContactsMinimum = nbContactMinimum;
        _durationMaxBetweenContacts = 1f / contactMaxFrequency;
        dynamics.FxEventHandler += OnFx;
        for (int i = 0; i < NB_MAX_COLLISION_TO_CHECK; i++)
            _free.Push(new CollisionFrequency());
    }

    public bool HasContinuousCollisionWith(Dynamics other) =>
        _dynamicsCollision.TryGetValue(other, out CollisionFrequency? series)
        && series.DurationValid >= _durationMinAtGoodContactsFrequency;

    public void Update(float deltaTime)
    {
        foreach ((Dynamics opponent, CollisionFrequency series) in _dynamicsCollision)
        {
            if (series.ContactCount < _nbContactsMinimum)
                continue;
            series.DurationSinceLastContact += deltaTime;
            if (series.DurationSinceLastContact >= _durationMaxBetweenContacts)
                _ended.Add(opponent);
            else
                series.DurationValid += deltaTime;
        }
        foreach (Dynamics opponent in _ended)
        {
            _dynamicsCollision.Remove(opponent, out CollisionFrequency? series);
            series!.Clear();
            _free.Push(series);
        }
        _ended.Clear();
    }

    public void Dispose()
    {
        if (_dynamics != null)
            _dynamics.FxEventHandler -= OnFx;
        _dynamicsCollision.Clear();
        _free.Clear();
    }

    private void OnFx(object? sender, BaseEventArgs eventArgs)
    {
        if (
            eventArgs
            is not CollisionEventArgs { OpponentDynamics: { } opponent, IsLateralCollision: true, CollisionType: not CollisionType.Exit }
        )
            return;
        if (!_dynamicsCollision.TryGetValue(opponent, out CollisionFrequency? series))
        {
            if (!_free.TryPop(out series))
                return;
            _dynamicsCollision.Add(opponent, series);
        }
        series.ContactCount++;
        series.DurationSinceLastContact = 0f;
    }
}
