namespace Zorvik.Vehicle;

/// <summary>Measures how much tyres slide, for particles and vibrations: 0 is full grip, 1 is smoking tyres.</summary>
internal static class TyreSlide
{
    // Slip angles in degrees and slip ratios. Sliding counts as 0 at the minimum and as 1 at the maximum.
    private const float MinAngle = 5f;
    private const float MaxAngle = 18f;
    private const float MinSlip = 0.14f;
    private const float MaxSlip = 0.7f;

    /// <summary>Speed in m/s below which tyres don't count as sliding.</summary>
    private const float MinSpeed = 2.5f;

    public static float GetSlide(CarDynamics car) =>
        MathF.Max(GetSlide(car.FourWheelElement.FrontAxle, car), GetSlide(car.FourWheelElement.RearAxle, car));

    public static float GetSlide(Hub hub, CarDynamics car)
    {
        float speed = MathF.Max(car.Velocity.Length, MathF.Abs(hub.AngularVelocity) * hub.Radius);
        if (speed < MinSpeed)
            return 0f;
        float aside = (MathF.Abs(hub.SlipAngleInDeg) - MinAngle) / (MaxAngle - MinAngle);
        float along = (MathF.Abs(hub.SlipRatio) - MinSlip) / (MaxSlip - MinSlip);
        return Maths.Clamp01(MathF.Max(aside, along)) * Maths.Clamp01((speed - MinSpeed) / 4f);
    }
}
