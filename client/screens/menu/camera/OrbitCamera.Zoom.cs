namespace Zorvik.Common.Camera;

// Controls the zoom: level 0 is the widest field of view, level 1 the narrowest.
public sealed partial class OrbitCamera
{
    private const int CornerCount = 8;

    private const float ReferenceAspect = 16f / 9f;

    /// <summary>Change of the level per notch of the mouse wheel.</summary>
    private const float LevelPerNotch = 0.12f;

    /// <summary>Fraction of the distance to the car's centre that the camera's target moves per frame.</summary>
    private const float CentringFactor = 0.1f;

    /// <summary>Its position and scale define the bounds of the car.</summary>
    [Authored]
    internal SceneObject? _carBoundsCube;

    private readonly Vector3[] _colliderCorners = new Vector3[CornerCount];
    private Vector3 _initialTargetValue;
    private float _zoomTargetLevel;
    private float _zoomTimer;

    /// <summary>Initial distance between two fingers in pixels, or negative without a pinch.</summary>
    private float _pinchZoomInitialGap = -1f;
    private float _pinchZoomInitialZoom;
    private float _middleMouseInitialY;
    private bool _underManualZoomControl;
    private bool _firstFrame = true;

    /// <summary>Change of the level per second while a gamepad trigger is held.</summary>
    private const float TriggerLevelPerSecond = 0.8f;

    /// <param name="way">1 zooms in, -1 zooms out.</param>
    public void ZoomBy(float way)
    {
        if (!_config.enableZoom || _locked || _attractModeRunning)
            return;
        _zoomTargetLevel = Maths.Clamp01(_zoomTargetLevel + way * TriggerLevelPerSecond * Clock.FrameTime);
        _underManualZoomControl = true;
        _zoomTimer = _config.zoomRelaxTime;
    }

    /// <summary>The field of view without zoom. Taller images show more above and below the car.</summary>
    private float MaxFieldOfView =>
        _camera.Aspect >= ReferenceAspect || _camera.Aspect <= 0f
            ? _config.fov
            : 2f * MathF.Atan(MathF.Tan(_config.fov * 0.5f * Maths.ToRadians) * ReferenceAspect / _camera.Aspect) * Maths.ToDegrees;

    private float ZoomLevel
    {
        get => (MaxFieldOfView - _camera.FieldOfView) / (MaxFieldOfView - _config.minZoomFov);
        set => _camera.FieldOfView = MaxFieldOfView + (_config.minZoomFov - MaxFieldOfView) * Maths.Clamp01(value);
    }

    private void ResetZoom()
    {
        _zoomTargetLevel = 0f;
        _pinchZoomInitialGap = -1f;
        _underManualZoomControl = false;
    }

    private void CheckCarBounds()
    {
        if (!_config.autoZoom)
            return;
        if (_carBoundsCube == null)
        {
            Logger.LogError(nameof(OrbitCamera), "OrbitCamera has no car bounds object reference - disabling auto zoom");
            _config.autoZoom = false;
            return;
        }
        Vector3 middle = _carBoundsCube.Transform.Position;
        Vector3 half = _carBoundsCube.Transform.LocalScale * 0.5f;
        for (int i = 0; i < CornerCount; i++)
        {
            float x = (i & 1) == 0 ? -half.X : half.X;
            float y = (i & 2) == 0 ? -half.Y : half.Y;
            float z = (i & 4) == 0 ? -half.Z : half.Z;
            _colliderCorners[i] = middle + new Vector3(x, y, z);
        }
    }

    /// <summary>Zooms so that the car fills the image.</summary>
    private void CheckAutoZoomLevel()
    {
        if (_underManualZoomControl || _forcePositionEnabled)
            return;
        Vector2 low = Vector2.One;
        Vector2 high = Vector2.Zero;
        foreach (Vector3 corner in _colliderCorners)
        {
            Vector3 seen = _camera.WorldToViewportPoint(corner);
            low = new Vector2(MathF.Min(low.X, seen.X), MathF.Min(low.Y, seen.Y));
            high = new Vector2(MathF.Max(high.X, seen.X), MathF.Max(high.Y, seen.Y));
        }
        float nearest = MathF.Min(MathF.Min(low.X, low.Y), MathF.Min(1f - high.X, 1f - high.Y));
        float fieldOfView = (0.5f - nearest) / (0.5f - _config.autoZoomBorder / 100f) * _camera.FieldOfView;
        _zoomTargetLevel = Maths.Clamp01((MaxFieldOfView - fieldOfView) / (MaxFieldOfView - _config.minZoomFov));
        if (_firstFrame)
            ZoomLevel = _zoomTargetLevel;
        if (_config.centreCar)
            CentreOn((low + high) * 0.5f);
    }

    private void CentreOn(Vector2 middle)
    {
        if (Target is not { } target)
            return;
        Ray sight = _camera.ViewportPointToRay(new Vector3(middle.X, middle.Y, 0f));
        var wall = new Plane(-_camera.Transform.Forward, _initialTargetValue);
        if (wall.RayCast(sight, out float distance))
            target.Position = Vector3.Lerp(target.Position, sight.GetPoint(distance), CentringFactor);
    }

    /// <summary>Moves towards the target level. Resets the zoom when the player hasn't changed it for a while.</summary>
    private void ProcessZoom()
    {
        if (Mouse.Scroll.Y != 0f && !_locked && !ScrollView.IsPointedAt)
        {
            _zoomTargetLevel = Maths.Clamp01(_zoomTargetLevel + Mouse.Scroll.Y * LevelPerNotch);
            _underManualZoomControl = true;
            _zoomTimer = _config.zoomRelaxTime;
        }
        float level = ZoomLevel;
        float left = _zoomTargetLevel - level;
        if (MathF.Abs(left) > 1e-4f)
        {
            float step = (_underManualZoomControl ? _config.manualZoomSpeed : _config.autoZoomSpeed) * Clock.FrameTime;
            if (step >= MathF.Abs(left))
                _zoomTimer = _config.zoomRelaxTime;
            ZoomLevel = Maths.MoveTowards(level, _zoomTargetLevel, step);
        }
        if (_zoomTimer <= 0f)
            return;
        _zoomTimer -= Clock.FrameTime;
        if (_zoomTimer <= 0f)
        {
            _underManualZoomControl = false;
            _zoomTargetLevel = 0f;
            _zoomTimer = 0f;
        }
    }

    /// <param name="pixelGap">Distance between two fingers.</param>
    private void CheckPinchZoom(int touchCount, float pixelGap)
    {
        if (!_config.enableZoom)
            return;
        if (Mouse.IsHeld(Mouse.Middle))
        {
            // Simulate a second finger that moves with the mouse.
            if (Mouse.WasPressed(Mouse.Middle))
                _middleMouseInitialY = Mouse.Position.Y;
            touchCount = 2;
            pixelGap = MathF.Max(0f, ScreenUtils.CmsToPixels(2f) + Mouse.Position.Y - _middleMouseInitialY);
        }
        if (touchCount == 2)
        {
            if (_pinchZoomInitialGap < 0f)
            {
                _pinchZoomInitialGap = pixelGap;
                _pinchZoomInitialZoom = ZoomLevel;
                _underManualZoomControl = true;
            }
            float moved = ScreenUtils.PixelsToCms(pixelGap - _pinchZoomInitialGap);
            _zoomTargetLevel = Maths.Clamp01(moved / _config.pinchMaxCm + _pinchZoomInitialZoom);
            _zoomTimer = _config.zoomRelaxTime;
            return;
        }
        if (_pinchZoomInitialGap >= 0f)
        {
            _zoomTargetLevel = ZoomLevel;
            _pinchZoomInitialGap = -1f;
        }
        if (touchCount == 1)
            _zoomTimer = _config.zoomRelaxTime;
    }
}
