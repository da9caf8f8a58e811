/// <summary>Keeps its object facing the main camera, with the same roll.</summary>
public sealed class MainCameraBillboardRotation : UiBehaviour
{
    private Transform? _mainCameraTarget;

    public void FaceMainCamera()
    {
        if (_mainCameraTarget == null)
            return;
        Vector3 forward = (_mainCameraTarget.Position - Transform.Position).Normalized;
        // The camera's up is rarely perpendicular to the new forward direction, so two cross
        // products rebuild it. With up (0, 1, 0) and forward (0, 0, 1), side is (1, 0, 0) and the
        // result is (0, 1, 0) again.
        Vector3 side = Vector3.Cross(_mainCameraTarget.Up, forward).Normalized;
        Transform.Rotation = Quaternion.LookRotation(forward, Vector3.Cross(forward, side).Normalized);
    }

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        // The event reports only later changes, so the camera already in use has to be passed by
        // hand.
        OnMainCameraChanged(CameraManager.MainFrameCurrentCamera);
        if (CameraManager.TryGetInstance is { } cameras)
            cameras.MainCameraChanged += OnMainCameraChanged;
    }

    protected override void OnLateFrame() => FaceMainCamera();

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _mainCameraTarget = null;
        if (CameraManager.TryGetInstance is { } cameras)
            cameras.MainCameraChanged -= OnMainCameraChanged;
    }

    /// <summary>
    /// Without a living camera the target becomes null, and FaceMainCamera then leaves the rotation
    /// alone.
    /// </summary>
    private void OnMainCameraChanged(Camera? camera) => _mainCameraTarget = camera.Alive?.Transform;
}
