using Map;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.Missions.UI;

namespace Zorvik.UI;

/// <summary>Buttons for the shop, the league and the daily event, used with touch or a mouse. Most menus hide these buttons.</summary>
public sealed class UIMapShortcuts : IMenu
{
    private static readonly Type[] _onlyAllowedContexts =
    [
        typeof(MapUIMenuContext),
        typeof(MenuContextCashShop),
        typeof(MenuContextSocial),
        typeof(MenuContextMissions),
        typeof(MenuContextAchievement),
        typeof(MenuContextOption),
        typeof(MenuContextShortcuts),
        typeof(HeaderUIMenuContext),
    ];

    [Authored]
    internal Button _buttonShop = null!;

    [Authored]
    internal Button _buttonLeague = null!;

    [Authored]
    internal Button _buttonDailyEvent = null!;

    private readonly HashSet<object> _showPreventer = [];
    private bool _havePriority;
    private Listeners<Action> _buttonShopPressedEvent;
    private Listeners<Action> _buttonLeaguePressedEvent;
    private Listeners<Action> _buttonDailyEventPressedEvent;

    public event Action ButtonShopPressed
    {
        add => _buttonShopPressedEvent.Add(value);
        remove => _buttonShopPressedEvent.Remove(value);
    }

    public event Action ButtonLeaguePressed
    {
        add => _buttonLeaguePressedEvent.Add(value);
        remove => _buttonLeaguePressedEvent.Remove(value);
    }

    public event Action ButtonDailyEventPressed
    {
        add => _buttonDailyEventPressedEvent.Add(value);
        remove => _buttonDailyEventPressedEvent.Remove(value);
    }

    public void AddShowPreventer(object preventer)
    {
        if (_showPreventer.Add(preventer))
            RefreshVisibility();
    }

    public void RemoveShowPreventer(object preventer)
    {
        if (_showPreventer.Remove(preventer))
            RefreshVisibility();
    }

    public bool CanShowDailyEventButton() =>
        GameManager.Instance.HasPermissions(GamePermissionFlags.ShowDailyEvents) && MapElementCatalog.Current?.GetDailyEvents().Count > 0;

    public bool CanShowMenu() => _showPreventer.Count == 0 && MenuContext.MenuContextManager.ContainOnlyTypes(_onlyAllowedContexts);

    public void RefreshVisibility()
    {
        if (!_havePriority)
            return;
        bool isShown = CanShowMenu();
        if (isShown == (IsEnabled() && !IsFadingOut()))
            return;
        if (isShown)
            FadeIn();
        else
            FadeOut(destroyAfterFade: false);
    }

    /// <summary>Updates which buttons are visible, because daily events and stars change.</summary>
    public void RefreshButtons()
    {
        int stars = 0;
        if (QuorPlayerProgressionHelper.GetProfile() is { } player)
            stars = (int)player.GetTotalStars();
        else
            Logger.LogError(nameof(UIMapShortcuts), "Player profile cast failed");
        _buttonShop.SceneObject.SetActive(GameManager.Instance.HasPermissions(GamePermissionFlags.MapPerformanceShopIcon));
        _buttonLeague.SceneObject.SetActive(LeagueHelpers.HasLeagues && stars >= LeagueHelpers.GetLeagueNeededStars());
        _buttonDailyEvent.SceneObject.SetActive(CanShowDailyEventButton());
    }

    public override void Show()
    {
        AllowPresses(true);
        base.Show();
    }

    public override void FadeIn()
    {
        AllowPresses(true);
        base.FadeIn();
    }

    public override void Hide()
    {
        AllowPresses(false);
        base.Hide();
    }

    public override void FadeOut(bool destroyAfterFade)
    {
        AllowPresses(false);
        base.FadeOut(destroyAfterFade);
    }

    // Bound to the buttons.
    public void OnButtonShopPressed() => _buttonShopPressedEvent.Alive?.Invoke();

    public void OnButtonLeaguePressed() => _buttonLeaguePressedEvent.Alive?.Invoke();

    public void OnButtonDailyEventPressed() => _buttonDailyEventPressedEvent.Alive?.Invoke();

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        Hide();
        if (!DeviceHelper.IsTouchMainController() || GameManager.TryGetInstance is not { } game)
            return;
        game.GameModeStarted += OnGameModeStarted;
        if (game.CurrentGameMode is { CurrentState: IGameMode.State.Active } running)
            OnGameModeStarted(running);
    }

    protected override void OnDestroy()
    {
        _buttonShopPressedEvent = default;
        _buttonLeaguePressedEvent = default;
        _buttonDailyEventPressedEvent = default;
        _showPreventer.Clear();
        if (MenuContextContainer.HasInstance)
            MenuContext.MenuContextManager.ContextChange -= OnContextChange;
        if (GameManager.TryGetInstance is { } game)
            game.GameModeStarted -= OnGameModeStarted;
        base.OnDestroy();
    }

    private void AllowPresses(bool allowed) =>
        _buttonShop.Interactable = _buttonLeague.Interactable = _buttonDailyEvent.Interactable = allowed;

    /// <summary>Subscribes to the menu contexts each time the map opens, because the map then has a new context manager.</summary>
    private void OnGameModeStarted(IGameMode gameMode)
    {
        if (gameMode is not global::Map.Map)
            return;
        _havePriority = true;
        RefreshButtons();
        MenuContext.MenuContextManager.ContextChange += OnContextChange;
        RefreshVisibility();
    }

    private void OnContextChange(MenuContext? context) => RefreshVisibility();
}
