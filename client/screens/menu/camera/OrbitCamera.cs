namespace Zorvik.Common.Camera;

/// <summary>Orbits around a car in a menu. Players turn the camera by dragging. Each page of the menu can have its own preset.</summary>
public sealed partial class OrbitCamera : Component
{
    /// <summary>The time of an event that hasn't happened.</summary>
    private const float NoTime = float.MaxValue;

    /// <summary>Speeds are in pixels per frame at this frame rate.</summary>
    private const float FrameRate = 60f;

    /// <summary>Smooths a finger's speed over several frames, because not every frame receives a movement.</summary>
    private const float SpeedSmoothing = 30f;

    private const float TransitionSeconds = 1f;

    /// <summary>Speed at full deflection of a stick.</summary>
    private const float StickSpeed = 18f;

    /// <summary>Factor for the speed when the stick is released.</summary>
    private const float StickDamping = 0.25f;

    [Authored]
    internal Engine.Camera _camera = null!;

    /// <summary>The point around which the camera orbits. Each preset sets its local position.</summary>
    [Authored]
    internal Transform? _target;

    [Authored]
    internal float _yMinLimit = 20f;

    [Authored]
    internal float _yMaxLimit = 40f;

    [Authored]
    internal float _frontDistanceMin = 7f;

    [Authored]
    internal float _mobileRotateDamping = 5f;

    [Authored]
    internal float _minVelocity = 0.15f;

    /// <summary>Rate at which the speed decays exponentially, per second.</summary>
    [Authored]
    internal float _defaultDamping = 0.99f;

    /// <summary>The current preset.</summary>
    [Authored]
    internal OrbitCameraConfig _config = null!;

    // The presets of the pages.
    [Authored]
    internal OrbitCameraConfig _defaultConfig = null!;

    [Authored]
    internal OrbitCameraConfig? _navCustoConfig;

    [Authored]
    internal OrbitCameraConfig? _navResearchConfig;

    [Authored]
    internal OrbitCameraConfig? _matchMakingConfig;

    /// <summary>Angle around the vertical axis.</summary>
    private float _x;

    /// <summary>Angle upwards.</summary>
    private float _y = 15f;

    private Vector2 _velocity;
    private bool _controlEnabled;
    private bool _locked;
    private bool _enableControlOnForcedPositionReached;

    private bool _forcePositionEnabled;
    private Vector2 _forcedPosition;
    private Vector2 _currentPosition;
    private float _t;

    private bool _isAutoRotating;
    private float _autoRotateSide = -1f;
    private float _autoRotateSpeed;

    public Transform? Target => _target.Alive;

    /// <summary>The current preset.</summary>
    public OrbitCameraConfig CameraConfig => _config;

    /// <summary>Angle around the car, from -180 to 180 degrees. 0 is its front.</summary>
    public float Angle => MathF.IEEERemainder(_x, 360f);
    public bool IsControlEnabled => _controlEnabled;
    public bool IsLocked => _locked;

    /// <summary>Rotation in degrees per pixel of a finger's movement.</summary>
    private float DegreesPerPixel => Maths.ToRadians * _mobileRotateDamping;

    public void LoadConfig(OrbitCameraConfig config)
    {
        _config = config;
        _yMinLimit = config.minHeight;
        _yMaxLimit = config.maxHeight;
        SetPosition(new Vector2(config.angle, _y), instant: false);
        _locked = config.lockMotion;
        _isAutoRotating = config.autoRotate;
        ResetZoom();
        CheckCarBounds();
    }

    /// <summary>Applies a preset without moving the camera. A transition in progress continues.</summary>
    public void ApplyConfig(OrbitCameraConfig config)
    {
        _config = config;
        _yMinLimit = config.minHeight;
        _yMaxLimit = config.maxHeight;
        _locked = config.lockMotion;
        _isAutoRotating = false;
    }

    public void ReloadConfig() => LoadConfig(_config);

    public void SetDefaultConfig(bool keepOrientation)
    {
        LoadConfig(_defaultConfig);
        if (keepOrientation)
            _forcedPosition = new Vector2(_x, _y);
    }

    public void SetCustoPosition(bool instant) => LoadConfig(_navCustoConfig!);

    public void SetRnDPosition(bool instant) => LoadConfig(_navResearchConfig!);

    public void SetMatchMakingPosition(bool instant) => LoadConfig(_matchMakingConfig!);

    /// <param name="position">Angles around the vertical axis and upwards.</param>
    public void SetPosition(Vector2 position, bool instant)
    {
        _forcedPosition = position;
        _currentPosition = new Vector2(_x, _y);
        _forcePositionEnabled = true;
        _t = instant ? 1f : 0f;
        _autoRotateSpeed = 0f;
    }

    public void SetTarget(Transform target) => _target = target;

    public void Unlock() => _locked = false;

    /// <summary>Gives the player control, after the current transition if there is one.</summary>
    public void EnableControl()
    {
        if (_forcePositionEnabled)
        {
            _enableControlOnForcedPositionReached = true;
            return;
        }
        _controlEnabled = true;
        _isAutoRotating = false;
    }

    public void DisableControl()
    {
        _controlEnabled = false;
        _enableControlOnForcedPositionReached = false;
        if (MathF.Abs(_velocity.X) < _minVelocity)
            StopAutoRotation();
    }

    /// <summary>Turns the camera with a stick. The camera slows down when the stick is released.</summary>
    public void Steer(Vector2 stick)
    {
        if (_locked || _forcePositionEnabled || _attractModeRunning)
            return;
        _velocity = stick == Vector2.Zero ? _velocity * StickDamping : new Vector2(-stick.X, stick.Y) * StickSpeed;
        _isAutoRotating = false;
    }

    protected override void OnWake()
    {
        if (!_config.enableAttractMode || _attractCamera != null)
            return;
        Logger.LogError(nameof(OrbitCamera), "Attract mode enabled but no attract mode camera set - disabling attract mode");
        _config.enableAttractMode = false;
    }

    protected override void OnFirstFrame()
    {
        _isAutoRotating = _config.autoRotate;
        _autoRotateSpeed = _config.autoRotateSpeed * _autoRotateSide;
        _lastTouchEndTime = Clock.GameTime;
        CheckCarBounds();
        if (Target is { } target)
            _initialTargetValue = target.Position;
    }

    protected override void OnFrame()
    {
        if (_forcePositionEnabled)
            UpdateTransition();
        if (_attractModeRunning)
            return;
        UpdateAutoRotation();
        if (_config.autoZoom)
            CheckAutoZoomLevel();
        _firstFrame = false;
        if (_config.enableZoom)
            ProcessZoom();
    }

    protected override void OnLateFrame()
    {
        if (Target is not { } target)
            return;
        UpdateInputTimes();
        if (CheckAttractMode())
            return;
        if (_controlEnabled && !_locked)
            Follow();
        else if (_forcePositionEnabled)
            FinishTransition();
        else
            ApplyInertia();
        if (_x < -360f)
            _x += 360f;
        else if (_x > 360f)
            _x -= 360f;
        _x = Maths.Clamp(_x, -360f, 360f);
        _y = Maths.Clamp(_y, _yMinLimit, _yMaxLimit);
        Quaternion turn = Quaternion.Euler(_y, _x, 0f);
        Transform.SetPositionAndRotation(target.Position - turn * Vector3.Forward * _frontDistanceMin, turn);
    }

    /// <summary>Moves the camera to its new position. Each frame covers a growing part of the remaining distance.</summary>
    private void UpdateTransition()
    {
        _t += Clock.FrameTime / TransitionSeconds;
        _currentPosition = new Vector2(
            Maths.LerpAngle(_currentPosition.X, _forcedPosition.X, _t),
            Maths.Lerp(_currentPosition.Y, _forcedPosition.Y, _t)
        );
        _frontDistanceMin = Maths.Lerp(_frontDistanceMin, _config.distance, _t);
        _camera.FieldOfView = Maths.Lerp(_camera.FieldOfView, MaxFieldOfView, _t);
        if (Target is not { } target)
            return;
        var place = new Vector3(_config.targetSideOffset, _config.targetUpOffset, _config.targetForwardOffset);
        target.LocalPosition = Vector3.Lerp(target.LocalPosition, place, _t);
    }

    private void FinishTransition()
    {
        _velocity = default;
        _x = _currentPosition.X;
        _y = _currentPosition.Y;
        if (_t < 1f)
            return;
        _t = 0f;
        _forcePositionEnabled = false;
        if (!_enableControlOnForcedPositionReached)
            return;
        _enableControlOnForcedPositionReached = false;
        EnableControl();
    }

    /// <summary>Starts the automatic rotation after some time without movement, and accelerates it slowly.</summary>
    private void UpdateAutoRotation()
    {
        if (_config.autoRotate && !_isAutoRotating)
        {
            if (_velocity.X != 0f || Clock.GameTime - _zeroVelocityStartTime < _config.enableAutoRotateTime)
                return;
            _isAutoRotating = true;
            _zeroVelocityStartTime = NoTime;
        }
        else if (MathF.Abs(_autoRotateSpeed) < _config.autoRotateSpeed)
            _autoRotateSpeed += _autoRotateSide * Clock.FrameTime;
        else
            _autoRotateSpeed = _config.autoRotateSpeed * _autoRotateSide;
    }

    /// <summary>Handles touches. One finger turns the camera, two zoom. The mouse counts as a finger while its left button is held.</summary>
    private void Follow()
    {
        if (Touches.Count == 1)
        {
            Vector2 moved = Touches.Get(0).Delta;
            moved.Y = -moved.Y;
            _x += moved.X * DegreesPerPixel;
            _y += moved.Y * DegreesPerPixel;
            Vector2 speed = moved / MathF.Max(Clock.FrameTime * FrameRate, 0.01f);
            _velocity = Vector2.Lerp(_velocity, speed, Clock.FrameTime * SpeedSmoothing);
        }
        float fingerDistance = 0f;
        if (Touches.Count == 2)
            fingerDistance = Vector2.Distance(Touches.Get(0).Position, Touches.Get(1).Position);
        CheckPinchZoom(Touches.Count, fingerDistance);
    }

    private void ApplyInertia()
    {
        float frames = Clock.FrameTime * FrameRate;
        float speed = MathF.Abs(_velocity.X);
        bool isSlowPush = speed > _minVelocity && speed <= _config.autoRotateSpeed;
        // A slow push continues as automatic rotation.
        if (!_isAutoRotating && _config.autoRotate && isSlowPush)
        {
            _isAutoRotating = true;
            _autoRotateSide = Maths.Sign(_velocity.X);
            _autoRotateSpeed = _config.autoRotateSpeed * _autoRotateSide;
            _velocity.X = _autoRotateSpeed;
        }
        _x += (_isAutoRotating ? _autoRotateSpeed : _velocity.X) * DegreesPerPixel * frames;
        _y += _velocity.Y * DegreesPerPixel * frames;
        _velocity -= _velocity * (_defaultDamping * Clock.FrameTime);
        if (MathF.Abs(_velocity.X) < _minVelocity && (_velocity.X != 0f || _velocity.Y != 0f))
        {
            _velocity = default;
            _zeroVelocityStartTime = Clock.GameTime;
        }
    }

    private void StopAutoRotation()
    {
        _zeroVelocityStartTime = Clock.GameTime;
        _isAutoRotating = false;
        _autoRotateSpeed = 0f;
    }
}
