using System.Globalization;
using Support;
using MenuMode = Zorvik.Common.MainMenu.MainMenu;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Opens the messages of the help desk and shows the number of new ones. Hidden if there is no help desk.</summary>
public sealed class MainMenuHelpshift : Component
{
    [Authored]
    internal SceneObject? _inboxMessageCountGo;

    [Authored]
    internal Label? _inboxMessageCount;

    [Authored]
    internal Button _inboxMessageButton = null!;

    [Authored]
    internal bool _debugMode;

    public void OnOpenHelpshiftInbox()
    {
        if (SupportGameplayManager.TryGetInstance?.HelpshiftAPI is not { } helpDesk)
            Logger.LogError(nameof(MainMenuHelpshift), "HelpShift is null ! This should not happen, even in Editor mode");
        else if (helpDesk.Campaigns is not { } campaigns)
            Logger.LogWarning(nameof(MainMenuHelpshift), "HelpShiftCampaigns is null ! This could be normal if you are in Editor mode");
        else
            campaigns.ShowInbox(new Dictionary<string, object>());
    }

    public void UpdateUnreadMessagesCount(int count)
    {
        DebugLog($"UpdateUnreadMessagesCount : {count}");
        if (_inboxMessageCountGo != null)
            _inboxMessageCountGo.SetActive(count > 0);
        if (count <= 0)
            return;
        if (_inboxMessageCount != null)
            _inboxMessageCount.Text = count.ToString(CultureInfo.InvariantCulture);
        _inboxMessageButton.Interactable = true;
    }

    /// <summary>Prepares the button, and subscribes to the number of unread messages until the menu closes.</summary>
    protected override void OnFirstFrame()
    {
        DebugLog("Start !");
        _inboxMessageButton.Clicked.AddListener(OnOpenHelpshiftInbox);
        _inboxMessageButton.SceneObject.SetActive(SupportGameplayManager.TryGetInstance?.HelpshiftAPI?.Campaigns is not null);
        if (GameManager.TryGetInstance is not { } game)
        {
            Logger.LogError(nameof(MainMenuHelpshift), "GameManager has no instance at start ! This should not happen !");
            return;
        }
        game.GameModeStopped += OnGameModeStopped;
        if (SupportGameplayManager.TryGetInstance is { } support)
            support.UpdateUnreadMessagesCount += UpdateUnreadMessagesCount;
        else
            LogMissing("OnGameModeStarted");
    }

    protected override void OnDestroy()
    {
        if (_inboxMessageButton != null)
            _inboxMessageButton.Clicked.RemoveListener(OnOpenHelpshiftInbox);
        if (GameManager.TryGetInstance is { } game)
            game.GameModeStopped -= OnGameModeStopped;
        if (SupportGameplayManager.TryGetInstance is { } support)
            support.UpdateUnreadMessagesCount -= UpdateUnreadMessagesCount;
    }

    private static void LogMissing(string when) =>
        Logger.LogWarning(nameof(MainMenuHelpshift), $"SupportGameplayManager has no instance in {when}() ! This should not happen !");

    private void OnGameModeStopped(IGameMode gameMode)
    {
        if (gameMode is not MenuMode)
            return;
        if (SupportGameplayManager.TryGetInstance is { } support)
            support.UpdateUnreadMessagesCount -= UpdateUnreadMessagesCount;
        else
            LogMissing("OnGameModeStopped");
    }

    private void DebugLog(string message)
    {
        if (_debugMode)
            Logger.Log(nameof(MainMenuHelpshift), message);
    }
}
