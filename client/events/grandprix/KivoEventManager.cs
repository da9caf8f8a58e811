/*
 * Ties an event manager to the life of the game. On the first frame it subscribes to the game and
 * season managers; once the game has started and a player is signed in, it refreshes the season's
 * phases and the reminders. A restart clears the player's data and goes through the same steps
 * again. Progress and the current session are kept in the container that the derived class
 * supplies, and the members here mostly pass calls on to it. Whatever is subscribed along the way
 * is released on destruction.
 */
using SeasonalContent;
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.MainMenu;
using Zorvik.Kivo.Race;
using Zorvik.Network;
using Zorvik.Notifications;

/// <summary>Manages events that are open for a limited time: their phases, their sessions, and reminders for the player.</summary>
public abstract partial class KivoEventManager<T> : Singleton<T>
    where T : KivoEventManager<T>
{
    /// <summary>
    /// Matches the -1 that the container returns for its IDs, so callers can compare the IDs below
    /// with this constant when no session has been started.
    /// </summary>
    protected const int None = -1;

    private GPSeasonUIResourcesManager? _seasonUIResourcesManager;
    private Listeners<Action> _seriesEventJoined;
    private Listeners<Action> _seriesEventSendScore;

    public event Action SeriesEventJoined
    {
        add => _seriesEventJoined.Add(value);
        remove => _seriesEventJoined.Remove(value);
    }

    /// <summary>Raised when the request that sends a score has ended, successfully or not.</summary>
    public event Action SeriesEventSendScore
    {
        add => _seriesEventSendScore.Add(value);
        remove => _seriesEventSendScore.Remove(value);
    }

    /// <summary>
    /// Must return a container before any of the members below are used, because they access it
    /// directly.
    /// </summary>
    public abstract KivoEventContainer KivoEventContainer { get; set; }

    public int CurrentEventUID => KivoEventContainer.CurrentEventUID;
    public int CurrentSerieId => KivoEventContainer.CurrentSerieId;
    public int CurSessionUID => KivoEventContainer.CurSessionUID;
    public List<ISeasonalContentProfile>? SeasonalContentProfiles => KivoEventContainer.SeasonalContentProfiles;

    /// <summary>The pictures of seasons.</summary>
    public GPSeasonUIResourcesManager SeasonUIResourcesManager
    {
        get
        {
            // Looks for an existing component before adding one, and keeps the result so that
            // later reads skip the search.
            if (_seasonUIResourcesManager == null)
            {
                _seasonUIResourcesManager = SceneObject.GetComponent<GPSeasonUIResourcesManager>()
                    ?? SceneObject.AddComponent<GPSeasonUIResourcesManager>();
            }
            return _seasonUIResourcesManager;
        }
    }

    public abstract GPEventProfile? GetCurrentGPEventProfile(int gpEventProfileUID);
    public abstract GPEventSeasonProfile? GetEventSeasonProfile(int gpEventProfileUID);
    public abstract GPEventSeasonProfile? GetCurrentEventSeasonProfile();

    /// <summary>
    /// The container drops its earlier profiles first, even when the array is null.
    /// </summary>
    public void SetSeasonalContentsFromJSONArray(JSONArray? array) => KivoEventContainer.SetSeasonalContentsFromJSONArray(array);

    public void AddSeasonalContentProfile(ISeasonalContentProfile profile) => KivoEventContainer.AddSeasonalContentProfile(profile);

    public void OnGPEventJoined() => _seriesEventJoined.Alive?.Invoke();

    public void OnGPEventSendScore() => _seriesEventSendScore.Alive?.Invoke();

    /// <summary>
    /// Runs at sign-in, when a season's agent starts and when agents are removed. The base version
    /// only logs an error, so a manager that takes part in this flow must override it.
    /// </summary>
    public virtual void UpdateSeasonActiveAgents() => LogUnsupportedCall();

    public virtual int ComputeSeasonTierFromRank(int rank)
    {
        LogUnsupportedCall();
        return None;
    }

    public virtual void OnPlayerProfileSigned(IPlayerProfile? user, bool isSigned)
    {
        UpdateSeasonActiveAgents();
        if (PushManager.TryGetInstance is { } reminders)
        {
            // Reminders wait for the push token: if it isn't there yet, OnTokenGenerated schedules
            // them later.
            if (reminders.IsTokenGenerated)
                UpdateAllInEventPushNotifications();
            else
                reminders.TokenGeneratedEvent += OnTokenGenerated;
        }
        // One sign-in is enough, so the handler detaches itself. If OnGameStarted called this
        // method directly, there is nothing to remove and the line has no effect.
        if (Connection is { } connection)
            connection.ConnectionHandler -= OnPlayerProfileSigned;
    }

    protected override void OnWake()
    {
        if (!Enabled)
            LogError("Singleton is disabled : this shouldn't happen !");
        base.OnWake();
    }

    protected override void OnFirstFrame()
    {
        if (GameManager.TryGetInstance is { } game)
        {
            game.GameStarted += OnGameStarted;
            game.GameRestartedEvent += OnGameRestarted;
            game.GameModeStarted += OnGameModeStarted;
        }
        if (SeasonalManager.TryGetInstance is not { } seasons)
            return;
        seasons.AgentStarted += OnAgentStarted;
        seasons.AgentRemoved += UpdateSeasonActiveAgents;
    }

    protected override void OnDestroy()
    {
        if (GameManager.TryGetInstance is { } game)
        {
            game.GameStarted -= OnGameStarted;
            game.GameRestartedEvent -= OnGameRestarted;
            game.GameModeStarted -= OnGameModeStarted;
            // The connection is reached through the game manager, so it can only be released while
            // that manager exists.
            if (Connection is { } connection)
                connection.ConnectionHandler -= OnPlayerProfileSigned;
        }
        // The token may still be pending at this point, which would leave the handler attached.
        if (PushManager.TryGetInstance is { } reminders)
            reminders.TokenGeneratedEvent -= OnTokenGenerated;
        if (SeasonalManager.TryGetInstance is { } seasons)
        {
            seasons.AgentStarted -= OnAgentStarted;
            seasons.AgentRemoved -= UpdateSeasonActiveAgents;
        }
        base.OnDestroy();
    }

    /// <summary>
    /// Resets the current event and session as well as the profiles. An override that omits the
    /// base call keeps them for the next player.
    /// </summary>
    protected virtual void ClearPlayer() => KivoEventContainer.Clear();

    /// <summary>
    /// Uses the name of the concrete manager, so that messages from different managers can be told
    /// apart.
    /// </summary>
    protected static void Log(string message) => Logger.Log(typeof(T).Name, message);

    protected static void LogWarning(string message) => Logger.LogWarning(typeof(T).Name, message);

    protected static void LogError(string message) => Logger.LogError(typeof(T).Name, message);

    private static IInitializerGameContext? Connection => GameManager.TryGetInstance?.GetGameContext<IInitializerGameContext>();

    private void OnGameStarted()
    {
        if (GameManager.TryGetInstance?.PlayerProfile is { } player && player.IsSigned())
            OnPlayerProfileSigned(player, true);
        else if (Connection is { } connection)
        {
            // Removing before adding keeps a single subscription: two starts without a sign-in in
            // between still leave one handler.
            connection.ConnectionHandler -= OnPlayerProfileSigned;
            connection.ConnectionHandler += OnPlayerProfileSigned;
        }
    }

    private void OnGameRestarted()
    {
        // Ends any hold that a race left on the displayed balances, so that it doesn't carry over
        // into the new start.
        ShowBalances();
        // Another player may sign in.
        ClearPlayer();
        // Must follow ClearPlayer, because a player who is already signed in is handled
        // immediately, inside this call.
        OnGameStarted();
    }

    private void OnAgentStarted(SeasonalContentAgent agent)
    {
        if (agent is GPEventSeasonAgent)
            UpdateSeasonActiveAgents();
    }

    private void OnTokenGenerated(bool isSuccess)
    {
        // Detaches after failure too, so the next attempt to schedule reminders comes with the
        // next call of OnPlayerProfileSigned.
        if (PushManager.TryGetInstance is { } reminders)
            reminders.TokenGeneratedEvent -= OnTokenGenerated;
        if (isSuccess)
            UpdateAllInEventPushNotifications();
        else
            LogWarning("Push token could not be generated, event notifications won't work");
    }

    private static void LogUnsupportedCall() => LogError("This method should not be called because it has not correct implementation.");
}
