/*
 * Holds a capsule as centre, radius, total height and axis, and reports changes made through its
 * properties with Reshape. OwnSolid turns them into a segment with a radius around it.
 */
namespace Engine;

/// <summary>A capsule along one of its object's axes.</summary>
public sealed class CapsuleCollider : SolidCollider
{
    [Authored]
    internal Vector3 _center;

    [Authored]
    internal float _radius = 0.5f;

    [Authored]
    internal float _height = 2f;

    [Authored]
    internal int _axis = 1;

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

    /// <summary>Total length of the capsule, including both caps.</summary>
    public float Height
    {
        get => _height;
        set
        {
            _height = value;
            Reshape();
        }
    }

    /// <summary>The long axis: 0 for x, 1 for y, 2 for z.</summary>
    public int Axis
    {
        get => _axis;
        set
        {
            _axis = value;
            Reshape();
        }
    }

    internal override Solid OwnSolid
    {
        get
        {
            Vector3 scale = Absolute(Transform.LossyScale);
            float along = scale[_axis];
            // Removes the long axis from the maximum below, so the radius follows only the larger
            // scale across the capsule.
            scale[_axis] = 0f;
            float radius = MathF.Abs(_radius) * MathF.Max(scale.X, MathF.Max(scale.Y, scale.Z));
            Vector3 half = default;
            // Subtracts the caps from the height: height 2 and radius 0.5 at scale 1 leave a half
            // length of 0.5. If the caps take up the whole height, the result is 0 and the shape
            // is a sphere.
            half[_axis] = MathF.Max(0f, MathF.Abs(_height) * along * 0.5f - radius);
            return new Solid(_center, Quaternion.Identity, half, radius);
        }
    }
}
