namespace Zorvik.Vehicle;

/// <summary>The type of track for which a vehicle is set up. Each has its own description.</summary>
public enum DynamicsMode
{
    Normal = 0,
    OffRoad = 1,
    Count = 2,
}
