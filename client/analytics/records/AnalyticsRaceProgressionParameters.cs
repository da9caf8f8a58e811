namespace Analytics;

/// <summary>The expected and the actual times of a race, and the player's car. Times are in seconds, driving aids from 0 to 1.</summary>
public sealed class AnalyticsRaceProgressionParameters
{
    public string RaceName { get; set; } = "";
    public int RaceID { get; set; }
    public float ReferenceTime { get; set; }
    public float RequestedGhostMin { get; set; }
    public float RequestedGhostMax { get; set; }
    public float ActualGhostMin { get; set; }
    public float ActualGhostMax { get; set; }
    public float PredictedPlayerTime { get; set; }
    public float ActualPlayerTime { get; set; }
    public float UsedTimeRatio { get; set; }
    public float BrakingAssistance { get; set; }
    public float SteeringAssistance { get; set; }
    public float AntiSkidding { get; set; }
    public string Vehicle { get; set; } = "NoVehicle";

    /// <summary>The car's performance index.</summary>
    public int VehicleIP { get; set; }

    // Levels of the car's parts.
    public int Engine { get; set; }
    public int Tires { get; set; }
    public int Aerodynamics { get; set; }
    public int BodyWeight { get; set; }
    public int Gearbox { get; set; }
    public int Brakes { get; set; }
    public int Spoiler { get; set; }
    public int FrontBumper { get; set; }
    public int RearBumper { get; set; }
    public int SideSkirts { get; set; }
    public int ExhaustPipe { get; set; }
    public int Body { get; set; }
    public int Interior { get; set; }
    public int FrontHood { get; set; }
    public int RearHood { get; set; }
    public int Caliper { get; set; }
    public int Pilote { get; set; }
    public int Rims { get; set; }
}
