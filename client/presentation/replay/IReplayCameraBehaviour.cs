using Vehicle;
using Zorvik.TrackNetwork;

/// <summary>One of the two halves of a camera beside the track: where it stands, or where it looks.</summary>
public abstract class IReplayCameraBehaviour : Engine.Component
{
    protected Actor? _vehicleActorTarget;
    protected Camera _camera = null!;
    protected Transform _cameraTransform = null!;

    public SceneObject? VehicleTarget => _vehicleActorTarget == null ? null : _vehicleActorTarget.SceneObject;

    /// <summary>The film goes on with another camera.</summary>
    public virtual void ReattachToOriginalParent()
    {
    }

    public virtual void SetVehicleActorTarget(Actor? actor) => _vehicleActorTarget = actor;

    public virtual void Initialize(Camera camera, Actor actor) => (_camera, _cameraTransform, _vehicleActorTarget) = (camera, camera.Transform, actor);

    /// <summary>Once a frame, after the cars have moved.</summary>
    public virtual void UpdateCamera()
    {
    }

    /// <summary>A setting was changed while it runs.</summary>
    public virtual void OnValueChanged()
    {
    }

    /// <summary>The point so many metres along the racing line from the car; the origin where there is no line.</summary>
    protected bool TryGetRacingLinePoint(float length, out Vector3 point, out RacingLineItem? item) =>
        _vehicleActorTarget!.TryGetData(0f, ref length, float.MaxValue, float.MaxValue, out point, out item, out _);
}

/// <summary>Where a camera beside the track stands.</summary>
public abstract class IReplayCameraPositioning : IReplayCameraBehaviour
{
    protected Vector3 _position;

    public abstract void ComputePosition();

    public override void OnValueChanged()
    {
        if (VehicleTarget is not null) ComputePosition();
    }
}

/// <summary>Where a camera beside the track looks.</summary>
public abstract class IReplayCameraTargeting : IReplayCameraBehaviour
{
    protected Vector3 _targetPosition;
    protected ReplayCameraFOV? _cameraReplayFOV;
    protected CameraShakeCarDistance? _cameraShakeCarDistance;
    protected CameraShakeStatic? _cameraShakeStatic;

    public override void Initialize(Camera camera, Actor actor)
    {
        base.Initialize(camera, actor);
        InitializeFOV();
    }

    public virtual void InitializeFOV()
    {
        _cameraReplayFOV = GetComponent<ReplayCameraFOV>();
        _cameraShakeCarDistance = GetComponent<CameraShakeCarDistance>();
        _cameraShakeStatic = GetComponent<CameraShakeStatic>();
    }

    protected void UpdateFOV(Vector3 filmed) => _cameraReplayFOV?.UpdateCamera(Vector3.Distance(filmed, _cameraTransform.Position), _camera);
}
