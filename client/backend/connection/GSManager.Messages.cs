using System.Collections;
using MessageBoard;
using Zorvik.GameManagement;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

// Messages from the backend go to the handler for their code, or else to GSMessageHelper.
public sealed partial class GSManager
{
    private readonly Dictionary<string, Action<JSONNode>> _messageHandlers = [];

    /// <summary>Sets the handler for all messages with this code. Replaces the previous handler.</summary>
    public void SetMessageHandler(string extensionCode, Action<JSONNode> handler) => _messageHandlers[extensionCode] = handler;

    public void RemoveMessageHandler(string extensionCode) => _messageHandlers.Remove(extensionCode);

    private void OnMessageReceived(string extensionCode, JSONNode data)
    {
        try
        {
            if (_messageHandlers.TryGetValue(extensionCode, out Action<JSONNode>? handler))
                handler(data);
            else
                GSMessageHelper.Instance.OnMessageReceived(extensionCode, data);
        }
        catch (Exception error)
        {
            // The next messages must still be handled.
            Logger.LogError(nameof(GSManager), $"Message \"{extensionCode}\" failed : {error}");
        }
    }

    private void HandleOwnMessages()
    {
        SetMessageHandler(BackendProtocol.Restored, _ => StartRoutine(ShowMessageDialog("PLAYER_RESTORED")));
        SetMessageHandler(BackendProtocol.DuelLeft, data =>
            StartRoutine(ShowMessageDialog("DUEL_LEFT", data[Keys.Ranking.CupsPoints.Value].AsText))
        );
        SetMessageHandler(BackendProtocol.Authentication, static _ =>
        {
            Logger.LogError(nameof(GSManager), "The backend doesn't accept the player's token any more : the player has to sign in again.");
            RaiseError(NetworkError.NetworkErrorType.AuthenticationError, replaceIfAny: true);
        });
        SetMessageHandler(BackendProtocol.HostClosing, static _ => RaiseError(NetworkError.NetworkErrorType.HostLeft, replaceIfAny: true));
        SetMessageHandler(BackendProtocol.SessionTerminated, static _ =>
        {
            Logger.LogError(nameof(GSManager), "Another account with same credentials just logged in : disconnect.");
            RaiseError(NetworkError.NetworkErrorType.AccountAlreadyInUsed, replaceIfAny: false);
        });
    }

    /// <summary>Shows a dialog as soon as no duel is running and no error is being handled. Errors close all dialogs.</summary>
    private static IEnumerator ShowMessageDialog(string dialogUID, string cups = "")
    {
        while (
            GameManager.TryGetInstance is { } game
            && (
                game.TopGameModeType == GameManager.DunvikGameModes.Duel
                || game.GetGameContext<IErrorGameContext>() is { IsHandlingError: true }
            )
        )
            yield return null;
        ConfirmDialogManager
            .TryGetInstance?.QueueDialog(
                dialogUID,
                null,
                removeCloseButton: true,
                removeDefaultButton: false,
                shouldCloseMessageBoardAfterClick: true
            )
            ?.AddReplacementString(DialogTextPart.Body, "%%cups%%", cups);
    }
}
