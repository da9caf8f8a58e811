namespace Engine;

/// <summary>A box, turned with its object.</summary>
public sealed class BoxCollider : Collider
{
    [Authored] internal Vector3 _center;
    [Authored] internal Vector3 _size = Vector3.One;

    public Vector3 Center
    {
        get => _center;
        set => _center = value;
    }

    public Vector3 Size
    {
        get => _size;
        set => _size = value;
    }

    public override Bounds Bounds => new Bounds(_center, _size).Transformed(Transform.LocalToWorld);
}
