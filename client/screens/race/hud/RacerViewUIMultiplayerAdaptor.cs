using Zorvik.Inputs;

/// <summary>Moves, rotates, scales or hides a part of a racer's view in local multiplayer.</summary>
public sealed class RacerViewUIMultiplayerAdaptor : DeviceConnectionHandler, IRacerViewUI
{
    public enum TransformBehaviour
    {
        DoNotAdapt = 0,
        Offset = 1,
        Set = 2,
    }

    public enum CameraProjectionBehaviour
    {
        DoNotAdapt = 0,
        Perspective = 1,
        Orthographic = 2,
    }

    /// <summary>
    /// Whether to adapt the part only while no input device is connected. If the last device is disconnected during a race, this also happens outside
    /// local multiplayer.
    /// </summary>
    [Authored]
    internal bool _adaptOnlyWhenNoDevice;

    [Authored]
    internal bool _disabled;

    [Authored]
    internal TransformBehaviour _positionAdapting;

    [Authored]
    internal Vector3 _positionAdaptation;

    [Authored]
    internal TransformBehaviour _rotationAdapting;

    /// <summary>In degrees.</summary>
    [Authored]
    internal Vector3 _rotationAdaptation;

    [Authored]
    internal CameraProjectionBehaviour _cameraProjectionAdapting;

    [Authored]
    internal bool _adaptScale;

    [Authored]
    internal Vector3 _scale = Vector3.One;

    private bool _currentlyAdapted;
    private bool _baseCameraOrthographic;
    private Vector3 _baseLocalPosition;
    private Vector3 _baseLocalScale = Vector3.One;
    private Quaternion _baseLocalRotation = Quaternion.Identity;

    public bool AdaptOnlyWhenNoDevice
    {
        get => _adaptOnlyWhenNoDevice;
        set => _adaptOnlyWhenNoDevice = value;
    }

    public bool Disabled
    {
        get => _disabled;
        set => _disabled = value;
    }

    public TransformBehaviour PositionAdapting
    {
        get => _positionAdapting;
        set => _positionAdapting = value;
    }

    public Vector3 PositionAdaptation
    {
        get => _positionAdaptation;
        set => _positionAdaptation = value;
    }

    public TransformBehaviour RotationAdapting
    {
        get => _rotationAdapting;
        set => _rotationAdapting = value;
    }

    public Vector3 RotationAdaptation
    {
        get => _rotationAdaptation;
        set => _rotationAdaptation = value;
    }

    public CameraProjectionBehaviour CameraProjectionAdapting
    {
        get => _cameraProjectionAdapting;
        set => _cameraProjectionAdapting = value;
    }

    public bool AdaptScale
    {
        get => _adaptScale;
        set => _adaptScale = value;
    }

    public Vector3 Scale
    {
        get => _scale;
        set => _scale = value;
    }

    /// <summary>Position on the canvas, or relative to the parent for other objects.</summary>
    private Vector3 Position
    {
        get => Transform is UiRect rect ? new Vector3(rect.AnchoredPosition.X, rect.AnchoredPosition.Y, 0f) : Transform.LocalPosition;
        set
        {
            if (Transform is UiRect rect)
                rect.AnchoredPosition = new Vector2(value.X, value.Y);
            else
                Transform.LocalPosition = value;
        }
    }

    public void Init(RacerView racerView)
    {
        if (racerView.Racer?.RaceMode is { IsLocalMultiplayer: true } && !(_adaptOnlyWhenNoDevice && InputManager.HasMainDevice()))
            Adapt();
    }

    public void Adapt()
    {
        if (_currentlyAdapted)
            return;
        _currentlyAdapted = true;
        _baseLocalScale = Transform.LocalScale;
        _baseLocalPosition = Position;
        _baseLocalRotation = Transform.LocalRotation;
        if (_adaptScale)
            Transform.LocalScale = _scale;
        if (_positionAdapting != TransformBehaviour.DoNotAdapt)
            Position = _positionAdapting == TransformBehaviour.Offset ? Position + _positionAdaptation : _positionAdaptation;
        var turn = Quaternion.Euler(_rotationAdaptation);
        if (_rotationAdapting != TransformBehaviour.DoNotAdapt)
            Transform.LocalRotation = _rotationAdapting == TransformBehaviour.Offset ? Transform.LocalRotation * turn : turn;
        if (_cameraProjectionAdapting != CameraProjectionBehaviour.DoNotAdapt && GetComponent<Camera>() is { } camera)
        {
            _baseCameraOrthographic = camera.IsOrthographic;
            camera.IsOrthographic = _cameraProjectionAdapting == CameraProjectionBehaviour.Orthographic;
        }
        if (_disabled)
            SceneObject.SetActive(false);
    }

    /// <summary>Restores the original values. Offsets are subtracted, so that changes in the meantime are kept.</summary>
    public void UnAdapt()
    {
        if (!_currentlyAdapted)
            return;
        _currentlyAdapted = false;
        if (_adaptScale)
            Transform.LocalScale = _baseLocalScale;
        if (_positionAdapting != TransformBehaviour.DoNotAdapt)
            Position = _positionAdapting == TransformBehaviour.Offset ? Position - _positionAdaptation : _baseLocalPosition;
        if (_rotationAdapting != TransformBehaviour.DoNotAdapt)
        {
            Transform.LocalRotation =
                _rotationAdapting == TransformBehaviour.Offset
                    ? Transform.LocalRotation * Quaternion.Euler(_rotationAdaptation).Inverse
                    : _baseLocalRotation;
        }
        if (_cameraProjectionAdapting != CameraProjectionBehaviour.DoNotAdapt && GetComponent<Camera>() is { } camera)
            camera.IsOrthographic = _baseCameraOrthographic;
        if (_disabled)
            SceneObject.SetActive(true);
    }

    protected override void OnFirstDeviceAttached()
    {
        if (_adaptOnlyWhenNoDevice)
            UnAdapt();
    }

    protected override void OnLastDeviceDetached()
    {
        if (_adaptOnlyWhenNoDevice)
            Adapt();
    }

    protected override void OnEnable()
    {
        if (_currentlyAdapted && _disabled)
            SceneObject.SetActive(false);
    }
}
