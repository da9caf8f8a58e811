using System.Collections;
using Database;
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.Graphics;
using Zorvik.Kivo.Player;
using Zorvik.Localization;
using Zorvik.Network;
using static Zorvik.Network.NetworkError;

namespace Zorvik.Kivo.GameManagement;

/// <summary>Checks the device, loads the catalogs, checks the servers, signs the player in, and then starts the game.</summary>
public sealed class KivoInitializerGameContext(GameManager gameManager) : IInitializerGameContext(gameManager)
{
    /// <summary>Real seconds within which the servers must send their settings.</summary>
    private const double ServerTimeout = 30.0;

    private readonly PerfTimer _timer = new();

    private static bool ForceOfflineMode => DunvikDebugManager.Instance.DebugSettings.ForceOfflineMode;
    private static bool AllowOfflineMode => INetworkManager.HasInstance && INetworkManager.Instance.AllowOfflineMode;

    protected override IEnumerator InitializationOperation(bool needStartGame)
    {
        _timer.Start("Start-up");
        ConnectionRunning = true;
        _connectionAborted = false;
        RaisePreConnection();
        IPlayerProfileGameContext profiles = GameManager.GetGameContext<IPlayerProfileGameContext>()!;
        IPlayerProfile player = profiles.PlayerProfile;

        CheckDevice();
        if (!_connectionAborted)
            RoutineManager.Start(IAsyncResourceManager.Instance.LoadManifest());
        CleanOverSizeLogFiles();
        if (!_connectionAborted)
            yield return DatabaseManager.Instance.LoadingOperation(forceRebuild: false, null);
        if (DatabaseManager.HasInstance && DatabaseManager.Instance.IsDatabaseCorrupt)
        {
            RaiseError(NetworkErrorType.DatabaseCorrupt);
            yield return WaitAsyncResourceManagerLoaded();
            AbortInitialization(null);
            yield break;
        }
        LanguageManager.TryGetInstance?.PrepareLanguage();

        if (!_connectionAborted && !ForceOfflineMode)
        {
            yield return CheckServers();
            if (_connectionAborted)
            {
                yield return WaitAsyncResourceManagerLoaded();
                AbortInitialization(player);
                yield break;
            }
        }
        if (ForceOfflineMode)
            SetUpGuest(player);
        else if (!_connectionAborted)
        {
            yield return profiles._PerformLoginOnServerOperation();
            yield return UpdateChangedFiles();
        }

        bool isOutDated = FileManager.TryGetInstance is { State: FileManagerState.ReadyAndOutDated };
        bool canPlayOnline = !_connectionAborted && !isOutDated && !GraphicsQualityManager.IsObsolete;
        if (!AllowOfflineMode && !canPlayOnline)
        {
            yield return WaitAsyncResourceManagerLoaded();
            AbortInitialization(player);
            yield break;
        }
        // An operation may add another one.
        for (int i = 0; i < _externalOperations.Count; i++)
            yield return _externalOperations[i];
        _externalOperations.Clear();
        yield return WaitAsyncResourceManagerLoaded();
        HandleInitializationFinished(player, needStartGame);
    }

    /// <summary>Reports success immediately, because players need no separate sign-in for multiplayer.</summary>
    protected override IEnumerator MultiplayerInitializationOperation(Action<bool>? callback)
    {
        callback.Alive?.Invoke(true);
        yield return null;
    }

    protected override void OnServerUrlReceived(bool isSuccess, ServerRootState? serverRootState) => _serverUrlReceived = true;

    protected override void OnMultiplayerServerUrlReceived(bool isSuccess, ServerRootState? serverRootState) => _serverUrlReceived = true;

    protected override void ShowMultiplayerConnectionError(bool failedToRetrieveToken, bool networkAvailable) =>
        RaiseError(NetworkErrorType.MultiplayerConnectionError);

    /// <summary>Waits for the download of game data that has changed on the server, and applies it.</summary>
    private static IEnumerator UpdateChangedFiles()
    {
        if (FileManager.TryGetInstance is not { } files)
        {
            Logger.LogError(nameof(KivoInitializerGameContext), "No file manager instance found");
            yield break;
        }
        if (files.UpdatingFilesFromServerCount == 0)
            yield break;
        while (files.UpdatingFilesFromServer)
            yield return null;
        yield return DatabaseManager.Instance.ReloadDatabaseIfUpdated();
    }

    protected override void AbortInitialization(IPlayerProfile? playerProfile)
    {
        base.AbortInitialization(playerProfile);
        RaiseError(NetworkErrorType.Connection);
    }

    protected override void HandleInitializationFinished(IPlayerProfile player, bool needStartGame)
    {
        ConnectionRunning = false;
        _timer.Stop();
        RaiseConnection(player, player.IsSigned());
        if (!ForceOfflineMode)
            SendLogFile(player);
        if (needStartGame && (player.IsSigned() || AllowOfflineMode))
        {
            GameManager.ResumeGame();
            GameManager.StartGame();
            GameManager.SetGameReadyToStart();
        }
        if (player.IsSigned())
            GSManager.Instance.DisconnectionHandler += OnDisconnection;
        else
            RaiseError(NetworkErrorType.Connection);
        Logger.Log("Database", $"Database version : {DatabaseManager.Instance.Database.Version}");
        Logger.Log("Wallet", player.WalletProfile);
    }

    private void CheckDevice()
    {
        if (GraphicsQualityManager.TryGetInstance is not { } quality)
        {
            Logger.LogError(nameof(KivoInitializerGameContext), "GraphicsQualityMode has no instance !");
            return;
        }
        if (quality.CurrentGraphicsQualityMode != GraphicsQualityMode.Obsolete)
        {
            Logger.Log(nameof(KivoInitializerGameContext), $"Device is supported : quality mode is {quality.CurrentGraphicsQualityMode}");
            return;
        }
        _connectionAborted = true;
        Logger.LogError(nameof(KivoInitializerGameContext), "Obsolete hardware detected !");
        RaiseError(NetworkErrorType.ObseletHardware);
    }

    /// <summary>
    /// Checks whether the servers answer and accept this version of the game. If not, aborts the start-up, unless offline mode is allowed.
    /// </summary>
    private IEnumerator CheckServers()
    {
        IServerInfoGameContext servers = GameManager.GetGameContext<IServerInfoGameContext>()!;
        servers.PerformGetServerSettings();
        double end = Clock.RealTimeExact + ServerTimeout;
        while (servers.ClientVersionStatus == ClientVersionStatus.UnChecked && Clock.RealTimeExact < end)
            yield return null;
        if (servers.ClientVersionStatus == ClientVersionStatus.UnChecked)
            servers.ClientVersionStatus = ClientVersionStatus.CheckFail;
        bool isRefused = servers.ClientVersionStatus is ClientVersionStatus.CheckFail or ClientVersionStatus.NewVersionOnServer;
        _connectionAborted = isRefused && !AllowOfflineMode;
    }

    private static void SetUpGuest(IPlayerProfile player)
    {
        player.Nickname = "PLA";
        if (player is not KivoPlayerProfile driver)
            return;
        driver.Car.ModelDescriptionUID = 29029;
        driver.Helmet = 25640;
        driver.Number = 22;
    }

    private void RaiseError(NetworkErrorType error) =>
        GameManager.GetGameContext<IErrorGameContext>()?.RaiseError(error, replaceIfAny: false);
}
