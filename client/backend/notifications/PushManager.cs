/*
 * Obtains the notification token and schedules reminders through NotificationManager. On the first
 * frame it requests the token at once or waits for the player's connection; the answer arrives in
 * OnTokenGenerated, which stores the token and informs the listeners. Push works only after that,
 * so callers wait for TokenGeneratedEvent. Each reminder carries a key and a value as its
 * identity, which Push uses to avoid duplicates and CancelPush to find it again.
 */
using Analytics;
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.Localization;

namespace Zorvik.Notifications;

/// <summary>Schedules reminders of events in the game, once the player has allowed them.</summary>
public sealed partial class PushManager : Singleton<PushManager>
{
    private const string SubtitleLocalizedIdentifier = "PUSH_ANDROIDPUSHSUBTITLE";
    private const string NOTIFICATIONS_AGREED = "NotificationsAgreed";

    [Authored]
    internal PushSettings _settings = null!;

    /// <summary>
    /// Empty until a token request has succeeded. Push and the prompt logic test its length to see
    /// whether there is a token.
    /// </summary>
    private string _token = "";
    private Listeners<Action<bool>> _tokenGeneratedEvent;

    /// <summary>Raised when notifications have been allowed or refused.</summary>
    public event Action<bool> TokenGeneratedEvent
    {
        add => _tokenGeneratedEvent.Add(value);
        remove => _tokenGeneratedEvent.Remove(value);
    }

    /// <summary>
    /// False as well when no manager exists, so callers need no check of their own.
    /// </summary>
    public static bool NotifAgreed => TryGetInstance is { IsTokenGenerated: true };

    public PushSettings Settings => _settings;
    public bool IsTokenGenerated { get; private set; }

    /// <summary>Schedules a notification, unless there is one with the same key and value.</summary>
    public void Push(
        string pushUID,
        int secondsLeftBeforePush,
        string hashKey,
        string hashValue,
        PushReplacementStringContainer? container = null
    )
    {
        if (_token.Length == 0)
        {
            Logger.LogError(
                nameof(PushManager),
                "Push token is not yet generated, you probably called Push() too soon. Use TokenGeneratedEvent to be sure it's ready."
            );
            return;
        }
        // A second call with the same key and value keeps the waiting reminder and its time; the
        // new delay is ignored. To move a reminder, call CancelPush first.
        if (NotificationManager.GetScheduledLocalNotificationsByUserInfo(hashKey, hashValue).Count > 0)
            return;
        if (_settings.GetPushContent(pushUID) is not { } content)
        {
            Logger.LogError(nameof(PushManager), $"Can't find push {pushUID}");
            return;
        }
        // The subtitle is optional: without a catalog or without this text, the reminder is still
        // scheduled.
        string subtitle =
            DatabaseManager.TryGetInstance?.GetCatalog<LocalizationCatalog>() is { } texts && texts.HasString(SubtitleLocalizedIdentifier)
                ? texts.GetString(SubtitleLocalizedIdentifier)
                : "";
        NotificationManager.PushNotification(
            new Notification(
                DateTime.UtcNow.AddSeconds(secondsLeftBeforePush),
                container?.Fill(content.Message) ?? content.Message,
                subtitle
            ).SetUserInfo(hashKey, hashValue)
        );
    }

    public void CancelPush(string hashKey, string hashValue) => NotificationManager.CancelScheduledLocalNotification(hashKey, hashValue);

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    protected override void OnFirstFrame()
    {
        WatchPrompts();
        // Without a GameManager there is no sign-in to wait for. If there is one, a missing
        // profile counts as not signed in, so the request waits for the connection.
        if (GameManager.TryGetInstance is not { } game || game.PlayerProfile?.IsSigned() == true)
            GenerateToken();
        else if (game.GetGameContext<IInitializerGameContext>() is { } connection)
            connection.ConnectionHandler += OnConnectionEstablished;
    }

    protected override void OnDestroy()
    {
        // The settings can be missing here, and then there is nothing to disconnect. Otherwise the
        // conditions must let go, because their callback would keep this destroyed manager in use.
        foreach (PushPromptCondition condition in _settings?.Watched ?? [])
            condition.DisconnectFromObservable();
        _tokenGeneratedEvent = default;
        if (GameManager.TryGetInstance?.GetGameContext<IInitializerGameContext>() is { } connection)
            connection.ConnectionHandler -= OnConnectionEstablished;
        base.OnDestroy();
    }

    private void OnConnectionEstablished(IPlayerProfile? profile, bool isSigned)
    {
        if (isSigned)
            GenerateToken();
        else
            Logger.Log(nameof(PushManager), "Player isn't connected, we can't go further.");
    }

    private void GenerateToken() => NotificationManager.GenerateNotificationToken(OnTokenGenerated);

    /// <summary>
    /// Receives the answer to each token request. A failure changes IsTokenGenerated but leaves a
    /// token from an earlier success, and the stored agreement, untouched.
    /// </summary>
    private void OnTokenGenerated(bool isSuccess, string token)
    {
        IsTokenGenerated = isSuccess;
        if (isSuccess)
        {
            _token = token;
            if (GameManager.TryGetInstance?.PlayerProfile is { } player)
                player.NotificationToken = token;
            StoredPrefsHelper.SetBool(NOTIFICATIONS_AGREED, true);
        }
        else
            Logger.Log(nameof(PushManager), "NOTIFICATION ASK FAILED");
        // Comes after the token is stored, so that a listener can call Push right away.
        _tokenGeneratedEvent.Alive?.Invoke(isSuccess);
        // The response is Yes because the request was made; the last argument tells whether the
        // device granted it. Without a recorded condition nothing is sent.
        SendPushPromptAnalytics(GetContext(_promptCondition), YesNoResponse.Yes, isSuccess ? YesNoResponse.Yes : YesNoResponse.No);
    }
}
