using Zorvik.Common.Player;
using Zorvik.Inputs;
using Zorvik.UI.Animation;

namespace Zorvik.UI;

/// <summary>The bar at the top of the screen. Shows the player's name and money, and opens menus.</summary>
public sealed partial class UIHeaderMenu : IMenu
{
    [Flags]
    public enum DisplayFlags
    {
        SeeOnly = 0,

        /// <summary>Shows the player's money.</summary>
        Wallet = 1,

        /// <summary>Allows the map button to replace the back button.</summary>
        SwapBackForMap = 2,
        Everything = int.MaxValue,
    }

    /// <summary>Opacity of the menu buttons for players who don't use touch.</summary>
    private const float DisabledAlpha = 0.5f;

    [Authored]
    internal PlayerNameText? _playerNameText;

    [Authored]
    internal Label? _playerInfoText;

    [Authored]
    internal Label? _levelText;

    [Authored]
    internal Image? _imageProfile;

    [Authored]
    internal XPGauge? _gaugeLevel;

    [Authored]
    internal RectTranslator? _backButtonSlide;

    [Authored]
    internal ScaleAnimator? _levelAnimator;

    [Authored]
    internal SceneObject? _walletPanel;

    [Authored]
    internal Button? _buttonGoBack;

    [Authored]
    internal Button? _buttonGoBackMap;

    [Authored]
    internal Button? _buttonSocial;

    [Authored]
    internal Button? _buttonAchievement;

    [Authored]
    internal Button? _buttonParameters;

    [Authored]
    internal Button? _buttonPlusDollars;

    [Authored]
    internal Button? _buttonPlusGold;

    [Authored]
    internal Button? _buttonMissions;

    [Authored]
    internal Button? _buttonMissionsDisabled;

    [Authored]
    internal Button? _buttonPlayerPanel;

    [Authored]
    internal TextCounter? _playerStars;

    [Authored]
    internal TextCounter? _playerDollars;

    [Authored]
    internal TextCounter? _playerGold;

    [Authored]
    internal TextCounter? _playerTickets;

    [Authored]
    internal TextCounter? _playerLeaguePoints;

    [Authored]
    internal TextCounter? _playerLegendPoints;

    [Authored]
    internal SceneObject? _playerLeaguePanel; // Stored; nothing reads it.

    [Authored]
    internal LeagueImage? _playerLeagueImage;

    /// <summary>Replaces the counters of currencies that aren't displayed.</summary>
    [Authored]
    internal BlankCounter? _defaultCounter;

    [Authored]
    internal CanvasGroup? _panelOptions;

    [Authored]
    internal RectFollower? _menuFollower; // Stored; nothing reads it.

    // Backgrounds of the amounts, with and without the menu buttons beside them.
    [Authored]
    internal Image? _moneyBackground;

    [Authored]
    internal Image? _moneyBackgroundCut;

    private DisplayFlags _currentFlags = DisplayFlags.Wallet;
    private bool _wasPlusGoldShown;

    public Image? ImageProfile => _imageProfile;
    public XPGauge? GaugeLevel => _gaugeLevel;
    public Button? ButtonGoBack => _buttonGoBack;
    public Button? ButtonGoBackMap => _buttonGoBackMap;
    public Button? ButtonSocial => _buttonSocial;
    public Button? ButtonAchievement => _buttonAchievement;
    public RectFollower? MenuFollower => _menuFollower;
    public TextCounter? PlayerStars => _playerStars;
    public TextCounter? PlayerDollars => _playerDollars;
    public TextCounter? PlayerGold => _playerGold;
    public TextCounter? PlayerTickets => _playerTickets;
    public SceneObject? PlayerLeaguePanel => _playerLeaguePanel;
    public BlankCounter? DefaultCounter => _defaultCounter;

    /// <summary>The banner for a current discount. Null until one is displayed.</summary>
    public BundledMenuContainer<IMenu>? DiscountBannerUIContainer { get; set; }

    public static bool HasDisplayFlag(DisplayFlags displayed, DisplayFlags flags) => (displayed & flags) == flags;

    /// <summary>Returns the counter to which amounts of a currency fly.</summary>
    public ICounter? GetTextCounterForConsumable(Consumable currency) =>
        currency switch
        {
            Consumable.ResourcePoint => _playerDollars,
            Consumable.KivoTicket => _playerGold,
            _ => _defaultCounter,
        };

    /// <summary>Shows or hides the menu buttons beside the amounts.</summary>
    public void ShowPanelOptions(bool isShown)
    {
        if (_panelOptions != null)
            _panelOptions.SceneObject.SetActive(isShown);
        if (_moneyBackground != null)
            _moneyBackground.SceneObject.SetActive(isShown);
        if (_moneyBackgroundCut != null)
            _moneyBackgroundCut.SceneObject.SetActive(!isShown);
    }

    /// <summary>Shows or hides the header. The buttons for buying stay hidden during a race.</summary>
    public override void EnableUI(bool enable)
    {
        base.EnableUI(enable);
        if (enable)
            ShowSocialButton(_buttonSocial);
        if (GameManager.TryGetInstance is not { } game)
            return;
        bool isForSale = game.CurrentGameMode is not IRaceMode;
        if (_buttonPlusGold != null)
            _buttonPlusGold.SceneObject.SetActive(_wasPlusGoldShown && isForSale);
        if (_buttonPlusDollars != null)
            _buttonPlusDollars.SceneObject.SetActive(isForSale);
    }

    public override SceneObject? GetFirstSelectable()
    {
        Button? buy = _playerGold.Alive?.Transform.Parent?.SceneObject.GetComponentInChildren<Button>(includeInactive: true);
        return UINavigationUtils.CanBeSelected(buy) ? buy!.SceneObject : base.GetFirstSelectable();
    }

    protected override void _OnGamepadDisconnected(InputDevice device)
    {
        if (DiscountBannerUIContainer?.ContainedMenu is { } banner)
            banner.IsInteractable = true;
        base._OnGamepadDisconnected(device);
    }

    protected override void OnWake()
    {
        base.OnWake();
        MakeMenus();
        _wasPlusGoldShown = _buttonPlusGold != null && _buttonPlusGold.SceneObject.ActiveSelf;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (GameManager.TryGetInstance is { } game)
        {
            game.GameModeStarted += OnGameModeStarted;
            game.GameModeStopped += OnGameModeStopped;
        }
        InputManager.OnTouchIsActive += OnTouchActiveChanged;
        InputManager.PointingChanged += OnPointingChanged;
        OnTouchActiveChanged(InputManager.IsTouchActive);
        FollowNames(true);
        if (DisplayedProfile is null && GameManager.TryGetInstance?.PlayerProfile is QuorPlayerProfile player)
            Display(player, DisplayFlags.Wallet);
        else
            RefreshGeneralInfo();
        SubscribeToMissions();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        FollowNames(false);
        if (Missions.MissionsManager.Instance is { } missions)
            missions.MissionsInitializedEvent -= ShowMissionsButton;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (GameManager.TryGetInstance is { } game)
        {
            game.GameModeStarted -= OnGameModeStarted;
            game.GameModeStopped -= OnGameModeStopped;
        }
        if (Transitions.TransitionManager.TryGetInstance is { } transitions)
            transitions.TransitionStartedEvent -= OnTransitionStarted;
        InputManager.OnTouchIsActive -= OnTouchActiveChanged;
        InputManager.PointingChanged -= OnPointingChanged;
        Display(null, DisplayFlags.Wallet);
        ReleasePortrait();
        if (DiscountManager.TryGetInstance is { } discounts)
            discounts.OnDiscountFinished -= OnDiscountFinished;
        DeleteMenus();
        _buttonPreventer.Delete();
    }

    /// <summary>Disables the buttons while the screen fades out. The header is destroyed after the fade.</summary>
    private void OnGameModeStopped(IGameMode mode)
    {
        AddButtonPreventer(this);
        if (Transitions.TransitionManager.TryGetInstance is { } transitions)
            transitions.TransitionStartedEvent += OnTransitionStarted;
    }

    private void OnGameModeStarted(IGameMode mode)
    {
        RemoveButtonPreventer(this);
        ShowDiscountBanner();
    }

    private void OnTransitionStarted()
    {
        if (Transitions.TransitionManager.TryGetInstance is { } transitions)
            transitions.TransitionStartedEvent -= OnTransitionStarted;
        DestroyNow(SceneObject);
    }
}
