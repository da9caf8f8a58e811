using MessageBoard;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Ui;

namespace Zorvik.Visual;

internal sealed class GamepadDialog : GamepadScreen
{
    public override string Shows => "A question with the gamepad's buttons that answer it";

    protected override void Prepare() =>
        UiKit.Box(Place, "Dialogs").Fill().SceneObject.AddComponent<ConfirmDialogManager>()._dialogDatabase = Dialogs.MakeDatabase();

    protected override void Begin()
    {
        ConfirmDialogData asked = ConfirmDialogManager.Instance.QueueDialog("SOCIAL_HEADERDISCLAIMER", null, false, false, true)!;
        asked.AddReplacementString(DialogTextPart.Body, "%%socialNetwork%%", "Podium");
        asked.AddReplacementString(DialogTextPart.Buttons, "%%facebookSocialAction%%", "Facebook");
        asked.AddReplacementString(DialogTextPart.Buttons, "%%googlePlaySocialAction%%", "Podium");
    }
}
