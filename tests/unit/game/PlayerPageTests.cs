using Database;
using MessageBoard;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.Transition.UI;
using Zorvik.UI;
using static GameManager;

namespace Zorvik.Tests.Game;

/// <summary>The player's public profile, changed on its page and stored by the services.</summary>
public sealed class PlayerPageTests : ShippedGameTest
{
    private static PlayerProfilePanel Page => Scenes.FindComponent<PlayerProfilePanel>()!;
    private static MainMenuHeader Header => Scenes.FindComponent<MainMenuHeader>()!;

    private KivoPlayerProfile Player => (KivoPlayerProfile)Manager.PlayerProfile!;

    [Theory]
    [InlineData("pad", "")]
    [InlineData("keys", "s")]
    public void ExtraPressesDoNotChangeThePlayersProfile(string device, string typed)
    {
        OpenPage();
        (string, int) before = (Player.ShownNickname, Player.Number);
        OneDevice hand = new(device);
        hand.PlugIn();
        // Give the game time to find the gamepad.
        StepFrames(70);
        InputDriver.Type(typed);
        for (int i = 0; i < 3; i++)
            hand.Press();
        for (int i = 0; i < 2; i++)
            hand.GoBack();
        StepFrames(60);
        Assert.Equal(before, (Player.ShownNickname, Player.Number));
        Assert.False(Page.ModalPanel.ActiveInHierarchy);
    }

    /// <summary>The back button and the button for the player's page are in the same place.</summary>
    [Fact]
    public void DoubleClickOnBackDoesNotOpenTheProfilePage()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        StepFrames(60);
        Scenes.FindComponent<GarageCloseUpPanel>(includeInactive: true)!.Open();
        StepFrames(30);
        Vector2 place = OneDevice.FindMiddle(BackButton.Instance._buttonUI.Transform);
        InputDriver.MoveMouse(place);
        StepFrames(2);
        for (int i = 0; i < 2; i++)
        {
            InputDriver.PressMouse(place);
            StepFrames(4);
            InputDriver.ReleaseMouse(place);
            StepFrames(4);
        }
        StepFrames(30);
        Assert.Equal((false, false), (BackButton.Instance.HasUsers, Page.ModalPanel.ActiveInHierarchy));
    }

    [Fact]
    public void ProfileChangesAreShownAtOnceAndStored()
    {
        OpenPage();
        Assert.Equal(("PLAYER", "PLA"), (Page._nicknameInputField.Text, Page._shortnameInputField.Text));
        Assert.Equal($"{RnDHelpers.ComputeCarStats(Player.RndProfile).VehiclePI}", Page._perfGauge._valueText!.Text);
        Assert.Equal($"{RnDHelpers.GetCurrentMaxResearchPoints()}", Page._rndGauge._valueText!.Text);
        int submitted = 0;
        Page.PlayerInfoSubmitedEvent += () => submitted++;
        Page.OnClose();
        Assert.Equal(0, submitted);

        Page.Enable();
        EnterName();
        int number = ChooseLastNumber();
        ChooseFlag("NZ");
        int helmet = ChooseAnotherHelmet();
        Page.OnClose();
        Assert.Equal((1, ""), (submitted, Player.Nickname));
        Await(() => Player.Nickname.Length > 0, "the services");
        Assert.Equal(("ADA L", $"{number}"), (Header._playerNameText.Text, Header._playerNumberText.Text));
        AwaitHelmetInGarage(helmet);
        Assert.Equal("NZ", Player.FlagCountryCode);
        ChooseInOptions("AU");

        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        Assert.Equal("ADA L", Player.Nickname);
        Assert.Equal("PLA", Player.ShortName);
        Assert.Equal(number, Player.Number);
        Assert.Equal("AU", Player.FlagCountryCode);
        Assert.Equal(helmet, Player.Helmet);
        Assert.Equal("ADA L", Header._playerNameText.Text);

        ChangeNameWithoutConnection();
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        OpenSingleRacePage().OnPlayButtonClicked();
        Await(static () => Scenes.FindComponent<LoadingScreenPlayerPresentation>() is { IsActiveAndEnabled: true }, "the loading screen");
        LoadingScreenPlayerPresentation card = Scenes.FindComponent<LoadingScreenPlayerPresentation>()!;
        StepFrames(2);
        Assert.Equal(("ADA L", $"{number}"), (card._playerNameText!.Text, card._racingNumberText!.Text));
        ClearErrors();
    }

    /// <summary>Enters "ada l", after two names that the field shortens.</summary>
    private static void EnterName()
    {
        Page._nicknameInputField.Text = "ada <b>lovelace the first";
        Assert.Equal("ADA BLOVELACE TH", Page._nicknameInputField.Text);
        Page._nicknameInputField.Text = new string('x', 200);
        Assert.Equal(16, Page._nicknameInputField.Text.Length);
        Page._nicknameInputField.Text = "ada l";
    }

    private static int ChooseLastNumber()
    {
        Page.OnSelectorNumberClick();
        PlayerNumberSelectorButton[] numbers =
            Page.PlayerNumberSelector._scrollContent.GetComponentsInChildren<PlayerNumberSelectorButton>();
        numbers[^1].OnClick();
        return numbers[^1].Number;
    }

    private static void ChooseFlag(string country)
    {
        Page.OnSelectorFlagClick();
        StepFrames(60);
        FlagSelectorButton[] flags = Page.FlagSelector._scrollContent.GetComponentsInChildren<FlagSelectorButton>();
        flags.First(button => button.CountryCode == country).OnClick();
    }

    private int ChooseAnotherHelmet()
    {
        Page.OnSelectorHelmetClick();
        HelmetSelectorButton[] helmets = Page.HelmetSelector._scrollContent.GetComponentsInChildren<HelmetSelectorButton>();
        HelmetSelectorButton helmet = helmets.First(button => button.HelmetID != Player.Helmet);
        helmet.OnClick();
        return helmet.HelmetID;
    }

    private static void AwaitHelmetInGarage(int helmet)
    {
        string texture = DatabaseManager.Instance.GetCatalog<KivoDataCatalog>()!.GetKivoHelmet(helmet)!.TexturePath;
        string worn = "helmet " + Path.GetFileName(texture);
        Await(
            () => Scenes.FindComponent<RacerModelControler>()?.HelmetRenderer?.SharedMaterial?.MainTexture?.Name == worn,
            $"the driver in the garage with the {worn}"
        );
    }

    /// <summary>Changes the name while the services don't receive anything. The change is undone, and the player is told.</summary>
    private void ChangeNameWithoutConnection()
    {
        Header.OnNicknameButtonPressed();
        IsNetworkCut = true;
        Page._nicknameInputField.Text = "ben";
        Page.OnClose();
        Await(static () => ConfirmDialogManager.Instance.TopMessage is not null, "a message");
        Assert.Equal(("ADA L", "ADA L"), (Player.Nickname, Header._playerNameText.Text));
        IsNetworkCut = false;
    }

    [Theory]
    [InlineData("   ", "PLAYER", true)]
    [InlineData("sh1t happens", "PLAYER", false)]
    public void EmptyOrForbiddenNicknameIsNotSent(string written, string sent, bool isEmpty)
    {
        OpenPage();
        Page._nicknameInputField.Text = written;
        Assert.Equal(isEmpty, Page._fieldEmptyErrorMessage.ActiveSelf);
        Assert.Equal(!isEmpty, Page._invalidFieldErrorMessage.ActiveSelf);
        Page.OnClose();
        Await(() => Player.Nickname.Length > 0, "the services");
        Assert.Equal(sent, Player.Nickname);
    }

    /// <summary>Chooses a flag in the options menu. The choice applies when the menu closes.</summary>
    private static void ChooseInOptions(string country)
    {
        var options = new BundledMenuContainer<UIOptionMenu>(Scenes.FindComponent<UIMainMenu>()!.Transform, UIHeaderMenu.OptionMenuPath);
        options.LoadMenu();
        Await(() => options.ContainedMenu is not null, "the options");
        options.ContainedMenu!.DisplayOptionMenu(UIOptionMenu.DisplayMode.Complete);
        options.ContainedMenu.ShowFlags();
        StepFrames(2);
        options.ContainedMenu.GetComponentsInChildren<FlagItem>().First(flag => flag.CurrentFlag?.CountryCode == country).OnClick();
        options.UnloadMenu(fade: false);
        StepFrames(30);
    }

    private void OpenPage()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        Header.OnNicknameButtonPressed();
        Assert.True(Page.ModalPanel.ActiveInHierarchy);
    }
}
