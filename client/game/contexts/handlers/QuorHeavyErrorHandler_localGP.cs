/*
 * Puts a multiplayer error on the shared context while the servers aren't running, and shows it to
 * the player. OnUpdate first looks for an error and then tries to show it, so a new error can be
 * shown in the same update. Confirming the message marks the servers as running and returns to the
 * map.
 */
using MessageBoard;
using Zorvik.Network;
using static Zorvik.Network.NetworkError;

namespace Zorvik.GameManagement;

/// <summary>Shows an error if the multiplayer servers aren't running. Afterwards, the game returns to the world map.</summary>
public sealed class QuorHeavyErrorHandler_localGP(IErrorGameContext context) : IQuorHeavyErrorHandler(context)
{
    public override void OnUpdate()
    {
        CheckHeavyErrors();
        if (Context.CurrentErrorWeight != NetworkErrorWeight.Light)
            HandleHeavyError();
    }

    public void CheckHeavyErrors()
    {
        // A heavy error that is already set is kept, even if the server state changes afterwards.
        if (Context.CurrentErrorWeight == NetworkErrorWeight.Heavy || IsServerRunning())
            return;
        Context.NetworkError.Type = GetServerState() switch
        {
            ServerRootState.ServerState.Down => NetworkErrorType.MultiplayerServerDown,
            ServerRootState.ServerState.Update => NetworkErrorType.MultiplayerServerUpdate,
            _ => NetworkErrorType.MultiplayerServerMaintenance,
        };
        NetworkErrorHelper.GetErrorMessage(Context.NetworkError);
    }

    public void HandleHeavyError()
    {
        // If a condition fails, the error stays set and the next update tries again.
        if (
            !IsConnectionRunning()
            && IsLevelRunning()
            && Context.RetryConnectionStateProp == RetryConnectionState.Closed
            && Context.CurrentErrorWeight == NetworkErrorWeight.Heavy
        )
            OpenErrorMessage(OnErrorMessageClicked);
    }

    public void OnErrorMessageClicked(MessageBoardButton button)
    {
        // The servers count as running until their next answer.
        ResetServerState();
        ReturnToMap();
    }

    public void ResetServerState()
    {
        // With the old state still stored, CheckHeavyErrors could set the error again.
        if (Context.GameManager.GetGameContext<IServerInfoGameContext>() is { } servers)
            servers.ServerRootState.State = ServerRootState.ServerState.Running;
    }
}
