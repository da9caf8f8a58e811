namespace Zorvik.Vehicle;

/// <summary>The type of track for which a vehicle is set up. A vehicle can have different physics settings for each type.</summary>
public enum DynamicsMode
{
    Normal = 0,
    OffRoad = 1,
    Count = 2,
}
