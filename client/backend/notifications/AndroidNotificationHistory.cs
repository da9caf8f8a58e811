using System.Collections;
using SeasonalContent;
using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Notifications;

/// <summary>Stores the scheduled notifications, because devices don't list them. Entries are removed when their time has come.</summary>
internal sealed class AndroidNotificationHistory : StoredRecord
{
    /// <summary>The path of the history, relative to the game's own folder.</summary>
    public static readonly string HistoryPath = "/Notifications/history.nf";

    /// <summary>The delay between a change and the writing of the file, so that several changes are written together.</summary>
    private const float SecondsToGather = 3f;

    /// <summary>The history, if it has changes that aren't written yet.</summary>
    private static AndroidNotificationHistory? _changed;

    [DtdSerializeField]
    internal List<NotificationHistoryItem> _items = [];

    static AndroidNotificationHistory() => GameLoop.Ended += WriteChanges;

    private static string FilePath => Device.PersistentFolder + HistoryPath;

    /// <summary>Loads the history, or creates a new one if there is no readable one.</summary>
    public static AndroidNotificationHistory Load()
    {
        WriteChanges();
        try
        {
            if (
                !File.Exists(FilePath)
                || DtdTools.Deserialize<AndroidNotificationHistory>(File.ReadAllBytes(FilePath)) is not { _items: not null } read
            )
                return new();
            read._items.RemoveAll(static item => item is not { IsValid: true });
            return read;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            Logger.LogError(nameof(AndroidNotificationHistory), $"The scheduled notifications can't be read: {error.Message}", error);
            return new();
        }
    }

    public static void Save(AndroidNotificationHistory history)
    {
        try
        {
            SafeFile.Write(FilePath, DtdTools.Serialize(history));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Logger.LogError(nameof(AndroidNotificationHistory), $"The scheduled notifications can't be saved: {error.Message}", error);
        }
    }

    internal static void WriteChanges()
    {
        if (_changed is not { } history)
            return;
        _changed = null;
        Save(history);
    }

    public void Push(Notification notification)
    {
        TrimOutDatedNotifications();
        if (HasSimilarItem(notification))
        {
            Logger.LogError(nameof(AndroidNotificationHistory), "You are trying to schedule an already schedule notification.");
            return;
        }
        _items.Add(new NotificationHistoryItem(notification));
        ScheduleWrite();
    }

    public void Cancel(int alertId)
    {
        TrimOutDatedNotifications();
        if (GetSimilarItem(alertId) is not { } item)
        {
            Logger.LogError(nameof(AndroidNotificationHistory), "You are trying to cancel a notification that does not exist.");
            return;
        }
        _items.RemoveAt(_items.FindIndex(each => ReferenceEquals(each, item)));
        ScheduleWrite();
    }

    /// <summary>Replaces the list's content by the notifications with this key and data.</summary>
    public void GetNotificationsFromData(List<Notification> notifications, string key, string data)
    {
        TrimOutDatedNotifications();
        notifications.Clear();
        foreach (NotificationHistoryItem item in _items)
            if (item.ContainsData(key, data))
                notifications.Add(item.ToNotification());
    }

    /// <summary>Replaces the list's content by all notifications.</summary>
    public void GetNotifications(List<Notification> notifications)
    {
        TrimOutDatedNotifications();
        notifications.Clear();
        foreach (NotificationHistoryItem item in _items)
            notifications.Add(item.ToNotification());
    }

    public NotificationHistoryItem? GetSimilarItem(int alertId) => _items.Find(item => item.AlertId == alertId);

    public NotificationHistoryItem? GetSimilarItem(Notification notification) => GetSimilarItem(new NotificationHistoryItem(notification));

    public NotificationHistoryItem? GetSimilarItem(NotificationHistoryItem other) => _items.Find(other.Equals);

    public bool HasSimilarItem(Notification notification) => GetSimilarItem(notification) is not null;

    /// <summary>Removes outdated notifications. Most calls change nothing, and then the file isn't written.</summary>
    private void TrimOutDatedNotifications()
    {
        DateTime now = SeasonalManager.GetSeasonalUTCNow();
        if (_items.RemoveAll(item => item.FireDate < now) > 0)
            ScheduleWrite();
    }

    private void ScheduleWrite()
    {
        bool isAwaited = _changed is not null;
        _changed = this;
        if (!isAwaited)
            RoutineManager.Start(WriteAfterDelay());
    }

    private static IEnumerator WriteAfterDelay()
    {
        yield return SecondsToGather;
        WriteChanges();
    }
}
