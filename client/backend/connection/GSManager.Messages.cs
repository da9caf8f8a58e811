using System.Collections;
using MessageBoard;
using Zorvik.GameManagement;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

// What the backend says unasked goes to whoever listens for its code, and else to the player's own news.
public sealed partial class GSManager
{
    private readonly Dictionary<string, Action<JSONNode>> _messageHandlers = [];

    /// <summary>Gives all messages of a code to one handler, which takes the place of the one before.</summary>
    public void SetMessageHandler(string extensionCode, Action<JSONNode> handler) => _messageHandlers[extensionCode] = handler;

    public void RemoveMessageHandler(string extensionCode) => _messageHandlers.Remove(extensionCode);

    private void OnMessageReceived(string extensionCode, JSONNode data)
    {
        try
        {
            if (_messageHandlers.TryGetValue(extensionCode, out Action<JSONNode>? handler)) handler(data);
            else GSMessageHelper.Instance.OnMessageReceived(extensionCode, data);
        }
        catch (Exception error)
        {
            // The messages behind it still count.
            Logger.LogError(nameof(GSManager), $"Message \"{extensionCode}\" failed : {error}");
        }
    }

    private void HandleOwnMessages()
    {
        SetMessageHandler(BackendProtocol.Restored, _ => StartRoutine(ShowMessageDialog("PLAYER_RESTORED")));
        SetMessageHandler(BackendProtocol.DuelLeft, data => StartRoutine(ShowMessageDialog("DUEL_LEFT", data[Keys.Ranking.CupsPoints.Value].AsText)));
        SetMessageHandler(BackendProtocol.Authentication, static _ =>
        {
            Logger.LogError(nameof(GSManager), "The backend doesn't let the player in again : he has to sign in anew.");
            RaiseError(NetworkError.NetworkErrorType.AuthenticationError, replaceIfAny: true);
        });
        SetMessageHandler(BackendProtocol.HostClosing, static _ => RaiseError(NetworkError.NetworkErrorType.HostLeft, replaceIfAny: true));
        SetMessageHandler(BackendProtocol.SessionTerminated, static _ =>
        {
            Logger.LogError(nameof(GSManager), "Another account with same credentials just logged in : disconnect.");
            RaiseError(NetworkError.NetworkErrorType.AccountAlreadyInUsed, replaceIfAny: false);
        });
    }

    /// <summary>A duel isn't disturbed by them, nor on the way there. And what is on the board goes when an error comes, or when the game comes back from it.</summary>
    private static IEnumerator ShowMessageDialog(string dialogUID, string cups = "")
    {
        while (GameManager.TryGetInstance is { } game && (game.TopGameModeType == GameManager.DunvikGameModes.Duel || game.GetGameContext<IErrorGameContext>() is { IsHandlingError: true })) yield return null;
        ConfirmDialogManager.TryGetInstance?.QueueDialog(dialogUID, null, removeCloseButton: true, removeDefaultButton: false, shouldCloseMessageBoardAfterClick: true)
            ?.AddReplacementString(DialogTextPart.Body, "%%cups%%", cups);
    }
}
