using SDL;
using Zorvik.Inputs;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Race;
using Zorvik.UI;
using static GameManager;
using static SDL.SDL_GamepadButton;

namespace Zorvik.Tests.Game;

/// <summary>The hints below the menus are buttons themselves.</summary>
public sealed class HelpBarTests : ShippedGameTest
{
    private const int Pad = 1;

    private static UIHelpBarItem[] Hints => Scenes.FindComponent<UIHelpBar>()!.GetComponentsInChildren<UIHelpBarItem>();

    [Fact]
    public void HelpBarShowsTheButtonsOfTheCurrentDevice()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        InputDriver.PlugIn(Pad);
        StepFrames(90);
        Assert.Contains("Enter", Hints[0]._text.Text, StringComparison.Ordinal);
        Assert.DoesNotContain(Hints, static hint => hint._picture.SceneObject.ActiveInHierarchy);
        Tap(SDL_GAMEPAD_BUTTON_DPAD_UP);
        Await(
            static () => Hints is [.., { _text.Text: "Select" } last] && last._picture.SceneObject.ActiveInHierarchy,
            "the gamepad's pictures"
        );
        StepFrames(60);
        MultiplatformButton south = Hints[^1]._picture;
        Assert.NotNull(south.ButtonImage.Sprite);
        Color resting = south.ButtonImage.Color;
        InputDriver.Press(Pad, SDL_GAMEPAD_BUTTON_SOUTH);
        StepFrames(3);
        Assert.NotEqual(resting, south.ButtonImage.Color);
        InputDriver.Release(Pad, SDL_GAMEPAD_BUTTON_SOUTH);
        StepFrames(30);
        Assert.Equal(resting, south.ButtonImage.Color);
    }

    /// <summary>Hints must still appear completely if they change while they slide in.</summary>
    [Fact]
    public void HintsThatChangeWhileSlidingInAppearCompletely()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        StepFrames(90);
        UIHelpBar bar = Scenes.FindComponent<UIHelpBar>()!;
        for (int frames = 1; frames < 40; frames++)
        {
            bar.SetHelpBarType(HelpBarSettings.HelpBarType.Rewind);
            StepFrames(frames);
            bar.SetHelpBarType(HelpBarSettings.HelpBarType.DefaultMenu);
            StepFrames(60);
            Assert.True(
                bar._subMenus.Exists(static corner => corner.SceneObject.ActiveInHierarchy && corner._slide.IsStateBegin()),
                $"changed after {frames} frames"
            );
            Assert.Contains("Select", Hints[0]._text.Text, StringComparison.Ordinal);
        }
    }

    /// <summary>On the page of single races an image covers the car, so there is no hint for turning it.</summary>
    [Fact]
    public void HintForTurningTheCarIsHiddenWithTheCar()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        InputDriver.PlugIn(Pad);
        StepFrames(90);
        Tap(SDL_GAMEPAD_BUTTON_DPAD_UP);
        Await(OffersToTurn, "the hint for the car");
        var menu = Scenes.FindComponent<UIMainMenu>()!;
        menu.OpenPage(MainMenuPage.Single);
        Await(static () => Hints is [.., { _text.Text: "Select" }] && !OffersToTurn(), "hints without the car");
        menu.OpenPage(MainMenuPage.Duel);
        Await(OffersToTurn, "the hint for the car that is back");
    }

    [Fact]
    public void ClickOnAHintPressesItsKey()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        StepFrames(90);
        EventSystem.Current!.Select(Scenes.FindComponent<MainMenuHeader>()!.GetComponentsInChildren<Button>()[^2].SceneObject);
        Click(0);
        SettingsMenuPanel settings = Scenes.FindComponent<SettingsMenuPanel>()!;
        Assert.True(settings != null && settings.SceneObject.ActiveInHierarchy, "the hint presses what is selected");
        Click(1);
        Assert.False(settings!.SceneObject.ActiveSelf);
    }

    /// <summary>The hints' buttons don't work while the player assigns a key, so there are no hints then.</summary>
    [Fact]
    public void HintsAreHiddenWhileAKeyIsAssignedAfterARace()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        OpenSingleRacePage().OnPlayButtonClicked();
        AwaitMode(DunvikGameModes.Single);
        ((SingleRaceMode)Manager.CurrentGameMode!).OnQuit();
        AwaitMode(DunvikGameModes.MainMenu);
        Await(static () => Hints.Length > 0, "the hints");
        HelpBarHelpers.AddPreventer(this);
        Await(static () => Hints.Length == 0, "the end of the hints");
        HelpBarHelpers.RemovePreventer(this);
        Await(static () => Hints.Length > 0, "the hints again");
    }

    private static bool OffersToTurn() => Hints.Any(static hint => hint._text.Text == "Rotate car");

    private static void Click(int hint)
    {
        Await(() => Hints.Length > hint, "the hints");
        StepFrames(60);
        var rect = (UiRect)Hints[hint].Transform;
        Vector3 middle = rect.TransformPoint(new Vector3(rect.Rect.Center.X, rect.Rect.Center.Y, 0f));
        InputDriver.Click(new Vector2(middle.X, middle.Y));
        StepFrames(40);
    }

    private static void Tap(SDL_GamepadButton button)
    {
        InputDriver.Press(Pad, button);
        StepFrames(4);
        InputDriver.Release(Pad, button);
        StepFrames(4);
    }
}
