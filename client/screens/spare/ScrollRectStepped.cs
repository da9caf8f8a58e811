using Zorvik.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>A popup with a list that snaps to its entries.</summary>
public class ScrollRectStepped : PopupWidget, IEndDragHandler
{
    /// <summary>Number of additional steps that can be selected after the last entry.</summary>
    [Authored]
    internal int offsetLeft;

    /// <summary>Initial selection; -1 for none.</summary>
    [Authored]
    internal int StartSelection = -1;

    private SteppedScroll _steps = null!;
    private Action _setNewSelection = null!;

    /// <summary>Raised when a movement has ended, if the last call of <see cref="GoToNext"/> or <see cref="GoToPrevious"/> requested it.</summary>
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

    public float NormalizedPosition
    {
        get => _steps.NormalizedPosition;
        set => _steps.NormalizedPosition = value;
    }

    public virtual void Initialize() => _steps.Initialize(StartSelection);

    public virtual void SetNewSelection() => _steps.SetNewSelection(mayPassLast: true);

    public void SetSelection(int selection, bool animate) => _steps.SetSelection(selection, animate);

    public void GoToNext(bool raiseCallback) => _steps.GoToNext(raiseCallback);

    public void GoToPrevious(bool raiseCallback) => _steps.GoToPrevious(raiseCallback);

    public void OnSelectionChanged(bool waitClamping) => _steps.OnSelectionChanged(waitClamping);

    public void ValueChange(Vector2 newPosition) => _steps.ValueChange(newPosition);

    public virtual void OnEndDrag(PointerEventData data) => _steps.EndDrag();

    protected override void OnWake()
    {
        base.OnWake();
        _steps = new SteppedScroll(GetComponent<ScrollView>()!, offsetLeft);
        _setNewSelection = SetNewSelection;
        Initialize();
    }

    protected override void OnFrame() => _steps.Update(_setNewSelection);
}
