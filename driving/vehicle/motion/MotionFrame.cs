/*
 * Keeps a position, a rotation and their matrix in step, so that vectors can be converted without
 * rebuilding the matrix. The setters of `Position` and `Rotation` each update their own part of
 * it, and the conversion methods only read it.
 */
using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>A position and a rotation with the matrix for both.</summary>
internal struct MotionFrame
{
    private Vector3 _position;
    private Quaternion _rotation;
    private Matrix4x4 _localToWorld;

    /// <summary>
    /// Start from this value and not from `default`, whose matrix and rotation are all zeros.
    /// </summary>
    public static MotionFrame Origin => new() { _rotation = Quaternion.Identity, _localToWorld = Matrix4x4.Identity };

    public readonly Matrix4x4 LocalToWorld => _localToWorld;

    /// <summary>Zero until a rotation is set.</summary>
    public Vector3 Up { get; private set; }
    public Vector3 Forward { get; private set; }

    public Vector3 Position
    {
        readonly get => _position;
        set
        {
            _position = value;
            _localToWorld.SetPosition(value);
        }
    }

    public Quaternion Rotation
    {
        readonly get => _rotation;
        set
        {
            // Normalised first, because the matrix is built from this value and the two directions
            // are then taken from the matrix.
            _rotation = value.GetNormalized();
            _localToWorld.SetRotation(_rotation);
            Up = _localToWorld.GetUp();
            Forward = _localToWorld.GetForward();
        }
    }

    public readonly Vector3 GetLocalVector(Vector3 vector) => _localToWorld.PreMultiplyVector(vector);

    public readonly Vector3 GetVector(Vector3 localVector) => _localToWorld.PostMultiplyVector(localVector);

    /// <summary>Reads position and rotation. Doesn't update <see cref="Up"/> and <see cref="Forward"/>.</summary>
    public void Deserialize(SerializationReader reader)
    {
        // `Position` returns a copy, so a local is filled and then assigned, which also updates
        // the matrix.
        var position = new Vector3();
        position.Deserialize(reader);
        Position = position;
        _rotation.Deserialize(reader);
        _localToWorld.SetRotation(_rotation);
    }
}
