using Zorvik.Graphics;
using Zorvik.Kivo.MainMenu.UI;
using MenuMode = Zorvik.Common.MainMenu.MainMenu;

namespace Support;

/// <summary>The way to a help desk that answers inside the game.</summary>
public abstract class HelpShiftAPI
{
    /// <summary>What the help desk writes to players unasked, if it does.</summary>
    public virtual HelpShiftCampaigns? Campaigns => null;
}

public abstract class HelpShiftCampaigns
{
    public abstract void ShowInbox(IReadOnlyDictionary<string, object> configuration);
}

/// <summary>Ties the player to the help desk. Without one of its own the game sends him to its web pages, and nobody writes to him.</summary>
public sealed class SupportGameplayManager : Singleton<SupportGameplayManager>
{
    private int _notificationCount;
    private Listeners<Action<int>> _updateUnreadMessagesCount;

    /// <summary>How many messages the player hasn't read: when the main menu begins, and at each change.</summary>
    public event Action<int> UpdateUnreadMessagesCount
    {
        add => _updateUnreadMessagesCount.Add(value);
        remove => _updateUnreadMessagesCount.Remove(value);
    }

    public HelpShiftAPI? HelpshiftAPI { get; internal set; }

    /// <summary>Somebody answers mails.</summary>
    public static bool HasAddress => ExternalLinksHelper.GetSupportEmail().Length > 0;

    /// <summary>Without a help desk that answers inside the game, the player writes a mail. It begins with what support asks first.</summary>
    public static void ShowConversation()
    {
        if (!HasAddress) return;
        GameManager? game = GameManager.TryGetInstance;
        string about = $"{game?.PlayerProfile?.ServerUID}, {game?.ServerSettings?.BuildVersion}, {GraphicsQualityManager.TryGetInstance?.CurrentGraphicsQualityMode}";
        Device.OpenLink($"mailto:{ExternalLinksHelper.GetSupportEmail()}?body={Uri.EscapeDataString(about)}");
    }

    /// <summary>The help desk counts.</summary>
    public void DidReceiveUnreadMessagesCount(int count)
    {
        if (count == _notificationCount) return;
        _notificationCount = count;
        _updateUnreadMessagesCount.Alive?.Invoke(count);
    }

    protected override void OnFirstFrame()
    {
        if (GameManager.TryGetInstance is { } game) game.GameModeStarted += OnGameModeStarted;
    }

    protected override void OnDestroy()
    {
        if (GameManager.TryGetInstance is { } game) game.GameModeStarted -= OnGameModeStarted;
        base.OnDestroy();
    }

    private void OnGameModeStarted(IGameMode gameMode)
    {
        if (gameMode is MenuMode) _updateUnreadMessagesCount.Alive?.Invoke(_notificationCount);
    }
}
