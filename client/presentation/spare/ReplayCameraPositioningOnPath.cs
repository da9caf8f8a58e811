using Vehicle;

/// <summary>Attaches the camera to an anchor that moves along the racing line. The camera's own animation may move it around the anchor.</summary>
public sealed class ReplayCameraPositioningOnPath : IReplayCameraPositioning
{
    /// <summary>Whether the anchor stays in place.</summary>
    [Authored]
    internal bool _transformStatic;

    [Authored]
    internal bool _isProjectedOnSpline = true;

    /// <summary>
    /// Offset of the anchor from a point on the racing line, in metres along the world's axes. Z also says how far ahead of the car this point is.
    /// </summary>
    [Authored]
    internal Vector3 _offset;

    private Transform? _pathTransform;

    public override void Initialize(Camera camera, Actor actor)
    {
        base.Initialize(camera, actor);
        ComputePosition();
    }

    public override void ComputePosition()
    {
        if (_pathTransform == null)
            _pathTransform = new SceneObject("pathTransform").Transform;
        // Attach the camera only once. Attaching it again would also add its offset again.
        if (!ReferenceEquals(_cameraTransform.Parent, _pathTransform))
        {
            _pathTransform.SetParent(_cameraTransform.Parent);
            _pathTransform.SetPositionAndRotation(_cameraTransform.Position, _cameraTransform.Rotation);
            _cameraTransform.SetParent(_pathTransform, keepWorldPlace: false);
        }
        if (_isProjectedOnSpline)
            PlaceAnchor();
    }

    public override void UpdateCamera()
    {
        if (!_transformStatic && _isProjectedOnSpline && VehicleTarget is not null && _pathTransform != null)
            PlaceAnchor();
    }

    private void PlaceAnchor()
    {
        if (TryGetRacingLinePoint(_offset.Z, out Vector3 point, out _))
            _pathTransform!.Position = point + _offset;
    }
}
