using MessageBoard;
using Zorvik.Inputs;
using Zorvik.Network;

namespace Zorvik.UI;

/// <summary>Asks whoever has lost his device to take one up, one player after the other. It goes by itself when everybody has one.</summary>
public static class MissingDeviceDialog
{
    private static ConfirmDialogData? _shown;
    private static int _player;

    static MissingDeviceDialog() => GameLoop.Ended += static () => _shown = null;

    /// <summary>Called in each frame in which somebody is missing. Another message may have taken its place, or another player is asked now.</summary>
    /// <param name="leave">What the others may do instead of waiting.</param>
    /// <param name="warning">Where that costs them something, they are asked this as well.</param>
    public static void Show(string question, Action leave, string? warning = null)
    {
        if (ConfirmDialogManager.TryGetInstance is not { } dialogs) return;
        if (_shown is null || !dialogs.IsQueued(_shown))
        {
            _shown = dialogs.QueueDialog(question, OnAnswer, removeCloseButton: true, removeDefaultButton: true, shouldCloseMessageBoardAfterClick: false);
            _player = -1;
            if (_shown is null) return;
        }
        if (_player == InputManager.LostPlayer) return;
        _player = InputManager.LostPlayer;
        _shown.AddReplacementString(DialogTextPart.Body, "%%player%%", NicknameManager.TryGetInstance?.RetrieveLocalMultiplayerNickname(_player) ?? "");

        // Whoever only wants the message away waits.
        void OnAnswer(MessageBoardButton button)
        {
            if (button.Result != DialogButtonResult.Confirm) return;
            if (warning is null) Leave(button);
            else _shown = dialogs.UpdateTopDialog(warning, Leave, removeCloseButton: true, removeDefaultButton: true, shouldCloseMessageBoardAfterClick: true, allowNewDialogQueuing: false);
        }

        void Leave(MessageBoardButton button)
        {
            // He may have come back in this very frame.
            if (button.Result != DialogButtonResult.Confirm || _player != InputManager.LostPlayer) return;
            Close();
            leave();
        }
    }

    public static void Close()
    {
        if (_shown is null) return;
        ConfirmDialogManager.TryGetInstance?.DiscardDialog(_shown.Dialog);
        _shown = null;
    }
}
