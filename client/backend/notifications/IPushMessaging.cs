namespace Zorvik.Notifications;

/// <summary>Whether a device can receive remote messages.</summary>
public enum PushMessagingStatus
{
    Available = 0,
    UnavailableDisabled = 1,
    UnavailableInvalid = 2,
    UnavailableMissing = 3,
    UnavailablePermission = 4,
    UnavailableUpdaterequired = 5,
    UnavailableUpdating = 6,
    UnavailableOther = 7,
}

/// <summary>A remote message.</summary>
/// <param name="Notification">What the device shows; empty for nothing.</param>
public sealed record PushMessage(
    string From,
    string MessageId,
    string MessageType,
    string Notification,
    IReadOnlyList<KeyValuePair<string, string>> Data
);

/// <summary>The game's registration with a push-messaging service.</summary>
public sealed record PushMessagingApp(
    string Name,
    string ApiKey,
    string AppId,
    string DatabaseUrl,
    string MessageSenderId,
    string ProjectId,
    string StorageBucket
);

/// <summary>A service that sends messages to devices. A desktop has none.</summary>
public interface IPushMessaging
{
    event Action<string> TokenReceived;
    event Action<PushMessage> MessageReceived;

    bool IsTokenRegisteredAtStart { get; }
    PushMessagingApp App { get; }

    /// <summary>Checks whether the device can receive messages, and repairs what it can. The callback may be called on any thread.</summary>
    void CheckDependencies(Action<PushMessagingStatus> callback);

    void CollectAnalytics();
}
