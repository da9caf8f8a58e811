using MessageBoard;
using Zorvik.Network;
using Zorvik.UI;
using static Zorvik.Network.NetworkError;

namespace Zorvik.GameManagement;

/// <summary>
/// Forwards errors to two handlers: light errors are failed requests, heavy errors end the session. The game uses `KivoErrorGameContext` instead of
/// this class.
/// </summary>
public sealed class QuorErrorGameContext(GameManager gameManager) : IErrorGameContext(gameManager)
{
    public IQuorLightErrorHandler? LightErrorHandler { get; set; }
    public IQuorHeavyErrorHandler? HeavyErrorHandler { get; set; }

    /// <summary>
    /// Creates the handlers. On consoles in single player, errors only end the connection to multiplayer and return the player to the world map.
    /// </summary>
    public override void OnCreate()
    {
        bool isLocal = DeviceHelper.IsPremiumConsoleGamePlay();
        LightErrorHandler = isLocal ? new QuorLightErrorHandler_localGP(this) : new QuorLightErrorHandler_onlineGP(this);
        HeavyErrorHandler = isLocal ? new QuorHeavyErrorHandler_localGP(this) : new QuorHeavyErrorHandler_onlineGP(this);
    }

    public override void OnStart() => LightErrorHandler?.OnStart();

    public override void OnUpdate()
    {
        base.OnUpdate();
        if (Enabled)
            HandleDisconnection();
    }

    public override void OnAppPause(bool paused)
    {
        base.OnAppPause(paused);
        if (!paused)
            HandleDisconnection();
    }

    /// <summary>Raises an error, which the handlers show.</summary>
    public override ConfirmDialogData? RaiseError(NetworkErrorType errorType, bool replaceIfAny)
    {
        if (errorType == NetworkErrorType.None)
            return null;
        if (INetworkManager.HasInstance && INetworkManager.Instance.AllowOfflineMode)
            return null;
        if (NetworkError.Type != NetworkErrorType.None && !replaceIfAny)
            return null;
        NetworkError.Type = errorType;
        NetworkErrorHelper.GetErrorMessage(NetworkError);
        RaiseErrorEvent();
        return HandleDisconnection();
    }

    public override ConfirmDialogData? HandleDisconnection()
    {
        HeavyErrorHandler?.OnUpdate();
        LightErrorHandler?.OnUpdate();
        return null;
    }
}
