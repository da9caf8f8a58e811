using Zorvik.Vehicle;

namespace Vehicle;

// Measures how far the player's car has drifted.
public sealed partial class Actor
{
    private const float DriftThreshold = 0.15f;

    private bool _isDrifting;
    private float _driftingDistanceBeforeStart;
    private Listeners<Action<float>> _stoppedDrifting;

    /// <summary>Raised when a drift has ended, with its length in metres.</summary>
    public event Action<float> StoppedDriftingEventHandler
    {
        add => _stoppedDrifting.Add(value);
        remove => _stoppedDrifting.Remove(value);
    }

    /// <summary>The distance that the car has drifted since the last restart, in metres.</summary>
    public float DriftingDistance => _driftingDistance;

    public bool IsDrifting
    {
        get => _isDrifting;
        set
        {
            if (_isDrifting == value)
                return;
            _isDrifting = value;
            if (value)
                _driftingDistanceBeforeStart = _driftingDistance;
            else
                _stoppedDrifting.Alive?.Invoke(_driftingDistance - _driftingDistanceBeforeStart);
        }
    }

    private void UpdateDrift()
    {
        if (_isDrifting && _dynamics is { IsRewinding: false } car)
            _driftingDistance += MathF.Max(car.LongitudinalVelocity, 0f) * Clock.FrameTime;
    }
}
