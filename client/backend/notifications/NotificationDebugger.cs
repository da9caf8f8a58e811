using System.Collections;
using System.Globalization;
using System.Text;

namespace Zorvik.Notifications;

/// <summary>For developers: displays the scheduled notifications, and updates the list every second.</summary>
public sealed class NotificationDebugger : Component
{
    private const float WAIT_TIME = 1f;
    private const float Width = 1150f;
    private const float LineHeight = 63f;
    private const string Mark = "__";

    [Authored]
    internal Label _notificationsList = null!;

    private Routine? _refreshPushNotifs;

    public void CancelAllScheduledLocalNotification() => NotificationManager.CancelAllScheduledLocalNotification();

    protected override void OnEnable() => _refreshPushNotifs = StartRoutine(RefreshPushNotifs());

    protected override void OnDisable() => StopRoutine(_refreshPushNotifs);

    protected override void OnFirstFrame() => NotificationManager.PrintScheduledLocalNotification();

    private IEnumerator RefreshPushNotifs()
    {
        yield return null;
        while (true)
        {
            var text = new StringBuilder(Mark);
            IEnumerable<Notification> scheduled = NotificationManager
                .GetScheduledLocalNotifications()
                .OrderBy(static notification => notification.UTCFireDate);
            foreach (Notification notification in scheduled)
            {
                text.Append(CultureInfo.CurrentCulture, $"\n{notification.UTCFireDate:d} {notification.UTCFireDate:T} => ");
                foreach ((string key, string value) in notification.UserInfo)
                    text.Append(key).Append(" : ").Append(value);
                text.Append('\n').Append(notification.AlertBody).Append('\n');
            }
            _notificationsList.Text = text.Append(Mark).ToString();
            float height = LineHeight * (_notificationsList.Text.Count('\n') + 1);
            _notificationsList.UiRect.SizeDelta = new Vector2(Width, height);
            _notificationsList.UiRect.AnchoredPosition = new Vector2(Width, -height) * 0.5f;
            yield return new WaitSeconds(WAIT_TIME);
        }
    }
}
