/*
 * Stores the projection matrix that places an image on the car, and a plane for mirroring it. The
 * matrix is set directly or computed from a position, directions and a view size or angle;
 * `SetFromCamera` takes these from a camera. `Apply` passes matrix and plane to the material, and
 * the text form stores them as a flag followed by 20 numbers. The properties mark the position as
 * changed, whereas the `Set...` and `Compute...` methods leave that to the caller.
 */
using Zorvik.Graphics;
using Zorvik.Serialization;

namespace Zorvik.Rendering.Sticker;

/// <summary>
/// The position of an image that is projected onto the car. The class of the same name in `vehicle/livery` places an image directly in the car's
/// texture.
/// </summary>
public sealed class StickerPosition : StickerPart<StickerPosition>
{
    /// <summary>
    /// Index in the split text: 1 is the flag, 2 the distance, 3 to 5 the normal, and 6 to 21 the
    /// matrix.
    /// </summary>
    private const int FirstMatrixField = 6;

    [DtdSerializeField]
    private Matrix4x4 _matrix = Matrix4x4.Identity;

    [DtdSerializeField]
    private Plane _symmetryPlane;

    [DtdSerializeField]
    private bool _symmetryPlaneEnabled;

    public Matrix4x4 Matrix
    {
        get => _matrix;
        set => Set(ref _matrix, value);
    }

    public Plane SymmetryPlane
    {
        get => _symmetryPlane;
        set => Set(ref _symmetryPlane, value);
    }

    public bool SymmetryPlaneEnabled
    {
        get => _symmetryPlaneEnabled;
        set => Set(ref _symmetryPlaneEnabled, value);
    }

    // These methods don't mark the position as changed. The caller must call `_SetDirty` on the sticker operation that contains the position.

    public void SetPositionMatrix(Matrix4x4 matrix) => _matrix = matrix;

    /// <summary>
    /// Only the normal is scaled to length 1. The distance is kept, so it must already be measured
    /// along a normal of that length.
    /// </summary>
    public void SetSymmetryPlane(Plane plane) => _symmetryPlane = new Plane(plane.Normal.Normalized, plane.Distance);

    /// <summary>
    /// Takes a point on the plane in place of a distance.
    /// </summary>
    public void ComputeSymmetryPlane(Vector3 normal, Vector3 centre) => _symmetryPlane = new Plane(normal, centre);

    public void SetOrtho(Vector3 position, Vector3 forward, Vector3 up, float halfSize, float near, float far) =>
        GraphicsHelper.ComputeProjectorOrthoMatrix(ref _matrix, halfSize, near, far, position, forward, up);

    /// <param name="fieldOfView">The vertical field of view in degrees.</param>
    public void SetPerspective(Vector3 position, Vector3 forward, Vector3 up, float fieldOfView, float aspect, float near, float far) =>
        GraphicsHelper.ComputeProjectorPerspectiveMatrix(ref _matrix, fieldOfView, aspect, near, far, position, forward, up);

    /// <summary>
    /// Copies the current view of the camera; the image doesn't follow later movements. `SetOrtho`
    /// has no parameter for the aspect ratio, so that of an orthographic camera isn't used.
    /// </summary>
    public void SetFromCamera(Camera camera)
    {
        Transform place = camera.Transform;
        if (camera.IsOrthographic)
            SetOrtho(place.Position, place.Forward, place.Up, camera.OrthographicSize, camera.NearPlane, camera.FarPlane);
        else
            SetPerspective(place.Position, place.Forward, place.Up, camera.FieldOfView, camera.Aspect, camera.NearPlane, camera.FarPlane);
    }

    public override void Apply(Material material)
    {
        material.SetFloat("_StickerProjection", 1f);
        material.SetMatrix("_StickerMatrix", _matrix);
        // The flag is passed as 1 or 0. Normal and distance are written even if the plane is
        // disabled.
        material.SetFloat("_StickerSymmetryPlane", _symmetryPlaneEnabled ? 1f : 0f);
        Vector3 normal = _symmetryPlane.Normal;
        // The normal needs only three components; the fourth is filled with 0.
        material.SetVector("_StickerSymmetryPlaneNormal", new Vector4(normal.X, normal.Y, normal.Z, 0f));
        material.SetFloat("_StickerSymmetryPlaneDistance", _symmetryPlane.Distance);
    }

    public override StickerPosition Clone() =>
        new()
        {
            Matrix = _matrix,
            SymmetryPlane = _symmetryPlane,
            SymmetryPlaneEnabled = _symmetryPlaneEnabled,
        };

    public override string Serialize()
    {
        Vector3 normal = _symmetryPlane.Normal;
        List<float> numbers = [_symmetryPlane.Distance, normal.X, normal.Y, normal.Z];
        // Writes the matrix by its first index and then its second: number 6 is element 1, 2.
        // `Deserialize` must use the same order.
        for (int i = 0; i < 16; i++)
            numbers.Add(_matrix[i / 4, i % 4]);
        return StickerText.Join(SerializationSeparator, [$"{_symmetryPlaneEnabled}", .. numbers.ConvertAll(StickerText.Write)]);
    }

    public override void Deserialize(string text)
    {
        string[] fields = StickerText.Split(text, SerializationSeparator, FirstMatrixField + 16, GetType());
        _symmetryPlaneEnabled = bool.Parse(fields[1]);
        // Drops the first two fields, so each index is 2 lower than in `fields`: the distance is
        // at 0 and the normal at 1 to 3. All numbers are parsed before the plane and matrix are
        // touched, so an invalid number changes only the flag.
        float[] numbers = [.. fields[2..].Select(StickerText.ReadFloat)];
        _symmetryPlane = new Plane(new Vector3(numbers[1], numbers[2], numbers[3]), numbers[0]);
        // The matrix starts at index 6 - 2 = 4 of the numbers and ends at 19.
        for (int i = 0; i < 16; i++)
            _matrix[i / 4, i % 4] = numbers[FirstMatrixField - 2 + i];
    }

    protected override bool HasSameValues(StickerPosition other) =>
        _matrix == other._matrix && _symmetryPlane.Equals(other._symmetryPlane) && _symmetryPlaneEnabled == other._symmetryPlaneEnabled;
}
