using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.UI;

namespace Zorvik.Brenik.UI;

/// <summary>A list of races or championships. Selecting an item chooses it, pressing it confirms the choice.</summary>
public abstract class ILocalMultiplayerSelectRacePanel : Component
{
    [Authored]
    internal UiRect _gridLayout = null!;

    [Authored]
    internal IRaceItem _raceItemTemplate = null!;

    [Authored]
    internal Label _itemName = null!;

    [Authored]
    internal EngineEvent _selectedEvent = new();

    private protected readonly List<IRaceItem> _items = [];
    private IRaceItem? _initialSelectedItem;
    private IRaceItem? _currentItem;

    public virtual IRaceItem? CurrentItem
    {
        get => _currentItem.Alive;
        set
        {
            _currentItem = value;
            _itemName.Text = value?.Configuration?.GetName() ?? "";
            SaveConfiguration(value);
            if (value?.Configuration is { } chosen && Menu?._trackPictures is { } pictures && pictures != null)
                pictures.Show(chosen.ThumbnailSpriteIdentifier);
        }
    }

    internal virtual SceneObject? FirstSelectable => _initialSelectedItem.Alive?.SceneObject;

    protected MainMenuData? Data { get; private set; }
    protected UIMainMenu? Menu { get; private set; }

    public virtual void Initialize(MainMenuData data, UIMainMenu mainMenu)
    {
        Data = data;
        Menu = mainMenu;
        Terminate();
        if (MapElementCatalog.Current?.LocalMultiplayerConfiguration is { } configuration)
            _InstantiateItems(configuration);
        _initialSelectedItem = FindInitialItem();
        CurrentItem = _initialSelectedItem;
        if (FirstSelectable is { } first)
            mainMenu.CurrentPanel?.SetCurrentSelectable(first);
    }

    public virtual void Terminate()
    {
        foreach (IRaceItem item in _items)
            DestroyNow(item.SceneObject);
        _items.Clear();
        _initialSelectedItem = null;
        _currentItem = null;
    }

    protected abstract void _InstantiateItems(LocalMultiplayerConfiguration configuration);

    /// <summary>Returns the previous choice if it's in the list, otherwise the first item.</summary>
    protected virtual IRaceItem? FindInitialItem() =>
        _items.Find(item => item.Configuration is not null && ReferenceEquals(item.Configuration, Data?.ConfigurationChosen))
        ?? _items.FirstOrDefault();

    protected T AddItem<T>()
        where T : IRaceItem
    {
        var item = (T)Clone(_raceItemTemplate, _gridLayout);
        item.SceneObject.SetActive(true);
        _items.Add(item);
        return item;
    }

    protected void OnItemPressed(IRaceItem item)
    {
        CurrentItem = item;
        _selectedEvent.Invoke();
    }

    protected override void OnFrame()
    {
        if (
            EventSystem.Current?.Selected is { } selected
            && selected != null
            && selected.GetComponent<IRaceItem>() is { } item
            && !ReferenceEquals(item, _currentItem)
            && _items.Contains(item)
        )
            CurrentItem = item;
    }

    private void SaveConfiguration(IRaceItem? item)
    {
        if (item?.Configuration is { } configuration && Data is { } data)
            data.ConfigurationChosen = configuration;
    }
}
