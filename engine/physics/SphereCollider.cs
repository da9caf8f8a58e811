namespace Engine;

/// <summary>A sphere. On a non-uniformly scaled object the largest scale applies.</summary>
public sealed class SphereCollider : SolidCollider
{
    [Authored]
    internal Vector3 _center;

    [Authored]
    internal float _radius = 0.5f;

    public Vector3 Center
    {
        get => _center;
        set
        {
            _center = value;
            Reshape();
        }
    }

    public float Radius
    {
        get => _radius;
        set
        {
            _radius = value;
            Reshape();
        }
    }

    internal override Solid OwnSolid
    {
        get
        {
            Vector3 scale = Absolute(Transform.LossyScale);
            return new Solid(
                _center,
                Quaternion.Identity,
                Vector3.Zero,
                MathF.Abs(_radius) * MathF.Max(scale.X, MathF.Max(scale.Y, scale.Z))
            );
        }
    }
}
