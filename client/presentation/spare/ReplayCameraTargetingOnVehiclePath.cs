/*
 * Aims the camera at an object that travels with the car. Initialize makes the object a child of
 * the actor, and UpdateCamera then takes its current position for the field of view and the
 * camera's rotation. ReattachToOriginalParent undoes the parenting and must run before the car
 * goes away if the object is to outlive it.
 */
using Vehicle;

/// <summary>Looks at an object that is attached to the car. Other components can also move the object.</summary>
public sealed class ReplayCameraTargetingOnVehiclePath : IReplayCameraTargeting
{
    [Authored]
    internal SceneObject? _targetPath;

    private Transform? _originalParent;
    private bool _isAttached;

    public override void Initialize(Camera camera, Actor actor)
    {
        base.Initialize(camera, actor);
        if (_targetPath == null)
            return;
        // Initialize can run twice without a reattachment. The parent is then already a car, which
        // must not replace the stored original.
        if (!_isAttached)
            _originalParent = _targetPath.Transform.Parent;
        _isAttached = true;
        _targetPath.Transform.SetParent(actor.Transform);
    }

    public override void UpdateCamera()
    {
        if (_targetPath == null)
            return;
        _targetPosition = _targetPath.Transform.Position;
        UpdateFOV(_targetPosition);
        _cameraTransform.LookAt(_targetPosition);
    }

    public override void ReattachToOriginalParent()
    {
        if (_isAttached && _targetPath != null)
            _targetPath.Transform.SetParent(_originalParent);
        _isAttached = false;
    }

    protected override void OnEnable() => SetPathActive(true);

    protected override void OnDisable() => SetPathActive(false);

    private void SetPathActive(bool isActive)
    {
        if (_targetPath != null)
            _targetPath.SetActive(isActive);
    }
}
