/*
 * Sets the opacity of a canvas group to one of two values; Lock and Unlock both go through
 * SetLocked. The lock state isn't stored, so a changed alpha value shows only after the next call.
 */
namespace Zorvik.UI;

/// <summary>A canvas group that is dimmed while it is locked.</summary>
[Storable]
public sealed class LockableCanvasGroupInfo
{
    [Authored]
    internal CanvasGroup? _lockableGroup;

    [Authored]
    internal float _unlockedAlpha = 1f;

    [Authored]
    internal float _lockedAlpha = 0.5f;

    public CanvasGroup? LockableGroup
    {
        get => _lockableGroup;
        set => _lockableGroup = value;
    }

    public float UnlockedAlpha
    {
        get => _unlockedAlpha;
        // Clamped to the range 0 to 1, so 1.5 is stored as 1.
        set => _unlockedAlpha = Maths.Clamp01(value);
    }

    public float LockedAlpha
    {
        get => _lockedAlpha;
        set => _lockedAlpha = Maths.Clamp01(value);
    }

    public void Lock() => SetLocked(true);

    public void Unlock() => SetLocked(false);

    public void SetLocked(bool locked)
    {
        if (_lockableGroup != null)
            _lockableGroup.Alpha = locked ? _lockedAlpha : _unlockedAlpha;
    }
}
