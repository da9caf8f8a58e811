using MessageBoard;
using Zorvik.Inputs;
using Zorvik.Network;

namespace Zorvik.UI;

/// <summary>Asks a player whose device was disconnected to use another device. Several players are asked one after another.</summary>
public static class MissingDeviceDialog
{
    private static ConfirmDialogData? _shown;
    private static int _player;

    static MissingDeviceDialog() => GameLoop.Ended += static () => _shown = null;

    /// <summary>Shows the message. Called in every frame while a device is missing, because another message may have replaced this one.</summary>
    /// <param name="leave">Called if the other players decide not to wait.</param>
    /// <param name="warning">A second question to confirm the answer, or null.</param>
    public static void Show(string question, Action leave, string? warning = null)
    {
        if (ConfirmDialogManager.TryGetInstance is not { } dialogs)
            return;
        if (_shown is null || !dialogs.IsQueued(_shown))
        {
            _shown = dialogs.QueueDialog(
                question,
                OnAnswer,
                removeCloseButton: true,
                removeDefaultButton: true,
                shouldCloseMessageBoardAfterClick: false
            );
            _player = -1;
            if (_shown is null)
                return;
        }
        if (_player == InputManager.LostPlayer)
            return;
        _player = InputManager.LostPlayer;
        _shown.AddReplacementString(
            DialogTextPart.Body,
            "%%player%%",
            NicknameManager.TryGetInstance?.RetrieveLocalMultiplayerNickname(_player) ?? ""
        );

        // Any answer other than Confirm keeps the game waiting for the device.
        void OnAnswer(MessageBoardButton button)
        {
            if (button.Result != DialogButtonResult.Confirm)
                return;
            if (warning is null)
            {
                Leave(button);
            }
            else
            {
                _shown = dialogs.UpdateTopDialog(
                    warning,
                    Leave,
                    removeCloseButton: true,
                    removeDefaultButton: true,
                    shouldCloseMessageBoardAfterClick: true,
                    allowNewDialogQueuing: false
                );
            }
        }

        void Leave(MessageBoardButton button)
        {
            // The player may have reconnected in this frame.
            if (button.Result != DialogButtonResult.Confirm || _player != InputManager.LostPlayer)
                return;
            Close();
            leave();
        }
    }

    public static void Close()
    {
        if (_shown is null)
            return;
        ConfirmDialogManager.TryGetInstance?.DiscardDialog(_shown.Dialog);
        _shown = null;
    }
}
