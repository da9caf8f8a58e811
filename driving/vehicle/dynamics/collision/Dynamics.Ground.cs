namespace Zorvik.Vehicle;

/// <summary>The ground below a vehicle. Cars determine it more precisely, with their wheels.</summary>
public abstract partial class Dynamics
{
    /// <summary>The ray that searches for the ground starts this high above the vehicle, in metres.</summary>
    private const float RayHeight = 3f;
    private const float RayLength = 10f;

    /// <summary>Distance beyond which a surface doesn't count as ground, in metres.</summary>
    private const float MaxGroundHeight = 1000f;

    private Plane _ground;
    private RayHit _raycastHit;

    /// <summary>Casts the rays that search for the ground below the vehicle and its wheels.</summary>
    internal readonly Physics.GroundProbe GroundProbe = new();

    private float _extraLateralFriction;
    private float _extraLongitudinalFriction;

    /// <summary>The ground below the vehicle. Its normal is zero until the first ground is found.</summary>
    public Plane Ground => _ground;

    /// <summary>Height of the vehicle's origin above the ground, in metres. Measured when the vehicle is placed.</summary>
    public float GroundClearance { get; private set; }

    /// <summary>How much the car drives on the wheels of one side, from 0 (even load) to 1 (only these wheels).</summary>
    public float SkiingCoefficient { get; private set; }

    /// <summary>Increase of the tyres' grip, as a fraction. -1 removes the grip completely.</summary>
    public float ExtraLateralFriction
    {
        get => _extraLateralFriction;
        set => _extraLateralFriction = MathF.Max(-1f, value);
    }

    public float ExtraLongitudinalFriction
    {
        get => _extraLongitudinalFriction;
        set => _extraLongitudinalFriction = MathF.Max(-1f, value);
    }

    public bool IsOffRoadMode => Mode == DynamicsMode.OffRoad;

    public virtual bool IsOnRoadSide => false;
    public virtual bool IsOnOffRoad => false;
    public virtual bool IsOnPenaltyMaterial => false;
    public virtual bool IsOnGround => false;
    public virtual bool IsOnAir => false;
    public virtual bool IsFarFromGround => false;

    /// <summary>Whether the wheels were given their ground and don't search for it themselves.</summary>
    public virtual bool IsGroundForced
    {
        get => false;
        set { }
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

    /// <summary>Finds the ground with a single ray. Works on any thread.</summary>
    protected void UpdateGroundUsingOneRaycast()
    {
        Vector3 origin = Position;
        float length = RayLength;
        if (RacingLineAnalyzer is { HasNearestItem: true } analyzer)
        {
            // Also find the road if the vehicle has fallen through it.
            float rise = analyzer.NearestPosition.Y - origin.Y;
            if (rise > 0f)
            {
                origin.Y += rise;
                length += rise;
            }
        }
        origin.Y += RayHeight;
        GroundProbe.UpdateArea(Position, Velocity);
        if (GroundProbe.Cast(origin, length, out _raycastHit))
            _ground.Set(_raycastHit.Normal, _raycastHit.Point);
        else
            TryUpdateGroundUsingRacingLineAnalyzer(false);
    }

    /// <summary>Takes the ground from the racing line, because no ray has found any. Returns false if the line can't be used.</summary>
    public bool TryUpdateGroundUsingRacingLineAnalyzer(bool hasToBeInWidthLimit)
    {
        if (
            RacingLineAnalyzer is not { HasNearestItem: true } analyzer
            || (hasToBeInWidthLimit && !analyzer.IsInWidthLimit)
            || !analyzer.TryGetInterpolatedUp(out Vector3 up)
        )
            return false;
        _ground.Set(up, analyzer.NearestPosition);
        return true;
    }

    public void ForceGround(Plane plane) => ForceGround(plane.Normal, plane.Distance);

    public virtual void ForceGround(Vector3 normal, float distance) => _ground = new Plane(normal, distance);

    /// <summary>Returns the position of a vehicle that stands on the ground at this place. Far from the ground, returns the place itself.</summary>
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
