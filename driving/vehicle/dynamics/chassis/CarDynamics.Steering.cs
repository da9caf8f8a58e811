namespace Zorvik.Vehicle;

/// <summary>Steers a car towards a target, and limits its speed in curves.</summary>
public partial class CarDynamics
{
    /// <summary>Curves with a larger radius count as straight. In metres.</summary>
    private const float MaxCurvatureRadius = 100000f;

    /// <summary>Returns the maximum speed in a curve in m/s. At a higher speed, the tyres lose their grip.</summary>
    /// <param name="curveRight">Direction to the right across the road. Points up or down on a banked road.</param>
    /// <param name="useSteeringControlAngle">
    /// Whether to count only a part of the front axle's grip. The wider the curve, the smaller this part.
    /// </param>
    public override float GetCurveMaxVelocity(float absCurvatureRadius, Vector3 curveRight, bool useSteeringControlAngle)
    {
        (float front, float rear) = GetMaxLateralFrictionImpulses();
        if (useSteeringControlAngle)
            front *= MathF.Cos(MathF.Atan2(absCurvatureRadius, FourWheelElement.WheelBase));
        float banking = Vector3.Dot(curveRight, Vector3.Up);
        float impulse = (rear + front) * (1f + banking) + MathF.Abs(banking) * WeightImpulse.Length;
        if (impulse == 0f && IsOnGround)
            return MaxVelocity;
        return MathF.Min(MaxVelocity, MathF.Sqrt(impulse * InvMass / TimeStep * MathF.Min(MaxCurvatureRadius, absCurvatureRadius)));
    }

    /// <summary>
    /// Returns the maximum lateral impulse of the tyres on each axle. For a distant car whose wheels aren't simulated, assumes that each axle carries
    /// half of the weight and downforce.
    /// </summary>
    private (float Front, float Rear) GetMaxLateralFrictionImpulses()
    {
        Axle front = FourWheelElement.FrontAxle;
        Axle rear = FourWheelElement.RearAxle;
        if (!FakeSimulationContext.IsActivated)
            return (front.MaxLateralFrictionImpulse, rear.MaxLateralFrictionImpulse);
        float load = WeightImpulse.Length * (1f + ComputeAeroLoadInKg(LongitudinalVelocity * Constants.MpsToKmph) * InvMass) / 2f;
        return (front.GetMaxLateralFrictionImpulse(load), rear.GetMaxLateralFrictionImpulse(load));
    }

    /// <summary>Returns the position of the rear axle. The steering guides this axle along the curve.</summary>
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

    /// <summary>Steers the wheels towards the angle that matches the curvature of the racing line. Returns false without a line.</summary>
    public bool TryUpdateSteeringAnglesFromRacingLine(float steeringAngleScale, float steeringAngleLerpCoefficient)
    {
        if (RacingLineAnalyzer is not { } analyzer)
            return false;
        float angle = GetSteeringAngleFromCurvatureRadius(analyzer.CurvatureRadius) * steeringAngleScale;
        SteeringControl.Angle = Utils.Lerp(SteeringControl.Angle, angle, steeringAngleLerpCoefficient);
        FourWheelElement.UpdateSteeringAngles();
        return true;
    }
}
