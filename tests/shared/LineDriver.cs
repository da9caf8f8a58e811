using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Driving;

/// <summary>Drives a car along its racing line, as fast as it dares, and past whoever is slower.</summary>
public sealed class LineDriver(CarDynamics car) : IInputs
{
    /// <summary>In m/s²: what it asks of tyres and brakes.</summary>
    private const float Sideways = 14f, Braking = 13f;

    /// <summary>In metres: how far it looks for bends.</summary>
    private const float LookAheadDistance = 400f;

    /// <summary>In metres: between the middles of two cars side by side, and from nose to tail.</summary>
    private const float CarSpacing = 2.9f, CarLength = 6f;

    /// <summary>Others matter that are so many metres ahead, or will be reached in so many seconds.</summary>
    private const float MinDistanceAhead = 9f, TimeAhead = 1.3f;

    /// <summary>Metres a second to the side.</summary>
    private const float SwerveSpeed = 3.5f;

    /// <summary>To the right of the line, in metres.</summary>
    private float _aside;

    public float Throttle { get; private set; }
    public float Brake { get; private set; }
    public float Steering { get; private set; }

    /// <summary>The share of the possible speed that it dares.</summary>
    public float SpeedShare { get; set; } = 1f;

    /// <summary>Only rolls along.</summary>
    public bool IsRolling { get; set; }

    /// <summary>Stays where it is.</summary>
    public bool IsWaiting { get; set; }

    /// <summary>How far off the line the car is, in metres.</summary>
    public float DistanceFromLine => MathF.Abs(car.RacingLineAnalyzer!.LateralDeviation);

    /// <summary>Looks at the road and decides; once a frame.</summary>
    public void Think()
    {
        RacingLineAnalyzer line = car.RacingLineAnalyzer!;
        if (IsWaiting || line.NearestMainItem is not { } nearest)
        {
            (Throttle, Brake, Steering, _aside) = (0f, 0f, 0f, 0f);
            return;
        }
        float speed = MathF.Max(0f, car.LongitudinalVelocity), slowest = LookForOthers(nearest, speed, out float wanted);
        _aside = Maths.MoveTowards(_aside, wanted, SwerveSpeed * Clock.FrameTime);

        // From beside the line it comes back gently.
        float ahead = 7f + speed * 0.22f + MathF.Abs(line.LateralDeviation - _aside) * 3f;
        line.TryGetData(0f, ref ahead, RacingLineItem.NotGiven, 0f, out Vector3 target, out RacingLineItem? there, out _);
        if (there is not null) target += there.Right * Maths.Clamp(_aside, -there.EffectiveLeftWidth, there.EffectiveRightWidth);
        Steering = Maths.Clamp(car.GetSteeringControlPositionFromTarget(target), -1f, 1f);

        // Every bend ahead says how fast one may be here.
        float allowed = 95f, distance = -6f;
        for (RacingLineItem item = nearest; distance < LookAheadDistance; item = item.NextItem!)
        {
            float radius = MathF.Abs(RacingLineItem.GetCurvatureRadius(item.PositionOffsetFromPreviousItem, item.Up,
                item.PositionOffsetToNextItem));
            allowed = MathF.Min(allowed, MathF.Sqrt(Sideways * radius + 2f * Braking * MathF.Max(0f, distance)));
            distance += item.PositionOffsetToNextItemMagnitude;
        }
        allowed = MathF.Min(allowed * SpeedShare, slowest);
        Throttle = IsRolling ? 0f : Maths.Clamp01((allowed - speed) * 0.4f);
        Brake = Maths.Clamp01((speed - allowed - 1f) * 0.25f);
    }

    public bool IsEngineControlEnabled() => true;
    public float GetEnginePedalPosition() => Throttle;
    public bool IsEngineAutomaticallyControlled() => false;
    public bool IsBrakingControlEnabled() => true;
    public float GetBrakingControlPedalPosition() => Brake;
    public float GetHandBrakePosition() => IsWaiting ? 1f : 0f;
    public float GetSteeringControlPosition() => Steering;
    public bool IsGearBoxControlEnabled() => true;
    public GearBoxType GetGearBoxType() => GearBoxType.Automatic;
    public bool ShiftDown() => false;
    public bool ShiftUp() => false;
    public GearBoxRatio ShiftTo() => GearBoxRatio.Neutral;
    public float GetClutchPosition() => 0f;

    /// <summary>Answers the speed of whoever can't be passed.</summary>
    /// <param name="aside">Where there is a way past the others.</param>
    private float LookForOthers(RacingLineItem nearest, float speed, out float aside)
    {
        aside = 0f;
        float slowest = float.MaxValue, own = Vector3.Dot(car.Position - nearest.Position, nearest.Right);
        foreach (Dynamics other in DynamicsManager.Instance.DynamicsList)
        {
            if (ReferenceEquals(other, car)) continue;
            Vector3 way = other.Position - car.Position;
            float ahead = Vector3.Dot(way, nearest.Forward), side = Vector3.Dot(way, nearest.Right);
            float closing = speed - Vector3.Dot(other.Velocity, nearest.Forward);
            if (ahead < -CarLength || ahead > MinDistanceAhead + MathF.Max(0f, closing) * TimeAhead || MathF.Abs(way.Y) > 4f) continue;
            // Whoever drives side by side stays there.
            float place = own + side;
            bool isBeside = ahead < CarLength && MathF.Abs(side) > 1.5f;
            if (!isBeside && ahead < CarLength * 0.5f) continue;
            float left = place - CarSpacing, right = place + CarSpacing;
            bool fitsLeft = left > -nearest.EffectiveLeftWidth, fitsRight = right < nearest.EffectiveRightWidth;
            bool goesRight = isBeside ? side < 0f : fitsRight && (!fitsLeft || MathF.Abs(right - _aside) < MathF.Abs(left - _aside));
            if (isBeside || fitsLeft || fitsRight)
            {
                // The line itself may be free.
                if (goesRight ? aside < right : aside > left) aside = goesRight ? right : left;
            }
            if (!isBeside && MathF.Abs(side) < CarSpacing * 0.7f && closing > 0f && ahead < MinDistanceAhead + closing * 0.6f)
                slowest = MathF.Min(slowest, speed - closing + MathF.Max(0f, ahead - CarLength) * 0.5f);
        }
        return slowest;
    }
}
