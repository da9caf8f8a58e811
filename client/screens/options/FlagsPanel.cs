using Zorvik.Kivo.Player;

namespace Zorvik.UI;

/// <summary>Where the player says under which flag he drives, continent by continent.</summary>
public sealed class FlagsPanel : OptionPanel
{
    [Authored] internal GridLayoutGroupDynamic _gridLayout = null!;

    /// <summary>From left to right.</summary>
    [Authored] internal List<FlagsContinentPanel> _panels = [];

    // What a tab looks like: the open one, one with an open neighbour on its right, and the others. The first one on the left has its own two.
    [Authored] internal Sprite? _selectedNormal, _selectedPressed, _bothSideNormal, _bothSidePressed, _uncutNormal, _uncutPressed;
    [Authored] internal Sprite? _leftNormal, _leftPressed, _rightNormal, _rightPressed;

    private List<ResourceFlag> _currentFlags = [];
    private FlagsContinentPanel? _currentPanel;
    private ResourceFlag? _playerFavouriteFlag;
    private Listeners<Action<FlagsContinentPanel>> _flagsContinentChangeEvent;

    public event Action<FlagsContinentPanel> FlagsContinentChanged
    {
        add => _flagsContinentChangeEvent.Add(value);
        remove => _flagsContinentChangeEvent.Remove(value);
    }

    public GridLayoutGroupDynamic GridLayout => _gridLayout;
    public List<FlagsContinentPanel> Tabs => _panels;
    public FlagsContinentPanel? CurrentTab => _currentPanel != null ? _currentPanel : null;
    public ResourceFlag? FavouriteFlag => _playerFavouriteFlag;

    private static KivoPlayerProfile? Player => GameManager.TryGetInstance?.PlayerProfile as KivoPlayerProfile;

    /// <summary>Opens the continent of the player's flag, or the first one.</summary>
    public override void InitializePanel()
    {
        base.InitializePanel();
        List<ResourceFlag> flags = DatabaseManager.TryGetInstance?.FlagDatabase?.Flags ?? [];
        _playerFavouriteFlag = flags.Find(static flag => flag.CountryCode == Player?.FlagCountryCode) ?? flags.Find(static flag => flag.CountryCode == Player?.CountryCode);
        _gridLayout.InitCell += BindCell;
        DisplayTab(_panels.Find(tab => tab.Continent == _playerFavouriteFlag?.Continent) ?? _panels[0]);
    }

    /// <summary>Only now the profile hears of it.</summary>
    public override void TerminatePanel()
    {
        base.TerminatePanel();
        _gridLayout.InitCell -= BindCell;
        if (Player is { } player && _playerFavouriteFlag is { } flag && flag.CountryCode != player.FlagCountryCode) player.FlagCountryCode = flag.CountryCode;
    }

    public override SceneObject? GetFirstSelectable() =>
        _panels.Find(static tab => tab.SceneObject.ActiveInHierarchy && tab.Button.IsInteractable())?.SceneObject;

    // Bound to the tabs.
    public void OnTabPressed(int index)
    {
        if (!ReferenceEquals(_panels[index], CurrentTab)) DisplayTab(_panels[index]);
    }

    public void OnFlagPressed(FlagItem item)
    {
        _playerFavouriteFlag = item.CurrentFlag;
        _gridLayout.RefreshItems();
    }

    protected override void OnDestroy()
    {
        (_currentPanel, _playerFavouriteFlag, _flagsContinentChangeEvent) = (null, null, default);
        _currentFlags = [];
        base.OnDestroy();
    }

    private void DisplayTab(FlagsContinentPanel tab)
    {
        _currentPanel = tab;
        _currentFlags = DatabaseManager.TryGetInstance?.FlagDatabase?.GetFlagByContinent(tab.Continent) ?? [];
        DrawTabs();
        _gridLayout.NbVirtualChildren = _currentFlags.Count;
        _gridLayout.Reinit(keepPosition: false);
        _flagsContinentChangeEvent.Alive?.Invoke(tab);
    }

    private void DrawTabs()
    {
        int open = _panels.IndexOf(_currentPanel!);
        for (int i = 0; i < _panels.Count; i++)
        {
            bool isBeforeOpen = i == open - 1;
            (Sprite? normal, Sprite? pressed) = i == open ? (_selectedNormal, _selectedPressed)
                : i == 0 ? isBeforeOpen ? (_rightNormal, _rightPressed) : (_uncutNormal, _uncutPressed)
                : isBeforeOpen ? (_bothSideNormal, _bothSidePressed) : (_leftNormal, _leftPressed);
            ChangeButtonSprite(_panels[i].Button, normal, pressed);
        }
    }

    private static void ChangeButtonSprite(Button button, Sprite? normal, Sprite? pressed)
    {
        if (button.TargetGraphic is Image face) face.Sprite = normal;
        button.Sprites = new StateSprites { Pressed = pressed };
    }

    private void BindCell(UiRect cell, int item)
    {
        if (cell.GetComponent<FlagItem>() is not { } shown) return;
        shown.ItemIndex = item;
        shown.InitializeFlagItem(_currentFlags[item]);
        shown.SetFlagHighlight(ReferenceEquals(_currentFlags[item], _playerFavouriteFlag));
    }
}

/// <summary>Leads to the flags of a continent.</summary>
public sealed class FlagsContinentPanel : Component
{
    [Authored] internal Continent _continent = Continent.EUROPE;
    [Authored] internal Button _button = null!;

    public Continent Continent { get => _continent; set => _continent = value; }
    public Button Button { get => _button; set => _button = value; }
}

/// <summary>A flag that can be chosen.</summary>
public sealed class FlagItem : BaseGridLayoutItem
{
    [Authored] internal FlagsPanel _panel = null!;
    [Authored] internal Image _flagImage = null!, _highlightImage = null!;

    public ResourceFlag? CurrentFlag { get; private set; }

    public void InitializeFlagItem(ResourceFlag flag)
    {
        if (!ReferenceEquals(flag, CurrentFlag)) UIHelpers.LoadImage(flag.Path, _flagImage, null, typeof(FlagItem));
        CurrentFlag = flag;
        SetFlagHighlight(false);
    }

    public void SetFlagHighlight(bool enable)
    {
        if (_highlightImage.SceneObject.ActiveSelf != enable) _highlightImage.SceneObject.SetActive(enable);
    }

    // Bound to the cell.
    public void OnClick() => _panel.OnFlagPressed(this);

    protected override void OnDestroy()
    {
        CurrentFlag = null;
        base.OnDestroy();
    }
}
