/*
 * Offers the paints of one target as a row and keeps track of which is selected. Show starts from
 * the actor's present paint, replaces the old items and marks the match; a click runs through
 * Choose, which stores the paint, moves the mark and raises OnPaintChosen. The event carries this
 * object, and listeners read SelectedPaint from it. The actor's own paint isn't changed here.
 */
using Vehicle;
using Zorvik.Vehicle;

/// <summary>A row of paints for one area of a car.</summary>
public sealed class StudioCustomizationUIPaintTarget : Component
{
    [Authored]
    internal Label? _textPaintTarget;

    [Authored]
    internal Label? _textPaintName;

    /// <summary>Attached to the selected paint.</summary>
    [Authored]
    internal UiRect? _selectionFrame;

    [Authored]
    internal UiRect? _paintItemsParent;

    [Authored]
    internal StudioCustomizationUIPaintItem _paintItemTemplate = null!;

    private readonly List<StudioCustomizationUIPaintItem> _instanciatedPaintItems = [];
    private Listeners<Action<StudioCustomizationUIPaintTarget>> _onPaintChosenEvent;

    public event Action<StudioCustomizationUIPaintTarget> OnPaintChosen
    {
        add => _onPaintChosenEvent.Add(value);
        remove => _onPaintChosenEvent.Remove(value);
    }

    public PaintDescription? SelectedPaint { get; private set; }
    public ActorPaint? ActorPaint { get; private set; }
    public IReadOnlyList<StudioCustomizationUIPaintItem> PaintItems => _instanciatedPaintItems;

    public void Show(ActorPaint actorPaint, List<PaintDescription> installablePaints)
    {
        ActorPaint = actorPaint;
        SelectedPaint = actorPaint.Description;
        if (_textPaintTarget != null)
            _textPaintTarget!.Text = $"{actorPaint.PaintTarget}";
        Clear();
        foreach (PaintDescription paint in installablePaints)
        {
            StudioCustomizationUIPaintItem item = Clone(
                    _paintItemTemplate.SceneObject,
                    _paintItemsParent != null ? _paintItemsParent! : Transform
                )
                .GetComponent<StudioCustomizationUIPaintItem>()!;
            item.SceneObject.SetActive(true);
            item.Show(paint);
            item.OnPaintClicked += Choose;
            _instanciatedPaintItems.Add(item);
        }
        // Needs the items to exist, since it looks for the one that holds SelectedPaint.
        MarkSelected();
    }

    protected override void OnDestroy()
    {
        ActorPaint = null;
        SelectedPaint = null;
        _onPaintChosenEvent = default;
        base.OnDestroy();
    }

    private void Choose(StudioCustomizationUIPaintItem item)
    {
        // Paints are compared by reference, so clicking the selected one again raises no event.
        if (ReferenceEquals(item.PaintDescription, SelectedPaint))
            return;
        // Set before the event, because StudioCustomizationUI reads SelectedPaint in its handler.
        SelectedPaint = item.PaintDescription;
        MarkSelected();
        _onPaintChosenEvent.Alive?.Invoke(this);
    }

    private void MarkSelected()
    {
        if (_textPaintName != null)
            _textPaintName!.Text = SelectedPaint?.Name ?? "";
        // The paint in use may be missing from the installable ones. After Show the frame then
        // stays hidden, as Clear left it, while the name is still displayed.
        if (
            _selectionFrame == null
            || _instanciatedPaintItems.Find(item => ReferenceEquals(item.PaintDescription, SelectedPaint)) is not { } chosen
        )
            return;
        _selectionFrame!.SetParent(chosen.Transform, keepWorldPlace: false);
        _selectionFrame.SceneObject.SetActive(true);
    }

    /// <summary>Removes the paints. Keeps the selection frame, which is a child of the selected paint.</summary>
    private void Clear()
    {
        if (_selectionFrame != null)
        {
            // Moved out before the items are destroyed, or the frame would go with its parent and
            // the next Show would lack it.
            _selectionFrame.SetParent(Transform, keepWorldPlace: false);
            _selectionFrame.SceneObject.SetActive(false);
        }
        foreach (StudioCustomizationUIPaintItem item in _instanciatedPaintItems)
            Destroy(item.SceneObject);
        _instanciatedPaintItems.Clear();
    }
}
