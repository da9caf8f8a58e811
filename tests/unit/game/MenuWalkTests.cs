using SDL;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Tools;
using Zorvik.UI;
using static GameManager;

namespace Zorvik.Tests.Game;

/// <summary>Through the real menus without a mouse.</summary>
public sealed class MenuWalkTests : ShippedGameTest
{
    private const int Pad = 1;

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void KeysOrAGamepadAloneLeadThroughTheMainMenu(bool hasPad)
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        if (hasPad) InputDriver.PlugIn(Pad);
        StepFrames(70);
        SceneObject race = EventSystem.Current!.Selected!;
        Assert.NotNull(race.GetComponent<Button>());

        SceneObject question = Scenes.FindComponent<QuitGamePopup>()!._root;
        Assert.False(question.ActiveSelf);
        Back();
        Assert.False(question.ActiveSelf, "newcomers aren't asked");
        ((KivoPlayerProfile)Manager.PlayerProfile!).Ranking.LeagueTier = KivoConstants.TUTORIAL_LEAGUE - 1;
        Back();
        Assert.True(question.ActiveSelf);
        Assert.True(EventSystem.Current.Selected!.Transform.IsChildOf(question.Transform));
        for (int i = 0; i < 4; i++) Press(Key.RightArrow, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_RIGHT);
        Assert.True(EventSystem.Current.Selected!.Transform.IsChildOf(question.Transform));
        Back();
        Assert.False(question.ActiveSelf);
        Assert.Same(race, EventSystem.Current.Selected);

        for (int i = 0; i < 3; i++) Press(Key.UpArrow, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_UP);
        Press(Key.Return, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH);
        SettingsMenuPanel? settings = Scenes.FindComponent<SettingsMenuPanel>();
        Assert.True(settings is not null, $"{EventSystem.Current.Selected} is no way to the settings");
        WalkThrough(settings);
        Back();
        Assert.False(settings.SceneObject.ActiveSelf);
        Assert.False(question.ActiveSelf, "one press closes one thing");
        Assert.NotNull(EventSystem.Current.Selected!.GetComponent<Button>());

        void WalkThrough(SettingsMenuPanel panel)
        {
            for (int page = 0; page < panel._panels.Length; page++)
            {
                Assert.Equal(page, (int)panel.LastPanel);
                Assert.Same(panel._buttons[page].SceneObject, EventSystem.Current!.Selected);
                HashSet<Selectable> reached = FindWays(panel._buttons[page].GetComponent<Selectable>()!);
                Assert.Empty(panel.GetComponentsInChildren<Selectable>().Where(control => control.IsInteractable() && !reached.Contains(control)));
                Press(Key.PageDown, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_RIGHT_SHOULDER);
            }
        }

        void Back() => Press(Key.Escape, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_EAST);

        void Press(Key key, SDL_GamepadButton button)
        {
            if (hasPad) InputDriver.Press(Pad, button);
            else InputDriver.Press(key);
            StepFrames(4);
            if (hasPad) InputDriver.Release(Pad, button);
            else InputDriver.Release(key);
            StepFrames(4);
        }
    }

    /// <summary>All that arrows lead to. On a slider some of them move it instead.</summary>
    private static HashSet<Selectable> FindWays(Selectable start)
    {
        HashSet<Selectable> reached = [start];
        var open = new Queue<Selectable>(reached);
        while (open.TryDequeue(out Selectable? at))
        {
            Selectable?[] next = at is Slider ? [at.FindSelectableOnUp(), at.FindSelectableOnDown()]
                : [at.FindSelectableOnUp(), at.FindSelectableOnDown(), at.FindSelectableOnLeft(), at.FindSelectableOnRight()];
            foreach (Selectable? control in next)
                if (control is not null && reached.Add(control)) open.Enqueue(control);
        }
        return reached;
    }
}
