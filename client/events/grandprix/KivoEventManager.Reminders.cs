using System.Globalization;
using Zorvik.Kivo.Event;
using Zorvik.Notifications;

// Reminders of beginnings, ends and rewards. Each type of event decides which reminders it has.
public abstract partial class KivoEventManager<T>
{
    public virtual void UpdateAllInEventPushNotifications() { }

    public virtual void UpdatePushBeginQualification(GPEventDescription description) { }

    public virtual void UpdatePushBeginRace(int eventUID) { }

    public virtual void UpdatePushBeginRace(GPEventDescription description) { }

    public virtual void UpdatePushGetRewards(int eventUID) { }

    public virtual void UpdatePushGetRewards(GPEventDescription description) { }

    public virtual void UpdatePushLastChance(GPEventDescription description) { }

    public virtual void UpdatePushSeasonBegins(GPEventSeasonDescription season) { }

    public virtual void UpdatePushSeasonEnds(GPEventSeasonDescription season) { }

    public virtual void UpdatePushSeasonGetRewards(GPEventSeasonDescription season) { }

    /// <summary>
    /// Schedules a reminder, which replaces the event's earlier reminder of the same type. A past date or <see cref="DateTime.MaxValue"/> only
    /// cancels the earlier reminder.
    /// </summary>
    /// <param name="notificationUID">The ID of the reminder's text.</param>
    /// <param name="notificationKey">The type of the reminder.</param>
    protected static void PushNotification(
        string notificationUID,
        IKivoEventDescription eventDescription,
        DateTime notificationDate,
        string notificationKey,
        PushReplacementStringContainer replacements,
        bool forceCancel
    )
    {
        if (PushManager.TryGetInstance is not { } reminders)
            return;
        string hashValue = eventDescription.UniqueID.ToString(CultureInfo.InvariantCulture);
        double delay = (notificationDate - DateTime.UtcNow).TotalSeconds;
        reminders.CancelPush(notificationKey, hashValue);
        if (delay > 0.0 && delay < int.MaxValue && !forceCancel)
            reminders.Push(notificationUID, (int)delay, notificationKey, hashValue, replacements);
    }

    /// <summary>
    /// Moves a date into the given hours of the player's day, and returns it in UTC. If the moved date is after the maximum, returns the middle
    /// between the original date and the maximum.
    /// </summary>
    /// <param name="durationToDate">The time from now until the original date.</param>
    /// <param name="durationToMaxDate">The time from now until the maximum.</param>
    protected static DateTime ComputeNextUTCDateInHourRange(
        TimeSpan durationToDate,
        TimeSpan durationToMaxDate,
        int localMinHour,
        int localMaxHour
    )
    {
        DateTime now = ZorvikTime.UtcNow;
        DateTime date = now + durationToDate;
        DateTime maxDate = now + durationToMaxDate;
        DateTime local = DateTime.SpecifyKind(date, DateTimeKind.Utc).ToLocalTime();
        if (local.Hour < localMinHour)
            local = local.AddHours(localMinHour - local.Hour);
        else if (local.Hour > localMaxHour)
            local = local.AddHours(localMaxHour + 24 - local.Hour);
        DateTime candidate = local.ToUniversalTime();
        return date <= candidate && candidate <= maxDate ? candidate : date + (maxDate - date) / 2;
    }
}
