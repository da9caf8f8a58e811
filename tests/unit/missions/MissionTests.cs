using Database;
using Network;
using Purchase;
using Zorvik.Common;
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.Kivo.Player;
using Zorvik.Missions;
using Zorvik.Missions.Conditions;
using Zorvik.Network;
using Zorvik.Tests.Net;

namespace Zorvik.Tests.Missions;

/// <summary>How missions of any kind are shown, stored, assigned and paid.</summary>
public sealed class MissionTests : GameTest
{
    private readonly GameManager _game = new SceneObject("Game").AddComponent<GameManager>();
    private readonly KivoPlayerProfile _player = new();
    private readonly DateTime _noon = new(2026, 7, 1, 12, 0, 0, DateTimeKind.Utc);

    public MissionTests()
    {
        _game.Enabled = false;
        _game.GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile = _player;
    }

    private sealed class Walk : IGenericStepMission
    {
        public bool IsReached { get; set; }

        public override bool IsAlreadyFinished() => IsReached;

        public override string GenerateMissionDetailsString() => $"Walk {_steps}";
    }

    private sealed class Swim : IGenericQuantityMission
    {
        public float Distance
        {
            get => Acquired;
            set => Acquired = value;
        }

        public override string GenerateMissionDetailsString() => "Swim";
    }

    private sealed class Clock(DateTime now, double hoursAhead) : IMissionsProgression.Cooldown
    {
        public DateTime Now { get; set; } = now;

        public override DateTime GetTimeUTCNow() => Now;

        public override DateTime GetTimeNow() => Now.AddHours(hoursAhead);
    }

    [Fact]
    public void MissionFinishedEventIsRaisedOnce()
    {
        var mission = new Walk { _uniqueID = 1, _steps = 5 };
        List<string> heard = [];
        mission.MissionChangedEvent += _ => heard.Add("changed");
        mission.Activate();
        Assert.Equal(36, mission.IdentifierToken.Length);
        heard.Clear();
        mission.TypedData!.StepsDone = 7;
        Assert.False(mission.Data!.FinishSent);
        Assert.Equal(1.4f, mission.GetProgress());
        Assert.Equal("7/5", mission.GetFormattedProgression());
        mission.MissionFinishedEvent += _ => heard.Add("finished");
        mission.Data.SetDirty();
        mission.Data.SetDirty();
        mission.TypedData.StepsDone = 7;
        Assert.Equal(["changed", "changed", "changed", "finished", "changed"], heard);

        string token = mission.IdentifierToken;
        mission.StartProgression();
        DateTime started = mission.Data.DateStarted;
        mission.Data.DateStarted = _noon;
        Assert.Equal(started, mission.Data.DateStarted);
        Assert.NotEqual(token, mission.IdentifierToken);
        mission.Data.Reset();
        mission.Data.DateStarted = _noon;
        Assert.Equal(_noon, mission.Data.DateStarted);
        Assert.Equal(0, mission.TypedData.StepsDone);
        Assert.Equal("", mission.IdentifierToken);
        mission.Deactivate();
        heard.Clear();
        mission.TypedData.StepsDone = 9;
        Assert.Empty(heard);

        var swim = new Swim { Distance = 12.5f };
        Assert.True(swim.IsFinished());
        Assert.Equal(1f, swim.GetProgress());
        Assert.Equal("10.00/10", swim.GetFormattedProgression());
    }

    /// <param name="table">Each entry is a league's number, followed by its reward, if any.</param>
    [Theory]
    [InlineData("1A 2 3C", 2, "all")]
    [InlineData("1A 2 3C", 5, "all")]
    [InlineData("1A 2 3C", 0, "A")]
    [InlineData("1A 3C 4D", 2, "A")]
    [InlineData("1A 3C 4D", 4, "D")]
    public void MissionRewardDependsOnTheLeague(string table, int league, string expected)
    {
        _player.Ranking.SetLeague(league);
        var mission = new Swim
        {
            _rewardUID = "all",
            _leagueRewardUIDs = table.Split(' ').ToDictionary(static each => each[0] - '0', static each => each[1..]),
        };
        Assert.Equal(expected, mission.GetCurrentRewardUID());
        Assert.Null(mission.GetRewards());
    }

    [Theory]
    [InlineData(23.5, 0.6, true)]
    [InlineData(0.5, 23.0, false)]
    [InlineData(0.5, 23.6, true)]
    public void DailyCooldownEndsAtLocalMidnight(double localHour, double hours, bool hasDayPassed)
    {
        const int ahead = 2;
        var cooldown = new Clock(_noon.Date.AddHours(localHour - ahead), ahead);
        Assert.True(cooldown.HasOneDayPassed() && cooldown.HasHoursPassed(24));
        cooldown.Set();
        Assert.Equal(-ahead * TimeSpan.TicksPerHour, cooldown.Ticks);
        cooldown.Now = cooldown.Now.AddHours(hours);
        Assert.Equal(hasDayPassed, cooldown.HasOneDayPassed());
        Assert.Equal(24.0 - (localHour + hours) % 24.0, cooldown.GetCooldownUntilMidnight().TotalHours, 0.001);
        cooldown.Now = cooldown.LastDate.AddHours(25);
        Assert.Equal(-1.0, cooldown.GetRemainingTimeFromHours(24).TotalHours, 0.001);
    }

    [Fact]
    public void CompletedProceduralMissionIsOfferedAgainLater()
    {
        var progression = new MissionsProgression();
        IMission drawn = Make(7, isProcedural: true);
        IMission predefined = Make(4);
        progression.CompleteMission(drawn);
        progression.CompleteMission(predefined);
        progression.CompleteMission(predefined);
        Assert.False(progression.IsSelectable(drawn));
        Assert.False(progression.IsSelectable(predefined));
        Assert.Single(progression.CompletedPredifinedMissions);
        progression.CompleteMission(Make(5));
        Assert.True(progression.IsSelectable(drawn));
    }

    [Fact]
    public void MissionProgressionIsRestoredFromItsFile()
    {
        string path = MissionsProgression.GetFilePath();
        Assert.NotEqual(path, IMissionsProgression.GetFilePath());
        MissionsProgression? read = null;
        Assert.False(IMissionsProgression.Load(ref read, path));

        Walk mission = Make(3);
        mission.Activate();
        mission.TypedData!.StepsDone = 2;
        var stored = new MissionsProgression { FirstConnectionOfTheDay = _noon };
        stored.SetCurrentMissions([mission, null, mission]);
        ExpectError("Mission already in the current missions list : 3");
        stored.SetDailyMission(Make(8, isProcedural: true));
        stored.Save<MissionsProgression>(path);
        Assert.True(IMissionsProgression.Load(ref read, path));
        var data = Assert.IsType<GenericStepMissionData>(read!.CurrentMissions[3]);
        Assert.Equal(2, data.StepsDone);
        Assert.Equal(mission.IdentifierToken, data.IdentifierToken);
        Assert.Equal(_noon, read.FirstConnectionOfTheDay);
        Assert.Equal(8, read.DailyMissionUID);
        Assert.Equal(stored.DailyMissionCooldown.LastDate, read.DailyMissionCooldown.LastDate);

        // A file of another kind can be read, but contains no progress. A damaged file can't be read, and is kept beside the new one.
        new IMissionsProgression().Save<IMissionsProgression>(path);
        Assert.True(IMissionsProgression.Load(ref read, path));
        Assert.Null(read);
        byte[] damaged = [1, 2, 3, 4, 5, 6, 7, 8, 9];
        File.WriteAllBytes(path, damaged);
        Assert.False(IMissionsProgression.Load(ref read, path));
        ExpectError("Read MissionProgression crashed");
        read!.Save<MissionsProgression>(path);
        Assert.Equal(damaged, File.ReadAllBytes($"{path}.damaged"));
        IMissionsProgression.ResetSave(path);
        Assert.False(IMissionsProgression.IsSavePresent(path));
    }

    [Fact]
    public void StoredMissionSettingsKeepTheTypeAndValuesOfEachMission()
    {
        var data = new MissionsSettingsData
        {
            PredefinedMissions =
            [
                new KivoFinishSingleRaceMission
                {
                    _uniqueID = 5,
                    _lapsCount = 4,
                    _conditions = [null, new MinimumLevel { _level = 10 }],
                },
                null,
                new DriftMission { _uniqueID = 6 },
            ],
            DailyMissions = [new DriftMission { _uniqueID = 5 }],
            ProceduralMissions = [null, new TravelDistanceMission { _uniqueID = 9, _quantity = 3f }],
        };
        var settings = DataAsset.Create<MissionsSettings>();
        settings.RawData = DtdTools.Serialize(data);
        ((IAfterLoad)settings).AfterLoad();
        Assert.Equal([5, 6], settings.Data!.PredefinedMissions.Select(static mission => mission!.UniqueID));
        var race = Assert.IsType<KivoFinishSingleRaceMission>(settings.Data.FindMissionByUID(5));
        Assert.Equal(4, race._lapsCount);
        Assert.Equal(1, race.RaceCount);
        Assert.Equal(24, race.MaxDuration);
        Assert.Equal(10, Assert.IsType<MinimumLevel>(Assert.Single(race._conditions!))._level);
        Assert.Equal(3f, Assert.IsType<TravelDistanceMission>(settings.Data.FindMissionByUID(9)).DistanceToTravel);
        settings.Icons =
        [
            new MissionIcon("Missions.DriftMission"),
            new MissionIcon("DriftMission") { _sprite = new Sprite(Texture.White, new Rect(0f, 0f, 1f, 1f), default) },
        ];
        Assert.NotNull(settings.GetIconFromMissionType(new DriftMission()));
    }

    [Fact]
    public void MissionManagerRestoresStoredMissionsExceptFinishedOnes()
    {
        Walk mission = Make(5);
        Walk reached = Make(6);
        reached.IsReached = true;
        Missions manager = Open(mission, reached);
        Assert.False(manager.InitializeMissions(onlyIfSavePresent: true));
        manager.Store = new IMissionsProgression();
        manager.Store.SetCurrentMissions(
            new Dictionary<int, IMissionData?>
            {
                [5] = new GenericStepMissionData { StepsDone = 1 },
                [99] = new(),
                [6] = new(),
            }
        );
        manager.Store.Save<IMissionsProgression>(IMissionsProgression.GetFilePath());
        Assert.True(manager.InitializeMissions(onlyIfSavePresent: true));
        Assert.Equal([mission, null, null], manager.CurrentMissions);
        Assert.Equal("Init", string.Join(' ', manager.Saved));
        Assert.True(new MissionIsNotActive { _missionUID = 6 }.Evaluate());
        Assert.False(new MissionIsNotActive { _missionUID = 5 }.Evaluate());

        // Changes are saved at most once per second. The last changes are saved when the manager is destroyed.
        mission.TypedData!.StepsDone = 2;
        Assert.Equal(1, manager.GetFinishedMissionsCount());
        for (int i = 0; i < 5; i++)
        {
            StepFrames(1);
            mission.TypedData.StepsDone++;
        }
        Assert.InRange(manager.Saved.Count, 1, 2);
        EngineObject.DestroyNow(manager.SceneObject);
        Assert.Equal("MissionDataChanged", manager.Saved[^1]);
        int count = manager.Saved.Count;
        mission.TypedData.StepsDone++;
        Assert.Equal(count, manager.Saved.Count);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void InvalidMissionFileIsReplacedByNewMissions(bool isDamaged)
    {
        Walk first = Make(5);
        Missions manager = Open(first);
        string path = IMissionsProgression.GetFilePath();
        FileUtils.SaveBytesToDisk(path, isDamaged ? [9, 9, 9, 9, 9] : DtdTools.Serialize(new MissionsSettingsData()));
        Assert.True(manager.InitializeMissions(onlyIfSavePresent: true));
        Assert.Equal([first], manager.CurrentMissions);
        Assert.True(manager.GetIsLoaded());
        if (isDamaged)
            ExpectError("Read MissionProgression crashed");
    }

    [Fact]
    public void MissionRewardCanBeCollectedAgainAfterAFailedRequest()
    {
        var goods = new PurchaseDescription();
        goods._consumableDescriptionsDico.Add("prize", new ConsumableDescription { _uniqueID = "prize" });
        new SceneObject("Database").AddComponent<DatabaseManager>().Catalogs.Add(new PurchaseCatalog { Description = goods });
        new SceneObject("Purchases").AddComponent<QuorPurchaseManager>();
        Walk mission = Make(5);
        Walk next = Make(6);
        mission._rewardUID = "prize";
        Missions manager = Open(mission, next);
        manager.StartProgression();
        var services = new Services();
        RequestHelper.Implementation = services;
        List<string> heard = [];
        Collect();
        Assert.Equal((mission, false), (manager.CurrentMissions[0], manager.IsGettingReward));
        ExpectError("Unable to credit the reward.");
        services.Gives = true;
        string token = mission.IdentifierToken;
        manager.Next = next;
        Collect();
        Assert.Equal((next, token), (manager.CurrentMissions[0], services.Contexts[^1]));
        // A mission without a reward ends as well.
        manager.Next = null;
        manager.Credit(next, (success, rewards, after) => heard.Add($"{success} {rewards?.Count} {after?.UniqueID}"));
        Assert.Equal(["False  ", "True 1 6", "True  "], heard);
        // The callback is optional.
        manager.CurrentMissions[0] = mission;
        manager.Credit(mission, null);
        Assert.Null(manager.CurrentMissions[0]);
        RequestHelper.Implementation = null;

        void Collect() => manager.Credit(mission, (success, rewards, after) => heard.Add($"{success} {rewards?.Count} {after?.UniqueID}"));
    }

    private static Walk Make(int id, bool isProcedural = false) =>
        new()
        {
            _uniqueID = id,
            _steps = 2,
            _isProcedural = isProcedural,
        };

    private static Missions Open(params Walk[] missions)
    {
        var settings = DataAsset.Create<MissionsSettings>();
        settings.Data = new MissionsSettingsData { PredefinedMissions = [.. missions] };
        var manager = new SceneObject("Missions").AddComponent<Missions>();
        manager._settings = [.. Enumerable.Repeat(settings, 10)];
        return manager;
    }

    /// <summary>A minimal mission manager. It has one slot, and the test sets the next mission.</summary>
    private sealed class Missions : IMissionsManager
    {
        public IMissionsProgression? Store { get; set; }
        public IMission? Next { get; set; }
        public List<string> Saved { get; } = [];

        public void Credit(IMission mission, IMission.RewardReceivedCallback? callback) => CreditReward(mission, callback);

        protected override void OnGameModeStarted(IGameMode gameMode) { }

        protected override IMission? TryPickNextMissionOnMissionEnd(int slotIndex) => Next;

        protected override IMission? PickNextMission(object? data) => null;

        protected override IMissionsProgression CreateMissionsProgression() => new();

        protected override bool TryLoadProgression() => IMissionsProgression.Load(ref _progression, ProgressionPath);

        protected override void SaveProgression(SaveProgressionOrigin origin) => Saved.Add($"{origin}");

        protected override bool ReplaceObsoleteMissionsOnProgressionLoaded() => false;

        protected override void ChooseMissionsOnProgressionInit()
        {
            IMission first = Settings!.Data!.PredefinedMissions[0]!;
            CurrentMissions.Add(first);
            ActivateMission(first);
        }

        protected override void OnPreLoadProgression() { }

        protected override void OnProgressionLoaded() { }

        protected override void CleanObsoleteMissionsFromProgression() { }

        protected override void SendMissionSkippedAnalytics(IMission mission) { }

        protected override void SendMissionCompletedAnalytics(IMission mission) { }
    }

    private sealed class Services() : ForwardingRequestHelper(new RequestHelper_backend()), IRequestHelper
    {
        public bool Gives { get; set; }
        public List<string> Contexts { get; } = [];

        void IRequestHelper.PerformPurchase(
            QuorPurchaseContext[] contexts,
            IPlayerProfile profile,
            Action<bool, ConsumablesDictionary?, List<RewardList>?>? callback,
            TimeSpan? delay,
            QuorHttpRestRequestPool? requestPool
        )
        {
            Contexts.Add(contexts[0].GenerateContext());
            callback?.Invoke(Gives, null, Gives ? [new RewardListPurchase()] : null);
        }
    }
}
