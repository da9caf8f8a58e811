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
        Assert.Equal((before, false), ((Player.ShownNickname, Player.Number), Page.ModalPanel.ActiveInHierarchy));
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
        Assert.Equal(
            ($"{RnDHelpers.ComputeCarStats(Player.RndProfile).VehiclePI}", $"{RnDHelpers.GetCurrentMaxResearchPoints()}"),
            (Page._perfGauge._valueText!.Text, Page._rndGauge._valueText!.Text)
        );
        int submitted = 0;
        Page.PlayerInfoSubmitedEvent += () => submitted++;
        Page.OnClose();
        Assert.Equal(0, submitted);

        Page.Enable();
        Page._nicknameInputField.Text = "ada <b>lovelace the first";
        Assert.Equal("ADA BLOVELACE TH", Page._nicknameInputField.Text);
        Page._nicknameInputField.Text = new string('x', 200);
        Assert.Equal(16, Page._nicknameInputField.Text.Length);
        Page._nicknameInputField.Text = "ada l";
        Page.OnSelectorNumberClick();
        PlayerNumberSelectorButton number = Page
            .PlayerNumberSelector._scrollContent.GetComponentsInChildren<PlayerNumberSelectorButton>()
            .Last();
        number.OnClick();
        Page.OnSelectorFlagClick();
        StepFrames(60);
        Page.FlagSelector._scrollContent.GetComponentsInChildren<FlagSelectorButton>()
            .First(button => button.CountryCode == "NZ")
            .OnClick();
        Page.OnSelectorHelmetClick();
        HelmetSelectorButton helmet = Page
            .HelmetSelector._scrollContent.GetComponentsInChildren<HelmetSelectorButton>()
            .First(button => button.HelmetID != Player.Helmet);
        helmet.OnClick();
        Page.OnClose();
        Assert.Equal((1, ""), (submitted, Player.Nickname));
        Await(() => Player.Nickname.Length > 0, "the services");
        Assert.Equal(("ADA L", $"{number.Number}"), (Header._playerNameText.Text, Header._playerNumberText.Text));
        string worn =
            "helmet "
            + Path.GetFileName(DatabaseManager.Instance.GetCatalog<KivoDataCatalog>()!.GetKivoHelmet(helmet.HelmetID)!.TexturePath);
        Await(
            () => Scenes.FindComponent<RacerModelControler>()?.HelmetRenderer?.SharedMaterial?.MainTexture?.Name == worn,
            $"the driver in the garage with the {worn}"
        );

        Assert.Equal("NZ", Player.FlagCountryCode);
        ChooseInOptions("AU");

        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        Assert.Equal(
            ("ADA L", "PLA", number.Number, "AU", helmet.HelmetID),
            (Player.Nickname, Player.ShortName, Player.Number, Player.FlagCountryCode, Player.Helmet)
        );
        Assert.Equal("ADA L", Header._playerNameText.Text);

        // A change that the services don't receive is undone, and the player is told.
        Header.OnNicknameButtonPressed();
        IsNetworkCut = true;
        Page._nicknameInputField.Text = "ben";
        Page.OnClose();
        Await(static () => ConfirmDialogManager.Instance.TopMessage is not null, "a message");
        Assert.Equal(("ADA L", "ADA L"), (Player.Nickname, Header._playerNameText.Text));
        IsNetworkCut = false;
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        OpenSingleRacePage().OnPlayButtonClicked();
        Await(static () => Scenes.FindComponent<LoadingScreenPlayerPresentation>() is { IsActiveAndEnabled: true }, "the loading screen");
        LoadingScreenPlayerPresentation card = Scenes.FindComponent<LoadingScreenPlayerPresentation>()!;
        StepFrames(2);
        Assert.Equal(("ADA L", $"{number.Number}"), (card._playerNameText!.Text, card._racingNumberText!.Text));
        ClearErrors();
    }

    [Theory]
    [InlineData("   ", "PLAYER", true)]
    [InlineData("sh1t happens", "PLAYER", false)]
    public void EmptyOrForbiddenNicknameIsNotSent(string written, string sent, bool isEmpty)
    {
        OpenPage();
        Page._nicknameInputField.Text = written;
        Assert.Equal((isEmpty, !isEmpty), (Page._fieldEmptyErrorMessage.ActiveSelf, Page._invalidFieldErrorMessage.ActiveSelf));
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
