using System.Reflection;
using Database;
using Purchase;
using RaceData;
using Vehicle;
using Zorvik.Assets.Cars.Paint;
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Startup;
using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Common.MainMenu;
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.Graphics;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Catalogs.Customization;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Customization;
using Zorvik.Kivo.Customization.UI;
using Zorvik.Kivo.Missions;
using Zorvik.Kivo.Missions.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Player.Ads;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.Localization;
using Zorvik.Missions;
using Zorvik.Network;
using Zorvik.Tests.Localization;
using Zorvik.Tests.Ui;
using Zorvik.Tests.Vehicle;
using Zorvik.UI;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Missions;

/// <summary>Each mission that ships is completed by the task that it describes, and by nothing else that players do.</summary>
public sealed class MissionTableTests : GameTest
{
    private const int Enough = 20;

    private static readonly DuelRules _duelRules = DuelRecords.Build();

    private readonly KivoPlayerProfile _player = new();
    private readonly MainMenu _menu = new SceneObject("menu").AddComponent<MainMenu>();
    private readonly DuelRaceMode _duel = new SceneObject("duel").AddComponent<DuelRaceMode>();
    private readonly Race _race = new SceneObject("race").AddComponent<Race>();
    private readonly KivoPlayerVehicleCustomization _look = new();
    private readonly CarDynamics _car;
    private readonly KivoPublicPlayerProfile _rival = new();
    private int _duels;

    public MissionTableTests()
    {
        var game = new SceneObject("Game").AddComponent<GameManager>();
        game.Enabled = false;
        game.GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile = _player;
        TestTexts.Load([.. GameTexts.Build().First().Strings.Select(static text => (text.Key, text.Value))]);
        DatabaseManager.Instance.Catalogs.AddRange([
            Make<KivoRacesCatalog>(RaceRecords.Build()),
            Make<KivoGameSettingsCatalog>(SettingsRecords.Build()),
            Make<PurchaseCatalog>(PurchaseRecords.Build()),
        ]);
        ((List<KivoPlayerVehicleCustomization>)_player.CustomizationProfile.VehicleCustomizations).Add(_look);
        Set(_player.AdsProfile, nameof(KivoAdsProfile.DailyGiftAd), new KivoDailyGiftAdData());
        ((KivoSettingsProfile)_player.SettingsProfile).BrakingAssistance = 0f;
        ((KivoSettingsProfile)_player.SettingsProfile).SteeringAssistance = 0f;
        _car = RoadCar.MakeUnplaced(instantiate: static car => car.SceneObject.AddComponent<Actor>().Initialize("Ada", profile: null));
        RoadCar.Place(_car, Vector3.Zero, 0f, RoadCar.MakePlain());
        _car.BehaviourAnalyzer = new SafetyRating(_car);
        var start = new KivoStartContext(_car);
        Set(start, nameof(KivoStartContext.HasPerformedPerfectStart), true);
        _car.StartContext = start;
        foreach (IRaceMode mode in new IRaceMode[] { _duel, _race })
        {
            mode.MainRacer = new Racer(
                mode,
                _car.GetComponent<Actor>(),
                RacerViewType.UnRendered,
                0,
                0,
                TouchController.Config.None,
                null,
                0
            );
            mode.Racers.Add(mode.MainRacer);
            var progress = new SceneObject("progress").AddComponent<RacerProgression>();
            Set(progress, nameof(RacerProgression.TopSpeed), 320);
            Set(progress, nameof(RacerProgression.FinishLineCrossTime), 60f);
            Set(mode.MainRacer, nameof(Racer.Progression), progress);
        }
        typeof(DuelRaceMode).GetField("_opponentPublicProfile", BindingFlags.NonPublic | BindingFlags.Instance)!.SetValue(_duel, _rival);
    }

    [Fact]
    public void ShippedMissionsProgressOnlyThroughTheirOwnTask()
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
                List<List<int>> stickers = (mission as KivoPlaceMultipleStickersMission)?._stickersSetToPlace ?? [];
                for (int place = 0; place < stickers.Count; place++)
                    _look.UpdateStickerId(stickers[place][0], place);
                Paint(mission, CustomizationChangeType.Sticker);
            },
            ["better part"] = mission =>
                InMenu(mission, static () => Raise(typeof(RnDUpgradeMenu), "_partUpgradedEvent", new PerformancePart(), 1)),
            ["hurried research"] = mission =>
                InMenu(mission, static () => Raise(typeof(ResearchSlot), "_fastTrackFinishedEvent", true, new ResearchSlot())),
            ["free box"] = mission => InMenu(mission, () => _player.AdsProfile.DailyGiftAd!.TriggerAdCompletedEvent()),
            ["league"] = static mission => (mission as KivoReachLeagueMission)?.OnLeagueChanged(9, 0, newHighestLeague: true),
        };
        List<string> wrong = [];
        foreach ((int league, IMission mission) in ForEachLeague(data))
        {
            _player.Ranking.SetLeague(league);
            string[] own = DeedsFor(mission);
            mission.LoadData(null);
            mission.Activate();
            float before = mission.GetProgress();
            foreach ((string name, Action<IMission> deed) in deeds)
            {
                if (own.Contains(name))
                    continue;
                deed(mission);
                if (mission.GetProgress() != before)
                    wrong.Add($"{league}: {mission.GenerateMissionDetailsString()} counts a {name}");
            }
            for (int i = 0; i < Enough && !mission.IsFinished(); i++)
            {
                foreach (string name in own)
                    deeds[name](mission);
            }
            if (!mission.IsFinished())
                wrong.Add($"{league}: {mission.GenerateMissionDetailsString()} isn't done by {string.Join(" and ", own)}");
            mission.Deactivate();
        }
        ClearErrors();
        Assert.Empty(wrong);
    }

    /// <summary>The mission to put a name and a picture on the car accepts stickers from better leagues, the shop and rewards as well.</summary>
    [Fact]
    public void StickerMissionAcceptsEveryPictureSticker()
    {
        var mission = Assert.Single(MissionRecords.Build().PredefinedMissions.OfType<KivoPlaceMultipleStickersMission>());
        int name = CarSticker.All.Last(static sticker => sticker.Type == StickerType.ShortName).UniqueID;
        Assert.All(CarSticker.All.Where(static sticker => !sticker.IsText), picture =>
        {
            mission.LoadData(null);
            mission.Activate();
            _look.UpdateStickerId(name, 0);
            _look.UpdateStickerId(picture.UniqueID, 1);
            Paint(mission, CustomizationChangeType.Sticker);
            Assert.True(mission.IsFinished(), picture.Name);
            mission.Deactivate();
        });
    }

    /// <summary>The page with the missions can show every one of them.</summary>
    [Fact]
    public void ShippedMissionsHaveCompleteCardTexts()
    {
        Canvas canvas = new SceneObject("Canvas").AddComponent<Canvas>();
        List<string> wrong = [];
        foreach ((int league, IMission mission) in ForEachLeague(MissionRecords.Build()))
        {
            _player.Ranking.SetLeague(league);
            mission.LoadData(null);
            mission.Activate();
            UiRect place = UiKit.Box(canvas);
            place.SceneObject.SetActive(false);
            var card = place.SceneObject.AddComponent<MissionItemUI>();
            UiKit.Column(canvas).Fill(card);
            card._settings = DataAsset.Create<MissionsUISettings>();
            card.Init(mission);
            string shown = $"{card._title.Label!.Text} / {card._description.Label!.Text} / {card._rewardsText.Text}";
            if (shown.Contains("%%") || shown.Split('/').Any(string.IsNullOrWhiteSpace) || shown.Contains("league 0"))
                wrong.Add($"{league}: {shown}");
            mission.Deactivate();
            EngineObject.DestroyNow(place.SceneObject);
        }
        Assert.Empty(wrong);
    }

    /// <summary>On slow devices, duels have no opponents on the track. Missions that may need opponents aren't assigned.</summary>
    [Fact]
    public void SlowDevicesGetNoMissionsWithOpponents()
    {
        QualityProfiles.AddManager(new SceneObject("Quality"), GraphicsQualityMode.Low);
        var manager = new SceneObject("Missions").AddComponent<KivoMissionsManager>();
        IMission drawn = Assert.Single(MissionRecords.Build().DailyMissions, mission => !manager.IsMissionEligibleForLowDevices(mission))!;
        Assert.IsType<KivoCompleteRandomSegmentDuelMission>(drawn);
    }

    /// <summary>Returns all missions with their leagues. Missions that aren't daily are only listed for league 8.</summary>
    private static IEnumerable<(int League, IMission Mission)> ForEachLeague(KivoMissionsSettingsData data) =>
        [
            .. data.PersistentMissions.Concat(data.PredefinedMissions).Concat(data.EsportMissions).Select(static mission => (8, mission!)),
            .. Enumerable
                .Range(0, 9)
                .Reverse()
                .SelectMany(league =>
                    data.GetDailyMissionsPool(Math.Max(league, 1))!
                        .MissionsPool.Select(entry => (league, data.FindMissionByUID(entry.MissionUID)!))
                ),
        ];

    private static string[] DeedsFor(IMission mission) =>
        mission switch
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

    /// <summary>Finishes a long and fast drive in first place.</summary>
    private void Drive(IMission mission, RaceModeType mode)
    {
        _race.Type = mode;
        _race.MainRacer!.Actor!.RaceRanking = 1;
        _car.Distance = 12_000f;
        int track = (mission as KivoFinishSingleESportRaceMission)?.TrackUID ?? 7;
        SingleRaceMode.CapPi((mission as KivoFinishSingleESportRaceMission)?.MaxPiAllowed ?? int.MaxValue);
        _race.Data = new RaceModeData(
            null,
            new KivoRace(1) { _trackUID = track, LapCount = 3 },
            RaceModeModifier.None,
            SegmentType.RaceStart,
            GameDifficulty.Hard,
            null,
            RaceModeData.NoWearDownPerBlock,
            new PlayerVehicleData[1]
        );
        mission.OnGameModeStarted(_race);
        _race.FinishRace(FinishState.RaceComplete);
        mission.OnGameModeStopped(_race);
        SingleRaceMode.CapPi(int.MaxValue);
    }

    /// <summary>Wins one of the available duels, cleanly and by far, against a slightly better player.</summary>
    private void Win(IMission mission)
    {
        int[] races =
        [
            .. _duelRules
                .Races.Where(races => races.MinimumLeagueID >= _player.Ranking.LeagueTier)
                .SelectMany(static races => races.RacesUIDs)
                .Distinct(),
        ];
        KivoRace race = DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()!.Races[races[_duels++ % races.Length]];
        _duel.Data = new RaceModeData(null, race, segmentType: race.Segment, playerVehicles: new PlayerVehicleData[1]);
        _rival.Ranking.CupsPoints = _player.Ranking.CupsPoints + 1;
        var results = new DuelRewardsHolder();
        mission.OnGameModeStarted(_duel);
        results.ChronoTicksReceived(isPlayer: true, TimeSpan.FromSeconds(80).Ticks);
        results.ChronoTicksReceived(isPlayer: false, TimeSpan.FromSeconds(90).Ticks);
        results.MainQuestRewardsReceived(10, 0, PartRarity.None, FinishState.RaceComplete, 0, 0);
        _duel.ResultsUpdated(results);
        mission.OnGameModeStopped(_duel);
        // These missions count the drive itself, not the duel's result.
        if (mission is KivoFinishRaceMission or KivoTravelDistanceMission)
            Drive(mission, RaceModeType.Duel);
    }

    private void Paint(IMission mission, CustomizationChangeType change) =>
        InMenu(mission, () => CustoPanelPreviewer.RaiseCustomizationChanged(change));

    private void InMenu(IMission mission, Action deed)
    {
        mission.OnGameModeStarted(_menu);
        deed();
        mission.OnGameModeStopped(_menu);
    }

    private static T Make<T>(IDatabaseData data)
        where T : ICatalog, new()
    {
        T catalog = DataAsset.Create<T>();
        catalog.SetDatabaseData(data);
        return catalog;
    }

    private static void Set(object owner, string property, object value) => owner.GetType().GetProperty(property)!.SetValue(owner, value);

    /// <summary>Raises an event that only its owner can raise.</summary>
    private static void Raise(Type owner, string listeners, params object[] arguments)
    {
        object all = owner.GetField(listeners, BindingFlags.NonPublic | BindingFlags.Static)!.GetValue(null)!;
        (all.GetType().GetProperty("Alive")!.GetValue(all) as Delegate)?.DynamicInvoke(arguments);
    }

    private sealed class Race : IKivoRaceMode
    {
        public RaceModeType Type { get; set; } = RaceModeType.Single;
        public override RaceModeType RaceType => Type;
        public override global::Analytics.RaceSegment Mission => global::Analytics.RaceSegment.Start;

        public override bool AllowEndAsStart() => true;

        public override void OnDeckSelected(int deckIndex) { }
    }
}
