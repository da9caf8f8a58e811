/*
 * Builds a clickable list of car models that narrows as the user types. OnWake collects and sorts
 * the models once; OnFrame opens the panel when editing starts and closes it on cancel, while each
 * text change goes to Show. Show destroys the old items and clones one for each model that Filter
 * lets through. A click reaches Pick, which raises onModelPicked and closes the panel.
 */
using Vehicle;

/// <summary>Lists all cars of the catalog, with a search field for class, subclass, name and manufacturer.</summary>
public sealed class StudioCarPickUI : Component
{
    /// <summary>
    /// Looked up with upper-cased words, so typing "a" finds Class.A.
    /// </summary>
    private static readonly Dictionary<string, Class> _enumClasses = Enum.GetValues<Class>().ToDictionary(static value => value.ToString());
    private static readonly Dictionary<string, SubClass> _enumSubClasses = Enum.GetValues<SubClass>()
        .ToDictionary(static value => value.ToString());

    [Authored]
    internal TextField _inputFieldCarSearch = null!;

    /// <summary>Only shown during a search.</summary>
    [Authored]
    internal SceneObject _shownPanelOnSearch = null!;

    [Authored]
    internal UiRect _gridlayout = null!;

    [Authored]
    internal StudioCarPickUICarItem _gridlayoutChildTemplate = null!;

    [Authored]
    public ModelPickedEvent onModelPicked = new();

    private readonly List<StudioCarPickUICarItem> _instanciatedLayoutChildren = [];
    /// <summary>
    /// Stays empty without a catalog, and a search then lists nothing.
    /// </summary>
    private List<ModelDescription> _unfilteredModels = [];

    /// <summary>
    /// Returns the models that match a search text. The text can contain classes, subclasses, and parts of the model's or manufacturer's name.
    /// </summary>
    public static IEnumerable<ModelDescription> Filter(IEnumerable<ModelDescription> models, string search)
    {
        string[] pieces = search.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        List<Class> classes = [];
        List<SubClass> subClasses = [];
        List<string> words = [];
        foreach (string piece in pieces)
        {
            // A word counts as a class first, then as a subclass, and only otherwise as part of a
            // name. Name words keep their typed casing, as Has ignores case.
            string name = piece.ToUpperInvariant();
            if (_enumClasses.TryGetValue(name, out Class found))
                classes.Add(found);
            else if (_enumSubClasses.TryGetValue(name, out SubClass subClass))
                subClasses.Add(subClass);
            else
                words.Add(piece);
        }
        // "a b" keeps cars of class A or B, and each further name word must occur in the model's
        // or the manufacturer's name. An empty group sets no condition, so an empty search keeps
        // all models. Where also preserves the sorted order from OnWake.
        return models.Where(model =>
            (classes.Count == 0 || classes.Contains(model.GameplayDescription.Class))
            && (subClasses.Count == 0 || subClasses.Contains(model.GameplayDescription.SubClass))
            && words.TrueForAll(word => Has(model.Name, word) || Has(model.ConstructorDescription?.Name, word))
        );

        // A missing name gives null, which isn't true, so the word doesn't match there.
        static bool Has(string? name, string word) => name?.Contains(word, StringComparison.CurrentCultureIgnoreCase) == true;
    }

    protected override void OnWake()
    {
        if (DatabaseManager.TryGetInstance?.GetCatalog<Catalog>() is { } catalog)
        {
            _unfilteredModels = catalog
                .Descriptions.SelectMany(static car => car.ModelDescriptions)
                .Order(new ModelDescription.ModelDescriptionsComparer())
                .ToList();
        }
        _inputFieldCarSearch.Changed.AddListener(Show);
        _shownPanelOnSearch.SetActive(false);
    }

    protected override void OnFrame()
    {
        if (_shownPanelOnSearch.ActiveSelf && _inputFieldCarSearch.WasCanceled)
            _shownPanelOnSearch.SetActive(false);
        if (_shownPanelOnSearch.ActiveSelf || !_inputFieldCarSearch.IsEditing)
            return;
        _shownPanelOnSearch.SetActive(true);
        // Opening the panel changes no text, so the list has to be filled explicitly here.
        Show(_inputFieldCarSearch.Text);
    }

    protected override void OnDestroy()
    {
        _unfilteredModels = [];
        if (_inputFieldCarSearch != null)
            _inputFieldCarSearch.Changed.RemoveListener(Show);
        Clear();
        base.OnDestroy();
    }

    private void Show(string search)
    {
        Clear();
        foreach (ModelDescription model in Filter(_unfilteredModels, search))
        {
            StudioCarPickUICarItem item = Clone(_gridlayoutChildTemplate.SceneObject, _gridlayout).GetComponent<StudioCarPickUICarItem>()!;
            item.SceneObject.SetActive(true);
            item.Show(model);
            item.onCarPicked.AddListener(Pick);
            _instanciatedLayoutChildren.Add(item);
        }
    }

    private void Pick(ModelDescription model)
    {
        onModelPicked.Invoke(model);
        _shownPanelOnSearch.SetActive(false);
    }

    private void Clear()
    {
        foreach (StudioCarPickUICarItem item in _instanciatedLayoutChildren)
        {
            // Unlinked first, so that a discarded item can't report a pick any more.
            item.onCarPicked.RemoveListener(Pick);
            Destroy(item.SceneObject);
        }
        _instanciatedLayoutChildren.Clear();
    }
}
