using SDL;
using Zorvik.Brenik.UI;

namespace Zorvik.Tests.Arcade;

/// <summary>The menu behind “More races”, and the input of its players.</summary>
internal static class SharedMenu
{
    public static UIMainMenu Menu => Scenes.FindComponent<UIMainMenu>(includeInactive: true)!;

    public static T GetPanel<T>()
        where T : MainMenuPanel => Assert.IsType<T>(Menu.CurrentPanel);

    public static void PressKey(Key key)
    {
        InputDriver.Press(key);
        StepAFew();
        InputDriver.Release(key);
        StepAFew();
    }

    public static void PressPad(int pad, SDL_GamepadButton button = SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH)
    {
        InputDriver.Press(pad, button);
        StepAFew();
        InputDriver.Release(pad, button);
        StepAFew();
    }

    private static void StepAFew()
    {
        for (int i = 0; i < 3; i++)
            GameLoop.Step();
    }
}
