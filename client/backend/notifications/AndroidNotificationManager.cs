namespace Zorvik.Notifications;

/// <summary>Schedules notifications on the device, and keeps a history of them, because devices don't list them. Used on all platforms.</summary>
internal sealed class AndroidNotificationManager(ILocalNotifications device) : IPlatformNotificationManager
{
    private const string PlaceholderToken = "PLACEHOLDR";

    private readonly AndroidNotificationHistory _history = AndroidNotificationHistory.Load();
    private readonly List<Notification> _notificationsBuffer = new(128);

    /// <summary>Empty, because this device receives no remote messages.</summary>
    public string Token => "";

    public void GenerateNotificationToken(Action<bool, string> callback) => callback.Alive?.Invoke(true, PlaceholderToken);

    public void PushNotification(Notification notification)
    {
        TimeSpan delay = notification.UTCFireDate - DateTime.UtcNow;
        notification.AlertId = device.Schedule(
            delay > TimeSpan.Zero ? delay : TimeSpan.Zero,
            notification.AlertBody,
            notification.AlertSubText,
            notification.Color,
            NotificationIcon.Helmet
        );
        _history.Push(notification);
    }

    // This device shows no numbers on the game's icon.

    public void SetBadgeNumber(int badgeNumber) { }

    public void ClearBadgeNumber() { }

    public void GetScheduledLocalNotificationsByUserInfo(List<Notification> notifications, string key, string value) =>
        _history.GetNotificationsFromData(notifications, key, value);

    public void GetScheduledLocalNotifications(List<Notification> notifications) => _history.GetNotifications(notifications);

    /// <summary>Cancels a notification in the history and on the device, even if the history no longer lists it.</summary>
    public void CancelScheduledLocalNotification(Notification notification)
    {
        _history.Cancel(notification.AlertId);
        device.Cancel(notification.AlertId);
    }

    public void CancelScheduledLocalNotification(string key, string value)
    {
        _history.GetNotificationsFromData(_notificationsBuffer, key, value);
        CancelBuffer();
    }

    public void CancelAllScheduledLocalNotification()
    {
        _history.GetNotifications(_notificationsBuffer);
        CancelBuffer();
    }

    // The device manages the notifications that were shown.

    public void ClearReceivedNotifications() => Logger.Log(nameof(NotificationManager), "ClearNotificationAndroid Not Implemented");

    public void PrintReceivedLocalNotification() =>
        Logger.Log(nameof(NotificationManager), "PrintReceivedLocalNotificationAndroid Not Implemented");

    public void PrintReceivedRemoteNotification() =>
        Logger.Log(nameof(NotificationManager), "PrintReceivedRemoteNotificationAndroid Not Implemented");

    public void PrintScheduledLocalNotification()
    {
        List<Notification> scheduled = [];
        _history.GetNotifications(scheduled);
        scheduled.ForEach(static notification => notification.Print());
    }

    private void CancelBuffer()
    {
        _notificationsBuffer.ForEach(CancelScheduledLocalNotification);
    }
}
