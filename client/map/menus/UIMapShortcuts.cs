using Map;
using Zorvik.Brenik.Catalogs.MapElement;

namespace Zorvik.UI;

/// <summary>Buttons for the shop, the league and the day's events, on devices that are touched. They are there while nothing else is open.</summary>
public sealed class UIMapShortcuts : IMenu
{
    private static readonly Type[] _onlyAllowedContexts = [typeof(HeaderUIMenuContext), typeof(MenuContextShortcuts), typeof(MapUIMenuContext)];

    [Authored] internal Button _buttonShop = null!, _buttonLeague = null!, _buttonDailyEvent = null!;

    private readonly HashSet<object> _showPreventer = [];
    private bool _havePriority;
    private Listeners<Action> _buttonShopPressedEvent, _buttonLeaguePressedEvent, _buttonDailyEventPressedEvent;

    public event Action ButtonShopPressed { add => _buttonShopPressedEvent.Add(value); remove => _buttonShopPressedEvent.Remove(value); }
    public event Action ButtonLeaguePressed { add => _buttonLeaguePressedEvent.Add(value); remove => _buttonLeaguePressedEvent.Remove(value); }
    public event Action ButtonDailyEventPressed { add => _buttonDailyEventPressedEvent.Add(value); remove => _buttonDailyEventPressedEvent.Remove(value); }

    public void AddShowPreventer(object preventer)
    {
        if (_showPreventer.Add(preventer)) RefreshVisibility();
    }

    public void RemoveShowPreventer(object preventer)
    {
        if (_showPreventer.Remove(preventer)) RefreshVisibility();
    }

    public bool CanShowDailyEventButton() => GameManager.Instance.HasPermissions(GamePermissionFlags.ShowDailyEvents)
        && MapElementCatalog.Current?.GetDailyEvents().Count > 0;

    public bool CanShowMenu() => _showPreventer.Count == 0 && MenuContext.MenuContextManager.ContainOnlyTypes(_onlyAllowedContexts);

    public void RefreshVisibility()
    {
        if (!_havePriority) return;
        bool isShown = CanShowMenu();
        if (isShown == IsEnabled() && !IsFadingOut()) return;
        _buttonDailyEvent.SceneObject.SetActive(CanShowDailyEventButton());
        if (isShown) FadeIn();
        else FadeOut(destroyAfterFade: false);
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
        if (GameManager.TryGetInstance is { } game) game.GameModeStarted += OnGameModeStarted;
        if (global::Map.Map.Current is not null) OnGameModeStarted(global::Map.Map.Current);
    }

    protected override void OnDestroy()
    {
        (_buttonShopPressedEvent, _buttonLeaguePressedEvent, _buttonDailyEventPressedEvent) = (default, default, default);
        _showPreventer.Clear();
        if (MenuContextContainer.HasInstance) MenuContext.MenuContextManager.ContextChange -= OnContextChange;
        if (GameManager.TryGetInstance is { } game) game.GameModeStarted -= OnGameModeStarted;
        base.OnDestroy();
    }

    private void AllowPresses(bool allowed) => _buttonShop.Interactable = _buttonLeague.Interactable = _buttonDailyEvent.Interactable = allowed;

    private void OnGameModeStarted(IGameMode gameMode)
    {
        if (gameMode is not global::Map.Map) return;
        _havePriority = true;
        MenuContext.MenuContextManager.ContextChange += OnContextChange;
        RefreshVisibility();
    }

    private void OnContextChange(MenuContext? context) => RefreshVisibility();
}
