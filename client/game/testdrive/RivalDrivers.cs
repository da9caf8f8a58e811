/*
 * Holds the rivals still on the grid, lets them go when the race begins, and passes both moments
 * to their AI as events. OnPlaced comes first, and again after each restart; OnStarted follows
 * once the player drives off.
 */
using Zorvik.Ai;
using Zorvik.Kivo.Ai;
using Zorvik.Vehicle;

namespace Zorvik.Driving;

/// <summary>The drivers of all cars but the player's.</summary>
public sealed class RivalDrivers(IReadOnlyList<DrivenCar> rivals) : KivoAiManager
{
    /// <summary>Everyone is in his place, and waits.</summary>
    public void OnPlaced()
    {
        // An empty list means that the AI has yet to be set up; once there are behaviours, as
        // after a restart, only the new placing is announced.
        if (AiBehaviours.Count == 0) RaiseEvent((int)EventType.RaceInit, null);
        else RaiseEvent((int)EventType.VehiclesPlaced, null);
        foreach (DrivenCar car in rivals) car.Dynamics.TryLockMotion(true);
    }

    public void OnStarted()
    {
        // Unlocked before the event, so that the cars can already move when their drivers hear of
        // the start.
        foreach (DrivenCar car in rivals) car.Dynamics.TryLockMotion(false);
        RaiseEvent((int)EventType.RaceBegin, null);
    }

    protected override void FetchAiBehaviours(List<IStatesAiBehaviour> aiBehaviours) =>
        aiBehaviours.AddRange(rivals.Select(car => GetOrAddAiBehaviour(car.Dynamics)));
}
