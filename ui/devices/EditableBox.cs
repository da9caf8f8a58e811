/*
 * Derives two opposite corners from the object's position and the box's full size, without using
 * rotation or scale.
 */
namespace Zorvik.Inputs;

/// <summary>An axis-aligned box around its object.</summary>
public sealed class EditableBox : Component
{
    [Authored]
    internal Vector3 _size;

    public Vector3 Size
    {
        get => _size;
        set => _size = value;
    }

    public void GetCorners(out Vector3 minCorner, out Vector3 maxCorner)
    {
        // At position 1 with size 4, an axis spans -1 to 3.
        minCorner = Transform.Position - _size * 0.5f;
        maxCorner = Transform.Position + _size * 0.5f;
    }
}
