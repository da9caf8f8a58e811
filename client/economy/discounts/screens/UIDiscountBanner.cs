/*
 * Chooses one active discount, shows its picture, percentage and countdown, and fades in or out as
 * menus open and close. InitializeUI makes the choice once, while OnFirstFrame hides the banner
 * and waits for an active game mode before Follow subscribes to context changes. These paths meet
 * in RefreshVisibility, which compares CanShowMenu with the current state and fades only if they
 * differ. The banner needs both a discount and the subscription, so it appears after whichever
 * comes later.
 */
using System.Globalization;
using Zorvik.Localization;

namespace Zorvik.UI;

/// <summary>Advertises a discount on the world map and in some other menus.</summary>
public sealed class UIDiscountBanner : IMenu
{
    public const string Path = "GUI/Prefabs/Common/Discounts/DiscountBanner";

    [Authored]
    internal Image _discountBannerBackground = null!;

    [Authored]
    internal Label _discountCountdown = null!;

    [Authored]
    internal Label _discountPercent = null!;

    [Authored]
    internal SceneObject _discountSpot = null!;

    /// <summary>
    /// Types are compared exactly, so a class derived from one of these isn't allowed unless it is
    /// listed itself.
    /// </summary>
    private static readonly Type[] _onlyAllowedContexts =
    [
        typeof(MapUIMenuContext),
        typeof(MenuContextCashShop),
        typeof(MenuContextSocial),
        typeof(Missions.UI.MenuContextMissions),
        typeof(MenuContextAchievement),
        typeof(MenuContextOption),
    ];

    private bool _initialized;
    private bool _isFollowing;
    /// <summary>
    /// Stays true once set, so a used or expired discount keeps the banner hidden whatever menus
    /// open later.
    /// </summary>
    private bool _discountConsumed;
    private int _shownSeconds = int.MinValue;
    private DiscountContainer? _discountDisplayed;
    private Action<DiscountContainer>? _discountBannerPressed;

    public DiscountContainer? DiscountDisplayed => _discountDisplayed;

    /// <summary>Returns the last custom discount. If there is none, returns the discount that ends first.</summary>
    public static DiscountContainer? ChooseDiscount(IReadOnlyList<DiscountContainer> discounts) =>
        discounts.LastOrDefault(static discount => discount is CustomDiscount) ?? discounts.MinBy(static discount => discount.EndDate);

    public void InitializeUI(Action<DiscountContainer> discountBannerPressed)
    {
        // Only the first call stores a callback and chooses a discount. Later calls just refresh
        // the visibility, and their callback is ignored.
        if (!_initialized)
        {
            _initialized = true;
            _discountBannerPressed = discountBannerPressed;
            // Without a manager or active discounts the choice is null, and the banner stays
            // hidden.
            _discountDisplayed = ChooseDiscount(DiscountManager.TryGetInstance?.ActiveDiscounts ?? []);
            if (_discountDisplayed is { } discount)
            {
                _discountBannerBackground.Sprite = Resources.Load<Sprite>(DiscountPanel.BannerFolder + discount.ImageID);
                // The number is written without a percent sign, unlike in DiscountPanel: 30 gives
                // "30".
                _discountPercent.Text = discount.DiscountPercent.ToString(CultureInfo.InvariantCulture);
                _discountSpot.SetActive(discount.DiscountPercent != 0);
            }
        }
        RefreshVisibility();
    }

    /// <summary>Hides the banner. Called when its discount was used or has expired.</summary>
    public void SetDiscountConsumed()
    {
        _discountConsumed = true;
        RefreshVisibility();
    }

    // Bound to the banner.
    public void OnDiscountBannerPressed()
    {
        if (_discountDisplayed is { } discount)
            _discountBannerPressed.Alive?.Invoke(discount);
    }

    /// <summary>
    /// Every context in the list must be allowed, not just the top one: a shop opened over a
    /// forbidden menu still hides the banner. An empty list passes.
    /// </summary>
    public bool CanShowMenu() =>
        _isFollowing
        && !_discountConsumed
        && _discountDisplayed is not null
        && Array.TrueForAll(MenuContext.MenuContextManager.ContextList, static context => _onlyAllowedContexts.Contains(context.GetType()));

    public void RefreshVisibility()
    {
        // A banner that is fading out counts as hidden, so it can fade in again if an allowed
        // context returns before the fade ends.
        bool isShown = IsEnabled() && !IsFadingOut();
        if (CanShowMenu() == isShown)
            return;
        if (isShown)
            FadeOut(destroyAfterFade: false);
        else
            FadeIn();
    }

    protected override void OnFirstFrame()
    {
        Hide();
        base.OnFirstFrame();
        // Waits only if there is a current mode that isn't active yet. Without a game or a mode,
        // or with an active one, following starts at once.
        if (GameManager.TryGetInstance is { CurrentGameMode: { CurrentState: not IGameMode.State.Active } } game)
            game.GameModeStarted += OnGameModeStarted;
        else
            Follow();
    }

    protected override void OnFrame()
    {
        // A disabled banner skips the countdown; the first frame after it is enabled brings the
        // text up to date.
        if (_discountDisplayed is null || !IsEnabled())
            return;
        int seconds = Math.Max(0, _discountDisplayed.GetDuration());
        if (seconds == _shownSeconds)
            return;
        _shownSeconds = seconds;
        _discountCountdown.Text = LocalizationTools.FormatDDHHMMSS(seconds, LocalizationTools.TimeSeparator.Space);
    }

    protected override void OnDestroy()
    {
        // The manager outlives the banner, so a remaining subscription would call a destroyed
        // object.
        if (_isFollowing)
            MenuContext.MenuContextManager.ContextChange -= OnContextChange;
        if (GameManager.TryGetInstance is { } game)
            game.GameModeStarted -= OnGameModeStarted;
        _discountDisplayed = null;
        _discountBannerPressed = null;
        base.OnDestroy();
    }

    private void OnGameModeStarted(IGameMode mode)
    {
        // Removed after one use, because another start would subscribe to ContextChange twice.
        GameManager.Instance.GameModeStarted -= OnGameModeStarted;
        Follow();
    }

    private void Follow()
    {
        // Must precede RefreshVisibility, since CanShowMenu is false without it.
        _isFollowing = true;
        MenuContext.MenuContextManager.ContextChange += OnContextChange;
        RefreshVisibility();
    }

    private void OnContextChange(MenuContext? context) => RefreshVisibility();
}
