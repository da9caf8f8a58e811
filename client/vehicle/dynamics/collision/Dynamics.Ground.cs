namespace Zorvik.Vehicle;

/// <summary>What is under a vehicle. A car knows it better: by its wheels.</summary>
public abstract partial class Dynamics
{
    /// <summary>The ray for the ground goes from so far above the vehicle to so far below its start, in metres.</summary>
    private const float RayHeight = 3f;
    private const float RayLength = 10f;

    /// <summary>What is farther away than this, in metres, is no ground to stand on.</summary>
    private const float MaxGroundHeight = 1000f;

    private Plane _ground;
    private RayHit _raycastHit;

    /// <summary>Casts all rays that look for the ground.</summary>
    internal readonly Physics.GroundProbe GroundProbe = new();

    private float _extraLateralFriction, _extraLongitudinalFriction;

    /// <summary>The ground below the vehicle. It has no normal until the first ground is found.</summary>
    public Plane Ground => _ground;

    /// <summary>The height of the vehicle's origin above the ground where it was placed, in metres.</summary>
    public float GroundClearance { get; private set; }

    /// <summary>0 on four wheels, 1 on the two of one side.</summary>
    public float SkiingCoefficient { get; private set; }

    /// <summary>More grip for the tyres, as a share; -1 takes all of it.</summary>
    public float ExtraLateralFriction { get => _extraLateralFriction; set => _extraLateralFriction = MathF.Max(-1f, value); }
    public float ExtraLongitudinalFriction { get => _extraLongitudinalFriction; set => _extraLongitudinalFriction = MathF.Max(-1f, value); }

    public bool IsOffRoadMode => Mode == DynamicsMode.OffRoad;

    public virtual bool IsOnRoadSide => false;
    public virtual bool IsOnOffRoad => false;
    public virtual bool IsOnPenaltyMaterial => false;
    public virtual bool IsOnGround => false;
    public virtual bool IsOnAir => false;
    public virtual bool IsFarFromGround => false;

    /// <summary>The ground was set by hand and isn't looked for.</summary>
    public virtual bool IsGroundForced
    {
        get => false;
        set
        {
        }
    }

    public virtual Vector3 LateralFrictionImpulse => Vector3.Zero;
    public virtual Vector3 LateralFrictionAngularImpulse => Vector3.Zero;

    public virtual int GetWheelCount() => 0;
    public virtual Wheel[]? GetWheels() => null;
    public virtual int GetWheelOnGroundCount() => 0;
    public virtual bool AllDrivenWheelsOnGround() => false;
    public virtual int GetWheelFarFromGroundCount() => 0;
    public virtual bool AllWheelsFarFromGround() => false;
    public virtual bool NoWheelFarFromGround() => false;
    public virtual int GetWheelJointBrokenCount() => 0;
    public virtual float ComputeSkiingCoefficient() => 0f;

    public virtual void UpdateGround(float deltaTime) => UpdateGroundUsingOneRaycast();

    /// <summary>
    /// The track's surfaces answer rays of any thread, so a worker finds the same ground at the same moment as the main thread.
    /// </summary>
    protected void UpdateGroundUsingOneRaycast()
    {
        Vector3 origin = Position;
        float length = RayLength;
        if (RacingLineAnalyzer is { HasNearestItem: true } analyzer)
        {
            // A vehicle that fell through the road still finds it.
            float rise = analyzer.NearestPosition.Y - origin.Y;
            if (rise > 0f)
            {
                origin.Y += rise;
                length += rise;
            }
        }
        origin.Y += RayHeight;
        GroundProbe.Follow(Position, Velocity);
        if (GroundProbe.Cast(origin, length, out _raycastHit)) _ground.Set(_raycastHit.Normal, _raycastHit.Point);
        else TryUpdateGroundUsingRacingLineAnalyzer(false);
    }

    /// <summary>Takes the ground from the racing line, for places where no ray finds it.</summary>
    public bool TryUpdateGroundUsingRacingLineAnalyzer(bool hasToBeInWidthLimit)
    {
        if (RacingLineAnalyzer is not { HasNearestItem: true } analyzer || (hasToBeInWidthLimit && !analyzer.IsInWidthLimit)
            || !analyzer.TryGetInterpolatedUp(out Vector3 up)) return false;
        _ground.Set(up, analyzer.NearestPosition);
        return true;
    }

    public void ForceGround(Plane plane) => ForceGround(plane.Normal, plane.Distance);
    public virtual void ForceGround(Vector3 normal, float distance) => _ground = new Plane(normal, distance);

    /// <summary>The place of the vehicle's origin when it stands there. Without ground in reach that is the place itself.</summary>
    public Vector3 GetPositionOnGround(Vector3 place)
    {
        float height = _ground.GetDistanceToPoint(place);
        return MathF.Abs(height) < MaxGroundHeight ? place + _ground.Normal * (GroundClearance - height) : place;
    }

    /// <summary>In radians.</summary>
    public float GetRollAngleRelativeToGround()
    {
        Vector3 up = _ground.Normal.SquareLength == 0f ? Vector3.Up : _ground.Normal;
        up.TryGetAngle(UpVector, ForwardVector, out float angle);
        return angle;
    }

    public float RollAngleRelativeToGround => GetRollAngleRelativeToGround();
}
