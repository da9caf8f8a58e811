using Vehicle;
using Zorvik.TrackNetwork;

/// <summary>Controls either the position or the direction of a replay camera.</summary>
public abstract class IReplayCameraBehaviour : Engine.Component
{
    protected Actor? _vehicleActorTarget;
    protected Camera _camera = null!;
    protected Transform _cameraTransform = null!;

    public SceneObject? VehicleTarget => _vehicleActorTarget.Alive?.SceneObject;

    /// <summary>Called when the replay switches to another camera.</summary>
    public virtual void ReattachToOriginalParent() { }

    public virtual void SetVehicleActorTarget(Actor? actor) => _vehicleActorTarget = actor;

    public virtual void Initialize(Camera camera, Actor actor)
    {
        _camera = camera;
        _cameraTransform = camera.Transform;
        _vehicleActorTarget = actor;
    }

    /// <summary>Called once per frame, after the cars have moved.</summary>
    public virtual void UpdateCamera() { }

    /// <summary>Applies changed settings. Nothing calls this method.</summary>
    public virtual void OnValueChanged() { }

    /// <summary>Finds a point on the racing line. Returns false if there is no racing line.</summary>
    /// <param name="length">The distance from the car along the racing line, in metres.</param>
    protected bool TryGetRacingLinePoint(float length, out Vector3 point, out RacingLineItem? item) =>
        _vehicleActorTarget!.TryGetData(0f, ref length, float.MaxValue, float.MaxValue, out point, out item, out _);
}

/// <summary>Controls the position of a replay camera.</summary>
public abstract class IReplayCameraPositioning : IReplayCameraBehaviour
{
    protected Vector3 _position;

    public abstract void ComputePosition();

    public override void OnValueChanged()
    {
        if (VehicleTarget is not null)
            ComputePosition();
    }
}

/// <summary>Controls the direction of a replay camera.</summary>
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

    protected void UpdateFOV(Vector3 filmed) =>
        _cameraReplayFOV?.UpdateCamera(Vector3.Distance(filmed, _cameraTransform.Position), _camera);
}
