using System.Collections;
using Zorvik.Common.Player;
using Zorvik.GameManagement;

namespace Zorvik.Network;

/// <summary>The game's connection to its backend, and the requests that wait for it.</summary>
public sealed partial class GSManager : Singleton<GSManager>
{
    public enum ConnectionState
    {
        Disconnected = 0,
        Connecting = 1,
        Connected = 2,
        OfflineMode = 3,
    }

    /// <summary>The timeout for connecting to the backend, and for the sign-in request, in seconds.</summary>
    [Authored]
    internal float _connectionTimeout = 60f;

    [Authored]
    internal GSReconnectionIndicator? _reconnectionIndicator;

    private IRequestLink _link = null!;
    private BackendServerSettings? _currentServerSettings;
    private ConnectionState _connectionState;
    private Routine? _connecting;
    private Listeners<Action<bool>> _connectionEndedHandler;
    private Listeners<Action> _disconnectionHandler;

    /// <summary>Raised with true when the game has connected or continues offline, and with false when connecting takes too long.</summary>
    public event Action<bool> ConnectionEndedHandler
    {
        add => _connectionEndedHandler.Add(value);
        remove => _connectionEndedHandler.Remove(value);
    }

    public event Action DisconnectionHandler
    {
        add => _disconnectionHandler.Add(value);
        remove => _disconnectionHandler.Remove(value);
    }

    public bool IsConnected => _connectionState == ConnectionState.Connected;
    public string Session => _link.Session;
    public bool IsInOfflineMode => _connectionState == ConnectionState.OfflineMode;

    /// <summary>The link to the backend. Must only be replaced before the first connection.</summary>
    internal IRequestLink Link
    {
        get => _link;
        set
        {
            if (_link is not null)
            {
                _link.AvailabilityChanged -= OnAvailabilityChanged;
                _link.MessageReceived -= OnMessageReceived;
                _link.Disconnect();
            }
            _link = value;
            _link.AvailabilityChanged += OnAvailabilityChanged;
            _link.MessageReceived += OnMessageReceived;
        }
    }

    public void StartBackend(BackendServerSettings serverSettings)
    {
        Logger.Log(nameof(GSManager), $"Start backend called ({serverSettings.Name}) !", this);
        _currentServerSettings = serverSettings;
        BeginConnection(fetchPlayerProfileAfterward: false);
        _link.Connect(serverSettings.Address);
    }

    /// <summary>Connects again.</summary>
    public void Reboot(bool clearRequestPool)
    {
        StartRoutine(RebootRoutine());

        IEnumerator RebootRoutine()
        {
            if (clearRequestPool)
                StopAndClearRequestsPool();
            _requestsPaused = true;
            if (_currentServerSettings is null)
                yield break;
            BeginConnection(fetchPlayerProfileAfterward: true);
            ShowReconnecting(true);
            yield return null;
            _link.Reconnect();
        }
    }

    /// <summary>Shows or hides the reconnection indicator, which is visible on every screen.</summary>
    public void ShowReconnecting(bool isUnderWay)
    {
        if (_reconnectionIndicator == null)
            return;
        if (isUnderWay)
            _reconnectionIndicator.ShowReconnection();
        else
            _reconnectionIndicator.HideReconnection();
    }

    public void Disconnect(bool clearRequestPool)
    {
        if (clearRequestPool)
            StopAndClearRequestsPool();
        _connecting?.Stop();
        _connectionState = ConnectionState.Disconnected;
        _link.Disconnect();
    }

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
        Link = new WebRequestLink();
        HandleOwnMessages();
    }

    protected override void OnFirstFrame()
    {
        ReadSettings();
        if (DunvikDebugManager.Instance.DebugSettings.ForceOfflineMode)
            GoOffline();
    }

    protected override void OnDestroy()
    {
        _connectionEndedHandler = default;
        _disconnectionHandler = default;
        _messageHandlers.Clear();
        Disconnect(clearRequestPool: true);
        base.OnDestroy();
    }

    /// <summary>The length of the frame in seconds of real time. Long frames are shortened.</summary>
    private static float FrameTime => Math.Clamp(Clock.UnscaledFrameTime, 0f, ZorvikTime.MAX_FRAME_DURATION_CLAMPING_FOR_TIMERS);

    private static void RaiseError(NetworkError.NetworkErrorType error, bool replaceIfAny) =>
        GameManager.TryGetInstance?.GetGameContext<IErrorGameContext>()?.RaiseError(error, replaceIfAny);

    private void BeginConnection(bool fetchPlayerProfileAfterward)
    {
        _connecting?.Stop();
        _connectionState = ConnectionState.Connecting;
        _connecting = StartRoutine(ConnectionRoutine(fetchPlayerProfileAfterward));
    }

    /// <summary>
    /// Waits for the connection to the backend. If this takes too long, the game continues offline where the debug settings allow it. Otherwise
    /// reports the failure once and keeps waiting.
    /// </summary>
    private IEnumerator ConnectionRoutine(bool fetchPlayerProfileAfterward)
    {
        float timer = 0f;
        while (_connectionState == ConnectionState.Connecting)
        {
            bool wasInTime = timer < _connectionTimeout;
            if (wasInTime)
                timer += FrameTime;
            if (wasInTime && timer >= _connectionTimeout)
            {
                if (DunvikDebugManager.Instance.DebugSettings.AllowOfflineMode)
                {
                    GoOffline();
                    break;
                }
                ShowReconnecting(false);
                Logger.LogWarning(nameof(GSManager), $"Backend connection timeout ({timer:0.00}s)");
                Utils.InvokeEach(_connectionEndedHandler.Alive, static handler => handler(false));
                RaiseError(NetworkError.NetworkErrorType.Connection, replaceIfAny: true);
            }
            yield return null;
        }
        Logger.Log(nameof(GSManager), "Backend started on server : " + _currentServerSettings!.Name);
        if (fetchPlayerProfileAfterward && GameManager.TryGetInstance?.PlayerProfile is { } player)
            AddRequest(new GSUpdatePlayerProfileRequest(player, null));
        Utils.InvokeEach(_connectionEndedHandler.Alive, static handler => handler(true));
        // The requests may still be paused, for example if the game continues offline.
        PauseRequestsExecuter(false);
    }

    private void GoOffline()
    {
        ShowReconnecting(false);
        Logger.LogWarning(nameof(GSManager), "The backend is now in off-line mode");
        _connectionState = ConnectionState.OfflineMode;
    }

    private void OnAvailabilityChanged(bool isAvailable)
    {
        if (isAvailable)
        {
            _connectionState = ConnectionState.Connected;
            ShowReconnecting(false);
            ReadSettings();
            PauseRequestsExecuter(false);
            return;
        }
        // Don't report a lost connection if the game ended the connection itself.
        if (_connectionState != ConnectionState.Connected)
            return;
        _connectionState = ConnectionState.Disconnected;
        Utils.InvokeEach(_disconnectionHandler.Alive, static handler => handler());
        RaiseError(NetworkError.NetworkErrorType.LightServerError, replaceIfAny: false);
    }
}
