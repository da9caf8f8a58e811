using Zorvik.Inputs;

// Moves the cursor with the stick, and the world with the cursor.
public sealed partial class CursorNavigator
{
    // The curves map the stick's deflection to fractions of the maximums. The maximums are in canvas units and seconds.
    [Authored]
    internal AnimationCurve _curveCursorMaxSpeedByDelta = new();

    [Authored]
    internal AnimationCurve _curveCursorAccelerationByDelta = new();

    [Authored]
    internal float _cursorMaxSpeed = 3000f;

    [Authored]
    internal float _cursorMaxAcceleration = 1000f;

    /// <summary>Scrolling speed below which the world stays still, in canvas units per second.</summary>
    [Authored]
    internal float _cameraMinVelocityForMove = 10f;

    /// <summary>Whether a spring pushes the cursor back from the edge. Otherwise, the scrolling world moves the cursor back.</summary>
    [Authored]
    internal bool _useSpring;

    private Vector3 _sightPosition;
    private float _sightVelocity;
    private Vector2 _cameraVelocity;
    private Vector3 _cameraOldTarget;
    private float _camerOldDistance = -1f;

    public static Vector2 TargetVelocity(Vector2 velocity, Vector2 target, float acceleration)
    {
        Vector2 way = target - velocity;
        float step = acceleration * Clock.FrameTime;
        return way.Length <= step ? target : velocity + way.Normalized * step;
    }

    /// <summary>
    /// Moves the cursor away from the screen's edge, where the world would scroll. The camera moves too, so that the cursor points at the same place.
    /// </summary>
    public void AdjustCameraToCursorPosition()
    {
        if (_currentCameraFreeRoam is not { } camera || GetPenetration(_sightPosition) == 0f)
            return;
        ComputeCameraSpeed();
        Vector2 before = _sightPosition;
        _sightPosition = _moveCameraPreventer.IsEmpty() ? ClampTo(_ellipseBorderBegin, before) : ClampPositionToBaseScreen(_sightPosition);
        _sightRoot.LocalPosition = _sightPosition;
        camera.AimAt(camera.GetCurrentlyAimedPoint() + ToWorldOffset(before - (Vector2)_sightPosition), travelDuration: 0f);
    }

    private void UpdateCursorAndCamera()
    {
        if (ZorvikStandaloneInputModule.Module()?.ActionSet is not { } actions || !InputManager.HasMainDevice())
            return;
        bool hasCameraChanged = HasCameraChanged();
        bool isFree = _moveCameraPreventer.IsEmpty();
        _sightPosition = _sightRoot.LocalPosition;
        Vector2 sight = _sightPosition;
        Vector2 offset = sight - _ellipseBorderBegin.Position;
        float penetration = Maths.Clamp01(GetPenetration(sight));
        Vector2 velocity = ReadVelocity(actions.move.Value);
        _cameraVelocity = isFree && penetration > 0f ? offset.Normalized * (_cursorMaxSpeed * penetration) : Vector2.Zero;

        Vector2 against;
        if (_useSpring)
            against = (isFree ? offset.Normalized : offset) * (penetration * _cursorMaxSpeed);
        else
            against = _cameraVelocity * _cursorPosCameraSpeedCoef;
        Vector2 way = (velocity - against) * Clock.FrameTime;
        if (CanMove())
        {
            _sightPosition = isFree ? ClampTo(_ellipseBorderEnd, sight + way) : ClampPositionToBaseScreen(sight + way);
            if (way != Vector2.Zero)
                _userMovedCursor.Alive?.Invoke();
        }
        if (isFree)
            Scroll();
        _sightRoot.LocalPosition = _sightPosition;
        if (velocity != Vector2.Zero || hasCameraChanged)
            _mustUpdateSelection.Alive?.Invoke();
    }

    private bool HasCameraChanged()
    {
        if (_currentCameraFreeRoam is not { } camera)
            return false;
        Vector3 target = camera.GetCurrentlyAimedPoint();
        float distance = camera.CurrentDistance;
        bool hasChanged = target != _cameraOldTarget || distance != _camerOldDistance;
        _cameraOldTarget = target;
        _camerOldDistance = distance;
        return hasChanged;
    }

    private bool CanMove() =>
        _map is not { } map
        || (map.CameraTravelManager?.IsTravelling() != true && map.CameraFreeRoam is { SceneObject.ActiveInHierarchy: true });

    private Vector2 ReadVelocity(Vector2 stick)
    {
        if (!CanMove())
        {
            _sightVelocity = 0f;
            return Vector2.Zero;
        }
        float pushed = stick.Length;
        _sightVelocity += _cursorMaxAcceleration * _curveCursorAccelerationByDelta.Evaluate(pushed) * Clock.FrameTime;
        _sightVelocity = Maths.Clamp(_sightVelocity, 0f, _cursorMaxSpeed * _curveCursorMaxSpeedByDelta.Evaluate(pushed));
        Vector2 velocity = stick.Normalized * _sightVelocity;
        return velocity.Y > 0f ? velocity * _cursorPosCameraSpeedCoef : velocity;
    }

    private void Scroll()
    {
        if (_currentCameraFreeRoam is not { } camera)
            return;
        if (MathF.Abs(_cameraVelocity.X) < _cameraMinVelocityForMove && MathF.Abs(_cameraVelocity.Y) < _cameraMinVelocityForMove)
            return;
        ComputeCameraSpeed();
        camera.AimAt(camera.GetCurrentlyAimedPoint() + ToWorldOffset(_cameraVelocity * Clock.FrameTime), travelDuration: 0f);
    }
}
