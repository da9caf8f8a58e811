using Zorvik.Graphics;

namespace Zorvik.Vehicle;

// Handles touches on the handle.
public sealed partial class PartOpener
{
    private const float RAYCAST_DISTANCE = 10f;
    private const float CentimetersPerInch = 2.54f;

    /// <summary>The part that the player has grabbed. Only one part can be grabbed at a time.</summary>
    private static PartOpener? _grabbedPart;

    /// <summary>
    /// How far the player must open the part before releasing the handle, from 0 (closed) to 1. If the part is less open, the attempt counts as
    /// failed. After several failed attempts, arrows show the direction.
    /// </summary>
    [Authored]
    internal float _helpersTriggerRatio = 0.05f;

    [Authored]
    internal int _helpersTriggerAttempts = 2;

    /// <summary>In centimetres on the screen. A shorter movement counts as a press.</summary>
    [Authored]
    internal float _slideTriggerThreshold = 0.5f;

    private readonly HashSet<object> _playerInteractionPreventers = [];

    /// <summary>
    /// Difference between the part's ratio and <see cref="FindRatio"/> at the start of the drag. Keeping it prevents the part from jumping to the
    /// finger.
    /// </summary>
    private float? _offsetRatio;
    private float _distance;
    private int _currentAttempts;
    private bool _canGrabHandle;
    private bool _showHelpers;
    private Listeners<Action<bool>> _showHelpersEvent;

    static PartOpener() => GameLoop.Ended += static () => _grabbedPart = null;

    /// <summary>Raised with whether to show arrows for the direction.</summary>
    public event Action<bool> ShowHelpersEvent
    {
        add => _showHelpersEvent.Add(value);
        remove => _showHelpersEvent.Remove(value);
    }

    public bool Interactable => _playerInteractionPreventers.Count == 0;

    public void AddInteractionPreventer(object owner)
    {
        _playerInteractionPreventers.Add(owner);
        if (ReferenceEquals(_grabbedPart, this))
            Release();
    }

    public bool RemoveInteractionPreventer(object owner) => _playerInteractionPreventers.Remove(owner);

    public void OnTouch(Vector2 position, Vector2 deltaPosition, TouchPhase phase)
    {
        if (!Interactable)
            return;
        bool isGrabbed = ReferenceEquals(_grabbedPart, this);
        switch (phase)
        {
            case TouchPhase.Began:
                _distance = 0f;
                ShowHelpers(false);
                _canGrabHandle = IsHandleAt(position);
                break;
            case TouchPhase.Moved:
                _distance += deltaPosition.Length;
                if (_canGrabHandle && _grabbedPart is null)
                    Grab();
                if (ReferenceEquals(_grabbedPart, this))
                    Follow(position);
                break;
            case TouchPhase.Ended or TouchPhase.Canceled when isGrabbed:
                Release();
                break;
            case TouchPhase.Ended or TouchPhase.Canceled when _canGrabHandle:
                _canGrabHandle = false;
                Toggle();
                break;
        }
    }

    protected override void OnCloseUpStart()
    {
        ActivateColliders(true);
        TouchDeviceInputManager.Touch += OnTouch;
    }

    protected override void OnCloseUpEnd(bool forceClose)
    {
        if (ReferenceEquals(_grabbedPart, this))
            ReleasePart();
        if (forceClose)
            ClosePart(stopCurrentMotion: true);
        TouchDeviceInputManager.Touch -= OnTouch;
        ActivateColliders(false);
    }

    /// <summary>Activates or deactivates the colliders. Outside of a close-up, other objects would collide with them.</summary>
    private void ActivateColliders(bool isActive)
    {
        ReadOnlySpan<Collider?> colliders = [_handleCollider, _partCollider];
        foreach (Collider? collider in colliders)
            if (collider != null)
                collider.SceneObject.SetActive(isActive);
    }

    private bool IsHandleAt(Vector2 position)
    {
        if (CameraManager.MainFrameCurrentCamera is not { } eye || HandleCollider is not { } handle)
            return false;
        Ray ray = eye.ScreenPointToRay(position);
        return Vector3.Dot(ray.Direction, Transform.TransformDirection(_handlePullDirection)) < 0f
            && handle.RayCast(ray, RAYCAST_DISTANCE, out _);
    }

    private void Grab()
    {
        _canGrabHandle = false;
        _grabbedPart = this;
        CameraCloseUp?.AddMovePreventer(this);
        EndMotion();
        PreventMerging();
    }

    private void Follow(Vector2 position)
    {
        if (FindRatio(position) is not { } touched)
            return;
        _offsetRatio ??= _ratio - touched;
        _lastRatio = _ratio;
        Rotate(touched + _offsetRatio.Value);
        if (_ratio > _helpersTriggerRatio)
            _currentAttempts = 0;
    }

    /// <summary>Returns how far the part would be open if its handle was under the finger.</summary>
    private float? FindRatio(Vector2 position)
    {
        if (CameraManager.MainFrameCurrentCamera is not { } eye || _partTransform == null || HandleCollider is not { } handle)
            return null;
        Transform part = _partTransform;
        Quaternion frame = part.Parent is { } parent ? parent.Rotation * _closedRotation : _closedRotation;
        Vector3 axis = frame * _rotationAxis;
        Vector3 arm = part.Rotation.Inverse * (handle.Transform.Position - part.Position);
        Vector3 closed = frame * arm;
        Vector3 opened = Quaternion.AngleAxis(_maxAngle, axis) * closed;
        Vector3 way = opened - closed;
        var plane = new Plane(Vector3.Cross(way.Normalized, axis).Normalized, part.Position + opened);
        if (!eye.ScreenPointToPlanePoint(position, plane, out Vector3 point))
            return null;
        return Maths.Clamp01(Vector3.Dot(point - part.Position - closed, way) / way.SquareLength);
    }

    private void Release()
    {
        if (_ratio >= _helpersTriggerRatio)
            ShowHelpers(false);
        else if (++_currentAttempts >= _helpersTriggerAttempts)
            ShowHelpers(true);
        ReleasePart();
        if (_distance / Graphics.GraphicsQualityManager.GetCurrentDpi() * CentimetersPerInch < _slideTriggerThreshold)
            Toggle();
        else if (_ratio > 0f && _ratio <= _autoCloseRatio)
            CloseOverTime(SnapSeconds);
        else
            Begin(FinishMovement());
    }

    private void ReleasePart()
    {
        CameraCloseUp?.RemoveMovePreventer(this);
        _grabbedPart = null;
        _offsetRatio = null;
    }

    private void Toggle()
    {
        if (_state == State.Closed)
            OpenOverTime(_openCloseDuration);
        else
            CloseOverTime(_openCloseDuration);
    }

    private void ShowHelpers(bool show)
    {
        if (show)
            _currentAttempts = 0;
        if (show == _showHelpers)
            return;
        _showHelpers = show;
        _showHelpersEvent.Alive?.Invoke(show);
    }
}
