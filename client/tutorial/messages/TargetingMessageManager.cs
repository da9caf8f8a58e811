using QuorProfile;
using SeasonalContent;
using Zorvik.Catalogs.TargetingMessage;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.TargetingMessage;
using Zorvik.Kivo.TargetingMessage.UI;
using Zorvik.Kivo.Tutorial;
using Zorvik.Savegame;

namespace Kivo.TargetingMessage;

/// <summary>Checks for messages to the player each time the main menu starts.</summary>
public sealed class TargetingMessageManager : Singleton<TargetingMessageManager>, ISavableRoot
{
    public SaveType SaveType => SaveType.TargetinMessages;

    private static KivoTargetingMessageProfile? Profile => KivoPlayerProfile.Current?.TargetingProfile;
    private static TargetingMessageCatalog? Catalog => DatabaseManager.TryGetInstance?.GetCatalog<TargetingMessageCatalog>();

    /// <summary>Saves which messages the player has seen. A failed save is repeated when the main menu next starts.</summary>
    public static bool Save()
    {
        bool isWritten = TryGetInstance is { } manager && Savegame.Save(manager) == SaveResult.Success;
        if (isWritten)
            Profile?._CleanDirty();
        return isWritten;
    }

    public static void Clear() => Profile?.Clear();

    public JSONNode SaveToJSON(Savegame.Param? param) => Profile?.SaveToJSON() ?? new JSONClass();

    public bool LoadFromJSON(JSONNode? json, Savegame.Param? param) => Profile?.LoadFromJSON(json) == true;

    /// <summary>Returns the messages to show, highest priority first. Only some messages allow others after them.</summary>
    public static List<TargetingMessageDescription> FindTargetingMessageToDisplay(
        TargetingMessageCatalog catalog,
        TargetingMessageProfile seen
    )
    {
        var events = new TargetingMessageConditionEvents { MessagesReceived = seen.MessagesReceived };
        double hours = (SeasonalManager.GetSeasonalUTCNow() - seen.LastMessageReceivedTime).TotalHours;
        // Negative hours come from a wrong clock and cause no delay.
        bool isTooEarly = seen.HasReceivedAnyMessage() && hours >= 0.0 && hours < catalog.Data.TargetingMessageGlobalCooldownIntHour;
        List<TargetingMessageDescription> found = [];
        IEnumerable<TargetingMessageDescription> enabled = catalog
            .Data.Descriptions.Where(static message => message.Enabled)
            .OrderByDescending(static message => message.Priority);
        foreach (TargetingMessageDescription message in enabled)
        {
            if ((isTooEarly && !message.HasCondition<IgnoreGlobalCooldown>()) || !message.Evaluate(events))
                continue;
            found.Add(message);
            if (!message.HasCondition<AllowChainedMessages>())
                break;
        }
        return found;
    }

    public void OnGameModeStarted(IGameMode gameMode)
    {
        if (
            gameMode is not Zorvik.Common.MainMenu.MainMenu
            || TutorialManager.IsPlayerInTutorialLeague()
            || Profile is not { } seen
            || Catalog is not { } catalog
        )
            return;
        if (!seen.IsDirty() || Save())
            Savegame.Load(this);
        if (FindTargetingMessageToDisplay(catalog, seen) is { Count: > 0 } messages)
            TargetingMessagePopup.TryGetInstance?.Show(messages, OnClosePopup);
    }

    public static void OnClosePopup(string messageId)
    {
        Profile?.AddNewMessageReceived(messageId);
        Save();
    }

    protected override void OnFirstFrame()
    {
        if (GameManager.TryGetInstance is { } game)
            game.GameModeStarted += OnGameModeStarted;
    }

    protected override void OnDestroy()
    {
        if (GameManager.TryGetInstance is { } game)
            game.GameModeStarted -= OnGameModeStarted;
        base.OnDestroy();
    }
}
