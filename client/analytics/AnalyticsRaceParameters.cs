/// <summary>What statistics learn of a race.</summary>
public sealed class AnalyticsRaceParameters
{
    public int VehicleUniqueID { get; set; }
    public int BrakeCount { get; set; }
    public int CollisionCount { get; set; }

    /// <summary>The car's performance index.</summary>
    public int VehiclePI { get; set; }
}
