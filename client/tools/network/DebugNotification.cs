using Zorvik.Network;
using Zorvik.Notifications;

/// <summary>For developers: schedules notifications that appear after a few seconds, and logs all notifications.</summary>
public sealed class DebugNotification : DebugPanel
{
    private protected override void Fill(DeveloperWindow window) =>
        window.Buttons(
            2,
            ("Generate Token", GenerateToken),
            ("Print Scheduled Notification", NotificationManager.PrintScheduledLocalNotification),
            ("Print Received Notification", NotificationManager.PrintReceivedLocalNotification),
            ("Push 10s", static () => Push(10.0, "The Alert Title")),
            ("Push 5sec", static () => Push(5.0, "The Alert sub text")),
            ("Clear Local", NotificationManager.ClearReceivedNotifications),
            ("Cancel Local", NotificationManager.CancelAllScheduledLocalNotification)
        );

    /// <summary>Requests a token. Only the success is logged, because the token is a secret.</summary>
    private static void GenerateToken() =>
        NotificationManager.GenerateNotificationToken(
            static (isSuccess, _) =>
            {
                if (INetworkManager.HasInstance && INetworkManager.Instance.NetworkDebugMode)
                    Logger.Log(nameof(DebugNotification), $"Token received : {isSuccess}");
            }
        );

    private static void Push(double seconds, string body)
    {
        Notification notification = new Notification(
            DateTime.UtcNow.AddSeconds(seconds),
            body,
            "The Alert Body",
            "Play Now",
            badgeNumber: 1
        ).SetUserInfo("The Alert Key", "The Alert Value");
        notification.AlertImage = "icon_32";
        NotificationManager.PushNotification(notification);
        Logger.Log(nameof(DebugNotification), $"Notification created with id {notification.AlertId}");
    }
}
