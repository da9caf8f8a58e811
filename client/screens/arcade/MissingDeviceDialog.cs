using MessageBoard;
using Zorvik.Inputs;
using Zorvik.Network;

namespace Zorvik.UI;

/// <summary>Asks whoever has lost his device to take one up, one player after the other. It goes by itself when everybody has one.</summary>
public static class MissingDeviceDialog
{
    private static ConfirmDialogData? _shown;
    private static int _player;
    private static bool _isLeaving;

    static MissingDeviceDialog() => GameLoop.Ended += static () => (_shown, _isLeaving) = (null, false);

    /// <summary>Asked again, it only looks whether another message has taken its place, or another player is asked now.</summary>
    /// <param name="leave">What the others may do instead of waiting.</param>
    public static void Show(string question, Action leave)
    {
        if (_isLeaving || ConfirmDialogManager.TryGetInstance is not { } dialogs) return;
        bool isAsked = _shown is not null && dialogs.IsQueued(_shown);
        if (isAsked && _player == InputManager.LostPlayer) return;
        if (!isAsked) _shown = dialogs.QueueDialog(question, Answer, removeCloseButton: true, removeDefaultButton: true, shouldCloseMessageBoardAfterClick: false);
        _player = InputManager.LostPlayer;
        _shown?.AddReplacementString(DialogTextPart.Body, "%%player%%", NicknameManager.TryGetInstance?.RetrieveLocalMultiplayerNickname(_player) ?? "");

        // Some still press what they pressed before. That means to wait.
        void Answer(MessageBoardButton button)
        {
            if (button.Result != DialogButtonResult.Confirm) return;
            Close();
            _isLeaving = true;
            leave();
        }
    }

    public static void Close()
    {
        if (_shown is not null) ConfirmDialogManager.TryGetInstance?.DiscardDialog(_shown.Dialog);
        (_shown, _isLeaving) = (null, false);
    }
}
