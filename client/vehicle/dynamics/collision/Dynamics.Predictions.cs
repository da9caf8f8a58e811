namespace Zorvik.Vehicle;

/// <summary>What a vehicle could do: how fast it may take a curve, how soon it stops.</summary>
public abstract partial class Dynamics
{
    public LinearMotionData[]? StartStraightLineMotionDataArray { get; set; }
    public LinearMotionData[]? EndStraightLineMotionDataArray { get; set; }

    public virtual float GetCurveMaxVelocity(float absCurvatureRadius, bool curveRight, bool useSteeringControlAngle) => 0f;
    public bool TryComputeRelativeRaceData(OpponentRaceData opponentRaceData) => false;
}
