/*
 * Queues one confirm dialog through a dialog manager created for this screen, then fills in the
 * placeholders of its texts. Queueing returns the dialog, and the replacements are added to that
 * object. They are the same for each type of dialog.
 */
using MessageBoard;
using Purchase;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Ui;
using Zorvik.Common;
using Zorvik.Localization;

namespace Zorvik.Visual;

internal sealed class PurchaseQuestion : GameScreen
{
    public override string Shows => "the question when the player has too few points for a purchase";
    public override string Variables => "LOOK_DIALOG=WaitForServer: another question";

    protected override void Show()
    {
        // The manager and its database have to be in place before the dialog is queued through
        // Instance.
        UiKit.Box(Place, "Dialogs").Fill().SceneObject.AddComponent<ConfirmDialogManager>()._dialogDatabase = Dialogs.MakeDatabase();
        // The name must match an enum member exactly, including case, or the parsing throws.
        ConfirmDialogType type = Enum.Parse<ConfirmDialogType>(
            Environment.GetEnvironmentVariable("LOOK_DIALOG") ?? nameof(ConfirmDialogType.ConvertMissingSoftCurrencies)
        );
        ConfirmDialogData dialog = ConfirmDialogManager.Instance.QueueDialog(
            PurchaseHelper.ConfirmDialogNames[type],
            null,
            false,
            type == ConfirmDialogType.WaitForServer,
            true
        )!;
        dialog.AddReplacementString(DialogTextPart.Title, "%%thing%%", LocalizationTools.GetText("PURCHASE_DAILYEVENTREROLL"));
        dialog.AddReplacementString(
            DialogTextPart.Body,
            "%%price%%",
            FormatHelper.FormatPrice(Consumable.ResourcePoint, 300f, setFreeTextifEmpty: false)
        );
        // Replacements belong to one part of the dialog, so the same placeholder reads 300 points
        // in the body but 1050 points and 6 tickets on the buttons.
        dialog.AddReplacementString(
            DialogTextPart.Buttons,
            "%%price%%",
            FormatHelper.FormatPrice(
                new ConsumablesDictionary { [Consumable.ResourcePoint] = 1050f, [Consumable.KivoTicket] = 6f },
                FormatHelper.ConsumablesSeparator.MinSpace,
                FormatHelper.ConsumablesFormatting.Default,
                setFreeTextifEmpty: false
            )
        );
        dialog.AddReplacementString(DialogTextPart.Body, "%%jobName%%", "Front wing");
    }
}
