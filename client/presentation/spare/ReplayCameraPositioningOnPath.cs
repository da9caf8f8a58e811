using Vehicle;

/// <summary>Hangs the camera on an anchor, around which its own animation may move it. The anchor travels along the racing line.</summary>
public sealed class ReplayCameraPositioningOnPath : IReplayCameraPositioning
{
    /// <summary>The anchor stays where it was put.</summary>
    [Authored] internal bool _transformStatic;
    [Authored] internal bool _isProjectedOnSpline = true;

    /// <summary>How far the camera is beside the path, in metres of the world; its depth also counts along the line.</summary>
    [Authored] internal Vector3 _offset;

    private Transform? _pathTransform;

    public override void Initialize(Camera camera, Actor actor)
    {
        base.Initialize(camera, actor);
        ComputePosition();
    }

    public override void ComputePosition()
    {
        if (_pathTransform == null) _pathTransform = new SceneObject("pathTransform").Transform;
        // One that hangs there already would be carried off by its own place.
        if (!ReferenceEquals(_cameraTransform.Parent, _pathTransform))
        {
            _pathTransform.SetParent(_cameraTransform.Parent);
            _pathTransform.SetPositionAndRotation(_cameraTransform.Position, _cameraTransform.Rotation);
            _cameraTransform.SetParent(_pathTransform, keepWorldPlace: false);
        }
        if (_isProjectedOnSpline) PlaceAnchor();
    }

    public override void UpdateCamera()
    {
        if (!_transformStatic && _isProjectedOnSpline && VehicleTarget is not null && _pathTransform != null) PlaceAnchor();
    }

    private void PlaceAnchor()
    {
        if (TryGetRacingLinePoint(_offset.Z, out Vector3 point, out _)) _pathTransform!.Position = point + _offset;
    }
}
