namespace Zorvik.Ai;

/// <summary>The circle on which a driver steers. Only recorded with <see cref="IAiManager.DebugAI"/>.</summary>
public sealed class AiDebugSteeringData
{
    /// <summary>The radius of the circle, in metres, positive to the right.</summary>
    public float SteeringCurvatureRadius { get; set; } = RacePathfinderHelper.StraightRadius;

    public void Reset() => SteeringCurvatureRadius = RacePathfinderHelper.StraightRadius;
}
