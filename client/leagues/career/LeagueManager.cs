/*
 * Opens the league menu after a chain of requests. DisplayLeagueMenu starts GetTimeAndRewards,
 * which connects, updates the time and requests the season and the rewards. OnRewardsReceived then
 * shows the rewards or loads the menu. The containers for the three menus are created in
 * OnFirstFrame; Load either starts loading, which ends in a callback, or shows a menu that is
 * already there. Leaving the game mode, a disconnection and destruction all go through
 * CancelConnection, which ends whatever is still running.
 */
using System.Collections;
using MessageBoard;
using Network;
using Rewards;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.UI;
using static Zorvik.Common.Player.IPlayerProfile;

/// <summary>Opens the league menu on the world map. Shows the player's new rewards first.</summary>
public sealed partial class LeagueManager : Singleton<LeagueManager>
{
    internal const string _leagueMenuUIBundlePath = "GUI/Templates/League/LeaguePopupMenuBundle";
    internal const string _leagueSeasonEndMenuBundlePath = "GUI/Templates/League/LeagueSeasonEndMenuBundle";
    internal const string _leagueCompetitionEndMenuBundlePath = "GUI/Templates/League/LeagueCompetitionEndMenuBundle";

    /// <summary>Maximum time for all requests to the services together, in seconds.</summary>
    private const double ServerTimeout = 20d;
    /// <summary>
    /// Stands for no competition in _wantedEventId and for the place before the first type in
    /// _currentRewardIndex.
    /// </summary>
    private const int None = -1;

    /// <summary>
    /// The containers are null before OnFirstFrame and after OnDestroy. Load and Unload do nothing
    /// then.
    /// </summary>
    private BundledMenuContainer<UILeagueMenu>? _leagueMenuUIContainer;
    private BundledMenuContainer<LeagueSeasonEndMenu>? _leagueSeasonEndMenuContainer;
    private BundledMenuContainer<LeagueCompetitionEndMenu>? _leagueCompetitionEndMenuContainer;

    // Loading indicators. The first appears while a menu loads, the second while the game waits for the services.
    private AsyncOperationWaiting? _waitingOperation;
    private AsyncOperationWaiting? _connectionWaiter;

    /// <summary>
    /// The running chain of requests. It's kept so that a second opening can be refused and
    /// CancelConnection can stop it.
    /// </summary>
    private RoutineEx? _connecting;

    // The panel and the competition that the menu shows when it opens.
    private UILeagueMenu.PanelType _wantedPanel = UILeagueMenu.PanelType.Count;
    /// <summary>
    /// Kept while requests, rewards and loading go on. ShowLeagueMenu passes it to the menu and
    /// resets it.
    /// </summary>
    private int _wantedEventId = None;
    private Listeners<Action<UILeagueMenu>> _leagueMenuLoadedEvent;
    private Listeners<Action<bool>> _leagueConnexion;

    public event Action<UILeagueMenu> LeagueMenuLoaded
    {
        add => _leagueMenuLoadedEvent.Add(value);
        remove => _leagueMenuLoadedEvent.Remove(value);
    }

    /// <summary>Raised when the requests to the services have ended, with true if the league menu can open.</summary>
    public event Action<bool> LeagueConnexion
    {
        add => _leagueConnexion.Add(value);
        remove => _leagueConnexion.Remove(value);
    }

    public UILeagueMenu? LeagueMenu => _leagueMenuUIContainer?.ContainedMenu;
    public LeagueSeasonEndMenu? SeasonEndMenu => _leagueSeasonEndMenuContainer?.ContainedMenu;
    public LeagueCompetitionEndMenu? CompetitionEndMenu => _leagueCompetitionEndMenuContainer?.ContainedMenu;
    public BundledMenuContainer<LeagueCompetitionEndMenu>? LeagueCompetitionEndMenuContainer => _leagueCompetitionEndMenuContainer;

    /// <summary>
    /// False if there is no game or no context for errors.
    /// </summary>
    private static bool IsErrorOpen => GameManager.TryGetInstance?.GetGameContext<IErrorGameContext>()?.IsErrorMessageOpenned() == true;

    /// <summary>Opens the league menu, or closes it if it's already open.</summary>
    public void DisplayLeagueMenu()
    {
        // Ignores further calls while the requests are running, so only one chain exists at a
        // time.
        if (_connecting is { IsDone: false })
            return;
        _connectionWaiter = ShowWaiter();
        _connecting = RoutineManager.Start(GetTimeAndRewards());
    }

    public void DisplayLeagueMenu(UILeagueMenu.PanelType panel)
    {
        // Stored before the call. If requests are already running, no new ones start, but the menu
        // still opens with this panel.
        _wantedPanel = panel;
        DisplayLeagueMenu();
    }

    /// <param name="eventId">The competition to open. Below 1 for none.</param>
    public void DisplayLeagueMenu(int eventId)
    {
        _wantedEventId = eventId;
        DisplayLeagueMenu();
    }

    /// <inheritdoc cref="DisplayLeagueMenu(int)"/>
    public void DisplayLeagueMenuAtStart(int eventId) => DisplayLeagueMenu(eventId);

    public void GotoLeagueCompetition(int competitionId)
    {
        // Only works while the menu is open. Use DisplayLeagueMenu to open it with a competition.
        if (LeagueMenu is { } menu && menu.IsEnabled())
            menu.DisplayEventPanel(competitionId);
    }

    public void UnloadLeagueMenu()
    {
        Unload(_leagueMenuUIContainer);
        // The menu may still have been loading, with its indicator on the screen.
        StopWaiting(ref _waitingOperation);
    }

    public void UnloadSeasonEndMenu() => Unload(_leagueSeasonEndMenuContainer);

    public void UnloadCompetitionEndMenu() => Unload(_leagueCompetitionEndMenuContainer);

    public bool IsMenuLoading() => _leagueMenuUIContainer is { IsLoading: true };

    public static bool IsPlayerSignIntoMultiplayer() =>
        GameManager.TryGetInstance?.PlayerProfile is { _MultiplayerState: MultiplayerSigningState.Signed };

    /// <summary>
    /// A player who is inactive now but has 3 games has played before, so this returns false.
    /// </summary>
    public static bool HasNeverPlayedLeague(QuorLeagueProfile? leagueProfile) =>
        leagueProfile is null or { Active: false, TotalGamePlayed: 0 };

    public static bool HasNeverPlayedLeague() => HasNeverPlayedLeague(QuorPlayerProgressionHelper.GetProfile()?.MapProfile.LeagueProfile);

    /// <summary>Returns whether the season is ongoing. A season without dates counts as not ongoing.</summary>
    public static bool IsSeasonOnGoing()
    {
        if (QuorPlayerProgressionHelper.GetProfile()?.MapProfile.LeagueProfile is not { } own)
            return false;
        // The smallest and the largest date mark a start or an end that isn't set.
        if (own.StartDate == DateTime.MinValue || own.EndDate == DateTime.MaxValue)
            return false;
        DateTime now = ZorvikTime.UtcNow;
        // The start belongs to the season, but the end doesn't: at exactly EndDate the season is
        // over.
        return now >= own.StartDate && now < own.EndDate;
    }

    /// <summary>Adds the player to the league.</summary>
    public void ActivateLeague()
    {
        // Does nothing if the player isn't signed in or if the profile or the service is missing.
        // No callback reports this to the caller.
        if (
            GameManager.TryGetInstance?.PlayerProfile?.IsSigned() != true
            || QuorPlayerProgressionHelper.GetProfile() is not { } player
            || QuorEventService.Current is not { } service
        )
            return;
        service.PerformActivateLeague(player, isSuccess => OnLeagueActivation(player, service, isSuccess));
    }

    /// <summary>Registers the player for a competition. Adds them to the league first if necessary.</summary>
    public void RegisterEvent(EventRanked? eventToRegister)
    {
        if (
            eventToRegister is null
            || EventHelpers.IsRegisteredToEvent(eventToRegister)
            || QuorPlayerProgressionHelper.GetProfile() is not { } player
            || QuorEventService.Current is not { } service
        )
            return;
        // Active players register at once. For others, Register is the callback of the activation
        // and receives its success as isActive.
        if (player.MapProfile.LeagueProfile.Active)
            Register(isActive: true);
        else
            service.PerformActivateLeague(player, Register);

        void Register(bool isActive)
        {
            if (isActive)
            {
                service.PerformRegisterOnLeague(player, eventToRegister.UniqueID, isSuccess =>
                {
                    // Marks the profile as active, so that the next registration skips the
                    // activation.
                    if (isSuccess && player.MapProfile.LeagueProfile is { Active: false } own)
                        own._Active = true;
                    // Called after a failure too, with the result.
                    EventHelpers.OnPlayerRegisteredOnLeague(eventToRegister, isSuccess);
                });
            }
            else
            {
                Logger.LogError(nameof(LeagueManager), "Error while activating league for player.");
            }
        }
    }

    protected override void OnFirstFrame()
    {
        Transform? place = Transform.Parent;
        _leagueMenuUIContainer = new(place, _leagueMenuUIBundlePath, OnLeagueMenuInstantiated);
        _leagueSeasonEndMenuContainer = new(place, _leagueSeasonEndMenuBundlePath, OnSeasonEndMenuInstantiated);
        _leagueCompetitionEndMenuContainer = new(place, _leagueCompetitionEndMenuBundlePath, OnCompetitionEndMenuInstantiated);
        // One handler is enough for the three containers because their menus share
        // _waitingOperation.
        _leagueMenuUIContainer.InternalStateChanged += OnMenuStateChanged;
        _leagueSeasonEndMenuContainer.InternalStateChanged += OnMenuStateChanged;
        _leagueCompetitionEndMenuContainer.InternalStateChanged += OnMenuStateChanged;
        // The handlers attached to the game and its contexts from here on need a counterpart in
        // OnDestroy. Either context may be absent.
        GameManager game = GameManager.Instance;
        if (game.GetGameContext<IInitializerGameContext>() is { } connection)
            connection.DisconnectionHandler += OnDisconnection;
        game.GameModeStarted += OnGameModeStarted;
        game.GameModeStopped += OnGameModeStopped;
        if (game.GetGameContext<IErrorGameContext>() is { } errors)
            errors.OnMultiplayerLogout += OnDisconnection;
    }

    protected override void OnDestroy()
    {
        // The game may already be gone at this point, in which case there is nothing to detach
        // from.
        if (GameManager.TryGetInstance is { } game)
        {
            if (game.GetGameContext<IErrorGameContext>() is { } errors)
                errors.OnMultiplayerLogout -= OnDisconnection;
            if (game.GetGameContext<IInitializerGameContext>() is { } connection)
                connection.DisconnectionHandler -= OnDisconnection;
            game.GameModeStopped -= OnGameModeStopped;
            game.GameModeStarted -= OnGameModeStarted;
        }
        // Must come before the events are emptied, so that listeners of LeagueConnexion still
        // learn that a running connection has failed.
        CancelConnection();
        _playerPromotedEvent = default;
        _playerDemotedEvent = default;
        _leagueRewardsFinishedEvent = default;
        _leagueMenuLoadedEvent = default;
        _leagueConnexion = default;
        _leagueMenuUIContainer?.Delete();
        _leagueSeasonEndMenuContainer?.Delete();
        _leagueCompetitionEndMenuContainer?.Delete();
        _leagueMenuUIContainer = null;
        _leagueSeasonEndMenuContainer = null;
        _leagueCompetitionEndMenuContainer = null;
        base.OnDestroy();
    }

    private static AsyncOperationWaiting? ShowWaiter()
    {
        // No modal indicator appears while an error message is open. The result is null then, and
        // also if there is no manager for indicators.
        if (IsErrorOpen)
            return null;
        return AsyncOperationWaitingManager.TryGetInstance?.CreateNewWaiter(
            IconPosition.Center,
            useAlpha: true,
            isModal: true,
            buttonsToDisable: null
        );
    }

    /// <summary>
    /// Takes the field by reference, so that it's emptied in the same step and can't keep an
    /// indicator that was removed.
    /// </summary>
    private static void StopWaiting(ref AsyncOperationWaiting? sign)
    {
        AsyncOperationWaitingManager.TryGetInstance?.RemoveWaiter(sign);
        sign = null;
    }

    private static void Unload<T>(BundledMenuContainer<T>? container, bool fade = false)
        where T : IMenu
    {
        if (container is not null && container.NeedUnload())
            container.UnloadMenu(fade);
    }

    /// <summary>Sends the requests one after another. Stops if a request fails or takes too long.</summary>
    private IEnumerator GetTimeAndRewards()
    {
        // One deadline for the whole chain: if the first three requests take 15 seconds, the last
        // two have 5 left.
        double end = Clock.RealTime + ServerTimeout;
        // Each request starts only after the one before has succeeded. The connection comes first
        // because the player must be signed in after each step.
        Action<Action<bool>>[] requests =
        [
            RequestHelper.Instance.PerformMultiplayerConnection,
            UpdateTime,
            RequestServerState,
            RequestSeason,
            RequestRewards,
        ];
        foreach (Action<Action<bool>> ask in requests)
        {
            // Stays null until the request answers. If it answers immediately, the loop below
            // doesn't wait for a frame. An answer after the deadline only sets this variable and
            // has no further effect.
            bool? answer = null;
            ask(isSuccess => answer = isSuccess);
            while (answer is null && Clock.RealTime < end)
                yield return null;
            // Checks the sign-in as well, so the chain also ends if the player was signed out
            // during a request that succeeded. A timeout leaves null, which counts as a failure.
            if (answer == true && IsPlayerSignIntoMultiplayer())
                continue;
            OnRewardsReceived(success: false);
            yield break;
        }
        OnRewardsReceived(success: true);
    }

    private static void UpdateTime(Action<bool> answered)
    {
        RoutineManager.Start(Wait());

        IEnumerator Wait()
        {
            // Advances the operation by one step per frame and ignores its result, so a time that
            // couldn't be updated doesn't keep the menu closed.
            if (ZorvikTime.TryGetInstance?.UpdateServerTimeOperation() is { } clock)
                while (clock.MoveNext())
                    yield return null;
            answered(true);
        }
    }

    /// <summary>Requests the state of the server. Reports success even if the request fails.</summary>
    private static void RequestServerState(Action<bool> answered)
    {
        // Both values of the answer are ignored. The chain only waits until the request is over.
        if (GameManager.TryGetInstance?.GetGameContext<QuorServerInfoGameContext>() is { } servers)
            servers.PerformGetMultiplayerServerRootState((_, _) => answered(true));
        else
            answered(true);
    }

    /// <summary>
    /// Requests the season. This also creates the rewards of a season that has just ended, so the rewards must be requested afterwards.
    /// </summary>
    private static void RequestSeason(Action<bool> answered)
    {
        // Without a profile or a service, the chain ends here as failed, unlike in the two
        // requests before.
        if (QuorPlayerProgressionHelper.GetProfile() is { } player && QuorEventService.Current is { } service)
            service.PerformGetAvailableLeagueEvents(player, answered);
        else
            answered(false);
    }

    private static void RequestRewards(Action<bool> answered)
    {
        // The second value of the answer isn't used. EnqueueLeagueRewardsFromProfile reads the
        // rewards from the profile afterwards.
        if (QuorPlayerProgressionHelper.GetProfile() is { } player)
            RequestHelper.Instance.PerformGetRewards(player, (isSuccess, _) => answered(isSuccess));
        else
            answered(false);
    }

    private void OnRewardsReceived(bool success)
    {
        // Removed first, so that the indicator doesn't cover the dialog, the rewards or the menu.
        StopWaiting(ref _connectionWaiter);
        if (!success)
            ShowUnavailable();
        else if (_showRewardsAtMenuOpening)
        {
            EnqueueLeagueRewardsFromProfile();
            // Attached before ShowRewards, because without rewards the event is raised during that
            // call and the menu would not load.
            LeagueRewardsFinishedEvent += OnAllRewardsFinished;
            ShowRewards();
        }
        else
            LoadMenu();
        // Raised last. True only means that the requests succeeded: rewards may be on the screen
        // or the menu may still be loading.
        _leagueConnexion.Alive?.Invoke(success);
    }

    private static void ShowUnavailable()
    {
        // An open error message already tells the player about the problem, so no second dialog is
        // queued on top.
        if (!IsErrorOpen)
        {
            ConfirmDialogManager.TryGetInstance?.QueueDialog(
                "LEAGUE_NOTAVAILABLE",
                callback: null,
                removeCloseButton: false,
                removeDefaultButton: false,
                shouldCloseMessageBoardAfterClick: true
            );
        }
    }

    private void OnAllRewardsFinished()
    {
        // Detached after one use. Otherwise, the next call of ShowRewards would load the menu
        // again.
        LeagueRewardsFinishedEvent -= OnAllRewardsFinished;
        if (_showRewardsAtMenuOpening)
            LoadMenu();
    }

    private void LoadMenu() => Load(_leagueMenuUIContainer, ShowLeagueMenu);

    /// <summary>Loads a menu. Shows the menu immediately if it's already loaded.</summary>
    private void Load<T>(BundledMenuContainer<T>? container, Action<T> show)
        where T : IMenu
    {
        if (container is null)
            return;
        // Loading ends in the callback that the container was given in OnFirstFrame, and that
        // callback shows the menu. The parameter show is only used for a menu that is already
        // enabled.
        if (!container.ContainedMenuEnabled)
        {
            // Removes an earlier indicator first, since overwriting the field would lose the only
            // reference to it.
            StopWaiting(ref _waitingOperation);
            _waitingOperation = ShowWaiter();
            container.LoadMenu();
        }
        else if (container.ContainedMenu is { } menu)
            show(menu);
    }

    /// <summary>Hides the loading indicator if the menu can't be loaded.</summary>
    private void OnMenuStateChanged(BundledMenuContainerInternalState before, BundledMenuContainerInternalState now)
    {
        // After successful loading, the indicator is left to the callback of the menu, which
        // removes it just before showing the menu.
        if (before == BundledMenuContainerInternalState.AsyncLoading && now != BundledMenuContainerInternalState.Loaded)
            StopWaiting(ref _waitingOperation);
    }

    private void OnLeagueMenuInstantiated(UILeagueMenu menu)
    {
        StopWaiting(ref _waitingOperation);
        ShowLeagueMenu(menu);
        // Raised after ShowLeagueMenu, so that listeners get a menu that has been given its panel
        // and competition.
        _leagueMenuLoadedEvent.Alive?.Invoke(menu);
    }

    private void ShowLeagueMenu(UILeagueMenu menu)
    {
        MenuContextManager contexts = MenuContext.MenuContextManager;
        // A menu with a context is already open, so this call closes it. The contexts above it
        // have to go before its own is popped.
        if (menu.MenuContext is { } open)
        {
            contexts.PopToContext(open, ignoreModal: false);
            open.Pop();
            UnloadLeagueMenu();
            return;
        }
        // Count stands for no particular panel. The wishes are handed over before the context is
        // pushed, so that they are in place when the menu opens.
        if (_wantedPanel != UILeagueMenu.PanelType.Count)
            menu.WantedPanel = _wantedPanel;
        if (_wantedEventId > 0)
            menu.WantedEventId = _wantedEventId;
        // Reset so that the next opening without a panel or competition doesn't repeat this one.
        _wantedPanel = UILeagueMenu.PanelType.Count;
        _wantedEventId = None;
        contexts.PushContext(new MenuContextLeague(menu, contexts.FindContext(typeof(MapUIMenuContext))));
    }

    /// <summary>
    /// Static, and looks up the manager only when the last answer arrives, because the manager or
    /// its menu may be gone by then. A failed activation is only logged.
    /// </summary>
    private static void OnLeagueActivation(QuorPlayerProfile player, QuorEventService service, bool success)
    {
        if (!success)
            Logger.LogError(nameof(LeagueManager), "Error while activating league for player.");
        // The player's competitions are only available after joining.
        else
            service.PerformGetAvailableLeagueEvents(player, _ => TryGetInstance?.LeagueMenu?.Init(player.MapProfile.LeagueProfile));
    }

    private void OnGameModeStarted(IGameMode mode)
    {
        // The league's icon is marked when the world map starts, not in other game modes.
        if (mode is Map.Map)
            CheckRewards();
    }

    private void OnGameModeStopped(IGameMode mode) => Close();

    /// <summary>
    /// Does the same as the end of a game mode, then also removes the contexts of the league menu
    /// that are left.
    /// </summary>
    private void OnDisconnection()
    {
        Close();
        MenuContext.MenuContextManager.RemoveAllContextType(typeof(MenuContextLeague));
    }

    private void Close()
    {
        UnloadLeagueMenu();
        UnloadCompetitionEndMenu();
        UnloadSeasonEndMenu();
        CancelConnection();
    }

    /// <summary>Cancels all requests and callbacks.</summary>
    private void CancelConnection()
    {
        // Read before the routine is stopped and forgotten, because the last step depends on it.
        bool isConnecting = _connecting is { IsDone: false };
        RoutineManager.Stop(_connecting);
        _connecting = null;
        // This handler and the next belong to rewards that are being shown. If they stayed
        // attached, the end of those rewards could open the league menu after everything was
        // closed.
        LeagueRewardsFinishedEvent -= OnAllRewardsFinished;
        if (RewardMessageManager.TryGetInstance is { } messages)
            messages.RewardClosedEvent -= OnRewardClosedEvent;
        StopWaiting(ref _connectionWaiter);
        StopWaiting(ref _waitingOperation);
        // Tells listeners that wait for a result that there will be no menu. Without a running
        // chain, there is nothing to report.
        if (isConnecting)
            _leagueConnexion.Alive?.Invoke(false);
    }
}
