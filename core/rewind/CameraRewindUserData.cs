/*
 * Writes the field of view, local position and local rotation of a source camera to a frame, and
 * applies them to a target camera when the frame is read. Without a target, the source takes both
 * roles and is moved by the rewind itself. StartRewinding shows the source's current view on the
 * target without needing a frame.
 */
using Zorvik.Serialization;

namespace Zorvik.Common;

/// <summary>Records the view of a camera and replays it on the same or another camera.</summary>
public sealed class CameraRewindUserData : IRewinderUserData
{
    /// <summary>
    /// One float for the field of view, three for the position and four for the rotation: 32 bytes.
    /// </summary>
    private const int DataSize = 8 * sizeof(float);

    private Engine.Camera? _cameraSource;
    private Engine.Camera? _cameraTarget;

    public CameraRewindUserData(Engine.Camera cameraSource, Engine.Camera? cameraTarget)
    {
        _cameraSource = cameraSource;
        _cameraTarget = cameraTarget.Alive ?? cameraSource;
    }

    public int GetRewindDataSize() => DataSize;

    public bool TryWriteRewindData(SerializationWriter writer)
    {
        // If the source is gone, default values are written in place of the view, and the result
        // is false.
        bool isAlive = _cameraSource != null;
        writer.Write(isAlive ? _cameraSource!.FieldOfView : 0f);
        (isAlive ? _cameraSource!.Transform.LocalPosition : default).Serialize(writer);
        (isAlive ? _cameraSource!.Transform.LocalRotation : default).Serialize(writer);
        return isAlive;
    }

    public bool TryReadRewindData(SerializationReader reader, float timeOffset)
    {
        float fieldOfView = reader.ReadSingle();
        Vector3 position = default;
        Quaternion rotation = default;
        position.Deserialize(reader);
        rotation.Deserialize(reader);
        // All values have been read by now, so the reader is past this object's data even if the
        // target is gone.
        return TryShow(fieldOfView, position, rotation);
    }

    public void StartRewinding()
    {
        if (_cameraSource == null)
            return;
        Transform place = _cameraSource.Transform;
        TryShow(_cameraSource.FieldOfView, place.LocalPosition, place.LocalRotation);
    }

    /// <summary>
    /// There is nothing to restore: the target keeps the view that was shown last.
    /// </summary>
    public void StopRewinding() { }

    /// <summary>Releases both cameras.</summary>
    public void DestroyRewindData()
    {
        _cameraSource = null;
        _cameraTarget = null;
    }

    private bool TryShow(float fieldOfView, Vector3 position, Quaternion rotation)
    {
        if (_cameraTarget == null)
            return false;
        _cameraTarget.FieldOfView = fieldOfView;
        _cameraTarget.Transform.LocalPosition = position;
        _cameraTarget.Transform.LocalRotation = rotation;
        return true;
    }
}
