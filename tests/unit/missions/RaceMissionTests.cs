using System.Reflection;
using RaceData;
using Vehicle;
using Zorvik.Achievements;
using Zorvik.GameManagement;
using Zorvik.Kivo.Achievements;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Missions;
using Zorvik.Tests.Vehicle;
using Zorvik.Vehicle;
using Comparison = Zorvik.Missions.KivoFinishSingleRaceMission.ComparisonType;

namespace Zorvik.Tests.Missions;

/// <summary>What counts for missions about races, and what doesn't.</summary>
public sealed class RaceMissionTests : GameTest
{
    private static readonly Dictionary<string, Case> _cases = new()
    {
        ["a race"] = new(new FinishRaceMission(), 1f),
        ["a race given up"] = new(new FinishRaceMission(), 0f, End: FinishState.PlayerGaveUp),
        ["a test drive"] = new(new FinishRaceMission(), 0f, static race => race.Options.Modifier = RaceModeModifier.TestDrive),
        ["two players"] = new(new FinishRaceMission(), 0f, static race => race.Options.PlayerVehicles = new PlayerVehicleData[2]),
        ["touched nobody"] = new(new FinishRaceNoCollisionsMission(), 1f),
        ["the way"] = new(new TravelDistanceMission { _quantity = 5f }, 0.5f),
        ["the way, given up"] = new(new TravelDistanceMission { _quantity = 5f }, 0.5f, End: FinishState.PlayerGaveUp),
        ["the way in duels"] = new(new KivoTravelDistanceMission(), 0f),
        ["the way in this mode"] = new(new KivoTravelDistanceMission { _quantity = 5f, _raceMode = RaceModeType.Single }, 0.5f),
        ["the way in another part"] = new(
            new KivoTravelDistanceMission { _raceMode = RaceModeType.Single, _segment = SegmentType.Qualifying },
            0f
        ),
        ["enough laps"] = new(new KivoFinishSingleRaceMission { _lapsComparisonType = Comparison.EqualsOrMore, _lapsCount = 3 }, 1f),
        ["too few laps"] = new(new KivoFinishSingleRaceMission { _lapsComparisonType = Comparison.EqualsOrMore, _lapsCount = 5 }, 0f),
        ["too easy"] = new(
            new KivoFinishSingleRaceMission { _difficultyComparisonType = Comparison.Equals, _raceDifficulty = GameDifficulty.Hard },
            0f
        ),
        ["good enough"] = new(new KivoFinishSingleRaceMission { _minRanking = 2 }, 1f, static race => race.Car.RaceRanking = 2),
        ["too slow"] = new(new KivoFinishSingleRaceMission { _minRanking = 2 }, 0f, static race => race.Car.RaceRanking = 3),
        ["a duel is no single race"] = new(new KivoFinishSingleRaceMission(), 0f, static race => race.Type = RaceModeType.Duel),
        ["fair"] = new(new KivoFinishCleanSingleRaceMission { _checkOnlyVehicleContacts = false }, 1f),
        ["help that stays on"] = new(new KivoFinishSingleRaceNoAssistMission(), 0f),
        ["other help"] = new(new KivoFinishSingleRaceNoAssistMission { _noSteeringAssistance = false }, 1f, During: static () =>
            Settings.BrakingAssistance = 0f
        ),
        ["help that comes and goes"] = new(new KivoFinishSingleRaceNoAssistMission(), 1f, During: static () =>
        {
            Settings.BrakingAssistance = 0f;
            Settings.SteeringAssistance = 0f;
            Settings.BrakingAssistance = 1f;
            Settings.BrakingAssistance = 0f;
        }),
        ["another circuit"] = new(
            new KivoFinishSingleESportRaceMission
            {
                _trackUID = 8,
                _lapsCount = 3,
                _timeToBeat = 100f,
            },
            0f
        ),
        ["too good a car"] = new(
            new KivoFinishSingleESportRaceMission
            {
                _trackUID = 7,
                _lapsCount = 3,
                _timeToBeat = 100f,
                _maxPiAllowed = 1800,
            },
            0f,
            static _ => SingleRaceMode.CapPi(1900)
        ),
        ["no time"] = new(
            new KivoFinishSingleESportRaceMission
            {
                _trackUID = 7,
                _lapsCount = 3,
                _timeToBeat = 100f,
            },
            0f
        ),
    };

    private readonly Race _race = new SceneObject("race").AddComponent<Race>();

    public RaceMissionTests()
    {
        var game = new SceneObject("Game").AddComponent<GameManager>();
        game.Enabled = false;
        game.GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile = new KivoPlayerProfile();
        CarDynamics car = RoadCar.MakeUnplaced(instantiate: static car =>
            car.SceneObject.AddComponent<Actor>().Initialize("Ada", profile: null)
        );
        RoadCar.Place(car, Vector3.Zero, 0f, RoadCar.MakePlain());
        car.BehaviourAnalyzer = new SafetyRating(car);
        car.Distance = 2500f;
        _race.MainRacer = new Racer(_race, car.GetComponent<Actor>(), RacerViewType.UnRendered, 0, 0, TouchController.Config.None, null, 0);
        _race.Racers.Add(_race.MainRacer);
    }

    public static TheoryData<string> Cases => [.. _cases.Keys];

    private static KivoSettingsProfile Settings => (KivoSettingsProfile)KivoPlayerProfile.Current!.SettingsProfile;

    private sealed record Case(
        IMission Mission,
        float Progress,
        Action<Race>? Before = null,
        Action? During = null,
        FinishState End = FinishState.RaceComplete
    );

    private sealed class Race : IKivoRaceMode
    {
        public Race() =>
            Data = new RaceModeData(null, new KivoRace(1) { _trackUID = 7, LapCount = 3 }, playerVehicles: new PlayerVehicleData[1]);

        public RaceModeType Type { get; set; } = RaceModeType.Single;
        public RaceModeData Options => RaceModeData!;
        public Actor Car => MainRacer!.Actor!;
        public override RaceModeType RaceType => Type;
        public override global::Analytics.RaceSegment Mission => global::Analytics.RaceSegment.Start;

        public override bool AllowEndAsStart() => true;

        public override void OnDeckSelected(int deckIndex) { }
    }

    [Theory]
    [MemberData(nameof(Cases))]
    public void RaceMissionsCountOnlyMatchingRaces(string name)
    {
        (IMission mission, float progress, Action<Race>? before, Action? during, FinishState end) = _cases[name];
        mission.LoadData(null);
        mission.Activate();
        before?.Invoke(_race);
        mission.OnGameModeStarted(_race);
        during?.Invoke();
        _race.FinishRace(end);
        mission.OnGameModeStopped(_race);
        Assert.Equal(progress, mission.GetProgress());
        // An inactive mission ignores everything that happens.
        mission.Deactivate();
        _race.FinishRace(FinishState.RaceComplete);
        Assert.Equal(progress, mission.GetProgress());
        SingleRaceMode.CapPi(int.MaxValue);
        // The race logs that its circuit is missing.
        ClearErrors();
    }

    /// <summary>The goal is only shown once the player has reached it, and not exceeded afterwards.</summary>
    [Theory]
    [InlineData(SpeedUnit.KMH, 14.6f, "14/15")]
    [InlineData(SpeedUnit.KMH, 17f, "15/15")]
    [InlineData(SpeedUnit.MPH, 14.6f, "9/10")]
    [InlineData(SpeedUnit.MPH, 17f, "10/10")]
    public void DistanceMissionNeverShowsMoreThanItsGoal(SpeedUnit unit, float kilometres, string progress)
    {
        KivoPlayerProfile.Current!.PreferencesProfile.SpeedUnitValue = unit;
        var mission = new KivoTravelDistanceMission { _quantity = 15f, TraveledDistance = kilometres };
        Assert.Equal(progress, $"{mission.GetFormattedCompletedSteps()}/{mission.StepCount}");
    }

    [Fact]
    public void DriftMissionAddsADriftOnlyWhenItEnds()
    {
        var mission = new DriftMission { _quantity = 10f };
        mission.Activate();
        mission.OnGameModeStarted(_race);
        _race.Car.IsDrifting = true;
        Assert.Equal(0f, mission.DriftedDistance);
        typeof(Actor).GetField("_driftingDistance", BindingFlags.NonPublic | BindingFlags.Instance)!.SetValue(_race.Car, 12f);
        _race.Car.IsDrifting = false;
        Assert.Equal((12f, true), (mission.DriftedDistance, mission.IsFinished()));
    }

    [Theory]
    [InlineData(RaceModeType.GrandPrix, GameModeAllowed.GrandPrix | GameModeAllowed.Duel, true)]
    [InlineData(RaceModeType.Single, GameModeAllowed.GrandPrix | GameModeAllowed.Duel, false)]
    [InlineData(RaceModeType.Single, GameModeAllowed.SinglePlayer, true)]
    [InlineData(RaceModeType.Duel, GameModeAllowed.Duel, true)]
    [InlineData(RaceModeType.Sandbox, GameModeAllowed.SinglePlayer, false)]
    public void AchievementAgentsAreActiveOnlyInTheirGameModes(RaceModeType mode, GameModeAllowed allowed, bool expected)
    {
        _race.Type = mode;
        Assert.Equal(expected, new KivoAchievementManager().IsAgentOperational(new Agent { GameModeAllowed = allowed }, _race));
    }

    private sealed class Agent : AchievementAgent
    {
        protected override void ConnectToObservable() { }

        protected override void DisconnectFromObservable() { }
    }
}
