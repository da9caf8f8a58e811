namespace Zorvik.Ai;

/// <summary>The circle on which a driver wants to steer. Only with <see cref="IAiManager.DebugAI"/>.</summary>
public sealed class AiDebugSteeringData
{
    /// <summary>The radius that the driver steers, in metres, above 0 to the right.</summary>
    public float SteeringCurvatureRadius { get; set; } = RacePathfinderHelper.StraightRadius;

    public void Reset() => SteeringCurvatureRadius = RacePathfinderHelper.StraightRadius;
}
