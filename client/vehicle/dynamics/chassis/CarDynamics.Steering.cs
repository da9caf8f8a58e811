namespace Zorvik.Vehicle;

/// <summary>How a car steers towards something, and how fast it may take a curve.</summary>
public partial class CarDynamics
{
    /// <summary>Curves wider than this, in metres, are as good as straight.</summary>
    private const float MaxCurvatureRadius = 100000f;

    /// <summary>The speed in m/s at which the tyres' grip is used up.</summary>
    /// <param name="curveRight">Level for a flat road; on a banked one it points up or down.</param>
    /// <param name="useSteeringControlAngle">Counts only what of the front wheels' grip points into the curve.</param>
    public override float GetCurveMaxVelocity(float absCurvatureRadius, Vector3 curveRight, bool useSteeringControlAngle)
    {
        (float front, float rear) = GetMaxLateralFrictionImpulses();
        if (useSteeringControlAngle) front *= MathF.Cos(MathF.Atan2(absCurvatureRadius, FourWheelElement.WheelBase));
        float banking = Vector3.Dot(curveRight, Vector3.Up);
        float impulse = (rear + front) * (1f + banking) + MathF.Abs(banking) * WeightImpulse.Length;
        if (impulse == 0f && IsOnGround) return MaxVelocity;
        return MathF.Min(MaxVelocity, MathF.Sqrt(impulse * InvMass / TimeStep * MathF.Min(MaxCurvatureRadius, absCurvatureRadius)));
    }

    /// <summary>The most that each axle's tyres hold. While the car only slides along its line no wheel knows its load, so each axle gets half.</summary>
    private (float Front, float Rear) GetMaxLateralFrictionImpulses()
    {
        Axle front = FourWheelElement.FrontAxle, rear = FourWheelElement.RearAxle;
        if (!FakeSimulationContext.IsActivated) return (front.MaxLateralFrictionImpulse, rear.MaxLateralFrictionImpulse);
        float load = WeightImpulse.Length * (1f + ComputeAeroLoadInKg(LongitudinalVelocity * Constants.MpsToKmph) * InvMass) / 2f;
        return (front.GetMaxLateralFrictionImpulse(load), rear.GetMaxLateralFrictionImpulse(load));
    }

    /// <summary>The rear axle follows the curve that the car is steered into.</summary>
    public override Vector3 GetSteeringControlOrigin() => FourWheelElement.RearAxle.Position;

    // Radii in metres and angles in radians, both positive to the right.

    public override float GetCurvatureRadiusFromSteeringAngle(float steeringAngle) =>
        MathF.Abs(steeringAngle) > Constants.Epsilon ? FourWheelElement.WheelBase / MathF.Tan(steeringAngle) : float.MaxValue;

    public override float GetSteeringAngleFromCurvatureRadius(float curvatureRadius) =>
        Maths.Sign(curvatureRadius) * MathF.Atan2(FourWheelElement.WheelBase, MathF.Abs(curvatureRadius));

    public float GetSteeringAngleFromDirection(Vector3 directionCommand)
    {
        Vector3 turn = Vector3.Cross(ForwardVector, directionCommand.Normalized);
        return MathF.Asin(Maths.Clamp(Vector3.Dot(turn, FourWheelElement.RearAxle.Normal), -1f, 1f));
    }

    public override float GetSteeringControlPositionFromDirection(Vector3 directionCommand)
    {
        float position = SteeringControl.GetPositionFromAngle(GetSteeringAngleFromDirection(directionCommand));
        return LongitudinalVelocity < 0f ? -position : position;
    }

    public override float GetSteeringControlPositionFromTarget(Vector3 positionCommand) =>
        GetSteeringControlPositionFromDirection(positionCommand - FourWheelElement.RearAxle.Position);

    /// <summary>Turns the wheels as the racing line bends, or part of the way there. False without a line.</summary>
    public bool TryUpdateSteeringAnglesFromRacingLine(float steeringAngleScale, float steeringAngleLerpCoefficient)
    {
        if (RacingLineAnalyzer is not { } analyzer) return false;
        float angle = GetSteeringAngleFromCurvatureRadius(analyzer.CurvatureRadius) * steeringAngleScale;
        SteeringControl.Angle = Utils.Lerp(SteeringControl.Angle, angle, steeringAngleLerpCoefficient);
        FourWheelElement.UpdateSteeringAngles();
        return true;
    }
}
