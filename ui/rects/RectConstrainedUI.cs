/*
 * Pushes its own rectangle back inside a list of other rectangles in every frame, along one or
 * both axes. The constrainers are applied in list order, each starting from the position the
 * previous one left, so the last one prevails in a conflict.
 */
using Zorvik.UI;

/// <summary>Keeps its rectangle within others.</summary>
public sealed class RectConstrainedUI : Component
{
    [Authored]
    internal List<UiRect?> _constrainers = [];

    [Authored]
    internal bool _isHorizontal = true;

    [Authored]
    internal bool _isVertical = true;

    private readonly Vector3[] _corners = new Vector3[4];
    private UiRect? _rectTransform;

    /// <summary>
    /// Returns the live list, so entries that callers add or remove count from the next pass.
    /// </summary>
    public List<UiRect?> Constrainers => _constrainers;

    public void ConstrainRect()
    {
        if (_rectTransform == null)
        {
            Logger.LogWarning(GetType().FullName, "The object is not an UI object. RectConstrainedUI only works with UI.");
            return;
        }
        foreach (UiRect? constrainer in _constrainers)
        {
            if (constrainer == null)
                continue;
            // A rectangle from 90 to 120 in a constrainer from 0 to 100 extends 20 too far and is
            // moved back by 20.
            if (_isHorizontal && _isVertical)
                _rectTransform.StayInRect(constrainer, _corners);
            else if (_isHorizontal)
                _rectTransform.StayInRect(constrainer, UiAxis.Horizontal, _corners);
            else if (_isVertical)
                _rectTransform.StayInRect(constrainer, UiAxis.Vertical, _corners);
        }
    }

    protected override void OnWake() => _rectTransform = Transform as UiRect;

    protected override void OnFrame() => ConstrainRect();
}
