using Microsoft.Data.Sqlite;
using SDL;
using Zorvik.Kivo.Catalogs.Experience;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.UI;
using Zorvik.UI;
using static GameManager;

namespace Zorvik.Tests.Game;

/// <summary>Tests the rewards for new levels. The player keeps them even if the game ends before the menu has shown them.</summary>
public sealed class NewLevelTests : ShippedGameTest
{
    private const int Pad = 1;

    private static bool IsRewardShown =>
        KivoXpLevelUpRewardsWidget.Instance.IsDisplaying || ModalWindowQueue.Instance.CurrentWindow is not null;

    [Theory]
    [InlineData("keys")]
    [InlineData("pad")]
    [InlineData("mouse")]
    public void LevelRewardsCanBeCollectedWithKeysGamepadOrMouseAlone(string device)
    {
        ReachNewLevels();
        if (device == "pad")
            InputDriver.PlugIn(Pad);
        // In every reward window, the button to continue is at this position.
        var place = new Vector2(Screen.Width * 0.55f, Screen.Height * 0.11f);

        for (int i = 0; i < 200 && IsRewardShown; i++)
        {
            if (device == "keys")
                InputDriver.Press(Key.Return);
            else if (device == "pad")
                InputDriver.Press(Pad, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH);
            else
                InputDriver.PressMouse(place);
            StepFrames(4);
            if (device == "keys")
                InputDriver.Release(Key.Return);
            else if (device == "pad")
                InputDriver.Release(Pad, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH);
            else
                InputDriver.ReleaseMouse(place);
            StepFrames(16);
        }
        Assert.False(KivoXpLevelUpRewardsWidget.Instance.IsDisplaying || KivoRewardFeedbackManager.Instance.IsShowing);
        StepFrames(120);
        WalletProfile wallet = KivoPlayerProfile.Current!.WalletProfile;
        Assert.True(wallet.ResourcePoints > 0f);
        Assert.Equal(Read("$.wallet.resourcePoints"), wallet.ResourcePoints);
        Assert.Equal(Read("$.wallet.kivoTickets"), wallet.KivoTickets);
        Assert.NotEmpty(KivoPlayerProfile.Current.RndProfile.GenerateOwnedPartsList());
    }

    /// <summary>Extra presses after the last reward card don't start the search for a rival.</summary>
    [Theory]
    [InlineData("keys")]
    [InlineData("pad")]
    public void ExtraPressesAfterLevelRewardsDoNotStartADuelSearch(string device)
    {
        ReachNewLevels();
        UIMainMenu menu = Common.MainMenu.MainMenu.Current!.UIMainMenu!;
        menu.ShowHome();
        OneDevice hand = new(device);
        hand.PlugIn();
        for (int i = 0; i < 200 && IsRewardShown; i++)
        {
            hand.Press();
            StepFrames(10);
        }
        for (int i = 0; i < 2; i++)
        {
            StepFrames(40);
            hand.Press();
        }
        Assert.IsType<MainMenuMainPanel>(menu.CurrentPanel);
        Assert.Equal("Find a rival", OneDevice.Describe(OneDevice.Selected));
        StepFrames(60);
        hand.Press();
        Await(() => menu.CurrentPanel is MainMenuMatchMakerPanel, "the search");
    }

    /// <summary>The header shows a negative amount when the player spends something, but must not do so for a reward.</summary>
    [Fact]
    public void HeaderNeverShowsALevelRewardAsANegativeAmount()
    {
        ReachNewLevels();
        UITextNumberAnimated points = Common.MainMenu.MainMenu.Current!.UIMainMenu!.Header!._researchPointsText;
        HashSet<string> changes = [];
        for (int i = 0; i < 4000; i++)
        {
            if (i % 20 == 0 && KivoXpLevelUpRewardsWidget.Instance.IsDisplaying)
                InputDriver.Tap(Key.Return);
            StepFrames(1);
            changes.Add(points._animatedText.Text);
        }
        Assert.False(KivoXpLevelUpRewardsWidget.Instance.IsDisplaying);
        Assert.DoesNotContain(changes, static change => change.StartsWith('-'));
        Assert.Equal($"{Read("$.wallet.resourcePoints")}", points._text.Text);
    }

    /// <summary>The game is killed while it shows the level, or before the player has turned all reward cards.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void LevelRewardsAreKeptIfTheGameIsKilledBeforeTheLastCard(bool hasBegunToCollect)
    {
        ReachNewLevels();
        if (hasBegunToCollect)
        {
            KivoXpLevelUpRewardsWidget.Instance.OnCollectButtonClick();
            StepFrames(60);
            Assert.True(KivoRewardFeedbackManager.Instance.IsShowing);
        }
        float points = Read("$.wallet.resourcePoints");
        float tickets = Read("$.wallet.kivoTickets");
        Assert.True(points > 0f);
        Kill();
        Launch();
        AwaitMode(DunvikGameModes.MainMenu);
        StepFrames(240);
        WalletProfile wallet = KivoPlayerProfile.Current!.WalletProfile;
        Assert.Equal((points, tickets), (wallet.ResourcePoints, wallet.KivoTickets));
        Assert.Equal((points, tickets), (Read("$.wallet.resourcePoints"), Read("$.wallet.kivoTickets")));
        Assert.NotEmpty(KivoPlayerProfile.Current.RndProfile.GenerateOwnedPartsList());
    }

    [Fact]
    public void InvalidLevelRewardDoesNotBlockTheNextOne()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        KivoXpLevelUpRewardsWidget levels = KivoXpLevelUpRewardsWidget.Instance;
        levels.InitializeReward(3, default, [], [null!]);
        levels.InitializeReward(4, default, [], []);
        Await(() => levels._levelReachedText.GetLabel()!.Text.Contains('4'), "the next level");
        ClearErrors();
        Assert.True(levels.IsDisplaying);
        levels.OnCollectButtonClick();
        Await(() => !levels.IsDisplaying && WalletProfile.IsConsumableSetFromServerEnabled(Consumable.KivoTicket), "the wallet");
    }

    /// <summary>Gives the player enough experience for several levels, the third of which brings parts.</summary>
    private void ReachNewLevels()
    {
        const int Races = 25;
        SetDate(2026, 12, 1);
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        OpenSingleRacePage().OnPlayButtonClicked();
        AwaitMode(DunvikGameModes.Single);
        int answers = 0;
        // The services only credit that many races if enough time has passed.
        SetDate(new DateTime(2026, 12, 1, 13, 0, 0, DateTimeKind.Utc));
        for (int i = 0; i < Races; i++)
            KivoExperienceHelpers.PerformSingleRaceEndedRequest(_ => answers++);
        Await(() => answers == Races, "the services");
        Manager.PopCurrentGameMode();
        AwaitMode(DunvikGameModes.MainMenu);
        Await(static () => KivoXpLevelUpRewardsWidget.Instance.IsDisplaying, "the new level");
    }

    private float Read(string key)
    {
        using var services = new SqliteConnection($"Data Source={Path.Combine(DataFolder, "servers", "backend.db")};Pooling=false");
        services.Open();
        return Convert.ToSingle(new SqliteCommand($"SELECT json_extract(data, '{key}') FROM players", services).ExecuteScalar());
    }
}
