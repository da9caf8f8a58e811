namespace Zorvik.Vehicle;

/// <summary>How awake a vehicle is.</summary>
public enum DynamicsState
{
    /// <summary>Waking up.</summary>
    Activation = 0,
    Activated = 1,

    /// <summary>Going to sleep.</summary>
    Deactivation = 2,

    /// <summary>Asleep: held at rest.</summary>
    Deactivated = 3,

    /// <summary>The vehicle was never started.</summary>
    Count = 4,
}

public enum DynamicsSimulationMode
{
    Normal = 0,

    /// <summary>The simulation of vehicles that no longer race.</summary>
    Simplified = 1,
    Count = 2,
}
