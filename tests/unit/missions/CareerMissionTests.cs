using Vehicle;
using Zorvik.Common.MainMenu;
using Zorvik.GameManagement;
using Zorvik.Kivo.Customization;
using Zorvik.Kivo.Customization.UI;
using Zorvik.Kivo.Missions;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Missions;
using Zorvik.Tests.Vehicle;
using Zorvik.Vehicle;
using Change = Zorvik.Kivo.Customization.CustomizationChangeType;

namespace Zorvik.Tests.Missions;

/// <summary>What counts for missions about duels, leagues and the car's appearance, and what doesn't.</summary>
public sealed class CareerMissionTests : GameTest
{
    private readonly KivoPlayerProfile _player = new();
    private readonly DuelRaceMode _duel = new SceneObject("duel").AddComponent<DuelRaceMode>();
    private readonly CarDynamics _car;

    public CareerMissionTests()
    {
        var game = new SceneObject("Game").AddComponent<GameManager>();
        game.Enabled = false;
        game.GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile = _player;
        _player.Ranking.SetLeague(5);
        _car = RoadCar.MakeUnplaced(instantiate: static car => car.SceneObject.AddComponent<Actor>().Initialize("Ada", profile: null));
        RoadCar.Place(_car, Vector3.Zero, 0f, RoadCar.MakePlain());
        _car.BehaviourAnalyzer = new SafetyRating(_car);
        _duel.MainRacer = new Racer(
            _duel,
            _car.GetComponent<Actor>(),
            RacerViewType.UnRendered,
            0,
            0,
            TouchController.Config.None,
            null,
            0
        );
        _duel.Racers.Add(_duel.MainRacer);
    }

    /// <param name="duels">Seconds by which each duel was won; negative for a lost one. "out" if the rival broke down.</param>
    [Theory]
    [InlineData("win", "2 -1 3", 5, 2)]
    [InlineData("win", "2 3", 9, 0)]
    [InlineData("streak", "1 1 -1 1", 5, 1)]
    [InlineData("lead", "0.9 1.1", 5, 1)]
    [InlineData("lead", "out", 5, 1)]
    [InlineData("clean", "1", 5, 1)]
    [InlineData("fast", "1", 5, 0)]
    [InlineData("higher", "1", 5, 0)]
    public void DuelMissionCountsEachDuelThatMeetsItsConditionOnce(string kind, string duels, int league, int counted)
    {
        _player.Ranking.SetLeague(league);
        KivoWinDuelMission mission = kind switch
        {
            "streak" => new KivoWinConsecutiveDuelMission(),
            "lead" => new KivoWinDuelWithTimeOffsetMission(),
            "clean" => new KivoWinCleanDuelMission(),
            "fast" => new KivoWinDuelWithMinSpeedMission(),
            "higher" => new KivoBeatHigherRankDuelMission(),
            _ => new KivoWinDuelMission(),
        };
        mission._raceCount = 5;
        mission.Activate();
        foreach (string lead in duels.Split(' '))
        {
            var results = new DuelRewardsHolder();
            mission.OnGameModeStarted(_duel);
            results.ChronoTicksReceived(isPlayer: true, TimeSpan.FromSeconds(80).Ticks);
            results.ChronoTicksReceived(isPlayer: false, lead == "out" ? -1L : TimeSpan.FromSeconds(80 + double.Parse(lead)).Ticks);
            // The duel isn't decided yet.
            _duel.ResultsUpdated(results);
            results.MainQuestRewardsReceived(10, 0, PartRarity.None, FinishState.RaceComplete, 0, 0);
            _duel.ResultsUpdated(results);
            _duel.ResultsUpdated(results);
            // Results that arrive after the duel has ended don't count.
            mission.OnGameModeStopped(_duel);
            _duel.ResultsUpdated(results);
        }
        Assert.Equal(counted, mission.TypedData!.FinishedRaces);
        ClearErrors();
    }

    [Fact]
    public void RandomMissionKeepsItsTaskUntilFinished()
    {
        var mission = new KivoCompleteRandomSegmentDuelMission { _minRaces = 3, _maxRaces = 2 };
        Assert.False(mission.IsFinished());
        mission.Activate();
        SegmentType segment = mission.TypedData!.SegmentType;
        int races = mission.StepCount;
        Assert.True(segment is SegmentType.Qualifying or SegmentType.RaceStart or SegmentType.Overtaking && races is 2 or 3);
        for (int i = 0; i < 5; i++)
        {
            mission.Deactivate();
            mission.Activate();
        }
        Assert.Equal(segment, mission.TypedData.SegmentType);
        Assert.Equal(races, mission.StepCount);
        Assert.False(mission.IsFinished());
        // Without a catalog, the mission can't choose a random track. It must not count as finished.
        var track = new KivoCompleteRandomTrackDuelMission();
        track.Activate();
        Assert.Equal((false, 0f), (track.IsFinished(), track.GetProgress()));
    }

    public static TheoryData<string, Change[], float> Paintings =>
        new()
        {
            { "any", [Change.None], 0f },
            { "any", [Change.StickerColor], 1f },
            { "livery", [Change.LiveryColor, Change.Sticker], 0f },
            { "livery", [Change.Livery], 1f },
            { "color", [Change.LiveryColor], 1f },
            { "sticker", [Change.Sticker], 1f },
            { "both", [Change.Livery], 0.5f },
            { "both", [Change.Livery, Change.Livery, Change.Sticker], 1f },
            { "either", [Change.Sticker], 1f },
            { "either", [Change.LiveryColor], 0f },
        };

    [Theory]
    [MemberData(nameof(Paintings))]
    public void MissionCountsOnlyItsKindOfCustomizationChange(string kind, Change[] changes, float progress)
    {
        IMission mission = kind switch
        {
            "any" => new KivoModifyCustomizationMission(),
            "livery" => new KivoModifyLiveryMission(),
            "color" => new KivoModifyLiveryColorsMission(),
            "sticker" => new KivoModifyStickerMission(),
            _ => new KivoMultipleCustomizationMission
            {
                _mustChangeLivery = true,
                _mustChangeSticker = true,
                _combinationType =
                    kind == "both"
                        ? KivoMultipleCustomizationMission.ConditionCombinationType.And
                        : KivoMultipleCustomizationMission.ConditionCombinationType.Or,
            },
        };
        var menu = new SceneObject("Menu").AddComponent<MainMenu>();
        mission.Activate();
        CustoPanelPreviewer.RaiseCustomizationChanged(Change.Livery);
        mission.OnGameModeStarted(menu);
        Array.ForEach(changes, CustoPanelPreviewer.RaiseCustomizationChanged);
        mission.OnGameModeStopped(menu);
        CustoPanelPreviewer.RaiseCustomizationChanged(Change.Sticker);
        Assert.Equal(progress, mission.GetProgress());
    }

    [Theory]
    [InlineData(8, 5, true)]
    [InlineData(4, 5, false)]
    public void ReachedLeagueFinishesItsMission(int target, int reached, bool isDone)
    {
        var mission = new KivoReachLeagueMission { _leagueToReach = target };
        mission.Activate();
        mission.OnLeagueChanged(reached + 1, reached, newHighestLeague: true);
        Assert.Equal(isDone, mission.IsFinished());
        // The best tier of the elite league is 1. Players who were never there have tier 0.
        var elite = new KivoReachEsportLeagueMission { _leagueToReach = 3 };
        elite.Activate();
        Assert.False(elite.IsFinished());
    }
}
