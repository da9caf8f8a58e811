/*
 * Disables an animator when a rewind starts and restores its earlier enabled state when the rewind
 * stops. It takes no space in a frame, so writing and reading do nothing and report success.
 */
using Zorvik.Serialization;

namespace Zorvik.Common;

/// <summary>Pauses an animator during a rewind. Its states aren't recorded.</summary>
public sealed class AnimatorRewindUserData : IRewinderUserData
{
    private Animator? _animator;
    private bool _isHeld;
    private bool _wasEnabled;

    private AnimatorRewindUserData(Animator animator) => _animator = animator;

    public static AnimatorRewindUserData[] Create(Animator?[] animators) =>
        [.. animators.Where(animator => animator != null).Select(animator => new AnimatorRewindUserData(animator!))];

    public int GetRewindDataSize() => 0;

    public bool TryWriteRewindData(SerializationWriter writer) => true;

    public bool TryReadRewindData(SerializationReader reader, float timeOffset) => true;

    public void StartRewinding()
    {
        // A repeated start must end here. It would otherwise save false as the earlier state, and
        // the animator would stay disabled after the rewind.
        if (_animator == null || _isHeld)
            return;
        _isHeld = true;
        _wasEnabled = _animator.Enabled;
        _animator.Enabled = false;
    }

    public void StopRewinding()
    {
        if (_animator != null && _isHeld)
            _animator.Enabled = _wasEnabled;
        _isHeld = false;
    }

    public void DestroyRewindData() => _animator = null;
}
