using Zorvik.Assets.Circuits;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

/// <summary>Drives a car along its racing line, as fast as it dares.</summary>
internal sealed class LinePilot(CarDynamics car) : IInputs
{
    /// <summary>In m/s²: what it asks of tyres and brakes.</summary>
    private const float Sideways = 14f, Braking = 13f;

    /// <summary>In metres: how far it looks for bends.</summary>
    private const float Sight = 400f;

    public float Throttle { get; private set; }
    public float Brake { get; private set; }
    public float Steering { get; private set; }

    /// <summary>Only rolls along.</summary>
    public bool IsRolling { get; set; }

    /// <summary>How far off the line the car is, in metres.</summary>
    public float Aside => MathF.Abs(car.RacingLineAnalyzer!.LateralDeviation);

    /// <summary>Looks at the road and decides; once a frame.</summary>
    public void Think()
    {
        RacingLineAnalyzer line = car.RacingLineAnalyzer!;
        // From beside the line it comes back gently.
        float speed = MathF.Max(0f, car.LongitudinalVelocity), ahead = 7f + speed * 0.22f + Aside * 3f;
        line.TryGetData(0f, ref ahead, RacingLineItem.NotGiven, 0f, out Vector3 target, out _);
        Steering = Maths.Clamp(car.GetSteeringControlPositionFromTarget(target), -1f, 1f);

        // Every bend ahead says how fast one may be here.
        float allowed = 95f, distance = -6f;
        for (RacingLineItem item = line.NearestMainItem!; distance < Sight; item = item.NextItem!)
        {
            float corner = Sideways * Pace.RadiusAt(item);
            allowed = MathF.Min(allowed, MathF.Sqrt(corner + 2f * Braking * MathF.Max(0f, distance)));
            distance += item.PositionOffsetToNextItemMagnitude;
        }
        Throttle = IsRolling ? 0f : Maths.Clamp01((allowed - speed) * 0.4f);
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
