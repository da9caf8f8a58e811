using SeasonalContent;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Event.UI;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Race.UI;
using Zorvik.Kivo.UI;
using Zorvik.Network;
using Zorvik.UI;
using static GameManager;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Tests.Game;

/// <summary>A finished grand prix counts even if the game is killed, the season ends or the services' response is lost.</summary>
public sealed class GrandPrixFinishTests : ShippedGameTest
{
    private static WalletProfile Wallet => KivoPlayerProfile.Current!.WalletProfile;
    private static UIMainMenu Menu => Scenes.FindComponent<UIMainMenu>()!;

    /// <param name="isSent">Whether the services have received the result.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void GrandPrixRewardIsPaidOnceIfTheGameIsKilled(bool isSent)
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        float tickets = Wallet.KivoTickets;
        float points = Wallet.ResourcePoints;
        StartGrandPrix();
        AwaitMode(DunvikGameModes.GrandPrix);
        GrandPrixTests.Drive((GrandPrixRaceMode)Manager.CurrentGameMode!);
        if (isSent)
        {
            AreResponsesLost = true;
            FailingRequest = Keys.GPEvents.ScoreEventKey.Value;
            Await(
                static () =>
                    Scenes.FindComponent<GrandPrixEndRaceResultPanelQualif>()?._quitButton is { SceneObject.ActiveInHierarchy: true },
                "the exit button"
            );
            Scenes.FindComponent<GrandPrixEndRaceResultPanelQualif>()!._quitButton!.Clicked.Invoke();
            Await(static () => Scenes.FindComponent<UIMessageBoard>() is not null, "the board that says so");
        }
        // Kill the game as soon as the score is stored.
        Await(
            () => File.ReadAllText(Path.Combine(Device.PersistentFolder, "preferences.json")).Contains("UnconfirmedScores"),
            "the score to be stored"
        );
        Kill();
        AreResponsesLost = false;
        FailingRequest = null;
        for (int i = 0; i < 3; i++)
        {
            Launch();
            AwaitMode(DunvikGameModes.MainMenu);
            Await(static () => !StoredPrefsHelper.TryGetString("UnconfirmedScores", out _), "the answer");
            GPEventProfile prix = KivoPlayerProfile.Current!.SeasonalContentProfiles.OfType<GPEventProfile>().Single();
            GPEventMainMenuPanel page = Menu.GPEventPanel!;
            Menu.OpenPage(MainMenuPage.Event);
            StepFrames(20);
            page.OpenSeasonGetProfilesSubPanel(prix.SeasonUID);
            Await(() => page.PeekSubPanel() is GPEventUISeasonSubPanel, "the season");
            StepFrames(20);
            // As on the season's card, a grand prix counts as driven after its qualifying.
            Assert.StartsWith("1 of ", page.Season._progress.Label!.Text);
            page.Season.Calendar.Items.Single(card => card.GrandPrix!.UniqueID == prix.DescriptionUID).OnActionButtonClick();
            // New points are shown in an animation. The game is killed again before the animation ends.
            Assert.Equal(!isSent && i == 0, page.PeekSubPanel() is GPEventFriezeRewardSubPanel);
            StepFrames(i == 0 ? 60 : 0);
            if (i == 2)
            {
                Assert.Equal(
                    (tickets + 2f, points + 100f, 1),
                    (Wallet.KivoTickets, Wallet.ResourcePoints, KivoPlayerProfile.Current.RndProfile.GenerateOwnedPartsList().Count())
                );
            }
            Kill();
        }
        ClearErrors();
    }

    /// <summary>Another try can only improve the result. The second try is slower, and the third try is given up on the way.</summary>
    /// <param name="isHeard">Whether the services receive the first result before the second try.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void SlowerRetryKeepsTheBestGrandPrixResult(bool isHeard)
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        StartGrandPrix();
        AwaitMode(DunvikGameModes.GrandPrix);
        var session = (GrandPrixRaceMode)Manager.CurrentGameMode!;
        GrandPrixTests.Drive(session);
        int reached = session.GrandPrixRewardsHolder!.RerwardPoints;
        GrandPrixEndRaceResultPanelQualif result = AwaitResult();
        string time = result._racerTimeText.Text;
        string place = result._positionQualifText!.Label!.Text;
        string worth = result._timeRewardPointsText!.Label!.Text;
        Assert.Equal(reached, result._rewardFrieze!.GetNextValueCursor(2));
        if (isHeard)
        {
            UnconfirmedScores.SendAll(KivoPlayerProfile.Current!);
            Await(
                () => GPEventManager.Instance.GetCurrentGPEventProfile(GPEventManager.Instance.CurrentEventUID)!.Points == reached,
                "the points"
            );
        }
        DriveAgain(session);
        StepFrames(3000);
        GrandPrixTests.Drive(session);
        Assert.True(session.GrandPrixRewardsHolder.RerwardPoints < reached);
        result = AwaitResult();
        Assert.NotEqual(time, result._racerTimeText.Text);
        Assert.Contains(time, result._bestTimeText!.Label!.Text);
        Assert.Equal(place, result._positionQualifText!.Label!.Text);
        Assert.Equal(worth, result._timeRewardPointsText!.Label!.Text);
        Assert.Equal(reached, result._rewardFrieze!.GetValueCursor(2));
        Assert.Equal(reached, result._rewardFrieze.GetNextValueCursor(2));

        DriveAgain(session);
        StepFrames(120);
        Manager.PauseGame();
        Await(static () => Scenes.FindComponent<UIPauseMenu>() is { } menu && menu.IsEnabled(), "the pause menu");
        // Giving up costs nothing here, so the game doesn't ask for confirmation.
        Scenes.FindComponent<UIPauseMenu>()!._buttonGiveUp!.Clicked.Invoke();
        result = AwaitResult();
        Assert.Equal(reached, result._rewardFrieze!.GetValueCursor(2));
        result._quitButton!.Clicked.Invoke();
        AwaitMode(DunvikGameModes.MainMenu);
        Assert.Equal(reached, KivoPlayerProfile.Current!.SeasonalContentProfiles.OfType<GPEventProfile>().Single().Points);
        Assert.False(StoredPrefsHelper.TryGetString("UnconfirmedScores", out _));
    }

    /// <summary>Both tries earn the minimum of points. The faster try still counts, because it may lead to a better place on the grid.</summary>
    [Fact]
    public void FasterRetryCountsEvenWithEqualPoints()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        StartGrandPrix();
        AwaitMode(DunvikGameModes.GrandPrix);
        var session = (GrandPrixRaceMode)Manager.CurrentGameMode!;
        GPEventSerie serie = session.GetGPEventSerie()!;
        serie._points = 0;
        serie._pointsBonus = 0;
        serie._minPoints = 10;
        Await(() => session.IsRaceStarted, "the start");
        StepFrames(300);
        GrandPrixTests.Drive(session);
        float first = session.MainRacer!.Progression!.FinalTimeInSeconds;
        AwaitResult();
        DriveAgain(session);
        GrandPrixTests.Drive(session);
        float second = session.MainRacer.Progression.FinalTimeInSeconds;
        Assert.True(second < first, $"{second} after {first}");
        GrandPrixEndRaceResultPanelQualif result = AwaitResult();
        Assert.Contains(result._racerTimeText.Text, result._bestTimeText!.Label!.Text);
        session.OnQuit();
        AwaitMode(DunvikGameModes.MainMenu);
        GPEventProfile prix = KivoPlayerProfile.Current!.SeasonalContentProfiles.OfType<GPEventProfile>().Single();
        Assert.Equal(second, prix.GetSerieProfile(serie.Id)!.GetSessionProfile(session.GetGPEventSession()!.UniqueID)!.Score, 0.01f);
    }

    /// <summary>Waits until the player can continue, and returns the result panel.</summary>
    private static GrandPrixEndRaceResultPanelQualif AwaitResult()
    {
        Await(
            static () => Scenes.FindComponent<GrandPrixEndRaceResultPanelQualif>()?._quitButton is { SceneObject.ActiveInHierarchy: true },
            "the exit button"
        );
        return Scenes.FindComponent<GrandPrixEndRaceResultPanelQualif>()!;
    }

    private static void DriveAgain(GrandPrixRaceMode session)
    {
        Scenes.FindComponent<GrandPrixEndRaceResultPanelQualif>()!._retryButton!.Clicked.Invoke();
        Await(() => session is { IsRaceStarted: true, HasCrossedEndLine: false }, "the start");
    }

    /// <summary>The season ends during the session. The result of the session still counts.</summary>
    /// <param name="minutes">Minutes from the end of the season to the end of the session. The player may pause over night.</param>
    [Theory]
    [InlineData(5)]
    [InlineData(600)]
    public void GrandPrixResultCountsIfTheSeasonEndsDuringTheSession(int minutes)
    {
        GrandPrixRaceMode session = StartBeforeTheEndOfTheSeason();
        MoveClock(Season.End.AddMinutes(minutes));
        StepFrames(5);
        session.HasCrossedEndLine = true;
        session.SendScoreRequest(session.GetObjectiveValue() - 1f, 0f);
        AwaitMode(DunvikGameModes.MainMenu);
        StepFrames(60);
        Assert.True(GPEventManager.Instance.GetCurrentGPEventProfile(Season.Events[0].UID) is { Points: > 10_000 });
        Assert.Equal(Season.UID, GPEventManager.Instance.GetCurSeasonID());
        // The player sees the rewards, and how the season has ended.
        for (int i = 0; i < 30 && Scenes.FindComponent<GPEventRewardPopup>() is not { IsOpen: true }; i++)
            OneDevice.Tap(Key.Return);
        Assert.True(Scenes.FindComponent<GPEventRewardPopup>()!.IsOpen);
        // The services have already paid the offered reward. Collecting it must still close the popup.
        for (int i = 0; i < 60 && Scenes.FindComponent<GPEventRewardPopup>()!.IsOpen; i++)
            OneDevice.Tap(Key.Return);
        Assert.False(Scenes.FindComponent<GPEventRewardPopup>()!.IsOpen);
    }

    /// <summary>The season ends between two attempts. The second one is faster, but began too late.</summary>
    [Fact]
    public void AttemptAfterTheEndOfTheSeasonKeepsTheFormerResult()
    {
        GrandPrixRaceMode session = StartBeforeTheEndOfTheSeason();
        StepFrames(300);
        GrandPrixTests.Drive(session);
        float first = session.MainRacer!.Progression!.FinalTimeInSeconds;
        AwaitResult();
        MoveClock(Season.End.AddHours(2));
        DriveAgain(session);
        GrandPrixTests.Drive(session);
        float second = session.MainRacer.Progression.FinalTimeInSeconds;
        Assert.True(second < first, $"{second} after {first}");
        AwaitResult();
        GPEventSerie serie = session.GetGPEventSerie()!;
        int id = session.GetGPEventSession()!.UniqueID;
        session.OnQuit();
        AwaitMode(DunvikGameModes.MainMenu);
        GPEventProfile prix = KivoPlayerProfile.Current!.SeasonalContentProfiles.OfType<GPEventProfile>().Single();
        Assert.Equal(first, prix.GetSerieProfile(serie.Id)!.GetSessionProfile(id)!.Score, 0.01f);
    }

    private GrandPrixSeason Season =>
        Rules.GrandsPrix!.Seasons.First(static season =>
            season.Pass is not null && season.Begin.Year > 2026 && season.EntryRules.LastLeague is null
        );

    /// <summary>Starts the first session of a grand prix, ten minutes before the season ends.</summary>
    private GrandPrixRaceMode StartBeforeTheEndOfTheSeason()
    {
        SetDate(Season.End.AddMinutes(-10));
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        ChangePlayer(static player => player[Keys.Player.Wallet.Value]![Keys.Wallet.KivoTickets.Value] = 20);
        GSManager.Instance.AddRequest(new GSUpdatePlayerProfileRequest(KivoPlayerProfile.Current!, null));
        Await(static () => Wallet.KivoTickets == 20f, "tickets");
        Menu.OpenPage(MainMenuPage.Event);
        var grandPrix = GPEventHelper.GetEventDescription<GPEventDescription>(Season.Events[0].UID)!;
        Menu.GPEventPanel!.OpenGrandPrix(grandPrix);
        Scenes.FindComponent<GPEventUISeriesSubPanel>()!._qualifSerie.OnPlaySerieButtonClicked();
        GPEventJoinPopup.Instance.ConfirmButton();
        Await(() => GPEventManager.Instance.GetCurrentGPEventProfile(grandPrix.UniqueID) is not null, "a place in it");
        StartSession();
        AwaitMode(DunvikGameModes.GrandPrix);
        var session = (GrandPrixRaceMode)Manager.CurrentGameMode!;
        Await(() => session.IsRaceStarted, "the start");
        return session;
    }

    /// <summary>Changes the date of the running game and of the services.</summary>
    private void MoveClock(DateTime time)
    {
        SetDate(time);
        SeasonalManager.Instance.TimeOffset = time - ZorvikTime.UtcNow;
    }
}
