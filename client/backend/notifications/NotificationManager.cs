namespace Zorvik.Notifications;

/// <summary>What a device does for notifications.</summary>
public interface IPlatformNotificationManager
{
    string Token { get; }

    /// <summary>Asks the player, if the device wants that.</summary>
    void GenerateNotificationToken(Action<bool, string> callback);

    void PushNotification(Notification notification);
    List<Notification> GetScheduledLocalNotifications();
    void CancelScheduledLocalNotification(Notification notification);

    // Those that were shown.
    void ClearReceivedNotifications();
    void PrintReceivedLocalNotification();

    /// <summary>Keeps many changes at once.</summary>
    void ChangeMany(Action changes) => changes();
}

/// <summary>Schedules notifications on the device.</summary>
public static class NotificationManager
{
    private static IPlatformNotificationManager? _platformManager;

    static NotificationManager() => GameLoop.Ended += static () => _platformManager = null;

    public static string Token => Platform.Token;

    private static IPlatformNotificationManager Platform => _platformManager ??= new DesktopNotificationManager();

    public static void GenerateNotificationToken(Action<bool, string> callback)
    {
        Logger.Log(nameof(NotificationManager), "Generate Notification Token");
        Platform.GenerateNotificationToken(callback);
    }

    public static void PushNotification(Notification notification) => Platform.PushNotification(notification);
    public static List<Notification> GetScheduledLocalNotifications() => Platform.GetScheduledLocalNotifications();

    public static List<Notification> GetScheduledLocalNotificationsByUserInfo(string key, string value) =>
        Platform.GetScheduledLocalNotifications().FindAll(notification => notification.HasUserInfo(key, value));

    public static void CancelScheduledLocalNotification(Notification notification) => Platform.CancelScheduledLocalNotification(notification);

    public static void CancelScheduledLocalNotification(string key, string value) =>
        GetScheduledLocalNotificationsByUserInfo(key, value).ForEach(CancelScheduledLocalNotification);

    public static void CancelAllScheduledLocalNotification() => GetScheduledLocalNotifications().ForEach(CancelScheduledLocalNotification);

    public static void ClearReceivedNotifications() => Platform.ClearReceivedNotifications();
    public static void PrintReceivedLocalNotification() => Platform.PrintReceivedLocalNotification();

    /// <summary>For many changes at once: the device keeps them together.</summary>
    public static void ChangeMany(Action changes) => Platform.ChangeMany(changes);

    public static void PrintScheduledLocalNotification() =>
        GetScheduledLocalNotifications().ForEach(static notification => Logger.Log(nameof(Notification), notification.ToString()));
}
