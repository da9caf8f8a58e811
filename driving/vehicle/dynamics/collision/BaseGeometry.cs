namespace Zorvik.Vehicle;

/// <summary>
/// Shape of a part that has broken off, and its contacts with the ground and a wall. Each contact has two points, so that the part can come to rest.
/// </summary>
public abstract class BaseGeometry
{
    /// <summary>If only one point is below the surface, it is lifted by this fraction of its depth in each step.</summary>
    private const float SinglePointLift = 0.1f;

    private readonly JointConstraint _firstSurfaceConstraint;
    private readonly JointConstraint _secondSurfaceConstraint;
    private Plane _groundSurface;
    private Plane _wallSurface;
    private float _frictionCoefficient = 1f;
    private float _bouncinessCoefficient;

    protected BaseGeometry(LiteDynamics dynamics)
    {
        dynamics.Geometry = this;
        Dynamics = dynamics;
        _firstSurfaceConstraint = new JointConstraint(dynamics, null);
        _secondSurfaceConstraint = new JointConstraint(dynamics, null);
    }

    public IDynamics Dynamics { get; }
    public float FrictionCoefficient
    {
        get => _frictionCoefficient;
        set => _frictionCoefficient = MathF.Max(0f, value);
    }

    public float BouncinessCoefficient
    {
        get => _bouncinessCoefficient;
        set => _bouncinessCoefficient = MathF.Max(0f, value);
    }

    public virtual void Destroy() { }

    /// <summary>Returns the inertia around the three local axes.</summary>
    public abstract Vector3 ComputeInertiaTensor(float mass);

    public abstract Vector3 GetLocalFarthestPoint(Vector3 localDirection);

    /// <summary>Returns a second point where the shape touches a surface in this direction, for example the middle of an edge.</summary>
    public abstract Vector3 GetLocalSecondFarthestPoint(Vector3 localDirection);

    public void SetGroundSurface(Vector3 normal, Vector3 point) => _groundSurface.Set(normal, point);

    public void SetWallSurface(Vector3 normal, Vector3 point) => _wallSurface.Set(normal, point);

    public void InvalidateWallSurface() => _wallSurface = new Plane(Vector3.Zero, float.MaxValue);

    public void SimulateSurfacesContacts()
    {
        SimulateSurfaceContacts(_groundSurface);
        if (_wallSurface.Distance != float.MaxValue)
            SimulateSurfaceContacts(_wallSurface);
    }

    public void SimulateSurfaceContacts(Plane surface)
    {
        Vector3 direction = Dynamics.GetLocalVector(-surface.Normal);
        Vector3 first = Dynamics.GetPoint(GetLocalFarthestPoint(direction));
        Vector3 second = Dynamics.GetPoint(GetLocalSecondFarthestPoint(direction));
        float firstDepth = -surface.GetDistanceToPoint(first);
        float secondDepth = -surface.GetDistanceToPoint(second);
        if (firstDepth > 0f && secondDepth > 0f)
            TryApplySurfaceConstraints(surface.Normal, first, firstDepth, second, secondDepth);
        else if (firstDepth > 0f)
            TryApplySurfaceConstraint(surface.Normal, first, firstDepth);
        else if (secondDepth > 0f)
            TryApplySurfaceConstraint(surface.Normal, second, secondDepth);
    }

    public bool TryApplySurfaceConstraint(Vector3 surfaceNormal, Vector3 surfaceContactPosition, float surfaceContactInterpenetration)
    {
        JointConstraint contact = _firstSurfaceConstraint;
        _secondSurfaceConstraint.IsValid = false;
        Vector3 sliding = SetUpContact(
            contact,
            surfaceNormal,
            surfaceContactPosition,
            SinglePointLift * surfaceContactInterpenetration,
            _bouncinessCoefficient
        );
        if (!contact.TryCompute())
            return false;
        Dynamics.ApplyConstraint(contact, out _);
        if (!TrySetUpFriction(contact, sliding))
            return true;
        if (!contact.TryCompute())
            return false;
        Dynamics.ApplyConstraint(contact, out _);
        return true;
    }

    public bool TryApplySurfaceConstraints(
        Vector3 surfaceNormal,
        Vector3 firstSurfaceContactPosition,
        float firstSurfaceContactInterpenetration,
        Vector3 secondSurfaceContactPosition,
        float secondSurfaceContactInterpenetration
    )
    {
        JointConstraint first = _firstSurfaceConstraint;
        JointConstraint second = _secondSurfaceConstraint;
        Vector3 firstSliding = SetUpContact(
            first,
            surfaceNormal,
            firstSurfaceContactPosition,
            firstSurfaceContactInterpenetration,
            bounciness: 0f
        );
        Vector3 secondSliding = SetUpContact(
            second,
            surfaceNormal,
            secondSurfaceContactPosition,
            secondSurfaceContactInterpenetration,
            bounciness: 0f
        );
        if (!TryApplyBoth())
            return false;
        return !TrySetUpFriction(first, firstSliding) || !TrySetUpFriction(second, secondSliding) || TryApplyBoth();

        bool TryApplyBoth()
        {
            if (!first.TryCompute(second))
                return false;
            Dynamics.ApplyConstraint(first, out _);
            Dynamics.ApplyConstraint(second, out _);
            return true;
        }
    }

    /// <summary>Sets up a constraint that keeps a point out of a surface. Returns the velocity at which the point slides along it.</summary>
    private Vector3 SetUpContact(JointConstraint contact, Vector3 normal, Vector3 position, float lift, float bounciness)
    {
        contact.FirstAnchor = position - Dynamics.Position;
        contact.BouncinessCoefficient = bounciness;
        contact.Vector = normal;
        contact.DistanceOffset = lift;
        Vector3 velocity = Dynamics.GetVelocityAtAnchor(contact.FirstAnchor);
        float approach = Vector3.Dot(velocity, normal);
        contact.VelocityOffset = -approach;
        contact.MaxImpulse = float.MaxValue;
        return velocity - normal * approach;
    }

    /// <summary>Changes a solved contact into the friction at the same point. Returns false if the point doesn't slide.</summary>
    private bool TrySetUpFriction(JointConstraint contact, Vector3 sliding)
    {
        float speed = sliding.Length;
        if (speed < Constants.Epsilon)
            return false;
        contact.Vector = sliding / speed;
        contact.VelocityOffset = -speed;
        contact.MaxImpulse = _frictionCoefficient * contact.ImpulseNorm;
        return true;
    }
}
