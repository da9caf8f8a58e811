using Database;
using Vehicle;
using Zorvik.Driving;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Race.UI;
using Zorvik.Kivo.Single.UI;
using Zorvik.Kivo.UI;
using Zorvik.Network;
using Zorvik.UI;
using Zorvik.Vehicle;
using static GameManager;

namespace Zorvik.Tests.Game;

/// <summary>A whole grand prix, from the menu through each session and back.</summary>
public sealed class GrandPrixTests : ShippedGameTest
{
    /// <summary>The usual rules with shorter minimum times for the races, because they only take one lap here.</summary>
    protected override GameRules Rules
    {
        get
        {
            GameRules rules = base.Rules;
            IEnumerable<GrandPrixSerieRules> all = rules.GrandsPrix!.Courses.Values.SelectMany(static series => series);
            foreach (List<GrandPrixSessionRules> sessions in all.Select(static serie => serie.Sessions))
            {
                for (int i = 0; i < sessions.Count; i++)
                    if (sessions[i].IsRank)
                        sessions[i] = sessions[i] with { MinTicks = sessions[i].MinTicks / 3 };
            }
            return rules;
        }
    }

    [Fact]
    public void GrandPrixLeadsFromQualifyingToTheFinish()
    {
        Launch(termsAreAccepted: true);
        Spectator spectator = Spectator.Create();
        AwaitMode(DunvikGameModes.MainMenu);
        var races = DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()!;
        foreach (GPEventSessionDescription each in races.GPEventSessions.Values)
            each._lapCount = 1;

        int points = DriveQualifying();
        int place = FindProfile().Series[1].Position;
        Assert.InRange(place, 1, 20);
        float finish = RaceFrom(place, points);
        RaceTwiceFrom(finish);
        Assert.True(FindProfile().Completed);

        // A finished grand prix starts again.
        Begin(SegmentType.Qualifying);
        Assert.Equal(0, FindProfile().Points);
        Assert.True(FindProfile().BestPoints > points);
        Assert.True(spectator.Faults.Length == 0, spectator.Faults);
    }

    /// <summary>Drives the qualifying, and returns its points.</summary>
    private int DriveQualifying()
    {
        GrandPrixRaceMode session = Begin(SegmentType.Qualifying);
        Assert.Equal(1, session.RacersCount);
        Assert.Null(session.RivalRacer);
        Drive(session);
        Assert.True(session.GrandPrixRewardsHolder!.TryGetPlayerRaceScore(out float time));
        Assert.InRange(time, 60f, 200f);
        int points = session.GrandPrixRewardsHolder.RerwardPoints;
        Assert.True(points >= 1000);
        Continue<GrandPrixEndRaceResultPanelQualif>();
        // A session without other cars doesn't count as a clean race.
        Assert.Equal((1, 0), (CountAchieved("RACES_5"), CountAchieved("CLEAN_1")));
        Assert.Equal(points, FindProfile().Points, 2.0);
        return points;
    }

    /// <summary>Drives the first race from this place on the grid, and returns the player's position at the finish.</summary>
    private float RaceFrom(int place, int points)
    {
        GrandPrixRaceMode session = Begin(SegmentType.RaceStart);
        Assert.Equal(20, session.RacersCount);
        Assert.Equal(place - 1, session.Racers.IndexOf(session.MainRacer!));
        Assert.Equal(1, session.RaceModeSettings!.LapCount);
        Assert.NotEqual(1, DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()!.FindRace(session.RaceId).LapCount);
        Drive(session);
        session.GrandPrixRewardsHolder!.TryGetPlayerRaceScore(out float finish);
        Assert.InRange((int)finish, 1, 20);
        bool isClean = !session.MainRacer!.GetBehaviourAnalyzer<SafetyRating>()!.HasCollidedOpponent;
        AssertPointsAreAdded(points);
        AssertListShowsPlayer(finish);
        Continue<GrandPrixEndRaceResultPanelRace>();
        Assert.Equal((2, isClean ? 1 : 0), (CountAchieved("RACES_5"), CountAchieved("CLEAN_1")));
        return finish;
    }

    /// <summary>Checks that the result first shows the total points from qualifying, and then adds the points of this race.</summary>
    private static void AssertPointsAreAdded(int points)
    {
        Await(static () => Scenes.FindComponent<GrandPrixEndRaceResultPanelRace>()?._rewardFrieze is { IsInitialize: true }, "the band");
        GPEventRewardFrieze band = Scenes.FindComponent<GrandPrixEndRaceResultPanelRace>()!._rewardFrieze!;
        Assert.Equal(points, band.GetValueCursor(2), 2f);
        Await(() => FindWayOut<GrandPrixEndRaceResultPanelRace>() is not null, "the result");
        Await(() => band.GetValueCursor(2) > points + 2f, "new points on it");
    }

    /// <summary>Checks that the list of the result scrolls from the winner to the player.</summary>
    private static void AssertListShowsPlayer(float finish)
    {
        KivoUISingleModeLeaderboard board = Scenes.FindComponent<GrandPrixEndRaceResultPanelRace>()!._leaderboard;
        Assert.Equal(finish - 1f, board.PlayerIndex);
        StepFrames(150);
        UiRect window = board.GetComponentInChildren<ScrollView>()!.Viewport;
        Transform row = board.GetComponentsInChildren<KivoUISingleModeLeaderboardItem>()[board.PlayerIndex].Transform;
        Assert.True(window.Rect.Contains(window.InverseTransformPoint(row.Position)));
    }

    /// <summary>Drives the last race twice. The second try ends far behind, which costs neither the position nor its points.</summary>
    private void RaceTwiceFrom(float place)
    {
        GrandPrixRaceMode session = Begin(SegmentType.RaceFinish);
        Assert.Equal((int)place - 1, session.Racers.IndexOf(session.MainRacer!));
        Drive(session);
        Await(() => FindWayOut<GrandPrixEndRaceResultPanelRace>() is not null, "the result");
        (string Place, string Worth, float Total) reached = Read();
        Scenes.FindComponent<GrandPrixEndRaceResultPanelRace>()!._retryButton!.Clicked.Invoke();
        Await(() => session is { IsRaceStarted: true, HasCrossedEndLine: false }, "the next start");
        StepFrames(2400);
        DriveOn(session);
        Assert.True(session.GrandPrixRewardsHolder!.TryGetPlayerRaceScore(out float last) && last >= place, $"{last} after {place}");
        Await(() => FindWayOut<GrandPrixEndRaceResultPanelRace>() is not null, "the next result");
        Assert.Equal(reached, Read());
        Continue<GrandPrixEndRaceResultPanelRace>();

        static (string, string, float) Read()
        {
            GrandPrixEndRaceResultPanelRace panel = Scenes.FindComponent<GrandPrixEndRaceResultPanelRace>()!;
            return (panel._rankText.Text, panel._positionRewardPointsText!.Label!.Text, panel._rewardFrieze!.GetNextValueCursor(2));
        }
    }

    [Fact]
    public void GrandPrixReturnsToTheMenuAfterGivingUpOrALostConnection()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        OpenSingleRacePage();
        StepFrames(30);
        foreach (Key key in new[] { Key.RightArrow, Key.Return })
        {
            InputDriver.Tap(key);
            StepFrames(30);
        }
        // First the button that joins the grand prix is selected, then the button that starts it.
        InputDriver.Tap(Key.Return);
        Await(static () => GPEventManager.Instance.SeasonalContentProfiles?.Count > 0, "a place in the grand prix");
        StepFrames(80);
        InputDriver.Tap(Key.Return);
        AwaitMode(DunvikGameModes.GrandPrix);
        var session = (GrandPrixRaceMode)Manager.CurrentGameMode!;
        Await(() => session.IsRaceStarted, "the start");
        StepFrames(60);
        Manager.PauseGame();
        Await(() => Scenes.FindComponent<UIPauseMenu>() is { } menu && menu.IsEnabled(), "the pause menu");
        Scenes.FindComponent<UIPauseMenu>()!.GiveUp();
        Await(() => Scenes.FindComponent<GrandPrixEndRaceResultPanelQualif>() is not null, "the result");
        StepFrames(5);
        var result = Scenes.FindComponent<GrandPrixEndRaceResultPanelQualif>()!;
        Assert.Same(result._quitButton!.SceneObject, EventSystem.Current!.Selected);
        // Another try starts normally, although the game was paused before.
        result._retryButton!.Clicked.Invoke();
        Await(() => session.IsRaceStarted && !session.IsFinished && !Manager.IsPaused(), "the next start");
        Drive(session);
        IsNetworkCut = true;
        Await(() => FindWayOut<GrandPrixEndRaceResultPanelQualif>() is not null, "the exit button");
        FindWayOut<GrandPrixEndRaceResultPanelQualif>()!.Clicked.Invoke();
        Await(() => Scenes.FindComponent<UIMessageBoard>() is not null, "the board that says so");
        Scenes.FindComponent<UIMessageBoard>()!.OnDefaultButtonPressed();
        StepFrames(60);
        IsNetworkCut = false;
        AwaitMode(DunvikGameModes.MainMenu);
        Assert.Equal(-1, GPEventManager.Instance.CurrentEventUID);
        ClearErrors();
    }

    private static int CountAchieved(string row) => Achievements.AchievementManager.Instance.GetAchievementProfile(row)!.CurrentProgression;

    private static GPEventProfile FindProfile() =>
        GPEventManager.Instance.GetCurrentGPEventProfile(GPEventManager.Instance.CurrentEventUID)!;

    private GrandPrixRaceMode Begin(SegmentType segment)
    {
        StartGrandPrix();
        AwaitMode(DunvikGameModes.GrandPrix);
        var session = (GrandPrixRaceMode)Manager.CurrentGameMode!;
        Assert.Equal(segment, session.RaceModeData!.SegmentType);
        return session;
    }

    /// <summary>Drives up to the finish line.</summary>
    internal static void Drive(GrandPrixRaceMode session)
    {
        // There is no cinematic for a single car.
        if (session.RacersCount > 1)
        {
            Await(
                () => ((ICinematicIntroSequence)session.GetSequence(RaceModeSequence.CinematicIntro)!).SkipButton is not null,
                "the button that skips the film"
            );
            StepFrames(90);
            InputDriver.Tap(Key.Escape);
        }
        Await(() => session.IsRaceStarted, "the start");
        DriveOn(session);
    }

    private static void DriveOn(GrandPrixRaceMode session)
    {
        var car = (CarDynamics)session.MainRacer!.Actor!.Dynamics;
        var driver = new LineDriver(car);
        car.Inputs = driver;
        for (int i = 0; i < 60 * 500 && !session.IsFinished; i++)
        {
            driver.UpdateInputs();
            StepFrames(1);
        }
        Assert.True(session.HasCrossedEndLine);
    }

    /// <summary>Leaves as soon as the result panel allows it.</summary>
    private void Continue<T>()
        where T : GrandPrixEndRaceResultPanel
    {
        Await(() => FindWayOut<T>() is not null, "the exit button");
        FindWayOut<T>()!.Clicked.Invoke();
        AwaitMode(DunvikGameModes.MainMenu);
    }

    private static Button? FindWayOut<T>()
        where T : GrandPrixEndRaceResultPanel =>
        Scenes.FindComponent<T>()?._quitButton is { } button && button.SceneObject.ActiveInHierarchy ? button : null;
}
