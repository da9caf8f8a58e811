/*
 * Sets up gamepad input for a screen and simulates a player who starts to use the pad. Show
 * replaces the input module, calls Prepare, plugs in pad 1 and adds a Player component, which
 * presses a direction and then calls Begin.
 */
using SDL;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Ui;
using Zorvik.Inputs;

namespace Zorvik.Visual;

/// <summary>A screen as it looks to a player with a gamepad.</summary>
public abstract class GamepadScreen : GameScreen
{
    public override string Variables => "LOOK_PAD=PS4: another type of gamepad";
    public override float ScreenshotTime => 5f;

    protected sealed override void Show()
    {
        var devices = new SceneObject("Devices", typeof(ZorvikInputManager), typeof(MultiplatformInputsUIManager));
        devices.GetComponent<MultiplatformInputsUIManager>()!._spriteSheetPaths = ButtonPictures.Paths;
        SceneObject events = EventSystem.Current!.SceneObject;
        // Removed at once, so that two input modules never handle the same events.
        EngineObject.DestroyNow(events.GetComponent<PlainInputModule>());
        var module = events.AddComponent<ZorvikStandaloneInputModule>();
        module._defaultBindings = DataAsset.Create<StandaloneActionSetBindings>();
        ControlSheets.FillMenus(module._defaultBindings);
        Prepare();
        // LOOK_PAD completes the enum name: PS4 gives SDL_GAMEPAD_TYPE_PS4. An unknown name
        // throws.
        InputDriver.PlugIn(
            1,
            Enum.Parse<SDL_GamepadType>("SDL_GAMEPAD_TYPE_" + (Environment.GetEnvironmentVariable("LOOK_PAD") ?? "XBOXONE"))
        );
        new SceneObject("Player").AddComponent<Player>().Screen = this;
    }

    /// <summary>
    /// Called before the gamepad is connected, to build what must already exist by then.
    /// </summary>
    protected virtual void Prepare() { }

    /// <summary>Called when the player has just started to use the gamepad.</summary>
    protected abstract void Begin();

    private sealed class Player : Component
    {
        public GamepadScreen Screen = null!;
        private int _frames;

        protected override void OnFrame()
        {
            // Holds right from frame 90 to 95, then waits until frame 100 to begin, so the gamepad
            // has been used by then.
            if (++_frames == 90)
                InputDriver.Press(1, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_RIGHT);
            if (_frames == 95)
                InputDriver.Release(1, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_RIGHT);
            if (_frames == 100)
                Screen.Begin();
        }
    }
}
