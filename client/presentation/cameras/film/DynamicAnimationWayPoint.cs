using Zorvik.Vehicle;

namespace Zorvik.Kivo.Cameras;

/// <summary>A camera position that moves relative to a car. Its curves run from 0 at `_startTime` to 1 at `_endTime`.</summary>
[Storable]
public sealed class DynamicAnimationWayPoint
{
    /// <summary>Index of the car among those in the cinematic.</summary>
    [Authored]
    internal int _entityIndex;

    /// <summary>Offset from the car's origin, which is at ground level, in half sizes of the car.</summary>
    [Authored]
    internal Animation3DCurve _BBOffset = new();

    /// <summary>Additional offset along the car's axes, in metres.</summary>
    [Authored]
    internal Animation3DCurve _relativeOffset = new();

    /// <summary>Point at which the camera looks, in half sizes of the car.</summary>
    [Authored]
    internal Animation3DCurve _relativeBBLookAt = new();

    // When the curves start and end, in seconds of the shot.
    [Authored]
    internal float _startTime;

    [Authored]
    internal float _endTime = 1f;

    private Vector3 _extents;

    public int EntityIndex => _entityIndex;
    public Transform? Entity { get; private set; }

    public void SetEntity(Transform car)
    {
        Entity = car;
        _extents = car.GetComponent<Dynamics>()!.LocalBounds.Extents;
    }

    public Vector3 GetEntityPos() => Entity!.Position;

    /// <param name="xInverted">Whether to use the other side of the car.</param>
    public Vector3 GetPosition(float time, bool xInverted)
    {
        float share = GetProgress(time);
        Vector3 offset = Vector3.Scale(_BBOffset.GetPosition(share), _extents) + _relativeOffset.GetPosition(share);
        return Place(offset, xInverted);
    }

    public Vector3 GetLookAt(float time, bool xInverted) =>
        Place(Vector3.Scale(_relativeBBLookAt.GetPosition(GetProgress(time)), _extents), xInverted);

    private float GetProgress(float time) => _endTime > _startTime ? Maths.Clamp01((time - _startTime) / (_endTime - _startTime)) : 1f;

    private Vector3 Place(Vector3 offset, bool xInverted) => Entity!.TransformPoint(xInverted ? offset with { X = -offset.X } : offset);
}
