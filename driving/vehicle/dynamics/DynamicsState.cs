namespace Zorvik.Vehicle;

/// <summary>Whether a vehicle is active.</summary>
public enum DynamicsState
{
    /// <summary>Becoming active.</summary>
    Activation = 0,
    Activated = 1,

    /// <summary>Becoming inactive.</summary>
    Deactivation = 2,

    /// <summary>Inactive: the vehicle is held at rest.</summary>
    Deactivated = 3,

    /// <summary>The vehicle was never started.</summary>
    Count = 4,
}

public enum DynamicsSimulationMode
{
    Normal = 0,

    /// <summary>Tables replace the simulation of engine and tyres, for example for AI rivals and remote players.</summary>
    Simplified = 1,
    Count = 2,
}
