using Zorvik.Driving;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

/// <summary>Drives a car along the middle of a circuit, as fast as it dares.</summary>
internal sealed class LinePilot(CarDynamics car, CircuitLine line) : IInputs
{
    /// <summary>In m/s²: what it asks of tyres and brakes.</summary>
    private const float Sideways = 14f, Braking = 15f;

    private int _point = line.Find(car.Position);

    public float Throttle { get; private set; }
    public float Brake { get; private set; }
    public float Steering { get; private set; }

    /// <summary>How far off the middle of the road the car is, in metres.</summary>
    public float Aside { get; private set; }

    /// <summary>Looks at the road and decides; once a frame.</summary>
    public void Think()
    {
        _point = line.Find(car.Position, _point);
        float speed = MathF.Max(0f, car.LongitudinalVelocity), step = line.Length / line.PointCount;
        Vector3 way = car.Position - line.PointAt(_point);
        Aside = (way - line.DirectionAt(_point) * Vector3.Dot(way, line.DirectionAt(_point))).Length;
        int ahead = (int)((7f + speed * 0.22f) / step);
        Steering = Maths.Clamp(car.GetSteeringControlPositionFromTarget(line.PointAt(_point + ahead)), -1f, 1f);

        // Every corner ahead says how fast one may be here.
        float allowed = 95f;
        for (int i = 0; i < 130; i += 2)
        {
            Vector3 here = line.DirectionAt(_point + i), later = line.DirectionAt(_point + i + 4);
            float bend = Vector3.Cross(here, later).Length / (4f * step);
            if (bend < 1e-4f) continue;
            float corner = Sideways / bend, distance = MathF.Max(0f, i * step - 6f);
            allowed = MathF.Min(allowed, MathF.Sqrt(corner + 2f * Braking * distance));
        }
        Throttle = Maths.Clamp01((allowed - speed) * 0.4f);
        Brake = Maths.Clamp01((speed - allowed - 1f) * 0.25f);
    }

    public bool IsEngineControlEnabled() => true;
    public float GetEnginePedalPosition() => Throttle;
    public bool IsEngineAutomaticallyControlled() => false;
    public bool IsBrakingControlEnabled() => true;
    public float GetBrakingControlPedalPosition() => Brake;
    public float GetHandBrakePosition() => 0f;
    public float GetSteeringControlPosition() => Steering;
    public bool IsGearBoxControlEnabled() => true;
    public GearBoxType GetGearBoxType() => GearBoxType.Automatic;
    public bool ShiftDown() => false;
    public bool ShiftUp() => false;
    public GearBoxRatio ShiftTo() => GearBoxRatio.Neutral;
    public float GetClutchPosition() => 0f;
}
