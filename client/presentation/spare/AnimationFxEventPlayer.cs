/*
 * Connects requests from an animation to a particle system. On waking, it adds an
 * `AnimationFxEventSlave` to the animator's object, whose events reach `PlayFx` and `StopFx`
 * through two overridable handlers. The effect itself is cloned from the template in the first
 * frame, so requests before that do nothing.
 */
using Zorvik.Common;

/// <summary>Plays an effect when an animation on its object or a child requests it.</summary>
public class AnimationFxEventPlayer : Component
{
    [Authored]
    internal ParticleSystem? _fxTemplate;

    [Authored]
    internal string _fxParentTransformName = "";

    [Authored]
    internal bool _allowIncompleteTransformName = true;

    [Authored]
    internal bool _overrideLocalPosition;

    [Authored]
    internal Vector3 _fxLocalPosition;

    private AnimationFxEventSlave? _targetSlave;

    public ParticleSystem? FxTemplate
    {
        get => _fxTemplate;
        set => _fxTemplate = value;
    }

    /// <summary>The name of the child object to which the effect is attached. If empty, the effect is attached to this object.</summary>
    public string FxParentTransformName
    {
        get => _fxParentTransformName;
        set => _fxParentTransformName = value;
    }

    public bool AllowIncompleteTransformName
    {
        get => _allowIncompleteTransformName;
        set => _allowIncompleteTransformName = value;
    }

    /// <summary>Whether the effect is placed at <see cref="FxLocalPosition"/> instead of at its template's position.</summary>
    public bool OverrideLocalPosition
    {
        get => _overrideLocalPosition;
        set => _overrideLocalPosition = value;
    }

    public Vector3 FxLocalPosition
    {
        get => _fxLocalPosition;
        set => _fxLocalPosition = value;
    }

    public ParticleSystem? InstantiatedFx { get; private set; }

    protected override void OnWake()
    {
        // Without an animator there are no requests, but other code can still call `PlayFx` and
        // `StopFx`.
        if (GetComponentInChildren<Animator>(includeInactive: true) is not { } animator)
            return;
        _targetSlave = animator.SceneObject.AddComponent<AnimationFxEventSlave>();
        _targetSlave.PlayReceived += OnPlayReceived;
        _targetSlave.StopReceived += OnStopReceived;
    }

    protected override void OnDestroy()
    {
        // Only the added component is removed, since the animator's object isn't owned by this
        // one. The effect was cloned here, so its whole object goes.
        if (_targetSlave != null)
            Destroy(_targetSlave);
        if (InstantiatedFx != null)
            Destroy(InstantiatedFx.SceneObject);
        _targetSlave = null;
        InstantiatedFx = null;
    }

    protected override void OnFirstFrame()
    {
        // Null if no child has the name, and then no effect is created. Name, template and
        // position are read only here, so later changes don't alter an existing effect.
        Transform? parent =
            _fxParentTransformName.Length == 0
                ? Transform
                : Transform.FindChildRecursively(_fxParentTransformName, _allowIncompleteTransformName);
        if (InstantiatedFx != null || _fxTemplate == null || parent is null)
            return;
        InstantiatedFx = Clone(_fxTemplate, parent);
        if (_overrideLocalPosition)
            InstantiatedFx.Transform.LocalPosition = _fxLocalPosition;
    }

    public virtual void PlayFx()
    {
        if (InstantiatedFx != null)
            InstantiatedFx.Play();
    }

    public virtual void StopFx()
    {
        if (InstantiatedFx != null)
            InstantiatedFx.Stop();
    }

    /// <summary>
    /// Override this to change the response to the animation without changing `PlayFx` for direct
    /// callers.
    /// </summary>
    protected virtual void OnPlayReceived() => PlayFx();

    protected virtual void OnStopReceived() => StopFx();
}
