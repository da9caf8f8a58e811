using System.Runtime.CompilerServices;
using Zorvik.Serialization;

namespace Zorvik.Rendering.Sticker;

/// <summary>
/// An image and its mirror image on the other side of the car. <see cref="Left"/> is always the original, even on the car's right side.
/// </summary>
public sealed partial class StickerSymmetryOperation : IStickerOperation
{
    private const char SerializationSeparator = '€';

    /// <summary>The car's centre plane.</summary>
    private static readonly Plane Middle = new(Vector3.Right, 0f);

    [DtdSerializeField]
    private StickerOperation _operationLeft = new();

    [DtdSerializeField]
    private StickerOperation _operationRight = new();
    private bool _isDirty;

    public StickerSymmetryOperation() => SetSymmetryPlane(Middle, invert: false);

    public StickerOperation Left => _operationLeft;
    public StickerOperation Right => _operationRight;

    public static Matrix4x4 GetSymmetryMatrix() => Matrix4x4.Scale(new Vector3(-1f, 1f, 1f));

    /// <summary>Returns whether the position is on the left side or in the centre plane.</summary>
    public static bool InvertSymmetryPlane(Vector3 sourcePosition) => sourcePosition.X <= 0f;

    /// <summary>Restricts the image and its mirror image to opposite sides of a plane.</summary>
    /// <param name="invert">False shows <see cref="Left"/> on the side to which the plane's normal points, true on the other side.</param>
    public void SetSymmetryPlane(Plane plane, bool invert)
    {
        var flipped = new Plane(-plane.Normal, plane.Distance);
        _operationRight.Position.SymmetryPlaneEnabled = true;
        _operationLeft.Position.SymmetryPlaneEnabled = true;
        _operationLeft.Position.SetSymmetryPlane(invert ? flipped : plane);
        _operationRight.Position.SetSymmetryPlane(invert ? plane : flipped);
    }

    // Positions and directions, including those of the camera, have to be relative to the car.

    public void SetOrthoPosition(Vector3 position, Vector3 forward, Vector3 up, float halfSize, float near, float far)
    {
        _operationLeft.Position.SetOrtho(position, forward, up, halfSize, near, far);
        Mirror(position);
    }

    public void SetPerspectivePosition(
        Vector3 position,
        Vector3 forward,
        Vector3 up,
        float fieldOfView,
        float aspect,
        float near,
        float far
    )
    {
        _operationLeft.Position.SetPerspective(position, forward, up, fieldOfView, aspect, near, far);
        Mirror(position);
    }

    public void SetPositionFromCamera(Camera camera)
    {
        _operationLeft.Position.SetFromCamera(camera);
        Mirror(camera.Transform.Position);
    }

    public StickerOperationType GetOperationType() => StickerOperationType.Symmetry;

    public string GetOperationName() => _operationLeft.GetOperationName();

    public void Apply(CommandList commandBuffer)
    {
        _operationLeft.Apply(commandBuffer);
        _operationRight.Apply(commandBuffer);
    }

    public void _SetDirty()
    {
        _isDirty = true;
        _operationLeft._SetDirty();
        _operationRight._SetDirty();
    }

    public void _CleanDirty()
    {
        _isDirty = false;
        _operationLeft._CleanDirty();
        _operationRight._CleanDirty();
    }

    public bool IsDirty() => _isDirty || _operationLeft.IsDirty() || _operationRight.IsDirty();

    public IStickerOperation Clone() =>
        new StickerSymmetryOperation
        {
            _operationLeft = _operationLeft.CloneOperation(),
            _operationRight = _operationRight.CloneOperation(),
        };

    public string _Serialize() => StickerText.Join(SerializationSeparator, _operationLeft._Serialize(), _operationRight._Serialize());

    public void Deserialize(string text)
    {
        string[] fields = StickerText.Split(text, SerializationSeparator, 3, GetType());
        _operationLeft.Deserialize(fields[1]);
        _operationRight.Deserialize(fields[2]);
    }

    public override bool Equals(object? obj) =>
        obj is StickerSymmetryOperation other
        && _operationLeft.Equals(other._operationLeft)
        && _operationRight.Equals(other._operationRight);

    public override int GetHashCode() => RuntimeHelpers.GetHashCode(this);

    private void Mirror(Vector3 sourcePosition)
    {
        _operationRight.Position.SetPositionMatrix(_operationLeft.Position.Matrix * GetSymmetryMatrix());
        SetSymmetryPlane(Middle, InvertSymmetryPlane(sourcePosition));
    }
}
