using Zorvik.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>A popup whose steps come to rest one by one.</summary>
public class ScrollRectStepped : PopupWidget, IEndDragHandler
{
    /// <summary>Steps behind the last child that may be chosen too.</summary>
    [Authored] internal int offsetLeft;

    /// <summary>Where it glides to at first; -1 leaves it where it is.</summary>
    [Authored] internal int StartSelection = -1;

    private SteppedScroll _steps = null!;
    private Action _setNewSelection = null!;

    /// <summary>The step on which a move has ended that asked to be told.</summary>
    public event Action<int> SelectionChanged { add => _steps.SelectionChanged += value; remove => _steps.SelectionChanged -= value; }

    public int Selected { get => _steps.Selected; set => _steps.Selected = value; }
    public float NormalizedPosition { get => _steps.NormalizedPosition; set => _steps.NormalizedPosition = value; }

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
