using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>Cars don't drive back. Who stands with his nose against something has to be put back onto the road.</summary>
public abstract partial class IAiManager
{
    /// <summary>A driver who is slower than so many m/s for so many seconds is stuck.</summary>
    private const float StuckVelocity = 1f, StuckTime = 5f;

    /// <summary>When each driver was last seen on his way, by the engine's clock.</summary>
    private readonly Dictionary<IStatesAiBehaviour, float> _lastDrivingTimes = [];

    /// <summary>Nobody is late while his time stands: on the grid, in a pause, or while the race is taken back.</summary>
    private void RescueStuckCars()
    {
        if (DynamicsManager.Instance.IsBackOnTrackDisabled) return;
        float now = Clock.GameTime;
        foreach (IStatesAiBehaviour behaviour in _aiBehaviours)
        {
            Dynamics car = behaviour.Dynamics;
            bool isStanding = behaviour.IsControlledByAi && !car.IsDestroyed && !car.IsTimeLocked && !car.HasBrokenPart
                && MathF.Abs(car.LongitudinalVelocity) < StuckVelocity;
            if (isStanding && _lastDrivingTimes.TryGetValue(behaviour, out float last))
            {
                if (now - last < StuckTime) continue;
                car.BackOnTrackContext.TryActivateAtOnce();
            }
            _lastDrivingTimes[behaviour] = now;
        }
    }
}
