/*
 * Fills a panel with one item for each part and each paint target of a car that offers a choice.
 * Display clears the panel, then AddPart and AddPaint ask the model description for the options,
 * skip what can't be varied and clone a template for the rest. A choice in an item comes back
 * through its event and is passed on as onPartChosen or onPaintChosen. The two item lists record
 * what was cloned, so that Clear can destroy it.
 */
using Vehicle;
using Zorvik.Vehicle;

/// <summary>Lists the customizable parts and paints of a car. Doesn't apply the selection itself.</summary>
public sealed class StudioCustomizationUI : Component
{
    // Without these layouts, everything is placed directly in this panel.
    [Authored]
    internal UiRect? _cosmeticPartsLayout;

    [Authored]
    internal UiRect? _performancePartsLayout;

    [Authored]
    internal UiRect? _paintsLayout;

    [Authored]
    internal StudioCustomizationUIPartItem _partItemTemplate = null!;

    [Authored]
    internal StudioCustomizationUIPaintTarget _paintTargetItemTemplate = null!;

    [Authored]
    public PartChosenEvent onPartChosen = new();

    [Authored]
    public PaintChosenEvent onPaintChosen = new();

    private readonly List<StudioCustomizationUIPartItem> _instanciatedPartItems = [];
    private readonly List<StudioCustomizationUIPaintTarget> _instanciatedPaintItems = [];

    /// <summary>
    /// Live views of the lists: Display empties and refills them, so a caller mustn't keep the
    /// items across calls.
    /// </summary>
    public IReadOnlyList<StudioCustomizationUIPartItem> PartItems => _instanciatedPartItems;
    public IReadOnlyList<StudioCustomizationUIPaintTarget> PaintItems => _instanciatedPaintItems;

    public void Display(Actor modifiedActor)
    {
        Clear();
        // Tested after Clear, so an actor without a model description leaves an empty panel, not
        // the previous car's items.
        if (modifiedActor.ModelDescription is not { } model)
            return;
        foreach (ActorPart part in modifiedActor.PartsByType.Values)
            AddPart(modifiedActor, model, part);
        foreach (ActorPaint paint in modifiedActor.PaintsByTarget.Values)
            AddPaint(model, paint);
    }

    protected override void OnDestroy()
    {
        Clear();
        base.OnDestroy();
    }

    /// <summary>Lists a part with its options, unless there is nothing to choose.</summary>
    private void AddPart(Actor actor, ModelDescription model, ActorPart part)
    {
        if (part is not { Description: not null, PartType: { } type })
            return;
        List<PartDescription> parts = [];
        model.RetrieveInstallableParts(type.UniqueID, parts);
        // One option is no choice in itself, but a part with one option is still listed if some
        // sub-part's collection has more than one. A sub-part without a description compares null
        // with 1, which is false.
        if (parts.Count <= 1 && !part.SubPartsBySlot.Values.Any(static sub => sub.Description?.PartCollection.Count > 1))
            return;
        // The cosmetic layout decides first: without it, performance parts go directly into this
        // panel too, even if their own layout is set. With it, a missing performance layout sends
        // only the performance parts there.
        UiRect? layout =
            _cosmeticPartsLayout == null ? null
            : type.IsCosmetic() ? _cosmeticPartsLayout
            : _performancePartsLayout;
        StudioCustomizationUIPartItem item = Clone(_partItemTemplate.SceneObject, layout != null ? layout! : Transform)
            .GetComponent<StudioCustomizationUIPartItem>()!;
        item.SceneObject.SetActive(true);
        item.Show(actor, part, parts);
        item.OnPartChosen += OnPartChosen;
        _instanciatedPartItems.Add(item);
    }

    private void AddPaint(ModelDescription model, ActorPaint paint)
    {
        List<PaintDescription> paints = [];
        model.RetrieveInstallablePaints(paint.PaintTarget, paints);
        if (paints.Count < 2)
            return;
        StudioCustomizationUIPaintTarget item = Clone(
                _paintTargetItemTemplate.SceneObject,
                _paintsLayout != null ? _paintsLayout! : Transform
            )
            .GetComponent<StudioCustomizationUIPaintTarget>()!;
        item.SceneObject.SetActive(true);
        item.Show(paint, paints);
        item.OnPaintChosen += OnPaintChosen;
        _instanciatedPaintItems.Add(item);
    }

    private void OnPartChosen(StudioCustomizationUIPartItem item)
    {
        // Nothing is passed on while the item has no selected part.
        if (item.SelectedPart is { } part)
            onPartChosen.Invoke(part);
    }

    private void OnPaintChosen(StudioCustomizationUIPaintTarget item)
    {
        if (item.SelectedPaint is { } paint)
            onPaintChosen.Invoke(paint);
    }

    private void Clear()
    {
        foreach (StudioCustomizationUIPartItem item in _instanciatedPartItems)
            Destroy(item.SceneObject);
        foreach (StudioCustomizationUIPaintTarget item in _instanciatedPaintItems)
            Destroy(item.SceneObject);
        _instanciatedPartItems.Clear();
        _instanciatedPaintItems.Clear();
    }
}
