using System.Collections;
using DeduzazovudIrad;
using Vehicle;
using Zorvik.Common;

namespace Zorvik.Vehicle;

/// <summary>Opens and closes a door or bonnet. During a close-up, the player can use the handle.</summary>
public sealed partial class PartOpener : ICloseUpBehavior
{
    public enum OpenablePart
    {
        LeftDoor = 0,
        RightDoor = 1,
        EngineHood = 2,
        _count = 3,
    }

    public enum State
    {
        Opened = 0,
        Closed = 1,
    }

    private const EasingType PART_MOVEMENT_EASE = EasingType.Quintic;
    private const float MinReleaseSpeed = 0.0001f;
    private const float SnapSeconds = 0.2f;

    /// <summary>In degrees.</summary>
    [Authored]
    internal float _maxAngle = 80f;

    [Authored]
    internal OpenablePart _part = OpenablePart.RightDoor;

    /// <summary>Factor for the speed in each frame after the handle was released.</summary>
    [Authored]
    internal float _speedDecreaseFactor = 0.9f;

    // Names in the car's model.
    [Authored]
    internal string _partTransformName = "H_DoorR";

    [Authored]
    internal string _handleTransformName = "RightDoor_Handle";

    [Authored]
    internal string _partColliderName = "RightDoor_Collider";

    /// <summary>Axis of the hinge in the local space of the closed part.</summary>
    [Authored]
    internal Vector3 _rotationAxis = Vector3.Up;

    /// <summary>In the local space of the opener.</summary>
    [Authored]
    internal Vector3 _handlePullDirection = Vector3.Right;

    [Authored]
    internal float _openCloseDuration = 1f;

    /// <summary>Up to this ratio the part counts as closed.</summary>
    [Authored]
    internal float _autoCloseRatio = 0.05f;

    private readonly FloatRingBuffer _averageHandleSpeed = new(5);
    private Transform? _partTransform;
    private Collider? _handleCollider;
    private Collider? _partCollider;
    private Quaternion _closedRotation = Quaternion.Identity;

    // How far the part is open, from 0 (closed) to 1.
    private float _ratio;
    private float _lastRatio;

    private RoutineEx? _motionCurrentRoutine;
    private Vector3 _handleLastPosition;
    private State _state = State.Closed;
    private Actor? _selfActor;
    private Listeners<Action<OpenablePart, float>> _partOpenedEvent;
    private Listeners<Action<OpenablePart, float>> _partClosedEvent;

    /// <summary>Raised when the part opens, with the speed of its handle in metres per second.</summary>
    public event Action<OpenablePart, float> PartOpenedEvent
    {
        add => _partOpenedEvent.Add(value);
        remove => _partOpenedEvent.Remove(value);
    }

    /// <summary>Raised when the part closes, with the speed of its handle in metres per second.</summary>
    public event Action<OpenablePart, float> PartClosedEvent
    {
        add => _partClosedEvent.Add(value);
        remove => _partClosedEvent.Remove(value);
    }

    public OpenablePart Part => _part;
    public Collider? HandleCollider => _handleCollider.Alive;
    public Vector3 HandlePullDirection => _handlePullDirection;

    /// <summary>The car of the part, or null for a car that is only displayed.</summary>
    public Actor? SelfActor => _selfActor.Alive;
    public State CurrentOpenState
    {
        get => _state;
        set => _state = value;
    }

    public float Ratio => _ratio;

    /// <param name="stopCurrentMotion">If false, a movement in progress continues and may change the position again.</param>
    public void OpenPart(bool stopCurrentMotion) => SetImmediately(1f, stopCurrentMotion);

    /// <inheritdoc cref="OpenPart"/>
    public void ClosePart(bool stopCurrentMotion) => SetImmediately(0f, stopCurrentMotion);

    public void OpenOverTime(float duration) => Begin(Turn(1f, duration));

    public void CloseOverTime(float duration) => Begin(Turn(0f, duration));

    protected override void OnWake()
    {
        if (GameManager.TryGetInstance?.CurrentGameMode is not IRaceMode)
        {
            FindParts();
            return;
        }
        // Parts can't be opened in a race, and their colliders must not be hit.
        ReadOnlySpan<string> colliderNames = [_handleTransformName, _partColliderName];
        foreach (string name in colliderNames)
            if (Find(name) is { } box)
                Destroy(box.SceneObject);
    }

    /// <summary>Updates the state of the part and the speed of its handle. Only called during a close-up.</summary>
    protected override void OnFrame()
    {
        if (HandleCollider is { } handle)
        {
            if (_handleLastPosition != Vector3.Zero && Clock.FrameTime > 0f)
                _averageHandleSpeed.Add(Vector3.Distance(handle.Transform.Position, _handleLastPosition) / Clock.FrameTime);
            _handleLastPosition = handle.Transform.Position;
        }
        CheckState();
    }

    protected override void OnDestroy()
    {
        EndCloseUp(forceClose: false);
        EndMotion();
        _partTransform = null;
        _handleCollider = null;
        _partCollider = null;
        _selfActor = null;
        _playerInteractionPreventers.Clear();
        base.OnDestroy();
    }

    private void FindParts()
    {
        _selfActor = GetComponentInParent<Actor>(includeInactive: true);
        _partTransform = Find(_partTransformName);
        if (_partTransform is null)
        {
            Log.Error($"Unable to find the transform : {_partTransformName}");
            return;
        }
        _closedRotation = _partTransform.LocalRotation;
        _handleCollider = Find(_handleTransformName)?.GetComponent<Collider>();
        if (_handleCollider is null)
            Log.Warning($"Unable to find the transform : {_handleTransformName}. User won't be able to open this part.");
        _partCollider = Find(_partColliderName)?.GetComponent<Collider>();
        if (_partCollider is null)
        {
            Log.Warning(
                $"Unable to find the transform : {_partColliderName}. The close up camera won't be able to detect that this part is opened"
                    + " and will pass through it."
            );
        }
        // The colliders move with the part.
        _handleCollider?.Transform.SetParent(_partTransform);
        _partCollider?.Transform.SetParent(_partTransform);
    }

    private Transform? Find(string name) =>
        GetComponentsInChildren<Transform>(includeInactive: true).FirstOrDefault(each => each.Name == name);

    private void CheckState()
    {
        bool isOpen = _ratio > _autoCloseRatio;
        if (isOpen == (_state == State.Opened))
            return;
        _state = isOpen ? State.Opened : State.Closed;
        (isOpen ? _partOpenedEvent : _partClosedEvent).Alive?.Invoke(_part, _averageHandleSpeed.Mean);
    }

    private void SetImmediately(float ratio, bool stopCurrentMotion)
    {
        if (stopCurrentMotion)
            EndMotion();
        _lastRatio = _ratio;
        Rotate(ratio);
        if (!Enabled)
            CheckState();
    }

    private void Rotate(float ratio)
    {
        _ratio = ratio;
        if (_partTransform == null)
            return;
        _partTransform.LocalRotation = _closedRotation * Quaternion.AngleAxis(_maxAngle * Maths.Clamp01(ratio), _rotationAxis);
    }

    private void Begin(IEnumerator motion)
    {
        EndMotion();
        PreventMerging();
        // Not a routine of this component, which is only enabled during close-ups.
        _motionCurrentRoutine = RoutineManager.Start(motion);
    }

    /// <summary>Prevents the car's meshes from being merged while a part moves.</summary>
    private void PreventMerging()
    {
        if (SelfActor is { } car && _partTransform != null && !car.IsMergedSeparately(_partTransform))
            car.AddMergePreventer(this);
    }

    private void EndMotion()
    {
        RoutineManager.Stop(_motionCurrentRoutine);
        _motionCurrentRoutine = null;
        SelfActor?.RemoveMergePreventer(this);
    }

    /// <summary>Turns the part to a ratio.</summary>
    /// <param name="duration">Seconds for the whole way between closed and open. A shorter way takes less time.</param>
    private IEnumerator Turn(float target, float duration)
    {
        float start = _ratio;
        float way = MathF.Abs(target - start);
        float time = 0f;
        while (way > 0f && time < duration * way)
        {
            yield return null;
            time += Clock.FrameTime;
            Rotate(Maths.Lerp(start, target, Easing.EaseInOut(time / (duration * way), PART_MOVEMENT_EASE)));
        }
        Rotate(target);
        FinishMotion();
    }

    /// <summary>Lets the part continue with the speed that it had when it was released.</summary>
    private IEnumerator FinishMovement()
    {
        float speed = (_ratio - _lastRatio) / MathF.Max(Clock.FrameTime, 0.001f);
        while (_ratio is > 0f and < 1f && MathF.Abs(speed) > MinReleaseSpeed)
        {
            yield return null;
            Rotate(_ratio + speed * Clock.FrameTime);
            speed *= _speedDecreaseFactor;
        }
        Rotate(Maths.Clamp01(_ratio));
        FinishMotion();
    }

    private void FinishMotion()
    {
        _motionCurrentRoutine = null;
        SelfActor?.RemoveMergePreventer(this);
        CheckState();
    }
}
