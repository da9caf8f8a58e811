/*
 * Leads from a request for the league to its open menu. DisplayLeagueMenu starts the routine
 * GetTimeAndRewards, which connects, updates the server time and fetches competitions and rewards;
 * OnRewardsReceived then shows rewards or an error dialog and raises LeagueConnexion. The menu is
 * loaded directly or, if league rewards are on show, from OnRewardClosedEvent. A stopped game mode
 * or a disconnection ends this at whatever stage it has reached, by way of Close. The menu
 * container is made in OnFirstFrame, and without it LoadMenu does nothing.
 */
using System.Collections;
using MessageBoard;
using Network;
using Rewards;
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.UI;
using static Zorvik.Common.Player.IPlayerProfile;

/// <summary>Opens the league over the world map, as soon as the services have told how it stands and the player has seen what it has brought.</summary>
public sealed class LeagueManager : Singleton<LeagueManager>
{
    internal const string _leagueMenuUIBundlePath = "GUI/Templates/League/LeaguePopupMenuBundle";

    /// <summary>Nobody waits longer for the services, in seconds.</summary>
    private const double LongestWait = 20d;
    private const int None = -1;

    private BundledMenuContainer<UILeagueMenu>? _leagueMenuUIContainer;
    private AsyncOperationWaiting? _connectionWaiter;
    private RoutineEx? _connecting;
    /// <summary>
    /// Kept from the request until the menu is instantiated, then set back to None so that the next
    /// plain opening doesn't jump to an old competition.
    /// </summary>
    private int _wantedEventId = None;
    private Listeners<Action<bool>> _leagueConnexion;

    /// <summary>The services have answered, or not.</summary>
    public event Action<bool> LeagueConnexion { add => _leagueConnexion.Add(value); remove => _leagueConnexion.Remove(value); }

    public UILeagueMenu? LeagueMenu => _leagueMenuUIContainer?.ContainedMenu;

    private static bool IsPlayerSignIntoMultiplayer => GameManager.TryGetInstance?.PlayerProfile is { _MultiplayerState: MultiplayerSigningState.Signed };

    /// <summary>A second wish closes the open menu.</summary>
    public void DisplayLeagueMenu()
    {
        // One routine at a time: a second start would put up another waiter and overwrite the only
        // reference to the first, which could then no longer be removed.
        if (_connecting is { IsDone: false }) return;
        // With no game manager or no error context the comparison is null != true, so the waiter
        // is still shown. Only an open error message keeps it away.
        if (GameManager.TryGetInstance?.GetGameContext<IErrorGameContext>()?.IsErrorMessageOpenned() != true)
            _connectionWaiter = AsyncOperationWaitingManager.TryGetInstance?.CreateNewWaiter(IconPosition.Center, useAlpha: true, isModal: true, buttonsToDisable: null);
        _connecting = RoutineManager.Start(GetTimeAndRewards());
    }

    /// <param name="eventId">Opens on this competition; none below 1.</param>
    public void DisplayLeagueMenuAtStart(int eventId)
    {
        // Set before the call below. If a routine is already running, that call returns early, but
        // the menu it leads to still reads this id.
        _wantedEventId = eventId;
        DisplayLeagueMenu();
    }

    public void GotoLeagueCompetition(int competitionId)
    {
        // Needs a menu that is already open; otherwise the request is dropped, not remembered.
        if (LeagueMenu is { } menu && menu.IsEnabled()) menu.DisplayEventPanel(competitionId);
    }

    public void UnloadLeagueMenu()
    {
        if (_leagueMenuUIContainer is { } container && container.NeedUnload()) container.UnloadMenu(fade: false);
    }

    /// <summary>The player takes part from now on.</summary>
    public void ActivateLeague()
    {
        if (QuorPlayerProgressionHelper.GetProfile() is not { } player || QuorEventService.Current is not { } service) return;
        service.PerformActivateLeague(player, isSuccess =>
        {
            if (!isSuccess) Logger.LogError(nameof(LeagueManager), "Error while activating league for player.");
            // Only now do its competitions know him.
            else service.PerformGetAvailableLeagueEvents(player, _ => LeagueMenu?.Init(player.MapProfile.LeagueProfile));
        });
    }

    protected override void OnFirstFrame()
    {
        _leagueMenuUIContainer = new BundledMenuContainer<UILeagueMenu>(Transform.Parent, _leagueMenuUIBundlePath, OnLeagueMenuInstantiated);
        GameManager.Instance.GameModeStopped += OnGameModeStopped;
        if (GameManager.Instance.GetGameContext<IInitializerGameContext>() is { } connection) connection.DisconnectionHandler += OnDisconnection;
    }

    protected override void OnDestroy()
    {
        if (GameManager.TryGetInstance is { } game)
        {
            game.GameModeStopped -= OnGameModeStopped;
            // Mirrors the subscriptions of OnFirstFrame. The game manager may already be gone
            // here, hence TryGetInstance instead of Instance.
            if (game.GetGameContext<IInitializerGameContext>() is { } connection) connection.DisconnectionHandler -= OnDisconnection;
        }
        StopConnecting();
        _leagueConnexion = default;
        _leagueMenuUIContainer?.Delete();
        _leagueMenuUIContainer = null;
        base.OnDestroy();
    }

    /// <summary>Each step may fail, or never end.</summary>
    private IEnumerator GetTimeAndRewards()
    {
        // One deadline for all steps together: if connecting takes 15 s, 5 s are left for the
        // clock, the competitions and the rewards.
        double end = Clock.RealTime + LongestWait;
        // Null means no answer yet, so each wait ends on either answer or on the deadline. It must
        // be set back to null before each request, or the wait after it would end at once on the
        // previous answer.
        bool? isDone = null;
        RequestHelper.Instance.PerformMultiplayerConnection(isSuccess => isDone = isSuccess);
        while (isDone is null && Clock.RealTime < end) yield return null;
        if (isDone == true && IsPlayerSignIntoMultiplayer && QuorPlayerProgressionHelper.GetProfile() is { } player && QuorEventService.Current is { } service)
        {
            // The result of the clock update isn't checked: without it, or if it runs out of time,
            // the routine goes on to the competitions.
            if (ZorvikTime.TryGetInstance?.UpdateServerTimeOperation() is { } clock)
                while (Clock.RealTime < end && clock.MoveNext()) yield return null;
            // A season that has just ended brings its reward with it.
            isDone = null;
            service.PerformGetAvailableLeagueEvents(player, isSuccess => isDone = isSuccess);
            while (isDone is null && Clock.RealTime < end) yield return null;
            if (isDone == true)
            {
                isDone = null;
                RequestHelper.Instance.PerformGetRewards(player, (isSuccess, _) => isDone = isSuccess);
                while (isDone is null && Clock.RealTime < end) yield return null;
            }
        }
        else isDone = false;
        // Only a true from the last request made counts as success. A null left by the deadline
        // counts as failure, like false.
        OnRewardsReceived(isDone == true);
    }

    private void OnRewardsReceived(bool isSuccess)
    {
        // Comes first, so that the modal waiter is gone before a reward, the menu or a dialog
        // appears.
        StopWaiting();
        if (isSuccess) ShowRewards();
        else if (GameManager.TryGetInstance?.GetGameContext<IErrorGameContext>()?.IsErrorMessageOpenned() != true)
            ConfirmDialogManager.TryGetInstance?.QueueDialog("LEAGUE_NOTAVAILABLE", callback: null, removeCloseButton: false, removeDefaultButton: false, shouldCloseMessageBoardAfterClick: true);
        _leagueConnexion.Alive?.Invoke(isSuccess);
    }

    /// <summary>What the last seasons have brought comes first.</summary>
    private void ShowRewards()
    {
        if (RewardMessageManager.TryGetInstance is not { } messages)
        {
            LoadMenu();
            return;
        }
        // Works on a copy of the list. HasReward keeps a reward that is already queued from being
        // queued twice when the league is requested again before it was consumed.
        foreach (RewardList list in QuorPlayerProgressionHelper.GetProfile()?.Rewards.ToArray() ?? [])
            if (list is RewardListLeague { AlreadyConsumed: false } && !messages.HasReward(list.UniqueId)) messages.EnqueueReward(list);
        // The menu opens straight away if no league reward is queued or if the messages couldn't
        // be shown; otherwise it waits for them to be closed.
        if (!messages.ContainsRewardOfType(RewardDeliveryType.League) || !messages.ShowRewards()) LoadMenu();
        else
        {
            // Removed before it is added, so repeated requests leave one subscription and one
            // closing doesn't call LoadMenu twice, which would open the menu and shut it again.
            messages.RewardClosedEvent -= OnRewardClosedEvent;
            messages.RewardClosedEvent += OnRewardClosedEvent;
        }
    }

    private void OnRewardClosedEvent(RewardList list)
    {
        // While another reward is still open the subscription stays, and the next closing checks
        // again.
        if (RewardMessageManager.TryGetInstance is not { RewardUIOpened: false } messages) return;
        messages.RewardClosedEvent -= OnRewardClosedEvent;
        LoadMenu();
    }

    private void LoadMenu()
    {
        if (_leagueMenuUIContainer is not { } container) return;
        // Makes the request a toggle: with the menu open, the whole run through the services ends
        // in closing it.
        if (container.ContainedMenuEnabled) UnloadLeagueMenu();
        else container.LoadMenu();
    }

    private void OnLeagueMenuInstantiated(UILeagueMenu menu)
    {
        // Handed over before the context is pushed, and cleared because it holds for one opening.
        menu.WantedEventId = _wantedEventId;
        _wantedEventId = None;
        MenuContextManager contexts = MenuContext.MenuContextManager;
        contexts.PushContext(new MenuContextLeague(menu, contexts.FindContext(typeof(MapUIMenuContext))));
    }

    private void OnGameModeStopped(IGameMode mode) => Close();
    private void OnDisconnection() => Close();

    private void Close()
    {
        StopConnecting();
        UnloadLeagueMenu();
    }

    private void StopConnecting()
    {
        // A stopped routine never reaches OnRewardsReceived, so LeagueConnexion isn't raised for
        // it and the waiter has to be removed here.
        RoutineManager.Stop(_connecting);
        _connecting = null;
        StopWaiting();
        // Without this, closing a reward after a disconnection would still load the menu.
        if (RewardMessageManager.TryGetInstance is { } messages) messages.RewardClosedEvent -= OnRewardClosedEvent;
    }

    private void StopWaiting()
    {
        AsyncOperationWaitingManager.TryGetInstance?.RemoveWaiter(_connectionWaiter);
        _connectionWaiter = null;
    }
}
