using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>Puts stuck cars back on the road, because AI drivers don't reverse.</summary>
public abstract partial class IAiManager
{
    // Drivers are stuck if they stay below this speed (in m/s) for this time (in seconds).
    private const float StuckVelocity = 1f;
    private const float StuckTime = 5f;

    /// <summary>The <see cref="Clock.GameTime"/> at which each driver was last known not to be stuck.</summary>
    private readonly Dictionary<IStatesAiBehaviour, float> _lastDrivingTimes = [];

    /// <summary>Puts stuck cars back on the track. Waiting on the grid, in a pause or during a rewind doesn't count as being stuck.</summary>
    private void RescueStuckCars()
    {
        if (DynamicsManager.Instance.IsBackOnTrackDisabled)
            return;
        float now = Clock.GameTime;
        foreach (IStatesAiBehaviour behaviour in _aiBehaviours)
        {
            Dynamics car = behaviour.Dynamics;
            bool isStanding =
                behaviour.IsControlledByAi
                && !car.IsDestroyed
                && !car.IsTimeLocked
                && !car.HasBrokenPart
                && MathF.Abs(car.LongitudinalVelocity) < StuckVelocity;
            if (isStanding && _lastDrivingTimes.TryGetValue(behaviour, out float last))
            {
                if (now - last < StuckTime)
                    continue;
                car.BackOnTrackContext.TryActivateAtOnce();
            }
            _lastDrivingTimes[behaviour] = now;
        }
    }
}
