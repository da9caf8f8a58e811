/// <summary>Base class for volumes that can control an animator when a body enters.</summary>
public abstract class AnimatorDriver : Volume
{
    [Authored]
    internal string _animatorObjectName = "AnimInstanceAtRuntime";

    /// <summary>
    /// Compared with case: "Camera" matches "MainCamera" but not "camera".
    /// </summary>
    [Authored]
    internal string _otherColliderNameFilter = "Camera";

    [Authored]
    internal bool _startsOnEnter;

    /// <summary>
    /// Kept after the first successful search, so a later change of `AnimatorObjectName` doesn't
    /// replace it.
    /// </summary>
    private Animator? _runtimeAnimator;

    public string AnimatorObjectName
    {
        get => _animatorObjectName;
        set => _animatorObjectName = value;
    }

    /// <summary>Text that the body's name must contain. Empty for every body.</summary>
    public string OtherColliderNameFilter
    {
        get => _otherColliderNameFilter;
        set => _otherColliderNameFilter = value;
    }

    public bool TryGetAnimator() => TryGetAnimator(out _);

    /// <summary>
    /// The subclass's action on the animator. Runs when a body with a matching name enters, if
    /// `_startsOnEnter` is set.
    /// </summary>
    protected abstract void Start();

    protected bool TryGetAnimator(out Animator animator)
    {
        // Searches on demand, so the object may join the scene after this volume. A failed search
        // is repeated at the next call and logs its warning again.
        if (_runtimeAnimator == null)
        {
            SceneObject? holder = Scenes.FindObject(_animatorObjectName);
            _runtimeAnimator = holder?.GetComponentInChildren<Animator>(includeInactive: true);
            if (holder is null)
                Logger.LogWarning(GetType().Name, $"There is no scene object {_animatorObjectName}");
            else if (_runtimeAnimator is null)
                Logger.LogWarning(GetType().Name, $"{_animatorObjectName} has no animator, neither on itself nor on its children");
        }
        // Null if the method returns false, so callers must check the result first.
        animator = _runtimeAnimator!;
        return _runtimeAnimator != null;
    }

    protected override void OnBodyEnter(RigidBody body)
    {
        if (_startsOnEnter && body.Name.Contains(_otherColliderNameFilter, StringComparison.Ordinal))
            Start();
    }

    protected override void OnDestroy() => _runtimeAnimator = null;
}
