namespace Zorvik.Vehicle;

/// <summary>The shape of a light body, and how it meets the ground and a wall.</summary>
public abstract class BaseGeometry
{
    protected BaseGeometry(LiteDynamics dynamics)
    {
        Dynamics = dynamics;
        dynamics.Geometry = this;
    }

    public IDynamics Dynamics { get; }
    public float FrictionCoefficient { get; set; } = 1f;
    public float BouncinessCoefficient { get; set; }

    public abstract void Destroy();
    public abstract Vector3 ComputeInertiaTensor(float mass);
    public abstract Vector3 GetLocalFarthestPoint(Vector3 localDirection);
    public abstract Vector3 GetLocalSecondFarthestPoint(Vector3 localDirection);

    public void SetGroundSurface(Vector3 normal, Vector3 point) { }
    public void SetWallSurface(Vector3 normal, Vector3 point) { }
    public void InvalidateWallSurface() { }
    public void SimulateSurfacesContacts() { }
}
