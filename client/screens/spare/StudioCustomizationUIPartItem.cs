using Vehicle;
using Zorvik.Vehicle;

/// <summary>A part of a car with a slider that selects one of the compatible parts. Its subparts are listed below.</summary>
public sealed class StudioCustomizationUIPartItem : Component
{
    [Authored]
    internal Label? _textPartTypeName;

    [Authored]
    internal Label? _textPartName;

    [Authored]
    internal Slider? _choiceSlider;

    [Authored]
    internal UiRect? _subPartsParent;

    [Authored]
    internal StudioCustomizationUIPartItem? _subPartItemTemplate;

    private readonly List<StudioCustomizationUIPartItem> _instanciatedSubPartItems = [];
    private Actor? _actor;
    private List<PartDescription> _installableParts = [];
    private Listeners<Action<StudioCustomizationUIPartItem>> _onPartChosenEvent;

    /// <summary>Raised with this item or the subpart that was changed.</summary>
    public event Action<StudioCustomizationUIPartItem> OnPartChosen
    {
        add => _onPartChosenEvent.Add(value);
        remove => _onPartChosenEvent.Remove(value);
    }

    public PartDescription? SelectedPart { get; private set; }
    public ActorPart? ActorPart { get; private set; }

    public void Show(Actor actor, ActorPart actorPart, List<PartDescription> installableParts)
    {
        _actor = actor;
        ActorPart = actorPart;
        _installableParts = installableParts;
        SelectedPart = actorPart.Description;
        if (_choiceSlider != null)
        {
            _choiceSlider.SceneObject.SetActive(installableParts.Count > 1);
            _choiceSlider.MaxValue = Math.Max(installableParts.Count - 1, 1);
            _choiceSlider.SetWithoutNotify(SelectedPart is { } part ? installableParts.IndexOf(part) : 0);
        }
        if (_textPartTypeName != null)
            _textPartTypeName.Text = actorPart.PartType?.Name ?? "";
        ShowName();
        ShowSubParts();
    }

    protected override void OnWake() => _choiceSlider?.ValueChanged.AddListener(Choose);

    protected override void OnDestroy()
    {
        if (_choiceSlider != null)
            _choiceSlider.ValueChanged.RemoveListener(Choose);
        _actor = null;
        ActorPart = null;
        _installableParts = [];
        SelectedPart = null;
        _onPartChosenEvent = default;
        base.OnDestroy();
    }

    private void Choose(float value)
    {
        if (_installableParts.ElementAtOrDefault((int)MathF.Round(value)) is not { } part || ReferenceEquals(part, SelectedPart))
            return;
        SelectedPart = part;
        ShowName();
        _onPartChosenEvent.Alive?.Invoke(this);
        ShowSubParts();
    }

    private void ShowName()
    {
        if (_textPartName != null)
            _textPartName!.Text = SelectedPart?.Name ?? "";
    }

    private void ShowSubParts()
    {
        foreach (StudioCustomizationUIPartItem item in _instanciatedSubPartItems)
            Destroy(item.SceneObject);
        _instanciatedSubPartItems.Clear();
        if (
            _actor?.ModelDescription is not { } model
            || SelectedPart is not { } selected
            || ActorPart is null
            || _subPartItemTemplate == null
        )
            return;
        foreach ((int slot, ActorPart subPart) in ActorPart.SubPartsBySlot)
        {
            List<PartDescription> parts = [];
            model.RetrieveInstallableSubParts(selected, slot, parts);
            if (parts.Count < 2)
                continue;
            StudioCustomizationUIPartItem item = Clone(
                    _subPartItemTemplate!.SceneObject,
                    _subPartsParent != null ? _subPartsParent! : Transform
                )
                .GetComponent<StudioCustomizationUIPartItem>()!;
            item.SceneObject.SetActive(true);
            item.Show(_actor, subPart, parts);
            item.OnPartChosen += changed => _onPartChosenEvent.Alive?.Invoke(changed);
            _instanciatedSubPartItems.Add(item);
        }
    }
}
