using Purchase;
using Zorvik.Kivo.Player;
using Zorvik.Network;

namespace Zorvik.UI;

/// <summary>Lets the player select a flag. Each continent has a tab.</summary>
public sealed class FlagsPanel : OptionPanel
{
    [Authored]
    internal GridLayoutGroupDynamic _gridLayout = null!;

    /// <summary>Tabs from left to right.</summary>
    [Authored]
    internal List<FlagsContinentPanel> _panels = [];

    // Sprites of the tabs. TabStrip.SetSprites describes when each sprite is used.
    [Authored]
    internal Sprite? _selectedNormal;

    [Authored]
    internal Sprite? _selectedPressed;

    [Authored]
    internal Sprite? _bothSideNormal;

    [Authored]
    internal Sprite? _bothSidePressed;

    [Authored]
    internal Sprite? _uncutNormal;

    [Authored]
    internal Sprite? _uncutPressed;

    [Authored]
    internal Sprite? _leftNormal;

    [Authored]
    internal Sprite? _leftPressed;

    [Authored]
    internal Sprite? _rightNormal;

    [Authored]
    internal Sprite? _rightPressed;

    /// <summary>Shows whether players are displayed with the picture of their social account.</summary>
    [Authored]
    internal Image? _displaySocialPictureCheck;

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
    public FlagsContinentPanel? CurrentTab => _currentPanel.Alive;
    public ResourceFlag? FavouriteFlag => _playerFavouriteFlag;

    private static UIHeaderMenu? Header => UIHeaderFinder.TryGetInstance?.Header;

    /// <summary>Opens the continent of the player's flag, otherwise the first one.</summary>
    public override void InitializePanel()
    {
        base.InitializePanel();
        List<ResourceFlag> flags = DatabaseManager.TryGetInstance?.FlagDatabase?.Flags ?? [];
        _playerFavouriteFlag = flags.Find(static flag => flag.CountryCode == KivoPlayerProfile.Current?.FlagCountryCode)
            ?? flags.Find(static flag => flag.CountryCode == KivoPlayerProfile.Current?.CountryCode);
        _gridLayout.InitCell += BindCell;
        _gridLayout.DeInitCell += ReleaseCell;
        DisplayTab(_panels.Find(tab => tab.Continent == _playerFavouriteFlag?.Continent) ?? _panels[0]);
        PortraitManager.DisplaySocialPicturePreferenceChanged += OnDisplaySocialPicturePreferenceChanged;
        OnDisplaySocialPicturePreferenceChanged(PortraitManager.CanDisplaySocialPicture(null));
    }

    /// <summary>Stores the selected flag and sends it to the services.</summary>
    public override void TerminatePanel()
    {
        base.TerminatePanel();
        StopListening();
        if (
            KivoPlayerProfile.Current is not { } player
            || _playerFavouriteFlag is not { } flag
            || flag.CountryCode == player.FlagCountryCode
        )
            return;
        player.FlagCountryCode = flag.CountryCode;
        // Send the flag, because the services would restore the old one otherwise.
        if (player.IsSigned() && GSManager.HasInstance)
            PurchaseHelper.UpdatePlayerDetails();
        if (Header is { } header)
            header.RefreshPortraitImage("");
    }

    public override SceneObject? GetFirstSelectable() =>
        _panels.Find(static tab => tab.SceneObject.ActiveInHierarchy && tab.Button.IsInteractable())?.SceneObject;

    // Bound to the tabs.
    public void OnTabPressed(int index)
    {
        if (!ReferenceEquals(_panels[index], CurrentTab))
            DisplayTab(_panels[index]);
    }

    public void OnFlagPressed(FlagItem item)
    {
        _playerFavouriteFlag = item.CurrentFlag;
        _gridLayout.RefreshItems();
        PortraitManager.ChangeDisplaySocialPicturePreference(false);
        if (Header is { } header)
            header.RefreshPortraitImage(item.CurrentFlag!.CountryCode);
    }

    public void OnDisplaySocialPictureButtonPressed() =>
        PortraitManager.ChangeDisplaySocialPicturePreference(!PortraitManager.CanDisplaySocialPicture(null));

    protected override void OnDestroy()
    {
        StopListening();
        foreach (FlagItem item in GetComponentsInChildren<FlagItem>(includeInactive: true))
            item.Release();
        _currentPanel = null;
        _playerFavouriteFlag = null;
        _flagsContinentChangeEvent = default;
        _currentFlags = [];
        base.OnDestroy();
    }

    private void StopListening()
    {
        _gridLayout.InitCell -= BindCell;
        _gridLayout.DeInitCell -= ReleaseCell;
        PortraitManager.DisplaySocialPicturePreferenceChanged -= OnDisplaySocialPicturePreferenceChanged;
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

    private void DrawTabs() =>
        TabStrip.SetSprites(
            _panels.Select(static tab => tab.Button),
            _panels.IndexOf(_currentPanel!),
            new(_selectedNormal, _selectedPressed),
            new(_bothSideNormal, _bothSidePressed),
            new(_uncutNormal, _uncutPressed),
            new(_leftNormal, _leftPressed),
            new(_rightNormal, _rightPressed)
        );

    private void BindCell(UiRect cell, int item)
    {
        if (cell.GetComponent<FlagItem>() is not { } shown)
            return;
        shown.ItemIndex = item;
        shown.InitializeFlagItem(_currentFlags[item]);
        shown.SetFlagHighlight(ReferenceEquals(_currentFlags[item], _playerFavouriteFlag));
    }

    private static void ReleaseCell(UiRect cell, int item)
    {
        if (cell.GetComponent<FlagItem>() is { } shown)
            shown.Release();
    }

    private void OnDisplaySocialPicturePreferenceChanged(bool display)
    {
        if (_displaySocialPictureCheck != null)
            _displaySocialPictureCheck.SceneObject.SetActive(display);
        if (Header is { } header)
            header.RefreshPortraitImage("");
    }
}

/// <summary>The tab of a continent.</summary>
public sealed class FlagsContinentPanel : Component
{
    [Authored]
    internal Continent _continent = Continent.EUROPE;

    [Authored]
    internal Button _button = null!;

    public Continent Continent
    {
        get => _continent;
        set => _continent = value;
    }

    public Button Button
    {
        get => _button;
        set => _button = value;
    }
}

/// <summary>A flag that can be selected.</summary>
public sealed class FlagItem : BaseGridLayoutItem
{
    [Authored]
    internal FlagsPanel _panel = null!;

    [Authored]
    internal Image _flagImage = null!;

    [Authored]
    internal Image _highlightImage = null!;

    public ResourceFlag? CurrentFlag { get; private set; }

    public void InitializeFlagItem(ResourceFlag flag)
    {
        if (!ReferenceEquals(flag, CurrentFlag))
        {
            Release();
            _flagImage.Sprite = PortraitManager.LoadFlag(flag.CountryCode);
            _flagImage.SetAlpha(1f);
        }
        CurrentFlag = flag;
        SetFlagHighlight(false);
    }

    public void SetFlagHighlight(bool enable)
    {
        if (_highlightImage.SceneObject.ActiveSelf != enable)
            _highlightImage.SceneObject.SetActive(enable);
    }

    /// <summary>Releases the picture.</summary>
    public void Release()
    {
        if (CurrentFlag is null || _flagImage == null)
            return;
        PortraitManager.ReleaseSprite(_flagImage.Sprite);
        _flagImage.Sprite = null;
        CurrentFlag = null;
    }

    // Bound to the cell.
    public void OnClick() => _panel.OnFlagPressed(this);

    protected override void OnDestroy()
    {
        CurrentFlag = null;
        base.OnDestroy();
    }
}
