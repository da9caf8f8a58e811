/*
 * Shows lists of messages on the map, once permission for the screen has arrived.
 * OnGameModeStarted requests the permission when the map starts, and OnPermissionReceived records
 * it. HandleUserMessages starts a routine that waits for that record, then announces each message,
 * hands it to FullscreenMessageManager and waits until it is closed. A disconnection or the end of
 * this object stops the routines.
 */
using System.Collections;
using Analytics;
using Zorvik.Common.Player;
using Zorvik.Core;
using Zorvik.GameManagement;

/// <summary>Shows lists of messages to the player. At present, `GamePriorityManager` permits none of them.</summary>
public sealed class UserMessagesManager : Singleton<UserMessagesManager>
{
    // Placeholders in links: the player's id on the server, the device's model, and whether the player has ever paid.
    public const string ZV_USER_ID = "[ZV_USER_ID]";
    /// <summary>
    /// UserMessageContainer replaces the placeholders in its constructor, so a later change of the
    /// profile doesn't alter an existing link.
    /// </summary>
    public const string ZV_DEVICE = "[ZV_DEVICE]";
    public const string ZV_PAYER = "[ZV_PAYER]";

    private const GamePriority Priority = GamePriority.Generic_UserMessage;
    private const GamePriorityContext DisplayContext = GamePriorityContext.MapBegin;

    private UserMessageContainer? _currentUserMessage;
    private RoutineEx? _handleMessagesRoutine;
    private RoutineEx? _displayMessageRoutine;
    private bool _ongoingFullscreenMessage;
    /// <summary>
    /// Set before a message is handed over and cleared by either of its two callbacks.
    /// </summary>
    private bool _waitingForUserMessageToBeClosed;
    private bool _permissionReceived;
    private bool _willDisplayUserMessage;
    private Listeners<Action<UserMessageContainer>> _newUserMessageAppeared;

    public event Action<UserMessageContainer> NewUserMessageAppeared
    {
        add => _newUserMessageAppeared.Add(value);
        remove => _newUserMessageAppeared.Remove(value);
    }

    public bool WillDisplayUserMessage
    {
        get => _willDisplayUserMessage;
        // Only a change from true to false gives the permission back, and only if it has arrived;
        // setting false again does nothing. If it arrives later, OnPermissionReceived returns it.
        set
        {
            if (_willDisplayUserMessage == value)
                return;
            _willDisplayUserMessage = value;
            if (_permissionReceived && !value)
                GamePriorityManager.Instance.GiveBackPermission(Priority, DisplayContext);
        }
    }

    private static IInitializerGameContext? Connection => GameManager.TryGetInstance?.GetGameContext<IInitializerGameContext>();

    /// <summary>Shows the messages one after the other.</summary>
    public void HandleUserMessages(List<UserMessageContainer> messages) =>
        _handleMessagesRoutine = RoutineManager.Start(HandleUserMessagesRoutine(messages));

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    protected override void OnFirstFrame()
    {
        if (Connection is { } connection)
        {
            connection.ConnectionHandler += OnConnectionEstablished;
            connection.DisconnectionHandler += OnDisconnection;
        }
        if (GameManager.TryGetInstance is { } game)
            game.GameModeStarted += OnGameModeStarted;
    }

    protected override void OnDestroy()
    {
        if (Connection is { } connection)
        {
            connection.ConnectionHandler -= OnConnectionEstablished;
            connection.DisconnectionHandler -= OnDisconnection;
        }
        if (GameManager.TryGetInstance is { } game)
            game.GameModeStarted -= OnGameModeStarted;
        StopRoutines();
        base.OnDestroy();
    }

    internal void OnPermissionReceived()
    {
        _permissionReceived = true;
        if (!_willDisplayUserMessage)
            GamePriorityManager.Instance.GiveBackPermission(Priority, DisplayContext);
    }

    private IEnumerator HandleUserMessagesRoutine(List<UserMessageContainer> messages)
    {
        // An empty list needs no screen, so it gives up the permission instead of waiting for it.
        if (messages.Count == 0)
        {
            WillDisplayUserMessage = false;
            yield break;
        }
        while (!_permissionReceived)
            yield return null;
        // Set only after the wait, so that a disconnection during the wait doesn't close a
        // full-screen message that came from elsewhere.
        _ongoingFullscreenMessage = true;
        foreach (UserMessageContainer message in messages)
        {
            // Stored before the message is shown, because OnUserMessageClosed reads its title for
            // the analytics.
            _currentUserMessage = message;
            Utils.InvokeEach(_newUserMessageAppeared.Alive, handler => handler(message));
            _displayMessageRoutine = RoutineManager.Start(DisplayUserMessage(message));
            yield return _displayMessageRoutine;
        }
        _currentUserMessage = null;
        _ongoingFullscreenMessage = false;
    }

    private IEnumerator DisplayUserMessage(UserMessageContainer container)
    {
        // Must come before DisplayMessage: if a callback ran during that call, setting the flag
        // afterwards would undo it and the loop would not end.
        _waitingForUserMessageToBeClosed = true;
        // If the message can't be displayed, only the second callback is called.
        FullscreenMessageManager.Instance.DisplayMessage(
            new UserMessage(FullscreenMessageManager.MessageType.UserMessage, container, OnUserMessageClosed),
            () => _waitingForUserMessageToBeClosed = false
        );
        while (_waitingForUserMessageToBeClosed)
            yield return null;
    }

    /// <summary>
    /// Called by the content before the window closes. Pressing the action button reports Accepted;
    /// the close button or going back reports Closed.
    /// </summary>
    private void OnUserMessageClosed(bool closedByAction)
    {
        AnalyticsManager
            .TryGetInstance?.GetService<UserService>()
            ?.UserMessageOpened(
                IPlayerProfileGameContext.GetAnalyticsPlayerData(),
                new AnalyticsUserMessageParameters
                {
                    MessageName = _currentUserMessage?.LocalizedTitle ?? "Default Message Name",
                    Response = closedByAction ? UserMessageResponseType.Accepted : UserMessageResponseType.Closed,
                }
            );
        _waitingForUserMessageToBeClosed = false;
    }

    private void OnConnectionEstablished(IPlayerProfile? profile, bool isSigned)
    {
        // If a message is still open at this point, its answer is reported under the default name.
        if (isSigned)
            _currentUserMessage = null;
    }

    private void OnDisconnection()
    {
        // CloseMessage by itself runs only the second callback from DisplayUserMessage, so a
        // disconnection is not reported as an answer of the player.
        if (_ongoingFullscreenMessage)
            FullscreenMessageManager.TryGetInstance?.CloseMessage();
        StopRoutines();
        _ongoingFullscreenMessage = false;
    }

    private void OnGameModeStarted(IGameMode mode)
    {
        if (mode.RuntimeData?.ModeType != GameManager.DunvikGameModes.Map)
            return;
        // Both flags are set before the request, so that a permission granted during the call is
        // neither overwritten nor handed straight back.
        _permissionReceived = false;
        _willDisplayUserMessage = true;
        try
        {
            GamePriorityManager.Instance.WaitPermission(Priority, DisplayContext, OnPermissionReceived, null, null);
        }
        catch (NotSupportedException refusal)
        {
            // Don't rethrow the error, so that the map starts in any case.
            Logger.LogWarning(nameof(UserMessagesManager), $"No messages will be shown: {refusal.Message}");
        }
    }

    private void StopRoutines()
    {
        // The display routine is started on its own through RoutineManager, so it is stopped
        // through its own handle as well.
        RoutineManager.Stop(_handleMessagesRoutine);
        RoutineManager.Stop(_displayMessageRoutine);
        _handleMessagesRoutine = null;
        _displayMessageRoutine = null;
    }
}
