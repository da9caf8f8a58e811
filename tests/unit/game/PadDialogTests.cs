using MessageBoard;
using SDL;
using Zorvik.Assets.Screens;
using Zorvik.Inputs;
using Zorvik.UI;
using static GameManager;
using static SDL.SDL_GamepadButton;

namespace Zorvik.Tests.Game;

/// <summary>Players with a gamepad answer dialogs with its buttons.</summary>
public sealed class PadDialogTests : ShippedGameTest
{
    private readonly List<DialogButtonResult> _answers = [];

    [Fact]
    public void GamepadButtonAnswersOneDialogPerPress()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        InputDriver.PlugIn(1);
        StepFrames(90);
        ShowDialog(2);
        Assert.DoesNotContain(Shortcuts(), static shortcut => shortcut.IsActive);
        Tap(SDL_GAMEPAD_BUTTON_DPAD_RIGHT);
        Await(() => Shortcuts().Count(static shortcut => shortcut.IsActive) == 2, "the pictures of the buttons");
        Assert.All(Shortcuts(), static shortcut => Assert.NotNull(shortcut.ButtonImage.Sprite));
        InputDriver.Press(Key.RightArrow);
        StepFrames(4);
        InputDriver.Release(Key.RightArrow);
        Await(() => !Shortcuts().Any(static shortcut => shortcut.IsActive), "the pictures to go with the gamepad");
        Tap(SDL_GAMEPAD_BUTTON_DPAD_RIGHT);
        Await(() => Shortcuts().Count(static shortcut => shortcut.IsActive) == 2, "the pictures to come back");

        // The first tap answers the first dialog. The second press answers nothing, because the button's icon is hidden and shown again before the
        // release.
        Tap(SDL_GAMEPAD_BUTTON_NORTH);
        Assert.Equal([DialogButtonResult.Other], _answers);
        InputDriver.Press(1, SDL_GAMEPAD_BUTTON_NORTH);
        StepFrames(20);
        Assert.Single(_answers);
        MultiplatformButtonShortcut other = Shortcuts().First(static shortcut => shortcut.IsPressed());
        other.Hide();
        other.Show();
        InputDriver.Release(1, SDL_GAMEPAD_BUTTON_NORTH);
        StepFrames(10);
        Assert.Single(_answers);
        Tap(SDL_GAMEPAD_BUTTON_EAST);
        Assert.Equal([DialogButtonResult.Other, DialogButtonResult.Cancel], _answers);

        ShowDialog(1);
        Tap(SDL_GAMEPAD_BUTTON_SOUTH);
        Assert.Equal(DialogButtonResult.Confirm, _answers[^1]);
        Assert.Equal(3, _answers.Count);
    }

    [Fact]
    public void DialogButtonWithChargeTimeMustBeHeldLongEnough()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        InputDriver.PlugIn(1);
        StepFrames(90);
        ShowDialog(1);
        Tap(SDL_GAMEPAD_BUTTON_DPAD_RIGHT);
        Await(() => Shortcuts().Any(static shortcut => shortcut.IsActive), "the pictures of the buttons");
        InputDriver.Press(1, SDL_GAMEPAD_BUTTON_NORTH);
        StepFrames(2);
        MultiplatformButtonShortcut charged = Shortcuts().First(static shortcut => shortcut.IsPressed());
        charged._activationMode = MultiplatformButtonShortcut.ActivationMode.Pressed;
        charged._chargeTime = 1f;
        StepFrames(30);
        InputDriver.Release(1, SDL_GAMEPAD_BUTTON_NORTH);
        StepFrames(4);
        // The charge time starts again with each press.
        InputDriver.Press(1, SDL_GAMEPAD_BUTTON_NORTH);
        StepFrames(40);
        Assert.Empty(_answers);
        StepFrames(120);
        Assert.Single(_answers);
        InputDriver.Release(1, SDL_GAMEPAD_BUTTON_NORTH);
        StepFrames(4);
        Assert.Single(_answers);
    }

    /// <summary>Impatient players press Escape or B again and again.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void RepeatedTapsCloseTheQuestionThatPausesARace(bool isOnPad)
    {
        StartRaceOn("PortLanterne");
        InputDriver.PlugIn(1);
        StepFrames(300);
        CloseWindow();
        Await(static () => ConfirmDialogManager.Instance.HaveCurrentMessage, "the question");
        for (int i = 0; i < 6; i++)
        {
            if (isOnPad)
                InputDriver.Press(1, SDL_GAMEPAD_BUTTON_EAST);
            else
                InputDriver.Press(Key.Escape);
            StepFrames(6);
            InputDriver.Release(1, SDL_GAMEPAD_BUTTON_EAST);
            InputDriver.Release(Key.Escape);
            StepFrames(9);
        }
        Assert.False(ConfirmDialogManager.Instance.HaveCurrentMessage);
    }

    private void ShowDialog(int times)
    {
        const string question = "QUESTION";
        List<MessageBoardDialog> dialogs = ConfirmDialogManager.Instance.DialogDatabase._messageBoardDialogs;
        if (!dialogs.Exists(static dialog => dialog._dialogUID == question))
        {
            (DialogButtonResult, string)[] answers =
            [
                (DialogButtonResult.Confirm, "COMMON_CONFIRM"),
                (DialogButtonResult.Other, "COMMON_CONTACT"),
                (DialogButtonResult.Cancel, "COMMON_CANCEL"),
            ];
            dialogs.Add(Dialogs.Make(question, "QUIT_RACE", answers, "QUIT_TITLE"));
        }
        for (int i = 0; i < times; i++)
            ConfirmDialogManager.Instance.QueueDialog(question, button => _answers.Add(button.Result), false, false, true);
        Await(() => Scenes.FindComponent<UIMessageBoard>() is { IsInteractable: true }, "the board");
        StepFrames(60);
    }

    private static MultiplatformButtonShortcut[] Shortcuts() =>
        Scenes.FindComponent<UIMessageBoard>()!.GetComponentsInChildren<MultiplatformButtonShortcut>();

    private static void Tap(SDL_GamepadButton button)
    {
        InputDriver.Press(1, button);
        StepFrames(4);
        InputDriver.Release(1, button);
        StepFrames(40);
    }
}
