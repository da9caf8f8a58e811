namespace Zorvik.Notifications;

/// <summary>Reminds players who haven't played for some time. Each start of the game postpones the reminders.</summary>
public sealed class GenericPushHandler : Component
{
    private const string ReminderContent = "CONNECTIONREMINDER";
    private const string ReminderKey = "Reminder";
    private const string PlayerName = "%%playerNickname%%";

    /// <summary>Schedules a test notification in one minute, for developers.</summary>
    public void HandleDebugPushes()
    {
        if (PushManager.TryGetInstance is not { } pushes)
            return;
        pushes.CancelPush("Debug", "One_minute");
        pushes.Push("DEBUG_ONEMINUTE", 60, "Debug", "One_minute");
    }

    /// <summary>Cancels the invitation to a playtest on the given day, which earlier versions scheduled.</summary>
    public static void CancelAlphaPlaytestPush(DateTime date) =>
        PushManager.TryGetInstance?.CancelPush("Date", $"{date.Year}{date.Month}{date.Date}");

    protected override void OnFirstFrame()
    {
        if (GameManager.TryGetInstance is { } game)
            game.GameStarted += OnGameStarted;
    }

    protected override void OnDestroy()
    {
        if (GameManager.TryGetInstance is { } game)
            game.GameStarted -= OnGameStarted;
        if (PushManager.TryGetInstance is { } pushes)
            pushes.TokenGeneratedEvent -= OnPushTokenGenerated;
    }

    private void OnGameStarted()
    {
        if (PushManager.TryGetInstance is not { } pushes)
            return;
        if (pushes.IsTokenGenerated)
            HandleGenericPushes(pushes);
        else
            pushes.TokenGeneratedEvent += OnPushTokenGenerated;
    }

    private void OnPushTokenGenerated(bool success)
    {
        PushManager pushes = PushManager.Instance;
        pushes.TokenGeneratedEvent -= OnPushTokenGenerated;
        if (success)
            HandleGenericPushes(pushes);
    }

    private static void HandleGenericPushes(PushManager pushes)
    {
        var name = new PushReplacementStringContainer(PlayerName, NicknameManager.TryGetInstance?.RetrieveOwnName() ?? "");
        (string Level, float Hours)[] reminders =
        [
            ("Short", pushes.Settings.ShortConnectionReminderTime),
            ("Medium", pushes.Settings.MediumConnectionReminderTime),
            ("Long", pushes.Settings.LongConnectionReminderTime),
        ];
        foreach ((string level, float hours) in reminders)
        {
            pushes.CancelPush(ReminderKey, level);
            pushes.Push(ReminderContent, (int)TimeSpan.FromHours(hours).TotalSeconds, ReminderKey, level, name);
        }
    }
}
