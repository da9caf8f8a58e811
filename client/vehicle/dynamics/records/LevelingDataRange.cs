namespace Zorvik.Vehicle;

/// <summary>What a vehicle's tunable values are at the lowest and at the highest level.</summary>
public sealed class LevelingDataRange
{
    public float StartMass { get; set; }
    public float EndMass { get; set; }
}
