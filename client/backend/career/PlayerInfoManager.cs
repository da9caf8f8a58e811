/*
 * Loads one shared panel through a bundled container, places it under the target given by the
 * caller and fills it with a player's profile. DisplayPlayerInfoPanel stores the parameters, and
 * SetupMenu reads them back, either directly for an open panel or as the container's callback
 * after loading. The player's own profile is used as it is; another player's is downloaded first,
 * and the response is checked against the stored parameters. A waiter marks a running download and
 * blocks further requests. Closing the panel, the end of a game mode and destruction all end the
 * wait.
 */
using Network;
using Social;
using Zorvik.Brenik.Catalogs;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.Network;
using Zorvik.UI;

/// <summary>
/// SetupMenu only checks that the value is defined and logs a warning if it isn't. The panel is set
/// up in the same way for both values.
/// </summary>
public enum PlayerInfoPanelType
{
    Regular = 0,
    Slim_Vertical = 1,
}

/// <summary>The content and the position of the player info panel.</summary>
/// <param name="Login">The player's login in the social network.</param>
/// <param name="Target">The parent of the panel.</param>
public sealed record PlayerInfoParameters(
    PlayerInfoPanelType Type,
    string Login,
    SocialType SocialType,
    Transform Target,
    Event? CurrentEvent,
    Race? CurrentRace,
    bool CanViewCar,
    bool HideOnOverflow
);

/// <summary>Shows a panel with details about a player who was selected in a list, such as a leaderboard. The panel covers the player's row.</summary>
public sealed class PlayerInfoManager : Singleton<PlayerInfoManager>
{
    public const string PanelPath = "GUI/PlayerInfoPanel";

    /// <summary>
    /// The parts requested for another player's profile. If the panel is to show data from a
    /// further part, its flag has to be added here.
    /// </summary>
    private const QuorPlayerProfile.ProfileFlag NeededParts =
        QuorPlayerProfile.ProfileFlag.Profile
        | QuorPlayerProfile.ProfileFlag.Progression
        | QuorPlayerProfile.ProfileFlag.Wallet
        | QuorPlayerProfile.ProfileFlag.League;

    /// <summary>
    /// Read once, when OnWake creates the container, so a later change has no effect.
    /// </summary>
    [Authored]
    internal string _panelBundlePath = PanelPath;

    /// <summary>
    /// Doubles as the busy flag: while it is set, DisplayPlayerInfoPanel ignores requests.
    /// EndWaiting has to clear it on every way out, or no other player could be shown.
    /// </summary>
    private AsyncOperationWaiting? _waiter;
    private PlayerInfoParameters? _parameters;
    private Listeners<Action<bool>> _perfShopVisited;
    private Listeners<Action> _playerInfoPanelHiddenEvent;

    /// <summary>Never raised, because this game has no performance shop to visit.</summary>
    public event Action<bool> PerfShopVisited
    {
        add => _perfShopVisited.Add(value);
        remove => _perfShopVisited.Remove(value);
    }

    public event Action PlayerInfoPanelHiddenEvent
    {
        add => _playerInfoPanelHiddenEvent.Add(value);
        remove => _playerInfoPanelHiddenEvent.Remove(value);
    }

    /// <summary>
    /// Null until OnWake has run, so the panel can't be requested or queried before that.
    /// </summary>
    public BundledMenuContainer<UIMapPlayerInfoPanel> PlayerInfoPanelUIContainer { get; private set; } = null!;
    public bool IsPlayerInfoPanelDisplayed => PlayerInfoPanelUIContainer.ContainedMenuEnabled;

    /// <summary>Shows the panel. Does nothing while the data of another player is being fetched.</summary>
    public void DisplayPlayerInfoPanel(PlayerInfoParameters parameters)
    {
        if (_waiter is not null)
            return;
        _parameters = parameters;
        // The last panel may have been destroyed together with its screen.
        if (PlayerInfoPanelUIContainer is { ContainedMenuEnabled: true, IsLoading: false, ContainedMenu: null })
            PlayerInfoPanelUIContainer.UnloadMenu(fade: false);
        // While the panel is still loading, neither branch applies. Only the stored parameters
        // have changed by then, and SetupMenu will use the latest ones when loading completes.
        if (PlayerInfoPanelUIContainer is { ContainedMenuEnabled: true, ContainedMenu: { } panel })
            SetupMenu(panel);
        else if (!PlayerInfoPanelUIContainer.ContainedMenuEnabled)
            PlayerInfoPanelUIContainer.LoadMenu();
    }

    public void HidePlayerInfoPanel()
    {
        // Listeners are called before the panel is unloaded, and also when no panel was open, for
        // example at the end of a game mode.
        _playerInfoPanelHiddenEvent.Alive?.Invoke();
        UnloadMenu();
    }

    /// <summary>Hides the panel if it is part of the given menu. Returns whether the panel was hidden.</summary>
    public static bool TryHideWithin(BaseUIHandler? menu)
    {
        // Comparing with true also covers a panel that has no content yet: the result is then
        // null, and nothing is hidden.
        if (
            TryGetInstance is not { IsPlayerInfoPanelDisplayed: true } players
            || menu is null
            || players.PlayerInfoPanelUIContainer.ContainedMenu?.Transform.IsChildOf(menu.Transform) != true
        )
            return false;
        players.HidePlayerInfoPanel();
        return true;
    }

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
        PlayerInfoPanelUIContainer = new BundledMenuContainer<UIMapPlayerInfoPanel>(Transform.Parent, _panelBundlePath, SetupMenu);
    }

    protected override void OnFirstFrame()
    {
        if (GameManager.TryGetInstance is { } game)
            game.GameModeStopped += OnGameModeStopped;
    }

    protected override void OnDestroy()
    {
        EndWaiting();
        PlayerInfoPanelUIContainer.Delete();
        if (GameManager.TryGetInstance is { } game)
            game.GameModeStopped -= OnGameModeStopped;
        base.OnDestroy();
    }

    private void OnGameModeStopped(IGameMode mode)
    {
        HidePlayerInfoPanel();
        _perfShopVisited = default;
        // Makes a late response or a late load harmless to the next game mode: the response no
        // longer matches the stored parameters, and SetupMenu returns at once.
        _parameters = null;
    }

    private void SetupMenu(UIMapPlayerInfoPanel panel)
    {
        if (_parameters is not { } parameters)
            return;
        if (!Enum.IsDefined(parameters.Type))
            Logger.LogWarning(nameof(PlayerInfoManager), "[PlayerInfoManager] No behaviour defined for this type.");
        panel.Transform.SetParent(parameters.Target, keepWorldPlace: false);
        panel.SceneObject.SetActive(true);
        // The back button closes only the panel, and keys reach its buttons.
        MenuContextManager menus = MenuContextContainer.Instance.MenuContextManager;
        // An open panel is reused for the next player, so its context may already be there. A
        // second one would have to be closed separately.
        if (menus.FindContext(typeof(MenuContextPlayerInfoPanel)) is null)
        {
            menus.PushContext(
                new MenuContextPlayerInfoPanel(panel, menuToReplace: null, null) { HidePlayerInfoPanel = HidePlayerInfoPanel }
            );
        }
        panel.Show();
        // The content stays hidden until there is a profile to fill it with.
        panel.ShowContent(false);
        // The player's own login needs no download. The panel closes again if there is no profile
        // or no service to ask.
        if (QuorPlayerProgressionHelper.GetProfile() is not { } player)
            HidePlayerInfoPanel();
        else if (player.GetSocialUserId(parameters.SocialType) == parameters.Login)
            Fill(panel, player, parameters);
        else if (INetworkManager.GetNetworkService<QuorPlayerProfileService>() is { } service)
        {
            _waiter = AsyncOperationWaitingManager.TryGetInstance?.CreateNewWaiter(panel.WaiterTransform, buttonsToDisable: null);
            service.PerformDownloadPlayerProfile(parameters.Login, NeededParts, parameters.SocialType, player, (success, found) =>
                OnPlayerProfileDownloaded(parameters, success ? found : null)
            );
        }
        else
            HidePlayerInfoPanel();
    }

    /// <summary>Fills the panel, unless it was closed or belongs to another player by now.</summary>
    private void OnPlayerProfileDownloaded(PlayerInfoParameters parameters, QuorPlayerProfile? player)
    {
        // Compares references because records with equal values are equal under ==, so an older
        // request for the same player would pass. Returning before EndWaiting leaves the waiter of
        // a newer request alone.
        if (!ReferenceEquals(parameters, _parameters) || !IsPlayerInfoPanelDisplayed)
            return;
        EndWaiting();
        // A failed download arrives as null and closes the panel without a log entry. A profile
        // with another login is logged as well.
        if (player?.GetSocialUserId(parameters.SocialType) == parameters.Login && PlayerInfoPanelUIContainer.ContainedMenu is { } panel)
            Fill(panel, player, parameters);
        else
        {
            if (player is not null)
                Logger.LogError(nameof(PlayerInfoManager), "Received player profile does not correspond to the one requested.");
            HidePlayerInfoPanel();
        }
    }

    private void Fill(UIMapPlayerInfoPanel panel, QuorPlayerProfile player, PlayerInfoParameters parameters)
    {
        panel.Initialize(
            player,
            parameters.SocialType != SocialType.Dunvik,
            parameters.CurrentEvent,
            parameters.CurrentRace,
            parameters.CanViewCar,
            parameters.HideOnOverflow
        );
        panel.VisitPerfshopEvent += OnPerfShopVisited;
    }

    /// <summary>
    /// Passes the panel's event on to this manager's listeners, which are all dropped when a game
    /// mode stops.
    /// </summary>
    private void OnPerfShopVisited(bool isFriends) => _perfShopVisited.Alive?.Invoke(isFriends);

    private void UnloadMenu()
    {
        // Comes before the unloading check, so the waiter is also removed when there is nothing to
        // unload.
        EndWaiting();
        if (PlayerInfoPanelUIContainer.NeedUnload())
            PlayerInfoPanelUIContainer.UnloadMenu(fade: false);
    }

    private void EndWaiting()
    {
        AsyncOperationWaitingManager.TryGetInstance?.RemoveWaiter(_waiter);
        _waiter = null;
    }
}
