/*
 * Gives the game a single static entry point to the device's notification functions.
 * NotificationManager forwards its calls through the private Platform property, which creates the
 * platform manager on demand and keeps it in _platformManager until the game loop ends. The static
 * constructor runs before the first use of the class, so the badge is cleared before any other
 * call made here reaches the device. The two queries do slightly more than forward: they hand the
 * platform an empty list to fill, then return it.
 */
namespace Zorvik.Notifications;

/// <summary>A device's functions for notifications.</summary>
public interface IPlatformNotificationManager
{
    /// <summary>The token for sending messages to this device.</summary>
    string Token { get; }

    /// <summary>Creates the token. Asks the player for permission first if the device requires it.</summary>
    void GenerateNotificationToken(Action<bool, string> callback);

    void PushNotification(Notification notification);

    // The number on the game's icon.
    void SetBadgeNumber(int badgeNumber);
    void ClearBadgeNumber();

    // The notifications that are found replace the list's content.
    void GetScheduledLocalNotificationsByUserInfo(List<Notification> notifications, string key, string value);
    void GetScheduledLocalNotifications(List<Notification> notifications);

    void CancelScheduledLocalNotification(Notification notification);
    void CancelScheduledLocalNotification(string key, string value);
    void CancelAllScheduledLocalNotification();

    // Clears the notifications that were shown.
    void ClearReceivedNotifications();
    void PrintReceivedLocalNotification();

    void PrintScheduledLocalNotification();
    void PrintReceivedRemoteNotification();
}

/// <summary>Schedules notifications on the device.</summary>
public static class NotificationManager
{
    private static IPlatformNotificationManager? _platformManager;

    static NotificationManager()
    {
        // Static fields outlive a run of the game loop. Dropping the manager here means the next
        // call through Platform builds a new one instead of using the one from the ended run.
        GameLoop.Ended += static () => _platformManager = null;
        // This goes through Platform, so the platform manager is already created during type
        // initialization. An exception here would surface as a TypeInitializationException and
        // make the whole class unusable.
        ClearBadgeNumber();
    }

    public static string Token => Platform.Token;

    private static IPlatformNotificationManager Platform => _platformManager ??= new AndroidNotificationManager(new NoLocalNotifications());

    /// <summary>
    /// The outcome arrives only through the callback, as a success flag and the token.
    /// </summary>
    public static void GenerateNotificationToken(Action<bool, string> callback)
    {
        Logger.Log(nameof(NotificationManager), "Generate Notification Token");
        Platform.GenerateNotificationToken(callback);
    }

    public static void PushNotification(Notification notification) => Platform.PushNotification(notification);

    public static void SetBadgeNumber(int badgeNumber) => Platform.SetBadgeNumber(badgeNumber);

    public static void ClearBadgeNumber() => Platform.ClearBadgeNumber();

    public static List<Notification> GetScheduledLocalNotifications()
    {
        List<Notification> scheduled = [];
        Platform.GetScheduledLocalNotifications(scheduled);
        return scheduled;
    }

    /// <summary>
    /// PushManager.Push counts the entries of this list to detect a reminder that is already
    /// waiting, so no match must give an empty list, not null.
    /// </summary>
    public static List<Notification> GetScheduledLocalNotificationsByUserInfo(string key, string value)
    {
        List<Notification> scheduled = [];
        Platform.GetScheduledLocalNotificationsByUserInfo(scheduled, key, value);
        return scheduled;
    }

    public static void CancelScheduledLocalNotification(Notification notification) =>
        Platform.CancelScheduledLocalNotification(notification);

    public static void CancelScheduledLocalNotification(string key, string value) => Platform.CancelScheduledLocalNotification(key, value);

    public static void CancelAllScheduledLocalNotification() => Platform.CancelAllScheduledLocalNotification();

    public static void ClearReceivedNotifications() => Platform.ClearReceivedNotifications();

    public static void PrintReceivedLocalNotification() => Platform.PrintReceivedLocalNotification();

    public static void PrintScheduledLocalNotification() => Platform.PrintScheduledLocalNotification();

    public static void PrintReceivedRemoteNotification() => Platform.PrintReceivedRemoteNotification();
}
