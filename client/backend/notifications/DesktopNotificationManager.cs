using SeasonalContent;

namespace Zorvik.Notifications;

/// <summary>A desktop tells nothing while the game is closed: the notifications are a list in a file, and go when their time has come.</summary>
internal sealed class DesktopNotificationManager : IPlatformNotificationManager
{
    private const string Folder = "Notifications", HistoryFile = "history.nf", LocalToken = "LOCALTOKEN";

    private readonly List<NotificationHistoryItem> _history;
    private bool _isChanging, _hasChanged;

    public DesktopNotificationManager() => _history = Load();

    public string Token { get; private set; } = "";

    private static string FilePath => Path.Combine(Device.PersistentFolder, Folder, HistoryFile);

    public void GenerateNotificationToken(Action<bool, string> callback) => callback(true, Token = LocalToken);

    public void PushNotification(Notification notification)
    {
        notification.AlertId = _history.Select(static item => item._alertId).Append(0).Max() + 1;
        _history.Add(new NotificationHistoryItem(notification));
        ForgetPast(hasChanged: true);
    }

    public List<Notification> GetScheduledLocalNotifications()
    {
        ForgetPast();
        return _history.ConvertAll(static item => item.ToNotification());
    }

    public void CancelScheduledLocalNotification(Notification notification)
    {
        if (_history.RemoveAll(item => item._alertId == notification.AlertId) == 0)
            Logger.LogError(nameof(NotificationManager), "You are trying to cancel a notification that does not exist.");
        ForgetPast(hasChanged: true);
    }

    public void ClearReceivedNotifications() => PrintReceivedLocalNotification();

    public void PrintReceivedLocalNotification() => Logger.Log(nameof(NotificationManager), "A desktop keeps no notification whose time has come.");

    public void ChangeMany(Action changes)
    {
        (_isChanging, _hasChanged) = (true, false);
        try
        {
            changes();
        }
        finally
        {
            _isChanging = false;
            ForgetPast(_hasChanged);
        }
    }

    private static List<NotificationHistoryItem> Load()
    {
        try
        {
            if (!File.Exists(FilePath)) return [];
            List<NotificationHistoryItem> read = DtdTools.Deserialize<List<NotificationHistoryItem>>(File.ReadAllBytes(FilePath)) ?? [];
            read.RemoveAll(static item => item is not { IsSound: true });
            return read;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            Logger.LogError(nameof(NotificationManager), $"The scheduled notifications can't be read: {error.Message}");
            return [];
        }
    }

    /// <summary>Most questions change nothing, and then the file is good as it is.</summary>
    private void ForgetPast(bool hasChanged = false)
    {
        DateTime now = SeasonalManager.GetSeasonalUTCNow();
        if (_history.RemoveAll(item => item.FireDate < now) == 0 && !hasChanged) return;
        _hasChanged = true;
        if (_isChanging) return;
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(FilePath)!);
            SafeFile.Write(FilePath, DtdTools.Serialize(_history));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Logger.LogError(nameof(NotificationManager), $"The scheduled notifications can't be kept: {error.Message}");
        }
    }
}
