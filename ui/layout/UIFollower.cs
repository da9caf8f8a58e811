namespace Zorvik.UI;

/// <summary>Keeps its object on another rectangle of the canvas, for example a tooltip on an entry.</summary>
public sealed class UIFollower : Component
{
    [Authored]
    internal UiRect? _target;

    /// <summary>Whether to keep the initial offset from the target.</summary>
    [Authored]
    internal bool _keepOriginalOffset;

    [Authored]
    internal UiRect? _boundsTransform;

    [Authored]
    internal bool _stayInBounds;

    [Authored]
    internal bool _followTargetSize;

    private readonly Vector3[] _corners = new Vector3[4];
    private UiRect? _thisTransform;
    private Vector3 _originalOffset;

    public UiRect? BoundsTransform => _boundsTransform;

    public UiRect? Target
    {
        get => _target;
        set
        {
            _target = value;
            Initialize();
        }
    }

    public void ResetOffset() => _originalOffset = Vector3.Zero;

    public void Replace()
    {
        if (_thisTransform == null || _target == null)
            return;
        _thisTransform.Position = _target.Position + (_keepOriginalOffset ? _originalOffset : Vector3.Zero);
        if (_boundsTransform != null && _stayInBounds)
            _thisTransform.StayInRect(_boundsTransform, _corners);
        if (_followTargetSize)
            _thisTransform.SizeDelta = _target.SizeDelta;
    }

    protected override void OnWake() => _thisTransform = Transform as UiRect;

    protected override void OnFirstFrame() => Initialize();

    protected override void OnLateFrame() => Replace();

    protected override void OnDestroy() => _thisTransform = null;

    private void Initialize()
    {
        if (_target == null)
            return;
        if (
            !ReferenceEquals(
                GetComponentInParent<Canvas>(includeInactive: true),
                _target.SceneObject.GetComponentInParent<Canvas>(includeInactive: true)
            )
        )
        {
            Logger.LogError(GetType().FullName, "The target must be on the same canvas as the follower.");
            Enabled = false;
            return;
        }
        _originalOffset = Transform.Position - _target.Position;
    }
}
