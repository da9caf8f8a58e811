namespace Zorvik.UI;

/// <summary>Makes the scroll view on its object stop at one child at a time.</summary>
public class UIScrollRectStepped : Component, IEndDragHandler, IScrollHandler
{
    /// <summary>Number of additional steps after the last child.</summary>
    [Authored]
    internal int offsetLeft;

    /// <summary>Step to scroll to initially; -1 keeps the current position.</summary>
    [Authored]
    internal int StartSelection = -1;

    private SteppedScroll _steps = null!;
    private Action _setNewSelection = null!;

    /// <inheritdoc cref="SteppedScroll.SelectionChanged"/>
    public event Action<int> SelectionChanged
    {
        add => _steps.SelectionChanged += value;
        remove => _steps.SelectionChanged -= value;
    }

    public int Selected
    {
        get => _steps.Selected;
        set => _steps.Selected = value;
    }

    public void SetSelection(int selection, bool animate) => _steps.SetSelection(selection, animate);

    public void GoToNext(bool raiseCallback) => _steps.GoToNext(raiseCallback);

    public void GoToPrevious(bool raiseCallback) => _steps.GoToPrevious(raiseCallback);

    /// <summary>Updates the steps. Must be called after children were added or removed.</summary>
    public void UpdateLayout() => Initialize();

    public virtual void OnEndDrag(PointerEventData data) => _steps.EndDrag();

    public void OnScroll(PointerEventData data) => _steps.HandleWheel(data.ScrollDelta);

    public virtual void Initialize() => _steps.Initialize(StartSelection);

    public virtual void SetNewSelection() => _steps.SetNewSelection(mayPassLast: false);

    protected override void OnWake()
    {
        _steps = new SteppedScroll(GetComponent<ScrollView>()!, offsetLeft);
        _setNewSelection = SetNewSelection;
        Initialize();
    }

    protected override void OnFrame() => _steps.Update(_setNewSelection);
}
