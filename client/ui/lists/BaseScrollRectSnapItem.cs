using Zorvik.Inputs;

namespace Zorvik.UI;

/// <summary>A page of a snapping view, which comes a page nearer when keys or a gamepad select it.</summary>
public class BaseScrollRectSnapItem : ButtonClassic
{
    [Authored(Optional = true)] internal ScrollRectSnap? _scrollRectSnap;

    private int _itemIndex = -1;

    public int ItemIndex { get => _itemIndex; set => _itemIndex = value; }

    public override void OnSelect(EventData data)
    {
        if (InputManager.UsesSelection && _scrollRectSnap != null)
        {
            int shown = _scrollRectSnap.GetCurrentElementIndex();
            if (shown < _itemIndex) _scrollRectSnap.ScrollToNext();
            else if (shown > _itemIndex) _scrollRectSnap.ScrollToPrevious();
        }
        base.OnSelect(data);
    }

    // For heirs that want nothing of the view.
    public void OnSelectBase(EventData data) => base.OnSelect(data);
    public void OnDeselectBase(EventData data) => OnDeselect(data);

    protected override void OnDestroy()
    {
        _scrollRectSnap = null;
        base.OnDestroy();
    }
}
