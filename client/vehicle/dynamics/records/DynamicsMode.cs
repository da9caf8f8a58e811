namespace Zorvik.Vehicle;

/// <summary>The kind of track that a vehicle is set up for; each has a description of its own.</summary>
public enum DynamicsMode
{
    Normal = 0,
    OffRoad = 1,
    Count = 2,
}
