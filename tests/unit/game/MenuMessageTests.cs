using MessageBoard;
using SDL;
using Social;
using WhatsNew;
using Zorvik.Common.MainMenu;
using Zorvik.Kivo.MainMenu;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Multiplayer;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Tools;
using Zorvik.Kivo.UI.Credits;
using Zorvik.UI;
using static GameManager;

namespace Zorvik.Tests.Game;

/// <summary>The news, the credits, and dialogs that ask the player a question.</summary>
public sealed class MenuMessageTests : ShippedGameTest
{
    [Fact]
    public void NewsAppearOnceAndClosingTheCreditsReturnsToSettings()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        StepFrames(30);
        WhatsNewWidget news = Scenes.FindComponent<WhatsNewWidget>()!;
        Assert.False(news.IsOpen);

        // The player is no longer new.
        KivoPlayerProfile.Current!.Ranking.LeagueTier = KivoConstants.TUTORIAL_LEAGUE - 2;
        WhatsNewManager manager = Scenes.FindComponent<WhatsNewManager>()!;
        for (int i = 0; i < 2; i++)
        {
            manager.OnGameModeStarted(MainMenu.Current!);
            StepFrames(30);
            Assert.Equal(i == 0, news.IsOpen);
            for (int page = 0; page < 9 && news.IsOpen; page++)
            {
                InputDriver.Tap(Key.Return);
                StepFrames(30);
            }
            Assert.False(news.IsOpen);
        }

        SettingsMenuPanel settings = Scenes.FindComponents<SettingsMenuPanel>(includeInactive: true).Single();
        settings.Show();
        settings.ShowPreferencesPanel();
        settings.ShowLegalCredits();
        StepFrames(30);
        KivoCreditsHolder credits = Scenes.FindComponent<KivoCreditsHolder>()!;
        Assert.False(settings.SceneObject.ActiveSelf);
        Assert.True(credits._creditsContainer.SceneObject.ActiveInHierarchy);
        InputDriver.Tap(Key.Escape);
        StepFrames(30);
        Assert.True(settings.SceneObject.ActiveSelf);
        Assert.False(credits._creditsContainer.SceneObject.ActiveInHierarchy);
        Assert.Equal(SettingsMenuCategory.PreferencesTab, settings.LastPanel);
        Assert.Same(settings, MenuContext.MenuContextManager.GetLastContext()!.Handler);
        Assert.True(EventSystem.Current!.Selected!.Transform.IsChildOf(settings.Transform));

        // The news can be read again from the settings.
        settings.ShowNews();
        StepFrames(30);
        Assert.Equal((false, true), (settings.SceneObject.ActiveSelf, news.IsOpen));
        InputDriver.Tap(Key.Escape);
        StepFrames(30);
        Assert.False(news.IsOpen);
    }

    /// <summary>A double press only answers the first question, not the next one.</summary>
    [Fact]
    public void DoublePressAnswersOnlyTheFirstDialog()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        ConfirmDialogManager dialogs = ConfirmDialogManager.Instance;
        foreach (string question in new[] { "QUIT_RACE", "RETURN_TITLE_SCREEN" })
        {
            dialogs.QueueDialog(
                question,
                null,
                removeCloseButton: false,
                removeDefaultButton: false,
                shouldCloseMessageBoardAfterClick: true
            );
        }
        StepFrames(60);
        for (int i = 0; i < 2; i++)
        {
            InputDriver.Tap(Key.Return);
            StepFrames(3);
            Assert.Equal("RETURN_TITLE_SCREEN", dialogs.TopMessage?.DialogUID);
        }
        StepFrames(20);
        InputDriver.Tap(Key.Return);
        Await(() => !dialogs.HaveCurrentMessage, "the end of the dialog");
    }

    /// <summary>
    /// Closing the host's window would also end the guests' game, so the host is asked first. Closing the window a second time quits.
    /// </summary>
    [Fact]
    public void HostIsAskedBeforeClosingTheWindowWithGuests()
    {
        ConfirmDialogManager dialogs = Host();
        dialogs.QueueDialog(
            "PLAYER_RESTORED",
            null,
            removeCloseButton: true,
            removeDefaultButton: false,
            shouldCloseMessageBoardAfterClick: true
        );
        // An accidental double-click counts as one click.
        CloseWindow();
        CloseWindow();
        Await(static () => Scenes.FindComponent<UIMessageBoard>() is { IsInteractable: true }, "the question");
        Assert.Equal("QUIT_GUESTS", dialogs.TopMessage!.DialogUID);
        InputDriver.Tap(Key.Escape);
        Await(() => dialogs.TopMessage?.DialogUID == "PLAYER_RESTORED", "what was there before");
        StepFrames(20);
        InputDriver.Tap(Key.Return);
        Await(() => !dialogs.HaveCurrentMessage, "the end of all questions");

        CloseWindow();
        StepFrames(70);
        Assert.False(GameLoop.IsQuitting);
        CloseWindow();
        Assert.True(GameLoop.IsQuitting);
    }

    /// <summary>
    /// If the window has no focus when it is closed, the game quits after five seconds without an answer. Otherwise it could block the system's
    /// logout.
    /// </summary>
    /// <param name="isQuestionClosed">Whether the question disappears meanwhile, for example because a race has ended.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ClosedUnfocusedWindowQuitsAfterFiveSecondsWithoutAnAnswer(bool isQuestionClosed)
    {
        ConfirmDialogManager dialogs = Host();
        GameLoop.SetFocused(false);
        CloseWindow();
        StepFrames(60);
        if (isQuestionClosed)
            dialogs.DiscardTopDialog();
        StepFrames(180);
        Assert.False(GameLoop.IsQuitting);
        StepFrames(90);
        Assert.True(GameLoop.IsQuitting);
    }

    [Fact]
    public void EachQuitQuestionHasItsOwnFiveSeconds()
    {
        ConfirmDialogManager dialogs = Host();
        GameLoop.SetFocused(false);
        CloseWindow();
        StepFrames(120);
        OneDevice.Tap(Key.Escape);
        Assert.False(dialogs.HaveCurrentMessage);
        CloseWindow();
        StepFrames(270);
        Assert.False(GameLoop.IsQuitting);
        StepFrames(60);
        Assert.True(GameLoop.IsQuitting);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ClosingTheWindowDuringTheQuitQuestionQuits(bool isRacing)
    {
        ConfirmDialogManager dialogs = Host();
        if (isRacing)
        {
            dialogs.QueueDialog(
                "QUIT_HOSTEDRACE",
                null,
                removeCloseButton: false,
                removeDefaultButton: false,
                shouldCloseMessageBoardAfterClick: true
            );
        }
        else
        {
            Scenes.FindComponent<QuitGamePopup>()!.Open();
        }
        CloseWindow();
        Assert.True(GameLoop.IsQuitting);
    }

    /// <summary>
    /// Closing the window asks for confirmation during races and championships. A championship may also wait while its players are in the menu or in
    /// another race.
    /// </summary>
    /// <param name="championshipRaces">How many races of a championship the players have finished.</param>
    [Theory]
    [InlineData(DunvikGameModes.MainMenu, 1, "QUIT_CHAMPIONSHIP")]
    [InlineData(DunvikGameModes.Duel, 1, "QUIT_RACE_CHAMPIONSHIP")]
    [InlineData(DunvikGameModes.Single, 1, "QUIT_RACE_CHAMPIONSHIP")]
    [InlineData(DunvikGameModes.Single, 0, "QUIT_RACE")]
    [InlineData(DunvikGameModes.GrandPrix, 1, "QUIT_RACE_CHAMPIONSHIP")]
    [InlineData(DunvikGameModes.GrandPrix, 0, "QUIT_ATTEMPT")]
    public void ClosingTheWindowAsksForConfirmationIfSomethingWouldBeLost(DunvikGameModes mode, int championshipRaces, string question)
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        Manager.PopToSpecificMode(
            SceneNames.MainMenu,
            DunvikGameModes.MainMenu,
            new MainMenuData { ChampionshipRacesDone = championshipRaces }
        );
        StepFrames(5);
        AwaitMode(DunvikGameModes.MainMenu);
        if (mode == DunvikGameModes.Single)
            OpenSingleRacePage().OnPlayButtonClicked();
        if (mode == DunvikGameModes.GrandPrix)
            StartGrandPrix();
        if (mode == DunvikGameModes.Duel)
        {
            MatchMaker.Instance.SearchOpponent();
            AwaitRival();
            MainMenuRaceSelector.Instance.StartDuelMode(MatchMaker.Instance.RaceUID);
        }
        AwaitMode(mode);
        if (Manager.CurrentGameMode is DuelRaceMode duel)
            Await(() => duel.IsRaceStarted, "the start");
        CloseWindow();
        Assert.False(GameLoop.IsQuitting);
        Assert.Equal(question, ConfirmDialogManager.Instance.TopMessage!.DialogUID);
        Club.GuestTest = static () => true;
        Assert.Equal(mode == DunvikGameModes.MainMenu ? "QUIT_GUESTS" : "QUIT_HOSTEDRACE", QuitConfirmation.Find());
    }

    public override void Dispose()
    {
        Club.GuestTest = null;
        base.Dispose();
    }

    private ConfirmDialogManager Host()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        Club.GuestTest = static () => true;
        return ConfirmDialogManager.Instance;
    }
}
