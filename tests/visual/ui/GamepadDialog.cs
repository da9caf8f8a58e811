using MessageBoard;
using SDL;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Ui;
using Zorvik.Inputs;

namespace Zorvik.Visual;

/// <summary>LOOK_PAD may name another family, such as "PS4".</summary>
internal sealed class GamepadDialog : GameScreen
{
    public override string Shows => "A question with the gamepad's buttons that answer it";
    public override float PictureTime => 5f;

    protected override void Show()
    {
        var devices = new SceneObject("Devices", typeof(ZorvikInputManager), typeof(MultiplatformInputsUIManager));
        devices.GetComponent<MultiplatformInputsUIManager>()!._spriteSheetPaths = ButtonPictures.Paths;
        SceneObject events = EventSystem.Current!.SceneObject;
        EngineObject.DestroyNow(events.GetComponent<PlainInputModule>()!);
        events.AddComponent<ZorvikStandaloneInputModule>()._defaultBindings = DataAsset.Create<StandaloneActionSetBindings>();
        ControlSheets.FillMenus(events.GetComponent<ZorvikStandaloneInputModule>()!._defaultBindings!);
        UiKit.Box(Place, "Dialogs").Fill().SceneObject.AddComponent<ConfirmDialogManager>()._dialogDatabase = Dialogs.MakeDatabase();
        InputDriver.PlugIn(1, Enum.Parse<SDL_GamepadType>("SDL_GAMEPAD_TYPE_" + (Environment.GetEnvironmentVariable("LOOK_PAD") ?? "XBOXONE")));
        new SceneObject("Player").AddComponent<Player>();
    }

    private sealed class Player : Component
    {
        private int _frames;

        protected override void OnFrame()
        {
            if (++_frames == 90) InputDriver.Press(1, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_RIGHT);
            if (_frames == 95) InputDriver.Release(1, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_RIGHT);
            if (_frames != 100) return;
            ConfirmDialogData asked = ConfirmDialogManager.Instance.QueueDialog("SOCIAL_HEADERDISCLAIMER", null, false, false, true)!;
            asked.AddReplacementString(DialogTextPart.Body, "%%socialNetwork%%", "Podium");
            asked.AddReplacementString(DialogTextPart.Buttons, "%%facebookSocialAction%%", "Facebook");
            asked.AddReplacementString(DialogTextPart.Buttons, "%%googlePlaySocialAction%%", "Podium");
        }
    }
}
