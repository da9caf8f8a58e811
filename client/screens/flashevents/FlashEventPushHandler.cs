using Zorvik.Common.Player;
using Zorvik.Notifications;

/// <summary>When the world map opens, schedules a notification for the next daily event.</summary>
public sealed class FlashEventPushHandler : Component
{
    public const string NewFlashEventPushContent = "NEWFLASHEVENT";
    public const string NewFlashEventPushKey = "NewFlashEvent";

    protected override void OnFirstFrame()
    {
        if (GameManager.TryGetInstance is { } game)
            game.GameModeStarted += OnGameModeStarted;
    }

    protected override void OnDestroy()
    {
        if (GameManager.TryGetInstance is { } game)
            game.GameModeStarted -= OnGameModeStarted;
    }

    private static void OnGameModeStarted(IGameMode mode)
    {
        if (
            mode is not Map.Map
            || QuorPlayerProgressionHelper.GetProfile() is not { } player
            || PushManager.TryGetInstance is not { } reminders
        )
            return;
        // Identify the player by `ServerUID`, not by the login. Notifications are stored in a file, and the login gives access to the account.
        reminders.CancelPush(NewFlashEventPushKey, player.ServerUID);
        DateTime now = ZorvikTime.UtcNow;
        if (
            FlashEventTools.GetCurrentFlashEvents().Where(each => each.StartDate > now).MinBy(static each => each.StartDate) is not { } next
        )
            return;
        var name = new PushReplacementStringContainer("%%playerNickname%%", NicknameManager.TryGetInstance?.RetrieveOwnName() ?? "");
        reminders.Push(NewFlashEventPushContent, (int)(next.StartDate - now).TotalSeconds, NewFlashEventPushKey, player.ServerUID, name);
    }
}
