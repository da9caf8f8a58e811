namespace Zorvik.Vehicle;

/// <summary>How much tyres slide, for eyes and ears: 0 grips, 1 smokes.</summary>
internal static class TyreSlide
{
    /// <summary>Where one begins to notice that tyres slide, and where it can't get worse: in degrees, and as a share of the rolling speed.</summary>
    private const float FirstAngle = 5f, LastAngle = 18f, FirstSlip = 0.14f, LastSlip = 0.7f;

    /// <summary>In m/s: slower wheels make neither noise nor smoke.</summary>
    private const float MinSpeed = 2.5f;

    public static float GetSlide(CarDynamics car) => MathF.Max(GetSlide(car.FourWheelElement.FrontAxle, car), GetSlide(car.FourWheelElement.RearAxle, car));

    public static float GetSlide(Hub hub, CarDynamics car)
    {
        float speed = MathF.Max(car.Velocity.Length, MathF.Abs(hub.AngularVelocity) * hub.Radius);
        if (speed < MinSpeed) return 0f;
        float aside = (MathF.Abs(hub.SlipAngleInDeg) - FirstAngle) / (LastAngle - FirstAngle);
        float along = (MathF.Abs(hub.SlipRatio) - FirstSlip) / (LastSlip - FirstSlip);
        return Maths.Clamp01(MathF.Max(aside, along)) * Maths.Clamp01((speed - MinSpeed) / 4f);
    }
}
