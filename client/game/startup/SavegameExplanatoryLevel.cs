using MessageBoard;
using Transitions;

/// <summary>Informs the player that the game saves automatically. Allows saving when the player closes the message.</summary>
public sealed class SavegameExplanatoryLevel : Component
{
    private ConfirmDialogData? _dialogData;

    protected override void OnFrame()
    {
        if (
            _dialogData is not null
            || GameManager.Instance.CurrentGameMode is not SavegameExplanatory { CurrentState: IGameMode.State.Active }
            || TransitionManager.TryGetInstance is { IsInTransition: true }
        )
            return;
        _dialogData = ConfirmDialogManager.Instance.QueueDialog(
            "SAVE_EXPLANATORY",
            OnSaveExplanatoryClosed,
            removeCloseButton: true,
            removeDefaultButton: false,
            shouldCloseMessageBoardAfterClick: true
        );
    }

    private void OnSaveExplanatoryClosed(MessageBoardButton button)
    {
        if (_dialogData is null)
            return;
        Zorvik.Savegame.Savegame.SetAuthorizeSave(true);
        SavegameExplanatory.Current?.ExitMode();
        _dialogData = null;
    }
}
