using Zorvik.Inputs;

namespace Zorvik.UI;

/// <summary>A page of a snapping view. Selecting the page with keys or a gamepad scrolls the view.</summary>
public class BaseScrollRectSnapItem : ButtonClassic
{
    [Authored]
    internal ScrollRectSnap? _scrollRectSnap;

    private int _itemIndex = -1;

    public int ItemIndex
    {
        get => _itemIndex;
        set => _itemIndex = value;
    }

    public override void OnSelect(EventData data)
    {
        if (InputManager.UsesSelection && _scrollRectSnap != null)
        {
            int shown = _scrollRectSnap.GetCurrentElementIndex();
            if (shown < _itemIndex)
                _scrollRectSnap.ScrollToNext();
            else if (shown > _itemIndex)
                _scrollRectSnap.ScrollToPrevious();
        }
        base.OnSelect(data);
    }

    // Select or deselect the page without scrolling the view.
    public void OnSelectBase(EventData data) => base.OnSelect(data);

    public void OnDeselectBase(EventData data) => OnDeselect(data);

    protected override void OnDestroy()
    {
        _scrollRectSnap = null;
        base.OnDestroy();
    }
}
