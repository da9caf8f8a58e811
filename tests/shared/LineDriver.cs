using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Driving;

/// <summary>Drives a car along its racing line, at a share of the possible speed, and overtakes slower cars.</summary>
public sealed class LineDriver(CarDynamics car) : IInputs
{
    // The lateral acceleration and the deceleration to use, in m/s².
    private const float LateralAcceleration = 14f;
    private const float BrakingDeceleration = 13f;

    /// <summary>How far ahead to look for bends, in metres.</summary>
    private const float LookAheadDistance = 400f;

    /// <summary>Distance in metres between the centres of two cars side by side.</summary>
    private const float CarSpacing = 2.9f;

    /// <summary>In metres.</summary>
    private const float CarLength = 6f;

    /// <summary>The distance in metres at which to react to a car ahead.</summary>
    private const float MinDistanceAhead = 9f;

    /// <summary>How many seconds earlier to react when catching up.</summary>
    private const float TimeAhead = 1.3f;

    /// <summary>Sideways speed in m/s.</summary>
    private const float SwerveSpeed = 3.5f;

    /// <summary>Target offset to the right of the racing line, in metres.</summary>
    private float _lateralOffset;

    public float Throttle { get; private set; }
    public float Brake { get; private set; }
    public float Steering { get; private set; }

    /// <summary>The share of the possible speed to drive at.</summary>
    public float SpeedShare { get; set; } = 1f;

    /// <summary>Whether to coast without throttle.</summary>
    public bool IsRolling { get; set; }

    /// <summary>Whether to stay in place.</summary>
    public bool IsWaiting { get; set; }

    /// <summary>The car's distance from the racing line in metres.</summary>
    public float DistanceFromLine => MathF.Abs(car.RacingLineAnalyzer!.LateralDeviation);

    /// <summary>Updates the inputs. Called once per frame.</summary>
    public void UpdateInputs()
    {
        RacingLineAnalyzer line = car.RacingLineAnalyzer!;
        if (IsWaiting || line.NearestMainItem is not { } nearest)
        {
            Throttle = 0f;
            Brake = 0f;
            Steering = 0f;
            _lateralOffset = 0f;
            return;
        }
        float speed = MathF.Max(0f, car.LongitudinalVelocity);
        float slowest = FindWayPast(nearest, speed, out float targetOffset);
        _lateralOffset = Maths.MoveTowards(_lateralOffset, targetOffset, SwerveSpeed * Clock.FrameTime);

        // Return to the line gently.
        float ahead = 7f + speed * 0.22f + MathF.Abs(line.LateralDeviation - _lateralOffset) * 3f;
        line.TryGetData(0f, ref ahead, RacingLineItem.NotGiven, 0f, out Vector3 target, out RacingLineItem? there, out _);
        if (there is not null)
            target += there.Right * Maths.Clamp(_lateralOffset, -there.EffectiveLeftWidth, there.EffectiveRightWidth);
        Steering = Maths.Clamp(car.GetSteeringControlPositionFromTarget(target), -1f, 1f);

        // Every bend ahead limits the speed at this point.
        float allowed = 95f;
        float distance = -6f;
        for (RacingLineItem item = nearest; distance < LookAheadDistance; item = item.NextItem!)
        {
            float radius = MathF.Abs(
                RacingLineItem.GetCurvatureRadius(item.PositionOffsetFromPreviousItem, item.Up, item.PositionOffsetToNextItem)
            );
            allowed = MathF.Min(allowed, MathF.Sqrt(LateralAcceleration * radius + 2f * BrakingDeceleration * MathF.Max(0f, distance)));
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

    /// <summary>Returns the speed limit behind slower cars that are close ahead.</summary>
    /// <param name="aside">The offset from the racing line at which the car can pass the others.</param>
    private float FindWayPast(RacingLineItem nearest, float speed, out float aside)
    {
        aside = 0f;
        float slowest = float.MaxValue;
        float own = Vector3.Dot(car.Position - nearest.Position, nearest.Right);
        foreach (Dynamics other in DynamicsManager.Instance.DynamicsList)
        {
            if (ReferenceEquals(other, car))
                continue;
            Vector3 way = other.Position - car.Position;
            float ahead = Vector3.Dot(way, nearest.Forward);
            float side = Vector3.Dot(way, nearest.Right);
            float closing = speed - Vector3.Dot(other.Velocity, nearest.Forward);
            if (ahead < -CarLength || ahead > MinDistanceAhead + MathF.Max(0f, closing) * TimeAhead || MathF.Abs(way.Y) > 4f)
                continue;
            // Stay on this side of a car that is alongside.
            float place = own + side;
            bool isBeside = ahead < CarLength && MathF.Abs(side) > 1.5f;
            if (!isBeside && ahead < CarLength * 0.5f)
                continue;
            float left = place - CarSpacing;
            float right = place + CarSpacing;
            bool fitsLeft = left > -nearest.EffectiveLeftWidth;
            bool fitsRight = right < nearest.EffectiveRightWidth;
            bool goesRight = isBeside
                ? side < 0f
                : fitsRight && (!fitsLeft || MathF.Abs(right - _lateralOffset) < MathF.Abs(left - _lateralOffset));
            if (isBeside || fitsLeft || fitsRight)
            {
                // Keep the offset found so far if it also leaves enough room beside this car.
                if (goesRight ? aside < right : aside > left)
                    aside = goesRight ? right : left;
            }
            if (!isBeside && MathF.Abs(side) < CarSpacing * 0.7f && closing > 0f && ahead < MinDistanceAhead + closing * 0.6f)
                slowest = MathF.Min(slowest, speed - closing + MathF.Max(0f, ahead - CarLength) * 0.5f);
        }
        return slowest;
    }
}
