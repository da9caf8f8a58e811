using System.Collections;
using MessageBoard;
using Zorvik.UI;

namespace Purchase;

/// <summary>Blocks all input while the services process a purchase. Shows a dialog if this takes longer than a second.</summary>
internal sealed class PurchaseProgressDialog
{
    private const float DisplayDelay = 1f;

    private readonly AsyncOperationWaiting? _waiter;
    private readonly RoutineEx _routine;
    private ConfirmDialogData? _dialog;

    private PurchaseProgressDialog()
    {
        _waiter = AsyncOperationWaitingManager.TryGetInstance?.CreateNewWaiter(
            IconPosition.Center,
            useAlpha: true,
            isModal: true,
            buttonsToDisable: null
        );
        _routine = RoutineManager.Start(ShowAfterDelay());
    }

    public static PurchaseProgressDialog Begin() => new();

    public void End()
    {
        RoutineManager.Stop(_routine);
        AsyncOperationWaitingManager.TryGetInstance?.RemoveWaiter(_waiter);
        if (_dialog is not null)
            ConfirmDialogManager.TryGetInstance?.DiscardDialog(_dialog.Dialog);
        _dialog = null;
        // A double click must neither pay twice nor buy an item behind the dialog.
        ModalWindowQueue.Instance.IgnoreInputBriefly();
    }

    private IEnumerator ShowAfterDelay()
    {
        yield return DisplayDelay;
        _dialog = ConfirmDialogManager.TryGetInstance?.QueueDialog(
            PurchaseHelper.ConfirmDialogNames[ConfirmDialogType.WaitForServer],
            callback: null,
            removeCloseButton: true,
            removeDefaultButton: true,
            shouldCloseMessageBoardAfterClick: false
        );
    }
}
