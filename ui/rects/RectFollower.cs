/// <summary>
/// Keeps a rectangle at the position of another rectangle. Ancestors must not be rotated or scaled. The game's content doesn't use this component.
/// </summary>
public sealed class RectFollower : Component
{
    [Authored]
    internal UiRect? _mainRect;

    [Authored]
    internal UiRect? _rectToFolow;

    [Authored]
    internal bool _follow = true;

    [Authored]
    internal bool _zAxis;

    /// <summary>The ancestors of the followed rectangle. Empty if the followed rectangle is set in content.</summary>
    private readonly List<UiRect> _rectParents = [];
    private Vector3 _globalPosition;

    public UiRect? MainRect
    {
        get => _mainRect;
        set => _mainRect = value;
    }

    public bool Follow
    {
        get => _follow;
        set => _follow = value;
    }

    public bool ZAxis
    {
        get => _zAxis;
        set => _zAxis = value;
    }

    public UiRect? RectToFolow
    {
        get => _rectToFolow;
        set
        {
            _rectToFolow = value;
            _rectParents.Clear();
            if (value == null)
                return;
            for (var parent = value.Parent as UiRect; parent is not null; parent = parent.Parent as UiRect)
                _rectParents.Add(parent);
        }
    }

    protected override void OnFrame()
    {
        if (!_follow || _rectToFolow == null || _mainRect == null)
            return;
        _globalPosition = _rectToFolow.LocalPosition;
        foreach (UiRect parent in _rectParents)
            _globalPosition += parent.LocalPosition;
        if (!_zAxis)
            _globalPosition.Z = 0f;
        _mainRect.LocalPosition = _globalPosition;
    }

    protected override void OnDestroy() => RectToFolow = null;
}
