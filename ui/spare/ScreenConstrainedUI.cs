/*
 * Moves the element back inside a screen rectangle whenever it has moved. The first frame measures
 * that rectangle once, with margins, and makes a first correction. After that, each late frame
 * compares the position with the last one stored, and only a change leads to the overflow test and
 * the offset. Overflows fills the shared _corners, which GetOffset then reads, so the test has to
 * come first.
 */
using Zorvik.UI;

/// <summary>Keeps a moving element, such as a bubble beside an object, within the screen.</summary>
public sealed class ScreenConstrainedUI : Component
{
    /// <summary>Whether the element returns to its original position when there is space.</summary>
    [Authored]
    internal bool _snapOnOriginalPosition;

    /// <summary>Horizontal and vertical margins.</summary>
    [Authored]
    internal Vector2 _margins;

    /// <summary>Whether the margins are in canvas units instead of pixels.</summary>
    [Authored]
    internal bool _marginsInCanvasSize;

    [Authored]
    internal EngineEvent _overflowEvent = new();

    [Authored]
    internal bool _checkHorizontalOverflow = true;

    [Authored]
    internal bool _checkVertialOverflow = true;

    private UiRect? _rectTr;
    private Canvas? _canvas;
    private Rect _screenRect;
    private Vector3 _lastPosition;
    private Vector3 _originalPosition;
    private Vector3[] _corners = new Vector3[4];

    protected override void OnFirstFrame()
    {
        _rectTr = Transform as UiRect;
        _canvas = GetComponentInParent<Canvas>(includeInactive: true);
        _originalPosition = Transform.LocalPosition;
        // Without a UiRect or a computable screen rectangle there is nothing to constrain against,
        // so the component turns itself off.
        if (_rectTr == null || !UIScreenTools.ComputeScreenRect(_canvas, out _screenRect, _margins, _marginsInCanvasSize))
        {
            Enabled = false;
            return;
        }
        if (Overflows())
            Transform.Position += GetOffset();
        _lastPosition = Transform.Position;
    }

    protected override void OnLateFrame()
    {
        if (_rectTr == null || Transform.Position == _lastPosition)
            return;
        // Going back first means the overflow is measured from the original place, so an earlier
        // correction does not persist.
        if (_snapOnOriginalPosition)
            Transform.LocalPosition = _originalPosition;
        if (Overflows())
        {
            _overflowEvent.Invoke();
            Transform.Position += GetOffset();
        }
        // Stored after the correction, so that the component's own shift does not count as a new
        // movement in the next frame.
        _lastPosition = Transform.Position;
    }

    private bool Overflows()
    {
        UIScreenTools.ComputeWorldCorners(_rectTr!, ref _corners);
        Overflow overflow = UIScreenTools.ComputeOverflow(_corners, _screenRect);
        return (_checkHorizontalOverflow && UIScreenTools.IsHorizontalOverflow(overflow))
            || (_checkVertialOverflow && UIScreenTools.IsVerticalOverflow(overflow));
    }

    /// <summary>
    /// Keeps the largest shift needed per axis. With a left limit of 0 and corners at -30 and 70, X
    /// becomes 30.
    /// </summary>
    private Vector3 GetOffset()
    {
        Vector3 offset = Vector3.Zero;
        foreach (Vector3 corner in _corners)
        {
            for (int i = 0; i < 2; i++)
            {
                if (_screenRect.Min[i] > corner[i])
                    offset[i] = MathF.Max(_screenRect.Min[i] - corner[i], offset[i]);
                else if (_screenRect.Max[i] < corner[i])
                    offset[i] = MathF.Min(_screenRect.Max[i] - corner[i], offset[i]);
            }
        }
        return offset;
    }
}
