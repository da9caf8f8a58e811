namespace Zorvik.Inputs;

/// <summary>A box around its object that never turns.</summary>
public sealed class EditableBox : Component
{
    [Authored] internal Vector3 _size;

    public Vector3 Size { get => _size; set => _size = value; }

    public void GetCorners(out Vector3 minCorner, out Vector3 maxCorner) =>
        (minCorner, maxCorner) = (Transform.Position - _size * 0.5f, Transform.Position + _size * 0.5f);
}
