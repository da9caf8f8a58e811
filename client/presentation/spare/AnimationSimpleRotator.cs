/*
 * Turns a transform by the difference between the wanted angle and the one already applied, which
 * `_currentAngle` holds. The first frame chooses the transform, applies the random starting angle
 * and registers for pauses. Later frames add speed times scaled frame time unless the game is
 * paused.
 */
using Zorvik.Common;

/// <summary>Rotates an object continuously around one of its axes, starting at a random angle.</summary>
public sealed class AnimationSimpleRotator : Component, IPausable
{
    /// <summary>Degrees per second.</summary>
    [Authored]
    internal float _rotationSpeed = -450f;

    [Authored]
    internal Vector3 _rotationAxis = Vector3.Forward;

    [Authored]
    internal string _rotatingTransform = "";

    [Authored]
    internal float _startingMinAngle;

    [Authored]
    internal float _startingMaxAngle;

    /// <summary>
    /// Set in the first frame. `SetAngle` needs it, so call that only afterwards.
    /// </summary>
    private Transform _appliedTranform = null!;
    /// <summary>
    /// Total angle applied so far. 0 stands for the rotation that the object had before.
    /// </summary>
    private float _currentAngle;
    private bool _paused;

    /// <summary>The name of the child object that rotates. If empty, this object does.</summary>
    public string RotatingTransform
    {
        get => _rotatingTransform;
        set => _rotatingTransform = value;
    }

    public float RotationSpeed
    {
        get => _rotationSpeed;
        set => _rotationSpeed = value;
    }

    public Vector3 RotationAxis
    {
        get => _rotationAxis;
        set => _rotationAxis = value;
    }

    public float StartingMinAngle
    {
        get => _startingMinAngle;
        set
        {
            // Keeps the range ordered by raising the maximum if needed: with 0 to 90, a minimum of
            // 120 gives 120 to 120.
            _startingMinAngle = value;
            _startingMaxAngle = MathF.Max(_startingMaxAngle, value);
        }
    }

    public float StartingMaxAngle
    {
        get => _startingMaxAngle;
        set
        {
            // Lowers the minimum if needed: with 30 to 90, a maximum of 10 gives 10 to 10.
            _startingMinAngle = MathF.Min(_startingMinAngle, value);
            _startingMaxAngle = value;
        }
    }

    /// <summary>Rotates the object to an angle around its axis. Other rotations of the object are kept.</summary>
    public void SetAngle(float wantedAngle)
    {
        // From 350 to 340, this turns by -10 degrees. Multiplying on the right makes the axis
        // relative to the object itself.
        _appliedTranform.LocalRotation *= Quaternion.AngleAxis(wantedAngle - _currentAngle, _rotationAxis);
        _currentAngle = wantedAngle;
    }

    public void OnGamePaused() => _paused = true;

    public void OnGameResumed() => _paused = false;

    protected override void OnFirstFrame()
    {
        // Needs the exact name. If no child has it, this object rotates instead.
        _appliedTranform =
            _rotatingTransform.Length == 0
                ? Transform
                : Transform.FindChildRecursively(_rotatingTransform, allowIncompleteName: false) ?? Transform;
        SetAngle(SharedRandom.Range(_startingMinAngle, _startingMaxAngle));
        PauseManager.Instance.RegisterPausable(this);
    }

    protected override void OnFrame()
    {
        if (!_paused)
            SetAngle(_currentAngle + Clock.FrameTime * _rotationSpeed);
    }

    protected override void OnDestroy()
    {
        if (PauseManager.HasInstance)
            PauseManager.Instance.UnregisterPausable(this);
    }
}
