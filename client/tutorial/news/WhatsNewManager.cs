using Zorvik.GameManagement;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Tutorial;

namespace WhatsNew;

/// <summary>Shows players once what is new in an update, or in content that they have downloaded.</summary>
public sealed class WhatsNewManager : Singleton<WhatsNewManager>
{
    public const string CONTAINER_SEEN_KEY = "ContainersSeen";
    public const char CONTAINER_SEEN_SEPARATOR = '#';

    [Authored]
    internal WhatsNewDatabase _database = null!;

    private WhatsNewWidget? _widget;
    private bool _ongoingFullscreenMessage;
    private bool _whatsNewDisplayedThisSession;
    private Listeners<Action> _messageClosedEvent;

    public event Action MessageClosedEvent
    {
        add => _messageClosedEvent.Add(value);
        remove => _messageClosedEvent.Remove(value);
    }

    public WhatsNewDatabase Database => _database;

    private static IInitializerGameContext? Connection => GameManager.TryGetInstance?.GetGameContext<IInitializerGameContext>();

    /// <summary>Sets the widget of the current main menu. Each main menu has its own.</summary>
    public void SetWidget(WhatsNewWidget widget) => _widget = widget;

    /// <summary>Returns the pages about this version, or null if they aren't due.</summary>
    /// <param name="forceGet">Whether to return the pages even if they aren't due.</param>
    public List<WhatsNewPage>? GetNewContent(bool forceGet)
    {
        bool isDue = GameManager.TryGetInstance?.NumberOfLaunchSinceLastUpdate == 1 && !_whatsNewDisplayedThisSession;
        if (!forceGet && !isDue)
            return null;
        _whatsNewDisplayedThisSession = true;
        return [.. _database.GetVersionContainer()?.Pages ?? []];
    }

    public void ForceDisplayNewContent()
    {
        if (_widget != null)
            _widget.ForceDisplay();
    }

    /// <summary>Shows a group of pages in full screen.</summary>
    public void ForceDisplayNewContent(string uniqueId)
    {
        if (_database.GetContainer(uniqueId) is not { } container)
        {
            Logger.LogWarning(nameof(WhatsNewManager), $"There are no pages called {uniqueId}");
            _messageClosedEvent.Alive?.Invoke();
            return;
        }
        _ongoingFullscreenMessage = true;
        _whatsNewDisplayedThisSession = true;
        FullscreenMessageManager.Instance.DisplayMessage(
            new WhatsNewMessage(container.Pages, Zorvik.UI.UIFullscreenMessage.DisplayMode.None),
            OnMessageClosed
        );
    }

    public static bool AlreadySeenWhatsNew(string containerId) =>
        StoredPrefsHelper.TryGetString(CONTAINER_SEEN_KEY, out string? seen) && seen.Split(CONTAINER_SEEN_SEPARATOR).Contains(containerId);

    public static void SaveWhatsNewSeen(string containerId)
    {
        bool isFirst = !StoredPrefsHelper.TryGetString(CONTAINER_SEEN_KEY, out string? seen) || seen.Length == 0;
        StoredPrefsHelper.SetString(CONTAINER_SEEN_KEY, isFirst ? containerId : $"{seen}{CONTAINER_SEEN_SEPARATOR}{containerId}");
    }

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    protected override void OnFirstFrame()
    {
        if (GameManager.TryGetInstance is { } game)
            game.GameModeStarted += OnGameModeStarted;
        if (Connection is { } connection)
            connection.DisconnectionHandler += OnDisconnection;
    }

    protected override void OnDestroy()
    {
        if (GameManager.TryGetInstance is { } game)
            game.GameModeStarted -= OnGameModeStarted;
        if (Connection is { } connection)
            connection.DisconnectionHandler -= OnDisconnection;
        base.OnDestroy();
    }

    /// <summary>Shows what is new when the main menu starts, except to players in the tutorial league.</summary>
    internal void OnGameModeStarted(IGameMode mode)
    {
        if (TutorialManager.IsPlayerInTutorialLeague())
            GameManager.Instance.GameModeStarted -= OnGameModeStarted;
        else if (mode is Zorvik.Common.MainMenu.MainMenu && _widget != null)
            _widget.Enable(forceGet: false);
    }

    private void OnDisconnection()
    {
        if (_ongoingFullscreenMessage)
            FullscreenMessageManager.TryGetInstance?.CloseMessage();
    }

    private void OnMessageClosed()
    {
        _ongoingFullscreenMessage = false;
        _messageClosedEvent.Alive?.Invoke();
    }
}
