namespace Engine;

/// <summary>A ball.</summary>
public sealed class SphereCollider : Collider
{
    [Authored] internal Vector3 _center;
    [Authored] internal float _radius = 0.5f;

    public Vector3 Center
    {
        get => _center;
        set => _center = value;
    }

    public float Radius
    {
        get => _radius;
        set => _radius = value;
    }

    public override Bounds Bounds => new(Transform.Position, Vector3.Zero);
}
