using Zorvik.Common;

public delegate void TriggerEnterEvent(ReplayCamera camera, RigidBody entered);

/// <summary>A place along the track where a replay camera takes over from the previous one.</summary>
public sealed class ReplayCameraTrigger : ISplineRelativeObject
{
    [Authored]
    internal SceneObject? _cameraSceneObject;

    private ReplayCamera? _camera;
    private Listeners<TriggerEnterEvent> _enterEventHandler;

    public event TriggerEnterEvent EnterEventHandler
    {
        add => _enterEventHandler.Add(value);
        remove => _enterEventHandler.Remove(value);
    }

    public SceneObject? CameraSceneObject => _cameraSceneObject.Alive;
    public ReplayCamera? Camera => _camera ??= CameraSceneObject?.GetComponent<ReplayCamera>();

    internal void OnEntered(RigidBody body)
    {
        if (Camera is { } camera)
            _enterEventHandler.Alive?.Invoke(camera, body);
    }
}

/// <summary>Reports the bodies that enter its volume to the <see cref="ReplayCameraTrigger"/> on the same object.</summary>
public sealed class ReplayCameraTriggerVolume : Volume
{
    protected override void OnBodyEnter(RigidBody body) => GetComponent<ReplayCameraTrigger>()?.OnEntered(body);
}
