namespace Zorvik.Notifications;

/// <summary>The icon of a notification.</summary>
public enum NotificationIcon
{
    Bell = 0,
    Clock = 1,
    Event = 2,
    Heart = 3,
    Message = 4,
    Star = 5,
    Helmet = 6,
}

/// <summary>A device's notifications, which appear at their time even while the game is closed.</summary>
internal interface ILocalNotifications
{
    /// <summary>Schedules a notification. Returns the number with which it can be cancelled.</summary>
    int Schedule(TimeSpan delay, string title, string message, Color iconColor, NotificationIcon icon);

    void Cancel(int id);
}

/// <summary>Ignores notifications, because a desktop shows none while the game is closed.</summary>
internal sealed class NoLocalNotifications : ILocalNotifications
{
    /// <summary>
    /// Returns a random ID. Consecutive numbers would repeat the IDs of earlier launches, which the <see cref="AndroidNotificationHistory"/> may
    /// still contain.
    /// </summary>
    public int Schedule(TimeSpan delay, string title, string message, Color iconColor, NotificationIcon icon) =>
        Random.Shared.Next(1, int.MaxValue);

    public void Cancel(int id) { }
}
