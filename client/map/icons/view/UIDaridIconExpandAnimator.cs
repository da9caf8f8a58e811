namespace Zorvik.UI;

/// <summary>Expands the icons while the camera is near. Icons close to the screen's edge stay collapsed.</summary>
[FrameOrder(403)]
public sealed class UIDaridIconExpandAnimator : UiBehaviour
{
    /// <summary>Margins at the screen's edges in canvas units.</summary>
    [Storable]
    public sealed class Padding
    {
        [Authored]
        internal float _left;

        [Authored]
        internal float _right;

        [Authored]
        internal float _top;

        [Authored]
        internal float _bottom;
    }

    [Authored]
    internal UIDaridIconMenu? _daridIconMenu;

    [Authored]
    internal CanvasScaler _canvasScaler = null!;

    // Fractions of the camera's distance range. Between the two values the icons keep their state.
    [Authored]
    internal float _animExpandDistanceRatio = 0.1f;

    [Authored]
    internal float _animCollapseDistanceRatio = 0.2f;

    [Authored]
    internal Padding _borderPadding = new();

    private readonly List<UIDaridIcon> _iconList = [];

    // For each icon: whether it should be expanded, and the last state sent.
    private readonly List<bool> _expandlist = [];
    private readonly List<bool> _expandOldlist = [];

    private bool _animIsExpanded;

    private float Ratio => _daridIconMenu != null ? _daridIconMenu.GetCameraDistanceRatio() : 0f;

    public bool IsAnimCanBeExpanded() => Ratio <= _animCollapseDistanceRatio;

    public bool IsAnimCanBeCollapsed() => Ratio > _animExpandDistanceRatio;

    /// <summary>Expands the icons again, because their panels may have been closed in the meantime.</summary>
    public void ForceAnimExpandIfPossible()
    {
        if (!IsAnimCanBeExpanded())
            return;
        for (int i = 0; i < _expandOldlist.Count; i++)
            _expandOldlist[i] = false;
        UpdateIcons();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (_daridIconMenu == null)
            return;
        _daridIconMenu.IconAdded += OnIconAdded;
        _daridIconMenu.IconRemoved += OnIconRemoved;
        foreach (UIDaridIcon icon in _daridIconMenu.CurrentIcons)
            OnIconAdded(icon);
    }

    protected override void OnLateFrame() => UpdateIcons();

    protected override void OnDestroy()
    {
        if (_daridIconMenu != null)
        {
            _daridIconMenu.IconAdded -= OnIconAdded;
            _daridIconMenu.IconRemoved -= OnIconRemoved;
        }
        base.OnDestroy();
    }

    private void UpdateIcons()
    {
        float ratio = Ratio;
        _animIsExpanded = _animIsExpanded ? ratio <= _animCollapseDistanceRatio : ratio <= _animExpandDistanceRatio;
        Vector2 size = _canvasScaler.ReferenceResolution;
        for (int i = 0; i < _iconList.Count; i++)
        {
            Vector2 place = size * 0.5f + (Vector2)_iconList[i].Transform.LocalPosition;
            // An icon that was hidden reappears collapsed, so it may have to be expanded again.
            bool isShown = _iconList[i].SceneObject.ActiveInHierarchy;
            _expandOldlist[i] &= isShown;
            bool isInside =
                place.X > _borderPadding._left
                && place.X <= size.X - _borderPadding._right
                && place.Y > _borderPadding._bottom
                && place.Y <= size.Y - _borderPadding._top;
            _expandlist[i] = isShown && _animIsExpanded && isInside;
            if (_expandlist[i] == _expandOldlist[i])
                continue;
            _expandOldlist[i] = _expandlist[i];
            if (_expandlist[i])
                _iconList[i].AnimExpand();
            else
                _iconList[i].AnimCollapse();
        }
    }

    private void OnIconAdded(UIDaridIcon icon)
    {
        if (!icon.Transform.IsChildOf(Transform) || _iconList.Contains(icon))
            return;
        _iconList.Add(icon);
        _expandlist.Add(false);
        _expandOldlist.Add(false);
    }

    private void OnIconRemoved(UIDaridIcon icon)
    {
        int index = _iconList.IndexOf(icon);
        if (index < 0)
            return;
        _iconList.RemoveAt(index);
        _expandlist.RemoveAt(index);
        _expandOldlist.RemoveAt(index);
    }
}
