namespace Engine;

/// <summary>A cylinder with round ends along one of its object's axes.</summary>
public sealed class CapsuleCollider : Collider
{
    [Authored] internal Vector3 _center;
    [Authored] internal float _radius = 0.5f;
    [Authored] internal float _height = 2f;
    [Authored] internal int _axis = 1;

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

    /// <summary>From end to end, both round caps included.</summary>
    public float Height
    {
        get => _height;
        set => _height = value;
    }

    /// <summary>The long axis: 0 for x, 1 for y, 2 for z.</summary>
    public int Axis
    {
        get => _axis;
        set => _axis = value;
    }

    public override Bounds Bounds => new(Transform.Position, Vector3.Zero);
}
