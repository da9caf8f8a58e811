/// <summary>Looks at a separate object, which other components move.</summary>
public sealed class ReplayCameraTargetingOnPath : IReplayCameraTargeting
{
    [Authored]
    internal SceneObject? _targetPath;

    public override void UpdateCamera()
    {
        if (_targetPath == null)
            return;
        // Read again on each call, because the object can have moved since the last one. With no
        // object, or a destroyed one, the camera keeps its rotation.
        _targetPosition = _targetPath.Transform.Position;
        _cameraTransform.LookAt(_targetPosition);
    }

    /// <summary>
    /// The object is active only while this component is enabled.
    /// </summary>
    protected override void OnEnable() => SetPathActive(true);

    protected override void OnDisable() => SetPathActive(false);

    private void SetPathActive(bool isActive)
    {
        if (_targetPath != null)
            _targetPath.SetActive(isActive);
    }
}
