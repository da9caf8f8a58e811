using Vehicle;

/// <summary>A car together with a recording of its race, which can go back in time.</summary>
public abstract class GhostCar
{
    private Actor? _vehicleActor;

    /// <summary>None when the car has left the race.</summary>
    public Actor? VehicleActor { get => _vehicleActor != null ? _vehicleActor : null; set => _vehicleActor = value; }

    public bool IsRewinding
    {
        get => VehicleActor is { IsRewinding: true };
        set
        {
            if (VehicleActor is { } actor) actor.IsRewinding = value;
        }
    }

    /// <summary>From 0, the oldest moment that is kept, to 1; -1 while nothing rewinds.</summary>
    public float RewindCoefficient
    {
        get => VehicleActor?.RewindCoefficient ?? -1f;
        set
        {
            if (VehicleActor is { } actor) actor.RewindCoefficient = value;
        }
    }

    /// <param name="timeShift">In seconds.</param>
    public bool TryRewind(float timeShift, bool updateGround) => VehicleActor?.TryRewind(timeShift, updateGround) ?? false;
}
