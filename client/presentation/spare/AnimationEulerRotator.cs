/*
 * Adds the rotation of one frame to stored Euler angles and writes the result to the local
 * rotation. The angles are kept in a field because angles read back from a rotation may be a
 * different but equivalent set.
 */
using Zorvik.Common;

/// <summary>Rotates its object continuously, around all three axes at once.</summary>
public sealed class AnimationEulerRotator : Component, IPausable
{
    /// <summary>Degrees per second.</summary>
    [Authored]
    internal Vector3 _rotationSpeed = Vector3.Up;

    [Authored]
    internal bool _isAffectedByTimeScale;

    [Authored]
    internal bool _isAffectedByPause;

    private Vector3 _currentAngle;
    private bool _paused;

    public Vector3 RotationSpeed => _rotationSpeed;

    public void SetAngle(Vector3 wantedAngle)
    {
        // Wrapped so that the sum stays small and precise: 370 is stored as 10, which is the same
        // rotation.
        _currentAngle = new Vector3(
            Maths.Repeat(wantedAngle.X, 360f),
            Maths.Repeat(wantedAngle.Y, 360f),
            Maths.Repeat(wantedAngle.Z, 360f)
        );
        Transform.LocalRotation = Quaternion.Euler(wantedAngle);
    }

    public void OnGamePaused() => _paused |= _isAffectedByPause;

    /// <summary>
    /// Clears the flag if pauses affect this object, otherwise leaves it as it is.
    /// </summary>
    public void OnGameResumed() => _paused &= !_isAffectedByPause;

    protected override void OnFirstFrame()
    {
        _currentAngle = Transform.LocalEulerAngles;
        PauseManager.Instance.RegisterPausable(this);
    }

    protected override void OnFrame()
    {
        if (!_paused)
            SetAngle(_currentAngle + _rotationSpeed * (_isAffectedByTimeScale ? Clock.FrameTime : Clock.UnscaledFrameTime));
    }

    protected override void OnDestroy()
    {
        if (PauseManager.HasInstance)
            PauseManager.Instance.UnregisterPausable(this);
    }
}
