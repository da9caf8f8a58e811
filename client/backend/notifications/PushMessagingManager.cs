/*
 * Links the game to the IPushMessaging service that was placed in the static Service property.
 * OnWake takes the service, subscribes to its events and starts the dependency check; only a
 * successful check publishes the application and makes IsAvailable true. Tokens and messages
 * arrive through events, independently of that check. OnDestroy resets the state and unsubscribes,
 * and the cleared _service tells a late check result to do nothing.
 */
using Support;
using Zorvik.Network;

namespace Zorvik.Notifications;

/// <summary>Connects the game to a push-messaging service, if there is one. Messages are logged in debug mode, and otherwise ignored.</summary>
public sealed class PushMessagingManager : Singleton<PushMessagingManager>
{
    [Authored]
    internal bool _debugMode;

    /// <summary>
    /// Volatile, like the status below, so that a thread other than the writing one sees the
    /// current value.
    /// </summary>
    private volatile PushMessagingApp? _pushMessagingAppInstance;
    /// <summary>
    /// Changes to Available only after a successful check. A failed check leaves it as it is, and
    /// the reported reason appears only in the log.
    /// </summary>
    private volatile PushMessagingStatus _dependencyStatus = PushMessagingStatus.UnavailableDisabled;
    /// <summary>
    /// The service taken in OnWake. Keeping it separately from Service ensures that OnDestroy
    /// unsubscribes from the same object, even if Service has changed or been cleared since.
    /// </summary>
    private IPushMessaging? _service;

    /// <summary>
    /// A static property outlives the game loop, so the service has to be set again before the next
    /// run.
    /// </summary>
    static PushMessagingManager() => GameLoop.Ended += static () => Service = null;

    /// <summary>Must be set before the manager is activated. Null on a desktop.</summary>
    public static IPushMessaging? Service { get; set; }

    /// <summary>The game's registration; null until the service has reported that it works.</summary>
    public PushMessagingApp? PushMessagingAppInstance => _pushMessagingAppInstance;
    public PushMessagingStatus DependencyStatus => _dependencyStatus;
    public bool IsAvailable => _dependencyStatus == PushMessagingStatus.Available;

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
        _service = Service;
        if (_service is not { } service)
        {
            Logger.Log(nameof(PushMessagingManager), "This device has no push-messaging service");
            return;
        }
        Logger.Log(nameof(PushMessagingManager), $"Token registration at start: {service.IsTokenRegisteredAtStart}");
        // Subscribing comes before the check, so that a token or message raised during it is not
        // lost.
        service.TokenReceived += OnTokenReceived;
        service.MessageReceived += OnMessageReceived;
        service.CheckDependencies(OnDependenciesChecked);
    }

    protected override void OnDestroy()
    {
        _pushMessagingAppInstance = null;
        _dependencyStatus = PushMessagingStatus.UnavailableDisabled;
        if (_service is { } service)
        {
            service.TokenReceived -= OnTokenReceived;
            service.MessageReceived -= OnMessageReceived;
        }
        _service = null;
        base.OnDestroy();
    }

    private void OnDependenciesChecked(PushMessagingStatus status)
    {
        // The manager may have been destroyed since.
        if (_service is not { } service)
            return;
        if (status != PushMessagingStatus.Available)
        {
            Logger.LogError(
                nameof(PushMessagingManager),
                $"Not all of the push-messaging service's dependencies could be resolved: {status}"
            );
            return;
        }
        Logger.Log(nameof(PushMessagingManager), "The push-messaging service's application is available");
        // The application is published before the status. Code that sees IsAvailable as true can
        // therefore already read PushMessagingAppInstance.
        _pushMessagingAppInstance = service.App;
        service.CollectAnalytics();
        _dependencyStatus = status;
    }

    /// <summary>
    /// Sends the token to the backend and to the support service. Never log the whole token, because it allows others to send messages to this
    /// device.
    /// </summary>
    private void OnTokenReceived(string token)
    {
        // Logs at most the last four characters: abcdefgh gives efgh. Math.Min keeps the range
        // valid for shorter input; an empty token gives ^0.., which is an empty text instead of an
        // exception.
        Logger.Log(nameof(PushMessagingManager), $"Received Registration Token: ...{token[^Math.Min(4, token.Length)..]}");
        // The backend and the support service are independent: if one is absent, it is skipped and
        // the other still gets the token.
        GSManager.TryGetInstance?.AddRequest(new GSPushRegistrationRequest(token));
        LogPushMessagingAppProperties();
        SupportManager.TryGetInstance?.GetAvailableSupportAPI<HelpShiftAPI>()?.RegisterDeviceToken(token);
    }

    private void LogPushMessagingAppProperties()
    {
        if (!_debugMode)
            return;
        // Possible in normal operation, because a token can arrive before the dependency check has
        // finished.
        if (_pushMessagingAppInstance is not { } app)
        {
            Logger.LogWarning(nameof(PushMessagingManager), "The push-messaging service's application is missing");
            return;
        }
        // For the ApiKey, only its presence is logged. Keep it that way when adding properties.
        Logger.Log(
            nameof(PushMessagingManager),
            $"""
            ********** START Push-messaging application properties **********
            Name: {app.Name}
            ApiKey: {(app.ApiKey.Length > 0 ? "set" : "none")}
            AppId: {app.AppId}
            DatabaseUrl: {app.DatabaseUrl}
            MessageSenderId: {app.MessageSenderId}
            ProjectId: {app.ProjectId}
            StorageBucket: {app.StorageBucket}
            ********** END Push-messaging application properties **********
            """
        );
    }

    private void OnMessageReceived(PushMessage message)
    {
        if (!_debugMode)
            return;
        Logger.Log(nameof(PushMessagingManager), $"Received a new message from: {message.From} with ID {message.MessageId}");
        Logger.Log(nameof(PushMessagingManager), $"Type {message.MessageType} Notification : {message.Notification}");
        // Joins the data into one log entry with a line per pair, such as "a : 1" followed by "b :
        // 2". Without data, only the heading remains.
        Logger.Log(
            nameof(PushMessagingManager),
            $"Content : {string.Concat(message.Data.Select(static entry => $"{entry.Key} : {entry.Value}\n"))}"
        );
    }
}
