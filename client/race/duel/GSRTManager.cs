using System.Collections;
using Analytics;
using Zorvik.GameManagement;
using Zorvik.Kivo.Catalogs.DuelSettings;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Race;
using static GameManager;

namespace Zorvik.Network;

/// <summary>
/// The client's side of a duel, from matchmaking to the end of the session. Raises events for the server's messages about the race.
/// </summary>
public sealed partial class GSRTManager : Singleton<GSRTManager>
{
    /// <summary>Seconds that the server needs to decide a duel after a player's connection has been lost for too long.</summary>
    private const float TimeToDecide = 0.5f;

    /// <summary>Players who have finished get their result within this many seconds, even if the rival is still racing.</summary>
    private const float RivalFinishTimeout = 16f;

    private static readonly int[] TO_SERVER = [GSRTServer.PeerId];

    private readonly DateTime _baseDateTime = DateTime.UnixEpoch;

    // Number of samples in each mean.
    [Authored]
    internal int _pingBufferSize = 10;

    [Authored]
    internal int _latencyBufferSize = 10;

    /// <summary>Delivery of the packets about cars and clocks. All others are sent reliably.</summary>
    [Authored]
    internal DeliveryIntent _packetDeliveryMode = DeliveryIntent.UNRELIABLE_SEQUENCED;

    [Authored]
    internal bool _debugSynchronization;

    private GSRTSessionInfo? _realTimeSessionInfo;

    // Null outside a session. The component itself is reused.
    private BackendRTComponent? _backendRTComponent;

    private bool _isInBackground;
    private bool _isReturning;
    private Listeners<Action<DateTime>> _startRaceSynchronized;
    private Listeners<Action<RTPacket>> _packetReceived;
    private Listeners<Action<int>> _playerDisconnected;
    private Listeners<Action<int>> _pingChanged;
    private Listeners<Action<int>> _latencyChanged;
    private Listeners<Action<int, int>> _playerIdChanged;

    /// <summary>Raised with the start time, on the clock that both players share.</summary>
    public event Action<DateTime> StartRaceSynchronized
    {
        add => _startRaceSynchronized.Add(value);
        remove => _startRaceSynchronized.Remove(value);
    }

    /// <summary>Raised for messages about the cars, their times and the rewards. The packet is reused, so copy what you need from it.</summary>
    public event Action<RTPacket> PacketReceived
    {
        add => _packetReceived.Add(value);
        remove => _packetReceived.Remove(value);
    }

    public event Action<int> PlayerDisconnected
    {
        add => _playerDisconnected.Add(value);
        remove => _playerDisconnected.Remove(value);
    }

    /// <summary>Raised with the old id and the new one.</summary>
    public event Action<int, int> PlayerIdChanged
    {
        add => _playerIdChanged.Add(value);
        remove => _playerIdChanged.Remove(value);
    }

    /// <summary>Raised with the ping in milliseconds.</summary>
    public event Action<int> PingChanged
    {
        add => _pingChanged.Add(value);
        remove => _pingChanged.Remove(value);
    }

    /// <summary>Raised with the latency in milliseconds.</summary>
    public event Action<int> LatencyChanged
    {
        add => _latencyChanged.Add(value);
        remove => _latencyChanged.Remove(value);
    }

    /// <summary>The current duel; null outside a session.</summary>
    public GSRTSessionInfo? RTSessionInfo => _realTimeSessionInfo;

    public bool DebugSynchronization => _debugSynchronization;

    /// <summary>
    /// After a lost connection: real seconds until the server decides the duel. The player's cups don't change before the decision.
    /// </summary>
    public float SecondsToDecision { get; private set; }

    public static RaceService? RaceSrv => AnalyticsManager.TryGetInstance?.GetService<RaceService>();

    private static KivoDuelSettingsDescription DuelSettings =>
        DatabaseManager.TryGetInstance?.GetCatalog<KivoGameSettingsCatalog>()?.Description?.KivoDuelSettings ?? _defaultSettings;

    private static readonly KivoDuelSettingsDescription _defaultSettings = new();

    /// <summary>Leaves the session and cancels a running search.</summary>
    /// <param name="triggerError">Shows the player a connection error, unless the result has already arrived.</param>
    public void Disconnect(string reason, bool triggerError)
    {
        triggerError &= _realTimeSessionInfo is not { IsDecided: true };
        Logger.Log(nameof(GSRTManager), "Disconnected because of : " + reason);
        AbandonSearch();
        _isClockRepeaterFailSafeEnabled = false;
        StopSynchronization();
        if (triggerError && _realTimeSessionInfo is not null)
        {
            SecondsToDecision = DuelSettings.DisconnectionToleranceMS / 1000f + TimeToDecide;
            // If another player hosts the game, their machine only notices the broken connection after this timeout.
            if (Social.Club.IsGuest)
                SecondsToDecision += (float)PacketSocket.ReceiveTimeout.TotalSeconds;
        }
        if (_realTimeSessionInfo is { IsDecided: false, IsPlayingAlone: false } && !GameLoop.IsQuitting)
            StartRoutine(ShowResult());
        BackendRTComponent? transport = _backendRTComponent;
        _backendRTComponent = null;
        _realTimeSessionInfo = null;
        ShowReconnecting();
        if (triggerError)
            RaiseError(NetworkError.NetworkErrorType.RealTimeConnectionError);
        if (transport is null)
            return;
        try
        {
            transport.Disconnect();
            Logger.Log(nameof(GSRTManager), "Successfully disconnected from real time session.");
        }
        catch (Exception error)
        {
            Logger.LogError(nameof(GSRTManager), $"Disconnect failed inside backend plug-in : {error.Message}", error);
        }
    }

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    protected override void OnFirstFrame()
    {
        if (GSManager.TryGetInstance is { } backend)
        {
            backend.DisconnectionHandler += OnBackendDisconnected;
            backend.SetMessageHandler(MatchProtocol.MatchFound, data => OnMatchFound(MatchFoundMessage.Read(data)));
            backend.SetMessageHandler(MatchProtocol.MatchNotFound, OnMatchNotFound);
        }
        if (GameManager.TryGetInstance is { } game)
            game.GameModeStarted += OnGameModeStarted;
    }

    protected override void OnFrame()
    {
        BackendRTComponent.DuelConnector?.Step(Clock.UnscaledFrameTime);
        SecondsToDecision = MathF.Max(0f, SecondsToDecision - Clock.UnscaledFrameTime);
        WatchClockRepeater();
        ShowReconnecting();
    }

    protected override void OnAppFocus(bool focused) => OnBackground(!focused, "focus lost", "focus");

    protected override void OnAppPause(bool paused) => OnBackground(paused, "pause", "pause");

    protected override void OnAppQuit()
    {
        Logger.Log(nameof(GSRTManager), "Application quit event fired.");
        // Players who quit before the lights go out don't lose the duel, so nothing is sent to the server.
        if (
            _backendRTComponent is null
            || _realTimeSessionInfo is null
            || GameManager.TryGetInstance?.CurrentGameMode is DuelRaceMode { IsBeforeLights: true }
        )
            return;
        Logger.LogWarning(nameof(GSRTManager), "Player quit during the race : sending race quit to server.");
        SendRaceQuitToServer(_realTimeSessionInfo.PeerId);
    }

    protected override void OnDestroy()
    {
        if (GameManager.TryGetInstance is { } game)
        {
            game.GameModeStarted -= OnGameModeStarted;
            game.GameModeLoadingStartedEvent -= OnGameModeLoading;
        }
        if (GSManager.TryGetInstance is { } backend)
        {
            backend.DisconnectionHandler -= OnBackendDisconnected;
            backend.RemoveMessageHandler(MatchProtocol.MatchFound);
            backend.RemoveMessageHandler(MatchProtocol.MatchNotFound);
        }
        _realTimeSessionInfo = null;
        _backendRTComponent = null;
        _loadMatchCallback = null;
        ShowReconnecting();
        _startRaceSynchronized = default;
        _packetReceived = default;
        _playerDisconnected = default;
        base.OnDestroy();
    }

    private static void RaiseError(NetworkError.NetworkErrorType error) =>
        GameManager.TryGetInstance?.GetGameContext<IErrorGameContext>()?.RaiseError(error, replaceIfAny: false);

    /// <summary>Refreshes the menu when the server has decided the duel. The player may be back in the menu before that.</summary>
    private static IEnumerator ShowResult()
    {
        yield return new WaitSeconds(RivalFinishTimeout, real: true);
        if (Common.MainMenu.MainMenu.Current is not null)
            Common.MainMenu.MainMenu.UpdatePlayer();
    }

    private void OpenSession(GSRTSessionInfo session)
    {
        session.OnBoardingRaceIndex = _onBoardingRaceIndexHolder;
        _realTimeSessionInfo = session;
        _backendRTComponent = GetComponent<BackendRTComponent>() ?? SceneObject.AddComponent<BackendRTComponent>();
        _backendRTComponent.Configure(
            new RTSessionAddress(session.HostURL, session.PortId, session.AccessToken),
            OnRTReady,
            OnPacketReceived
        );
        _backendRTComponent.Connect();
    }

    /// <summary>Shows the player that the connection is being restored, until the attempt ends.</summary>
    private void ShowReconnecting()
    {
        bool isReturning = _backendRTComponent is { IsReturning: true };
        if (_isReturning == isReturning)
            return;
        _isReturning = isReturning;
        GSManager.TryGetInstance?.ShowReconnecting(isReturning);
    }

    private void OnRTReady(bool isReady)
    {
        if (isReady)
            return;
        Logger.LogError(nameof(GSRTManager), "Real time session NOT connected !");
        Disconnect(nameof(GSRTManager) + " - OnRTReady(false)", triggerError: true);
    }

    private void OnGameModeStarted(IGameMode mode)
    {
        if (mode is Common.MainMenu.MainMenu && _backendRTComponent is not null)
            Disconnect(nameof(GSRTManager) + " - OnGameModeStarted(MainMenu)", triggerError: false);
    }

    private void OnBackendDisconnected()
    {
        if (_backendRTComponent is null)
            return;
        Logger.LogWarning(nameof(GSRTManager), "Backend disconnected : disconnecting real-time too.");
        Disconnect(nameof(GSRTManager) + " - OnBackendDisconnected()", triggerError: true);
    }

    /// <summary>Handles the app going to the background. Minimising the window raises two events, and only the first is handled.</summary>
    private void OnBackground(bool isInBackground, string happened, string what)
    {
        if (_isInBackground == isInBackground)
            return;
        _isInBackground = isInBackground;
        if (!isInBackground)
            return;
        // A player who has finished can no longer leave the race.
        if (
            _backendRTComponent is not null
            && _realTimeSessionInfo is { } session
            && GameManager.TryGetInstance?.CurrentGameMode is not DuelRaceMode { IsOver: true }
        )
        {
            if (Kivo.Tutorial.TutorialManager.IsPlayerInTutorialLeague())
                Logger.LogWarning(nameof(GSRTManager), $"In on-boarding : don't quit on application {happened}.");
            else if (session.IsPlayingAlone)
                Logger.Log(nameof(GSRTManager), $"Is playing against AI : don't quit on application {happened}.");
            else
            {
                Logger.Log(nameof(GSRTManager), $"Application {happened} event fired : sending race quit to server.");
                SendRaceQuitToServer(session.PeerId);
            }
        }
        if (!_isMatchmakingRunning)
            return;
        Logger.Log(nameof(GSRTManager), $"Matchmaking canceled because of application suspended (application {what})");
        AbandonSearch();
        RaiseError(NetworkError.NetworkErrorType.MatchmakingBackgroundError);
        OnMatchNotFound(null);
    }
}
