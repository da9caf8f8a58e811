using Social;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.UI;
using static GameManager;

namespace Zorvik.Tests.Game;

/// <summary>Players without a keyboard use the on-screen one.</summary>
public sealed class LetterBoardTests : ShippedGameTest
{
    private static OnScreenKeyboard Board => Scenes.FindComponent<OnScreenKeyboard>()!;

    [Theory]
    [InlineData("pad")]
    [InlineData("mouse")]
    public void OnScreenKeyboardWritesWithEachDevice(string device)
    {
        OneDevice hand = OpenMenu(device);
        PlayerProfilePanel page = OpenNames();
        TextField field = page._nicknameInputField;
        field.SetWithoutNotify("X");
        hand.Choose(field);
        Assert.True(Board.IsOpen);
        hand.Choose("Delete");
        foreach (string letter in new[] { "É", "V", "A" })
            hand.Choose(letter);
        Assert.Equal(("ÉVA", "ÉVA"), (field.Text, Board._textLabel.Text));
        // The page stays open when the on-screen keyboard closes.
        if (hand.IsPointer)
            hand.Choose("Done");
        else
            hand.GoBack();
        Assert.False(Board.IsOpen);
        Assert.False(field.IsEditing);
        Assert.True(page.SceneObject.ActiveInHierarchy);
        Assert.Equal("ÉVA", field.Text);

        // Typing on a real keyboard closes the on-screen one.
        hand.Choose(field);
        Assert.True(Board.IsOpen);
        InputDriver.Press(Key.N);
        InputDriver.Type("n");
        StepFrames(3);
        InputDriver.Release(Key.N);
        InputDriver.Type("a");
        StepFrames(3);
        Assert.Equal((false, "NA"), (Board.IsOpen, field.Text.ToUpperInvariant()));
    }

    [Fact]
    public void ExtraPressesAfterTheOnScreenDoneKeyWriteNothing()
    {
        OneDevice hand = OpenMenu("pad");
        PlayerProfilePanel page = OpenNames();
        hand.Choose(page._nicknameInputField);
        foreach (string key in new[] { "E", "V", "A", "Done" })
            hand.Choose(key);
        Assert.Same(page._shortnameInputField, OneDevice.Selected);
        string shortName = page._shortnameInputField.Text;
        for (int i = 0; i < 2; i++)
            hand.Press();
        Assert.Equal("EVA", page._nicknameInputField.Text);
        Assert.Equal(shortName, page._shortnameInputField.Text);
        Assert.False(Board.IsOpen);
    }

    /// <summary>The on-screen keyboard must also work in the club's window.</summary>
    [Fact]
    public void ClubCodeCanBeEnteredWithTheOnScreenKeyboard()
    {
        OneDevice hand = OpenMenu("pad");
        ClubWindow window = Scenes.FindComponent<ClubWindow>()!;
        string? entered = null;
        window.Open("", (code, _) => entered = code, static _ => { });
        StepFrames(30);
        hand.Choose(window._code);
        const string Code = "ABCDEFGHJKLM";
        foreach (char letter in Code)
            hand.Choose($"{letter}");
        hand.Choose("Done");
        Assert.Equal(Code, entered);
    }

    [Fact]
    public void ClickOutsideTheOnScreenKeyboardSelectsAnotherField()
    {
        OneDevice hand = OpenMenu("mouse");
        PlayerProfilePanel page = OpenNames();
        TextField field = page._nicknameInputField;
        hand.Choose(field);
        foreach (string letter in new[] { "E", "V" })
            hand.Choose(letter);
        hand.Choose(field);
        hand.Choose("A");
        Assert.Equal("EVA", field.Text);
        hand.Choose(page._shortnameInputField);
        Assert.Equal((true, page._shortnameInputField), (Board.IsOpen, TextField.Current));
        hand.Choose("PROFILE_NUMBER");
        Assert.Equal((false, null), (Board.IsOpen, TextField.Current));
    }

    private OneDevice OpenMenu(string device)
    {
        Launch(termsAreAccepted: true);
        OneDevice hand = new(device);
        hand.PlugIn();
        AwaitMode(DunvikGameModes.MainMenu);
        StepFrames(60);
        return hand;
    }

    private static PlayerProfilePanel OpenNames()
    {
        PlayerProfilePanel page = Scenes.FindComponent<UIMainMenu>()!.Header!.PlayerPanel!;
        page.Show();
        StepFrames(30);
        return page;
    }
}
