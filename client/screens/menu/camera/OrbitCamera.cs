namespace Zorvik.Common.Camera;

/// <summary>
/// Turns around a car in a menu: the player drags it, it runs on for a while, and then it may turn by itself. Each page of the menu can
/// have a view of its own.
/// </summary>
public sealed partial class OrbitCamera : Component
{
    /// <summary>"It hasn't happened".</summary>
    private const float NoTime = float.MaxValue;

    /// <summary>Speeds are in pixels a frame, at this many frames a second.</summary>
    private const float FrameRate = 60f;

    /// <summary>A finger's speed is taken over some frames, since not each of them hears of it.</summary>
    private const float SpeedSmoothing = 30f;

    private const float TransitionSeconds = 1f;

    /// <summary>Speed of a stick that is pushed all the way, and what is left of it when the stick is let go.</summary>
    private const float StickSpeed = 18f, StickDamping = 0.25f;

    [Authored] internal Engine.Camera _camera = null!;

    /// <summary>What it turns around. It belongs to the place where cars stand.</summary>
    [Authored(Optional = true)] internal Transform? _target;
    [Authored] internal float _yMinLimit = 20f, _yMaxLimit = 40f;
    [Authored] internal float _frontDistanceMin = 7f;
    [Authored] internal float _mobileRotateDamping = 5f;
    [Authored] internal float _minVelocity = 0.15f;

    /// <summary>The share of its speed that it loses in a second.</summary>
    [Authored] internal float _defaultDamping = 0.99f;

    /// <summary>The one in force, and those for the pages.</summary>
    [Authored] internal OrbitCameraConfig _config = null!, _defaultConfig = null!;
    [Authored(Optional = true)] internal OrbitCameraConfig? _navCustoConfig, _navResearchConfig, _matchMakingConfig;

    /// <summary>Around the axis, and up.</summary>
    private float _x, _y = 15f;
    private Vector2 _velocity;
    private bool _controlEnabled, _locked, _enableControlOnForcedPositionReached;

    private bool _forcePositionEnabled;
    private Vector2 _forcedPosition, _currentPosition;
    private float _t;

    private bool _isAutoRotating;
    private float _autoRotateSide = -1f, _autoRotateSpeed;

    public Transform? Target => _target != null ? _target : null;

    /// <summary>The preset in force.</summary>
    public OrbitCameraConfig CameraConfig => _config;

    /// <summary>Around the car, from its front: up to 180 degrees to either side.</summary>
    public float Angle => MathF.IEEERemainder(_x, 360f);
    public bool IsControlEnabled => _controlEnabled;
    public bool IsLocked => _locked;

    /// <summary>How far the finger's pixels turn the camera.</summary>
    private float DegreesPerPixel => Maths.ToRadians * _mobileRotateDamping;

    public void LoadConfig(OrbitCameraConfig config)
    {
        _config = config;
        (_yMinLimit, _yMaxLimit) = (config.minHeight, config.maxHeight);
        SetPosition(new Vector2(config.angle, _y), instant: false);
        _locked = config.lockMotion;
        _isAutoRotating = config.autoRotate;
        ResetZoom();
        CheckCarBounds();
    }

    /// <summary>The camera stays where it is, or on its way.</summary>
    public void ApplyConfig(OrbitCameraConfig config)
    {
        _config = config;
        (_yMinLimit, _yMaxLimit, _locked, _isAutoRotating) = (config.minHeight, config.maxHeight, config.lockMotion, false);
    }

    public void ReloadConfig() => LoadConfig(_config);

    public void SetDefaultConfig(bool keepOrientation)
    {
        LoadConfig(_defaultConfig);
        if (keepOrientation) _forcedPosition = new Vector2(_x, _y);
    }

    public void SetCustoPosition(bool instant) => LoadConfig(_navCustoConfig!);
    public void SetRnDPosition(bool instant) => LoadConfig(_navResearchConfig!);
    public void SetMatchMakingPosition(bool instant) => LoadConfig(_matchMakingConfig!);

    /// <param name="position">Around the axis, and up.</param>
    public void SetPosition(Vector2 position, bool instant)
    {
        (_forcedPosition, _currentPosition) = (position, new Vector2(_x, _y));
        _forcePositionEnabled = true;
        _t = instant ? 1f : 0f;
        _autoRotateSpeed = 0f;
    }

    public void SetTarget(Transform target) => _target = target;
    public void Unlock() => _locked = false;

    /// <summary>The player takes hold of it; if it is on its way, when it has arrived.</summary>
    public void EnableControl()
    {
        if (_forcePositionEnabled)
        {
            _enableControlOnForcedPositionReached = true;
            return;
        }
        (_controlEnabled, _isAutoRotating) = (true, false);
    }

    public void DisableControl()
    {
        _controlEnabled = _enableControlOnForcedPositionReached = false;
        if (MathF.Abs(_velocity.X) < _minVelocity) StopRotation();
    }

    /// <summary>A stick leads the camera around the car. Let go, it runs on for a little.</summary>
    public void Steer(Vector2 stick)
    {
        if (_locked || _forcePositionEnabled || _attractModeRunning) return;
        _velocity = stick == Vector2.Zero ? _velocity * StickDamping : new Vector2(-stick.X, stick.Y) * StickSpeed;
        _isAutoRotating = false;
    }

    protected override void OnWake()
    {
        if (!_config.enableAttractMode || _attractCamera != null) return;
        Logger.LogError(nameof(OrbitCamera), "Attract mode enabled but no attract mode camera set - disabling attract mode");
        _config.enableAttractMode = false;
    }

    protected override void OnFirstFrame()
    {
        _isAutoRotating = _config.autoRotate;
        _autoRotateSpeed = _config.autoRotateSpeed * _autoRotateSide;
        _lastTouchEndTime = Clock.GameTime;
        CheckCarBounds();
        if (Target is { } target) _initialTargetValue = target.Position;
    }

    protected override void OnFrame()
    {
        if (_forcePositionEnabled) UpdateTransition();
        if (_attractModeRunning) return;
        UpdateAutoRotation();
        if (_config.autoZoom) CheckAutoZoomLevel();
        _firstFrame = false;
        if (_config.enableZoom) ProcessZoom();
    }

    protected override void OnLateFrame()
    {
        if (Target is not { } target) return;
        UpdateInputTimes();
        if (CheckAttractMode()) return;
        if (_controlEnabled && !_locked) Follow();
        else if (_forcePositionEnabled) FinishTransition();
        else ApplyInertia();
        _x = Maths.Clamp(_x < -360f ? _x + 360f : _x > 360f ? _x - 360f : _x, -360f, 360f);
        _y = Maths.Clamp(_y, _yMinLimit, _yMaxLimit);
        Quaternion turn = Quaternion.Euler(_y, _x, 0f);
        Transform.SetPositionAndRotation(target.Position - turn * Vector3.Forward * _frontDistanceMin, turn);
    }

    /// <summary>Quick in the middle of the way, since each frame covers a growing part of what is left.</summary>
    private void UpdateTransition()
    {
        _t += Clock.FrameTime / TransitionSeconds;
        _currentPosition = new Vector2(Maths.LerpAngle(_currentPosition.X, _forcedPosition.X, _t),
            Maths.Lerp(_currentPosition.Y, _forcedPosition.Y, _t));
        _frontDistanceMin = Maths.Lerp(_frontDistanceMin, _config.distance, _t);
        _camera.FieldOfView = Maths.Lerp(_camera.FieldOfView, MaxFieldOfView, _t);
        if (Target is not { } target) return;
        var place = new Vector3(_config.targetSideOffset, _config.targetUpOffset, _config.targetForwardOffset);
        target.LocalPosition = Vector3.Lerp(target.LocalPosition, place, _t);
    }

    private void FinishTransition()
    {
        _velocity = default;
        (_x, _y) = (_currentPosition.X, _currentPosition.Y);
        if (_t < 1f) return;
        (_t, _forcePositionEnabled) = (0f, false);
        if (!_enableControlOnForcedPositionReached) return;
        _enableControlOnForcedPositionReached = false;
        EnableControl();
    }

    /// <summary>The camera gathers speed slowly.</summary>
    private void UpdateAutoRotation()
    {
        if (_config.autoRotate && !_isAutoRotating)
        {
            if (_velocity.X != 0f || Clock.GameTime - _zeroVelocityStartTime < _config.enableAutoRotateTime) return;
            (_isAutoRotating, _zeroVelocityStartTime) = (true, NoTime);
        }
        else if (MathF.Abs(_autoRotateSpeed) < _config.autoRotateSpeed) _autoRotateSpeed += _autoRotateSide * Clock.FrameTime;
        else _autoRotateSpeed = _config.autoRotateSpeed * _autoRotateSide;
    }

    /// <summary>One finger turns it, two bring it nearer. The mouse is a finger while its left button is down.</summary>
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
        CheckPinchZoom(Touches.Count, Touches.Count == 2 ? Vector2.Distance(Touches.Get(0).Position, Touches.Get(1).Position) : 0f);
    }

    private void ApplyInertia()
    {
        float frames = Clock.FrameTime * FrameRate;
        // A slow push becomes a turn that goes on.
        if (!_isAutoRotating && _config.autoRotate && MathF.Abs(_velocity.X) > _minVelocity && MathF.Abs(_velocity.X) <= _config.autoRotateSpeed)
        {
            (_isAutoRotating, _autoRotateSide) = (true, Maths.Sign(_velocity.X));
            _autoRotateSpeed = _velocity.X = _config.autoRotateSpeed * _autoRotateSide;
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

    private void StopRotation()
    {
        _zeroVelocityStartTime = Clock.GameTime;
        (_isAutoRotating, _autoRotateSpeed) = (false, 0f);
    }
}
