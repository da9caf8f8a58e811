using Database;
using MessageBoard;
using RaceData;
using Zorvik.Common.MainMenu;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Catalogs.League;
using Zorvik.Kivo.Elite.UI;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Event.UI;
using Zorvik.Kivo.MainMenu;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.UI;
using static GameManager;

namespace Zorvik.Tests.Game;

/// <summary>Missing content, such as the chosen helmet or a circuit, doesn't stop the game.</summary>
public sealed class UnknownContentTests : ShippedGameTest
{
    private const int Unknown = 987_654;

    private KivoPlayerProfile Player => (KivoPlayerProfile)Manager.PlayerProfile!;

    [Fact]
    public void MenuWorksWithAnUnknownHelmetFlagCarAndCircuit()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        Player.Helmet = Unknown;
        Player.FlagCountryCode = "zz";
        Player.Car.ModelDescriptionUID = Unknown;
        Scenes.FindComponent<PlayerProfilePanel>(includeInactive: true)!.Show();
        var catalog = DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()!;
        KivoTrack lost = catalog.FindTrack("Larkmoor")!;
        catalog.RemoveTrack(lost.UniqueID);
        var menu = Scenes.FindComponent<UIMainMenu>()!;
        foreach (MainMenuPage page in new[] { MainMenuPage.Custo, MainMenuPage.Single, MainMenuPage.Duel, MainMenuPage.Event })
        {
            menu.OpenPage(page);
            StepFrames(30);
            Assert.True(menu.CurrentPanel!.SceneObject.ActiveInHierarchy);
        }
        var events = (GPEventMainMenuPanel)menu.CurrentPanel!;
        events.OpenSeasonGetProfilesSubPanel(GPEventManager.Instance.ActiveSeasonAgents[0].ContentDescription!.UniqueID);
        Await(() => events.PeekSubPanel() is GPEventUISeasonSubPanel, "the season");
        GPEventUISeasonSubPanel season = Scenes.FindComponent<GPEventUISeasonSubPanel>()!;
        GPEventDescription[] grandsPrix = [.. season.Calendar.Items.Select(static card => card.GrandPrix!)];
        Assert.Equal(season.Calendar.CurSeasonDescription!.GPEventDescriptionUIDs.Count - 1, grandsPrix.Length);
        foreach (GPEventDescription grandPrix in grandsPrix)
        {
            events.OpenSeriesSubPanel(grandPrix);
            StepFrames(5);
            Assert.False(season.SceneObject.ActiveSelf);
            events.CloseTopSubPanel();
        }
        foreach (string missing in new[] { "helmet", "model description", "first track" })
            Assert.Contains(Errors, error => error.Contains(missing));
        Assert.Single(Errors, static error => error.Contains("first track"));
        ClearErrors();
        // Restore the circuit, because on some dates it is the first one of the current season.
        catalog.AddTrack(lost);

        // If the race is unknown, the menu stays open or returns.
        MainMenuRaceSelector.Instance.StartSinglePlayerMode(Unknown, SegmentType.RaceStart, 1, GameDifficulty.Easy);
        ExpectError($"{Unknown}");
        Manager.PushGameMode("HollowSound", DunvikGameModes.Single, new RaceModeData(null, race: null));
        Await(() => Manager.CurrentGameMode is not MainMenu, "the end of the main menu");
        AwaitMode(DunvikGameModes.MainMenu);
        ExpectError("The race isn't in the career");
        ClearErrors();
    }

    /// <summary>Menus and dialogs with unknown content show everything else, log each unknown item once, and can be closed.</summary>
    [Fact]
    public void UnknownContentIsLoggedOnceAndDialogsStayUsable()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        StepFrames(60);
        List<string> log = [];
        Log.Written += Read;
        OpenProfileWithUnknownHelmet();
        Expect($"{Unknown}", "zz");
        OpenUnknownEliteReward();
        Expect("2020-14", "no pack");
        AnswerDialogWithTooManyButtons();
        Expect("needs 5");
        Log.Written -= Read;
        ClearErrors();

        void Read(string message, string stackTrace, LogLevel level)
        {
            if (level != LogLevel.Log)
                log.Add(message);
        }

        void Expect(params string[] parts)
        {
            Assert.Equal(parts.Length, log.Count);
            Assert.All(parts, part => Assert.Single(log, line => line.Contains(part)));
            log.Clear();
        }
    }

    private void OpenProfileWithUnknownHelmet()
    {
        Player.Helmet = Unknown;
        Player.FlagCountryCode = "zz";
        var menu = Scenes.FindComponent<UIMainMenu>()!;
        menu.Header!.UpdateHeader();
        menu.Header.OnNicknameButtonPressed();
        StepFrames(60);
        Assert.True(Scenes.FindComponent<PlayerProfilePanel>()!.SceneObject.ActiveInHierarchy);
        InputDriver.Tap(Key.Escape);
        StepFrames(30);
    }

    private static void OpenUnknownEliteReward()
    {
        KivoEliteLeagueElement tier = (KivoEliteLeagueElement)
            DatabaseManager.Instance.GetCatalog<KivoLeagueCatalog>()!.Description!.GetEliteLeague(2, clampEliteLeagueIndex: true)!;
        int pack = tier._seasonRewardShopUID;
        tier._seasonRewardShopUID = Unknown;
        EliteLeagueRewardPopup popup = EliteLeaguePopups.Instance.RewardPopup;
        popup.OpenSeasonEnd("2020-14", new(2, 7310, 14));
        StepFrames(60);
        Assert.Equal("7310", popup._resultPopup._cupPointsText!.Text);
        InputDriver.Tap(Key.Return);
        StepFrames(30);
        Assert.True(popup._rewardPanel.SceneObject.ActiveSelf);
        InputDriver.Tap(Key.Escape);
        StepFrames(30);
        Assert.False(popup.IsOpen);
        tier._seasonRewardShopUID = pack;
    }

    private static void AnswerDialogWithTooManyButtons()
    {
        List<MessageBoardButton> buttons = ConfirmDialogManager.Instance._dialogDatabase!.GetDialog("RETURN_TITLE_SCREEN")!.Buttons;
        int usual = buttons.Count;
        while (buttons.Count < 5)
            buttons.Add(buttons[0]);
        bool isAnswered = false;
        ConfirmDialogManager.Instance.QueueDialog("RETURN_TITLE_SCREEN", _ => isAnswered = true, true, false, true);
        Await(static () => Scenes.FindComponent<UIMessageBoard>() is { IsInteractable: true }, "the question");
        StepFrames(40);
        InputDriver.Tap(Key.Return);
        Await(() => isAnswered && Scenes.FindComponent<UIMessageBoard>() is null, "the end of the dialog");
        buttons.RemoveRange(usual, buttons.Count - usual);
    }
}
