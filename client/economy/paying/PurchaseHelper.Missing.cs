using MessageBoard;

namespace Purchase;

public static partial class PurchaseHelper
{
    /// <summary>Whoever can't pay is told what is missing.</summary>
    public static void TellMissing(Consumable currency) =>
        ConfirmDialogManager.TryGetInstance?.QueueDialog(ConfirmDialogNames[currency == Consumable.KivoTicket ? ConfirmDialogType.OutOfPremium : ConfirmDialogType.OutOfResourcePoints], null, false, false, true);
}
