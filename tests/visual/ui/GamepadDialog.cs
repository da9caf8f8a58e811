/*
 * Opens a confirmation dialog for a gamepad player and moves the focus to its second answer.
 * Prepare creates the dialog manager and the focus frame; Begin queues the dialog, fills its
 * placeholders and starts the routine that presses the pad.
 */
using System.Collections;
using MessageBoard;
using SDL;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Ui;

namespace Zorvik.Visual;

internal sealed class GamepadDialog : GamepadScreen
{
    public override string Shows => "a question with the gamepad buttons that answer it";

    protected override void Prepare()
    {
        UiKit.Box(Place, "Dialogs").Fill().SceneObject.AddComponent<ConfirmDialogManager>()._dialogDatabase = Dialogs.MakeDatabase();
        UiKit.FocusFrame(ScreenOrders.Focus);
    }

    protected override void Begin()
    {
        ConfirmDialogData dialog = ConfirmDialogManager.Instance.QueueDialog("SOCIAL_HEADERDISCLAIMER", null, false, false, true)!;
        dialog.AddReplacementString(DialogTextPart.Body, "%%socialNetwork%%", "Podium");
        dialog.AddReplacementString(DialogTextPart.Buttons, "%%facebookSocialAction%%", "Facebook");
        dialog.AddReplacementString(DialogTextPart.Buttons, "%%googlePlaySocialAction%%", "Podium");
        RoutineManager.Start(ChooseTheSecond());
    }

    private static IEnumerator ChooseTheSecond()
    {
        // Gives the dialog time to appear before the press.
        yield return new WaitSeconds(1.5f);
        InputDriver.Press(1, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_RIGHT);
        // Holds the button for a moment, so that the press is seen in at least one frame before
        // the release.
        yield return new WaitSeconds(0.1f);
        InputDriver.Release(1, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_RIGHT);
    }
}
