/*
 * Holds a box as a centre and full edge lengths, and reports changes made through its properties
 * with Reshape.
 */
namespace Engine;

/// <summary>A box that rotates with its object.</summary>
public sealed class BoxCollider : SolidCollider
{
    [Authored]
    internal Vector3 _center;

    [Authored]
    internal Vector3 _size = Vector3.One;

    public Vector3 Center
    {
        get => _center;
        set
        {
            _center = value;
            Reshape();
        }
    }

    public Vector3 Size
    {
        get => _size;
        set
        {
            _size = value;
            Reshape();
        }
    }

    /// <summary>
    /// Halves the scaled size to get half extents; Absolute keeps them positive under a mirrored
    /// scale. A size of 2 at scale -3 gives 3.
    /// </summary>
    internal override Solid OwnSolid => new(_center, Quaternion.Identity, Absolute(Vector3.Scale(_size, Transform.LossyScale)) * 0.5f, 0f);
}
