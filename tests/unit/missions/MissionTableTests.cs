using System.Reflection;
using Database;
using RaceData;
using Vehicle;
using Zorvik.Assets.Catalogs;
using Zorvik.Common.MainMenu;
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Customization;
using Zorvik.Kivo.Customization.UI;
using Zorvik.Kivo.Missions;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Player.Ads;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.Missions;
using Zorvik.Tests.Vehicle;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Missions;

/// <summary>Each mission that ships is done by what it asks for, and by nothing else that players do.</summary>
public sealed class MissionTableTests : GameTest
{
    private const int Enough = 20;

    private readonly KivoPlayerProfile _player = new();
    private readonly MainMenu _menu = new SceneObject("menu").AddComponent<MainMenu>();
    private readonly DuelRaceMode _duel = new SceneObject("duel").AddComponent<DuelRaceMode>();
    private readonly Race _race = new SceneObject("race").AddComponent<Race>();
    private readonly KivoPlayerVehicleCustomization _look = new();
    private readonly CarDynamics _car;

    public MissionTableTests()
    {
        var game = new SceneObject("Game").AddComponent<GameManager>();
        game.Enabled = false;
        game.GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile = _player;
        var races = DataAsset.Create<KivoRacesCatalog>();
        races.SetDatabaseData(RaceRecords.Build());
        new SceneObject("Database").AddComponent<DatabaseManager>().Catalogs.Add(races);
        ((List<KivoPlayerVehicleCustomization>)_player.CustomizationProfile.VehicleCustomizations).Add(_look);
        Set(_player.AdsProfile, nameof(KivoAdsProfile.DailyGiftAd), new KivoDailyGiftAdData());
        _player.Ranking.ReachLeague(5);
        ((KivoSettingsProfile)_player.SettingsProfile).BrakingAssistance = ((KivoSettingsProfile)_player.SettingsProfile).SteeringAssistance = 0f;
        _car = RoadCar.MakeUnplaced(instantiate: static car => car.SceneObject.AddComponent<Actor>().Initialize("Ada", profile: null));
        RoadCar.Place(_car, Vector3.Zero, 0f, RoadCar.MakePlain());
        _car.BehaviourAnalyzer = new SafetyRating(_car);
        var start = new KivoStartContext(_car);
        Set(start, nameof(KivoStartContext.HasPerformedPerfectStart), true);
        _car.StartContext = start;
        foreach (IRaceMode mode in (IRaceMode[])[_duel, _race])
        {
            mode.MainRacer = new Racer(mode, _car.GetComponent<Actor>(), RacerViewType.UnRendered, 0, 0, TouchController.Config.None, null, 0);
            mode.Racers.Add(mode.MainRacer);
            var progress = new SceneObject("progress").AddComponent<RacerProgression>();
            Set(progress, nameof(RacerProgression.TopSpeed), 320);
            Set(progress, nameof(RacerProgression.FinishLineCrossTime), 60f);
            Set(mode.MainRacer, nameof(Racer.Progression), progress);
        }
        var rival = new KivoPublicPlayerProfile();
        rival.Ranking.CupsPoints = 5000;
        typeof(DuelRaceMode).GetField("_opponentPublicProfile", BindingFlags.NonPublic | BindingFlags.Instance)!.SetValue(_duel, rival);
    }

    [Fact]
    public void EachIsDoneByItsOwnDeedAlone()
    {
        KivoMissionsSettingsData data = MissionRecords.Build();
        Dictionary<string, Action<IMission>> deeds = new()
        {
            ["single race"] = mission => Drive(mission, RaceModeType.Single),
            ["grand prix"] = mission => Drive(mission, RaceModeType.GrandPrix),
            ["duel"] = Win,
            ["livery"] = mission => Paint(mission, CustomizationChangeType.Livery),
            ["colour"] = mission => Paint(mission, CustomizationChangeType.LiveryColor),
            ["sticker"] = mission =>
            {
                List<List<int>> wanted = (mission as KivoPlaceMultipleStickersMission)?._stickersSetToPlace ?? [];
                for (int place = 0; place < wanted.Count; place++) _look.UpdateStickerId(wanted[place][0], place);
                Paint(mission, CustomizationChangeType.Sticker);
            },
            ["better part"] = mission => InMenu(mission, static () => Raise(typeof(RnDUpgradeMenu), "_partUpgradedEvent", new PerformancePart(), 1)),
            ["hurried research"] = mission => InMenu(mission, static () => Raise(typeof(ResearchSlot), "_fastTrackFinishedEvent", true, new ResearchSlot())),
            ["free box"] = mission => InMenu(mission, () => _player.AdsProfile.DailyGiftAd!.TriggerAdCompletedEvent()),
            ["league"] = static mission => (mission as KivoReachLeagueMission)?.OnLeagueChanged(9, 0, newHighestLeague: true),
        };
        List<string> wrong = [];
        foreach (IMission mission in data.PersistentMissions.Concat(data.PredefinedMissions).Concat(data.DailyMissions).Concat(data.EsportMissions).OfType<IMission>())
        {
            string[] own = DeedsFor(mission);
            mission.LoadData(null);
            mission.Activate();
            float before = mission.GetProgress();
            foreach ((string name, Action<IMission> deed) in deeds)
            {
                if (own.Contains(name)) continue;
                deed(mission);
                if (mission.GetProgress() != before) wrong.Add($"{mission.GenerateMissionDetailsString()} counts a {name}");
            }
            for (int i = 0; i < Enough && !mission.IsFinished(); i++)
                foreach (string name in own) deeds[name](mission);
            if (!mission.IsFinished()) wrong.Add($"{mission.GenerateMissionDetailsString()} isn't done by {string.Join(" and ", own)}");
            mission.Deactivate();
        }
        Forgive();
        Assert.Empty(wrong);
    }

    private static string[] DeedsFor(IMission mission) => mission switch
    {
        KivoPerfectStartMission or KivoFinishRaceMission { RaceMode: RaceModeType.Single } => ["single race"],
        KivoFinishRaceMission { RaceMode: RaceModeType.GrandPrix } => ["grand prix"],
        KivoFinishSingleRaceMission or KivoFinishSingleESportRaceMission or KivoTravelDistanceMission => ["single race"],
        KivoReachLeagueMission => ["league"],
        KivoModifyLiveryColorsMission => ["colour"],
        KivoModifyLiveryMission => ["livery"],
        KivoModifyStickerMission or KivoPlaceMultipleStickersMission => ["sticker"],
        KivoMultipleCustomizationMission => ["colour", "sticker"],
        KivoUpgradeRnDPartMission => ["better part"],
        KivoPerformRndFastTrackMission => ["hurried research"],
        KivoOpenFreePackMission => ["free box"],
        _ => ["duel"],
    };

    /// <summary>Far and fast, and first at the finish.</summary>
    private void Drive(IMission mission, RaceModeType mode)
    {
        (_race.Type, _race.MainRacer!.Actor!.RaceRanking, _car.Distance) = (mode, 1, 12_000f);
        int track = (mission as KivoFinishSingleESportRaceMission)?.TrackUID ?? 7;
        SingleRaceMode.CapPi((mission as KivoFinishSingleESportRaceMission)?.MaxPiAllowed ?? int.MaxValue);
        _race.Data = new RaceModeData(null, new KivoRace(1) { _trackUID = track, LapCount = 3 }, RaceModeModifier.None, SegmentType.RaceStart, GameDifficulty.Hard, null,
            RaceModeData.NoWearDownPerBlock, new PlayerVehicleData[1]);
        mission.OnGameModeStarted(_race);
        _race.FinishRace(FinishState.RaceComplete);
        mission.OnGameModeStopped(_race);
        SingleRaceMode.CapPi(int.MaxValue);
    }

    /// <summary>Clean and by far, where the mission wants it.</summary>
    private void Win(IMission mission)
    {
        int track = (mission.Data as CompleteRandomRaceData)?.TrackUID ?? 7;
        SegmentType segment = (mission.Data as CompleteRandomSegmentData)?.SegmentType ?? SegmentType.Overtaking;
        _duel.Data = new RaceModeData(null, new KivoRace(1) { _trackUID = track, LapCount = 1 }, segmentType: segment, playerVehicles: new PlayerVehicleData[1]);
        var results = new DuelRewardsHolder();
        mission.OnGameModeStarted(_duel);
        results.ChronoTicksReceived(isPlayer: true, TimeSpan.FromSeconds(80).Ticks);
        results.ChronoTicksReceived(isPlayer: false, TimeSpan.FromSeconds(90).Ticks);
        results.MainQuestRewardsReceived(10, 0, PartRarity.None, FinishState.RaceComplete, 0, 0);
        _duel.ResultsUpdated(results);
        mission.OnGameModeStopped(_duel);
        // Some only count that it was driven to its end.
        if (mission is KivoFinishRaceMission or KivoTravelDistanceMission) Drive(mission, RaceModeType.Duel);
    }

    private void Paint(IMission mission, CustomizationChangeType change) => InMenu(mission, () => CustoPanelPreviewer.TellCustomizationChanged(change));

    private void InMenu(IMission mission, Action deed)
    {
        mission.OnGameModeStarted(_menu);
        deed();
        mission.OnGameModeStopped(_menu);
    }

    private static void Set(object owner, string property, object value) => owner.GetType().GetProperty(property)!.SetValue(owner, value);

    /// <summary>An event that only its owner raises.</summary>
    private static void Raise(Type owner, string listeners, params object[] told)
    {
        object all = owner.GetField(listeners, BindingFlags.NonPublic | BindingFlags.Static)!.GetValue(null)!;
        (all.GetType().GetProperty("Alive")!.GetValue(all) as Delegate)?.DynamicInvoke(told);
    }

    private sealed class Race : IKivoRaceMode
    {
        public RaceModeType Type { get; set; } = RaceModeType.Single;
        public override RaceModeType RaceType => Type;
        public override global::Analytics.RaceSegment Mission => global::Analytics.RaceSegment.Start;
        public override bool AllowEndAsStart() => true;

        public override void OnDeckSelected(int deckIndex)
        {
        }
    }
}
