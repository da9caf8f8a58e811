namespace Zorvik.Notifications;

/// <summary>The small picture beside a notification.</summary>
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

/// <summary>What a device does to tell the player something at its time, also while the game is closed.</summary>
internal interface ILocalNotifications
{
    /// <summary>Answers the number by which it can be cancelled.</summary>
    int Schedule(TimeSpan delay, string title, string message, Color iconColor, NotificationIcon icon);

    void Cancel(int id);
}

/// <summary>A desktop tells nothing while the game is closed.</summary>
internal sealed class NoLocalNotifications : ILocalNotifications
{
    /// <summary>Reminders of earlier visits are still listed, so no number may come twice.</summary>
    public int Schedule(TimeSpan delay, string title, string message, Color iconColor, NotificationIcon icon) => Random.Shared.Next(1, int.MaxValue);

    public void Cancel(int id)
    {
    }
}
