/*
 * Runs connection checks one at a time and reports a result for each to its caller. An attempt
 * goes from the queue to the backend, whose status either settles it or leads to a dialog or the
 * menu with both saves. Choosing a save sends a second request that makes the switch, and its
 * answer settles the attempt. The ongoing attempt is the shared state: an answer that no longer
 * matches it is dropped, and settling it starts the next one. Losing the connection ends what is
 * still waiting.
 */
using System.Collections;
using Analytics;
using MessageBoard;
using Social;
using SocialGameplay;
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.Kivo.Player.Social;
using Zorvik.Network;
using Zorvik.Race;
using Zorvik.UI;

/// <summary>Checks whether a social account already belongs to another save. If so, the player chooses one of the two saves.</summary>
public sealed class SharingAccountManager : Singleton<SharingAccountManager>
{
    public const string MenuPath = "GUI/Prefabs/Common/SharingAccount/SharingAccountMenuBundle";

    /// <summary>Networks whose accounts are checked for another save.</summary>
    [Authored]
    internal List<SocialType> _allowedSocialTypes = [];

    [Authored]
    internal string _bundlePath = MenuPath;

    /// <summary>
    /// Attempts that haven't started. The ongoing one has already left the queue.
    /// </summary>
    private readonly Queue<ConnectionCheckAttempt> _queuedAttempts = new();
    /// <summary>
    /// Null while no check runs. It stays set while the player decides, which holds back the queue.
    /// </summary>
    private ConnectionCheckAttempt? _ongoingOperation;
    private BundledMenuContainer<SharingAccountMenu>? _sharingAccountMenuUIContainer;
    private AsyncOperationWaiting? _waiter;
    /// <summary>
    /// Kept so that a routine still waiting for room can be stopped on disconnection or
    /// destruction.
    /// </summary>
    private RoutineEx? _opening;
    /// <summary>
    /// Set when the account belongs to another save, and cleared with the result. Without it the
    /// menu isn't loaded or filled.
    /// </summary>
    private QuorSocialStatusUserIdTaken? _socialStatusToDisplay;
    private ConfirmDialogData? _accountBannedDialogData;
    private Listeners<Action> _accountChangedTrigger;

    /// <summary>The result of checking a connection.</summary>
    public enum Result
    {
        /// <summary>No other player has the account.</summary>
        Connection = 0,
        /// <summary>
        /// The player chose the account's save, and the backend confirmed the switch.
        /// </summary>
        CloudSaveImported = 1,
        /// <summary>
        /// The player chose the save on this device, and the backend confirmed the switch.
        /// </summary>
        LocalSaveKept = 2,
        /// <summary>
        /// The player declined, the account is banned, or the connection was lost during the check.
        /// </summary>
        DoNotConnect = 3,
        /// <summary>
        /// The request failed, its status wasn't one that is handled, or the menu couldn't be
        /// loaded.
        /// </summary>
        Error = 4,

        /// <summary>Accounts of this network aren't checked.</summary>
        UnauthorizedSocialType = 5,
    }

    /// <summary>Raised when this device has switched to another account.</summary>
    public event Action AccountChangedTrigger
    {
        add => _accountChangedTrigger.Add(value);
        remove => _accountChangedTrigger.Remove(value);
    }

    /// <summary>Whether the player has chosen the save of the social account, but isn't signed in with it yet.</summary>
    public bool DuringMigration { get; private set; }

    private static IInitializerGameContext? Initializer => GameManager.TryGetInstance?.GetGameContext<IInitializerGameContext>();

    /// <summary>Whether a menu can be shown now. Menus have to wait during races and between screens.</summary>
    private static bool HasRoomForMenu
    {
        get
        {
            // Without a game manager there is no race or game loop to wait for.
            if (GameManager.TryGetInstance is not { } game)
                return true;
            return game.CurrentGameLoopState == GameManager.GameLoopState.Running
                && game.CurrentGameMode is not IRaceMode
                && Transitions.TransitionManager.TryGetInstance is not { IsInTransition: true };
        }
    }

    /// <param name="accountCheckedCallback">Called once, with the result.</param>
    /// <param name="menuOpenedCallback">Called when the menu with the two saves opens.</param>
    public void CheckSocialNetworkConnectionAuthorisation(
        ConnectionOperation operation,
        Action<Result, ConnectionOperation> accountCheckedCallback,
        Action<ConnectionOperation> menuOpenedCallback
    )
    {
        // The result can arrive before this method returns, for example if the network isn't in
        // the allowed list or there is no backend manager.
        _queuedAttempts.Enqueue(new ConnectionCheckAttempt(operation, accountCheckedCallback, menuOpenedCallback));
        if (_ongoingOperation is null)
            StartNext();
    }

    /// <summary>
    /// Only removes the menu. The attempt goes on, because the menu calls this just before it
    /// reports the player's choice.
    /// </summary>
    public void UnloadSharingAccountMenu() => Unload(fade: false);

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    protected override void OnFirstFrame()
    {
        // The container keeps the path it gets here and calls OnMenuInstantiated when the menu
        // exists.
        _sharingAccountMenuUIContainer = new BundledMenuContainer<SharingAccountMenu>(Transform.Parent, _bundlePath, OnMenuInstantiated);
        _sharingAccountMenuUIContainer.InternalStateChanged += OnMenuStateChanged;
        if (Initializer is not { } initializer)
            return;
        initializer.ConnectionHandler += OnConnection;
        initializer.DisconnectionHandler += OnDisconnection;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        RoutineManager.Stop(_opening);
        RemoveWaiter();
        _sharingAccountMenuUIContainer?.Delete();
        // Waiting attempts are dropped without a result. Clearing the ongoing one as well makes
        // late answers fail the comparison in OnStatus.
        _queuedAttempts.Clear();
        _sharingAccountMenuUIContainer = null;
        _ongoingOperation = null;
        _socialStatusToDisplay = null;
        if (Initializer is not { } initializer)
            return;
        initializer.ConnectionHandler -= OnConnection;
        initializer.DisconnectionHandler -= OnDisconnection;
    }

    private void StartNext()
    {
        // An empty queue sets the ongoing attempt to null, which marks the manager as idle.
        if (!_queuedAttempts.TryDequeue(out _ongoingOperation))
            return;
        ConnectionCheckAttempt attempt = _ongoingOperation;
        if (!_allowedSocialTypes.Contains(attempt.ConnectionOperation.SocialType))
        {
            SendAccountCheckedCallback(attempt, Result.UnauthorizedSocialType);
        }
        else
        {
            RequestConnection(attempt, GSSocialConnectRequest.SwitchMode.NoSwitch, (isDone, status) =>
                OnStatus(attempt, isDone ? status : null)
            );
        }
    }

    /// <summary>
    /// Asks the backend to connect the account, with or without switching saves. Without a backend
    /// manager the callback runs at once with false, which both callers turn into an error.
    /// </summary>
    private void RequestConnection(
        ConnectionCheckAttempt attempt,
        GSSocialConnectRequest.SwitchMode mode,
        Action<bool, QuorSocialStatus?> callback
    )
    {
        if (GSManager.TryGetInstance is { } backend)
            backend.AddRequest(new GSSocialConnectRequest(attempt.ConnectionOperation.SocialType, mode, callback));
        else
            callback(false, null);
    }

    private void OnStatus(ConnectionCheckAttempt attempt, QuorSocialStatus? status)
    {
        // The attempt may have ended while the request was under way, for example through a
        // disconnection.
        if (attempt != _ongoingOperation)
            return;
        // A failed request arrives as null and falls through to the default case. A taken or
        // banned account leaves the attempt ongoing until the player has answered.
        switch (status?.Type)
        {
            case QuorSocialStatusType.Free or QuorSocialStatusType.PreviousUserIdDifferent:
                SendAccountCheckedCallback(attempt, Result.Connection);
                break;
            case QuorSocialStatusType.UserIdTaken:
                _socialStatusToDisplay = (QuorSocialStatusUserIdTaken)status;
                _opening = RoutineManager.Start(LoadSharingAccountMenu());
                break;
            case QuorSocialStatusType.UserBanned:
                DisplayAccountBannedMessage(attempt);
                break;
            default:
                SendAccountCheckedCallback(attempt, Result.Error);
                break;
        }
    }

    /// <summary>Passes the result to the caller. Only the current attempt gets a result, and only once.</summary>
    private void SendAccountCheckedCallback(ConnectionCheckAttempt attempt, Result result)
    {
        if (attempt != _ongoingOperation)
            return;
        // Cleared before the handlers run, so that a check requested by a handler can start the
        // queue right away.
        _ongoingOperation = null;
        _socialStatusToDisplay = null;
        Utils.InvokeEach(attempt.AccountCheckedCallback.Alive, handler => handler(result, attempt.ConnectionOperation));
        // A handler may have started the next attempt already. If B waits and the handler adds C,
        // that call starts B, and starting again here would take C while B is still running.
        if (_ongoingOperation is null)
            StartNext();
    }

    /// <summary>
    /// Waits frame by frame until a menu may be shown, then reuses the open menu or loads it.
    /// OnMenuInstantiated continues after a load, OnMenuStateChanged after a failed one.
    /// </summary>
    private IEnumerator LoadSharingAccountMenu()
    {
        while (!HasRoomForMenu)
            yield return null;
        // Checked only after the wait, since the attempt may have ended or the manager may have
        // been destroyed meanwhile.
        if (_socialStatusToDisplay is null || _sharingAccountMenuUIContainer is null)
            yield break;
        if (_sharingAccountMenuUIContainer is { ContainedMenuEnabled: true, ContainedMenu: { } shown })
        {
            ShowSharingAccountMenu(shown);
            yield break;
        }
        // Created before loading starts, so that the end of the load finds an icon to remove,
        // however soon it comes.
        CreateWaiter();
        _sharingAccountMenuUIContainer.LoadMenu();
    }

    private void OnMenuInstantiated(SharingAccountMenu menu)
    {
        RemoveWaiter();
        ShowSharingAccountMenu(menu);
    }

    private void OnMenuStateChanged(BundledMenuContainerInternalState before, BundledMenuContainerInternalState now)
    {
        // Only a failed load changes the state from loading to unloading.
        if (before != BundledMenuContainerInternalState.AsyncLoading || now != BundledMenuContainerInternalState.Unloading)
            return;
        RemoveWaiter();
        // Without a result here the attempt would stay ongoing and block the queue.
        if (_ongoingOperation is { } attempt)
            SendAccountCheckedCallback(attempt, Result.Error);
    }

    /// <summary>
    /// Fills the menu with the current attempt and brings it to the front. The attempt is captured
    /// for the exit callback, so the player's choice is matched to the check it was made for.
    /// </summary>
    private void ShowSharingAccountMenu(SharingAccountMenu menu)
    {
        if (_socialStatusToDisplay is not { } status || _ongoingOperation is not { } attempt)
            return;
        menu.Initialize(status, attempt.ConnectionOperation, (state, account) => OnSharingAccountMenuClosed(attempt, state));
        // A menu that already has a context is brought back by popping to it. Pushing a second
        // context would put the same menu on the stack twice.
        if (menu.MenuContext is { } context)
            MenuContext.MenuContextManager.PopToContext(context, ignoreModal: false);
        else
            MenuContext.MenuContextManager.PushContext(new MenuContextSharingAccount(menu));
        attempt.MenuOpenedCallback.Alive?.Invoke(attempt.ConnectionOperation);
    }

    /// <summary>
    /// Declining settles the attempt without another request. Importing asks the backend for
    /// SwitchToOld, keeping the local save for SwitchToNew, and OnAnswer settles the attempt.
    /// </summary>
    private void OnSharingAccountMenuClosed(ConnectionCheckAttempt attempt, SharingAccountMenu.ExitState state)
    {
        if (state == SharingAccountMenu.ExitState.DontConnect)
        {
            SendAccountCheckedCallback(attempt, Result.DoNotConnect);
            return;
        }
        bool isImport = state == SharingAccountMenu.ExitState.ImportCloudSave;
        DuringMigration = isImport;
        // An import signs the player in again, and the sign-in shows its own waiting icon.
        if (!isImport)
            CreateWaiter();
        RequestConnection(
            attempt,
            isImport ? GSSocialConnectRequest.SwitchMode.SwitchToOld : GSSocialConnectRequest.SwitchMode.SwitchToNew,
            OnAnswer
        );

        void OnAnswer(bool isDone, QuorSocialStatus? status)
        {
            RemoveWaiter();
            // A failed import ends the migration here. After a successful one the flag stays set
            // until OnConnection reports a signed-in player.
            DuringMigration &= isDone;
            Result success = isImport ? Result.CloudSaveImported : Result.LocalSaveKept;
            // The caller gets its result before the listeners hear of the account change. Only a
            // successful import goes on to them and to the analytics.
            SendAccountCheckedCallback(attempt, isDone ? success : Result.Error);
            if (!isImport || !isDone)
                return;
            _accountChangedTrigger.Alive?.Invoke();
            string serverUID = (status as KivoSocialStatus)?.ServerUID ?? "";
            AnalyticsManager
                .TryGetInstance?.GetService<UserService>()
                ?.MigratePlayerAccount(IPlayerProfileGameContext.GetAnalyticsPlayerData(), serverUID);
        }
    }

    /// <summary>
    /// Tells the player that the account is deactivated. Every button leads to DoNotConnect. After
    /// the support button the dialog is still open, so a second press can come, but by then the
    /// attempt has its result.
    /// </summary>
    private void DisplayAccountBannedMessage(ConnectionCheckAttempt attempt)
    {
        _accountBannedDialogData = ConfirmDialogManager.TryGetInstance?.QueueDialog(
            "NETWORKERROR_CONNECTTODEACTIVATEDACCOUNT",
            button =>
            {
                // The dialog stays open for players who write to support.
                if (button.Result == DialogButtonResult.Other)
                    NetworkErrorHelper.SendSupportEmail(NetworkErrorHelper.SupportMailType.AccountDeactivated);
                else
                {
                    // The dialog doesn't close on a click, so it has to be discarded here.
                    if (_accountBannedDialogData is { } shown)
                        ConfirmDialogManager.TryGetInstance?.DiscardDialog(shown.Dialog);
                    _accountBannedDialogData = null;
                }
                SendAccountCheckedCallback(attempt, Result.DoNotConnect);
            },
            removeCloseButton: false,
            removeDefaultButton: false,
            shouldCloseMessageBoardAfterClick: false
        );
        // No dialog means no button press, so the attempt is settled now to keep the queue moving.
        if (_accountBannedDialogData is null)
            SendAccountCheckedCallback(attempt, Result.DoNotConnect);
    }

    private void OnConnection(IPlayerProfile? player, bool isSigned)
    {
        if (isSigned)
            DuringMigration = false;
    }

    /// <summary>Closes the menu and ends all attempts with <see cref="Result.DoNotConnect"/>.</summary>
    private void OnDisconnection()
    {
        Unload(fade: true);
        RoutineManager.Stop(_opening);
        RemoveWaiter();
        // Settling an attempt starts the next one, so the loop runs until the queue is empty. With
        // one ongoing and two waiting for allowed networks, it settles three. Answers to requests
        // sent on the way are ignored.
        while (_ongoingOperation is { } attempt)
            SendAccountCheckedCallback(attempt, Result.DoNotConnect);
    }

    private void Unload(bool fade)
    {
        // The comparison with true also covers a container that doesn't exist yet or has been
        // deleted.
        if (_sharingAccountMenuUIContainer?.NeedUnload() == true)
            _sharingAccountMenuUIContainer.UnloadMenu(fade);
    }

    private void CreateWaiter()
    {
        // Removes an earlier icon first. Only one is remembered, so a replaced one could no longer
        // be removed.
        RemoveWaiter();
        _waiter = AsyncOperationWaitingManager.TryGetInstance?.CreateNewWaiter(
            IconPosition.BottomRight,
            useAlpha: false,
            isModal: true,
            null
        );
    }

    private void RemoveWaiter()
    {
        AsyncOperationWaitingManager.TryGetInstance?.RemoveWaiter(_waiter);
        _waiter = null;
    }

    /// <summary>
    /// The arguments of one check, kept until its result is sent. As a record it is compared by
    /// these three values.
    /// </summary>
    private sealed record ConnectionCheckAttempt(
        ConnectionOperation ConnectionOperation,
        Action<Result, ConnectionOperation> AccountCheckedCallback,
        Action<ConnectionOperation> MenuOpenedCallback
    );
}
