/*
 * Adds up the metres that the main racer's car drifts during a race that isn't local multiplayer.
 * The mission listens to the car's event from the start of the mode until the mission is finished,
 * the mode stops or the mission is deactivated.
 */
using Vehicle;

namespace Zorvik.Missions;

/// <summary>Requires drifting a number of metres.</summary>
public sealed class DriftMission : IGenericQuantityMission
{
    private Actor? _car;

    public float DistanceToDrift => _quantity;
    public float DriftedDistance
    {
        get => Acquired;
        set => Acquired = value;
    }

    public override void OnGameModeStarted(IGameMode gameMode)
    {
        // Drops the former car even if the new mode doesn't qualify.
        Follow(null);
        if (gameMode is IRaceMode { IsLocalMultiplayer: false, MainRacer.Actor: { } car } && !IsFinished())
            Follow(car);
    }

    public override void OnGameModeStopped(IGameMode gameMode) => Follow(null);

    public override void Deactivate()
    {
        Follow(null);
        base.Deactivate();
    }

    public override string GenerateMissionDetailsString() => $"Drift on {_quantity} meters";

    private void Follow(Actor? car)
    {
        // Unsubscribing before _car is replaced keeps at most one subscription; a second one would
        // count each drift twice.
        if (_car is { } former)
            former.StoppedDriftingEventHandler -= OnStoppedDrifting;
        _car = car;
        if (car is not null)
            car.StoppedDriftingEventHandler += OnStoppedDrifting;
    }

    private void OnStoppedDrifting(float distance)
    {
        // A drift that ends while rewinding adds nothing.
        if (VehicleManager.Instance.IsRewinding)
            return;
        DriftedDistance += distance;
        if (IsFinished())
            Follow(null);
    }
}
