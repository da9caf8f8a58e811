/*
 * Runs the missions manager against test services, from the first assignment of missions to
 * payment, expiry and restart. Most tests call `Begin`, which sets the league, opens a manager
 * with the missions of `Settings` and initializes it. A restart is played by destroying the
 * manager's scene object and opening another one; the progress file and the services' player
 * remain and link the two. Saves, requests and expiry happen over frames, so tests step frames
 * before they look at a result.
 */
using System.Net;
using System.Net.Http;
using Database;
using Network;
using Purchase;
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Ui;
using Zorvik.GameManagement;
using Zorvik.Kivo.Catalogs.League;
using Zorvik.Kivo.Missions;
using Zorvik.Kivo.Missions.UI;
using Zorvik.Kivo.Player;
using Zorvik.Missions;
using Zorvik.Network;
using Zorvik.Serialization;
using Zorvik.Tests.Net;
using Zorvik.Tests.Ui;
using Zorvik.UI;
using static Zorvik.Kivo.Missions.KivoMissionsProgression;

namespace Zorvik.Tests.Missions;

/// <summary>The player's missions. Each reward is paid only once, even if a response is lost or the game restarts.</summary>
public sealed class SeriesMissionTests : SignedInTest
{
    /// <summary>
    /// A single payment leaves 5 tickets in the wallet, so a double payment would show as 10.
    /// </summary>
    private static readonly RewardPack _reward = new() { KivoTickets = 5 };

    /// <summary>
    /// The services' rules. IDs 1 to 30 have a reward, so a mission with a higher ID can't be paid.
    /// IDs 2 to 9, which include both one-time missions, are flagged, and only the permanent
    /// mission 1 has the value 2. The tests share this object and must not change it.
    /// </summary>
    private static readonly GameRules _rules = new()
    {
        Experience = LeagueRecords.BuildExperienceRules(),
        Research = ResearchRecords.BuildRules(),
        Duels = DuelRecords.Build(),
        Rewards = RewardRecords.Build() with
        {
            Missions = Enumerable
                .Range(1, 30)
                .ToDictionary(static id => id, static id => new MissionRules(id is > 1 and < 10, _reward, id == 1 ? 2 : 0)),
        },
    };

    public SeriesMissionTests()
        : base(_rules)
    {
        var game = new SceneObject("Game").AddComponent<GameManager>();
        // The component is only needed for its game contexts, which are available while it is
        // disabled.
        game.Enabled = false;
        // The missions find the player through this context, so it has to be set before a manager
        // is initialized.
        game.GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile = Player;
        var goods = new PurchaseDescription();
        // The missions made below name "pay" as their reward, so the purchase catalog has to
        // contain it.
        goods._consumableDescriptionsDico.Add("pay", new ConsumableDescription { _uniqueID = "pay" });
        DatabaseManager database = new SceneObject("Database").AddComponent<DatabaseManager>();
        // The league catalog has no data here. The test that depends on league data adds it.
        database.Catalogs.AddRange([new PurchaseCatalog { Description = goods }, DataAsset.Create<KivoLeagueCatalog>()]);
    }

    /// <summary>
    /// Creates a manager without initializing it, so a test can first prepare files or create views
    /// that wait for missions.
    /// </summary>
    private static KivoMissionsManager Open(KivoMissionsSettingsData data)
    {
        var asset = DataAsset.Create<KivoMissionsSettings>();
        asset.Data = data;
        var manager = new SceneObject("Missions").AddComponent<KivoMissionsManager>();
        // All ten entries are the same asset, so the missions don't depend on which entry the
        // manager picks.
        manager._settings = [.. Enumerable.Repeat(asset, 10)];
        return manager;
    }

    /// <summary>
    /// The type is given separately from the class, because the same class may serve as a mission
    /// of any type.
    /// </summary>
    private static T Mission<T>(int id, MissionType type)
        where T : IMission, new() =>
        new()
        {
            _uniqueID = id,
            _missionType = type,
            _rewardUID = "pay",
        };

    /// <summary>Makes one permanent mission, two one-time ones, and four daily ones.</summary>
    private static KivoMissionsSettingsData Settings() =>
        new()
        {
            PersistentMissions = [Mission<KivoFinishRaceMission>(1, MissionType.Permanent)],
            PredefinedMissions =
            [
                Mission<KivoFinishSingleRaceMission>(2, MissionType.Predefined),
                Mission<KivoWinDuelMission>(3, MissionType.Predefined),
            ],
            DailyMissions =
            [
                Mission<KivoWinCleanDuelMission>(10, MissionType.Daily),
                Mission<KivoWinCleanDuelMission>(11, MissionType.Daily),
                Mission<KivoPerfectStartMission>(12, MissionType.Daily),
                Mission<KivoModifyLiveryMission>(13, MissionType.Daily),
            ],
            _dailyMissionsPools =
            [
                new KivoMissionsPool
                {
                    // The four daily missions have equal weight. IDs 10 and 11 share a class,
                    // which lets the tests see whether a replacement is of another kind.
                    _missionsPool = [.. Enumerable.Range(10, 4).Select(static id => new KivoPooledMissionData(id, 1f))],
                },
            ],
        };

    /// <summary>
    /// The league is set first, because it decides whether daily missions are assigned. A lower
    /// number is a higher league: 9 is the beginners' league and 0 the elite league.
    /// </summary>
    private KivoMissionsManager Begin(int league = 5)
    {
        Player.Ranking.SetLeague(league);
        KivoMissionsManager manager = Open(Settings());
        manager.InitializeMissions(onlyIfSavePresent: false);
        return manager;
    }

    /// <summary>
    /// Prints the slots, then the daily missions. An empty slot prints as 0, so "1 0 3 0 | 10" has
    /// two free slots and one daily mission.
    /// </summary>
    private static string Show(KivoMissionsManager manager)
    {
        string current = string.Join(' ', manager.CurrentMissions.Select(static mission => mission?.UniqueID ?? 0));
        string daily = string.Join(' ', manager.DailyMissions.Select(static mission => mission.UniqueID));
        return $"{current} | {daily}";
    }

    [Fact]
    public void EachMissionSlotIsFilledWithItsOwnMissionType()
    {
        KivoMissionsManager manager = Begin();
        // The permanent mission has the first slot and the one-time missions have the next two.
        // `Settings` has no mission for the fourth, so it stays empty.
        Assert.Equal("1 2 3 0 | 10", Show(manager));
        // After a skip, the next daily mission is of another kind. No mission is assigned twice at the same time.
        IMission? next = manager.SkipMission(manager.DailyMissions[0]);
        // Mission 11 would be next, but it has the same class as the skipped mission 10, so 12
        // follows.
        Assert.Equal(("1 2 3 0 | 12", 12), (Show(manager), next!.UniqueID));
        // The 1 is the index of a slot, not an ID: it ends mission 2. No one-time mission is left
        // to follow it, so a daily one does. Any of them may come except 12, which is active.
        Assert.True(manager.EndMission(1, skipped: false) is { UniqueID: 13 or 10 or 11 });
        Assert.Equal([2], manager.Progression!.CompletedOneTimeMissions);
        Assert.Equal(4, manager.GetTotalActiveMissionsCount());
    }

    [Fact]
    public void DailyMissionsStartAfterTheBeginnersLeague()
    {
        KivoMissionsManager manager = Begin(league: 9);
        // Frees a slot that would be filled by a daily mission in a higher league.
        manager.EndMission(1, skipped: false);
        manager.FillSlots();
        Assert.Equal("1 0 3 0 | ", Show(manager));
        Player.Ranking.SetLeague(8);
        manager.FillSlots();
        // Both open places are filled as soon as the league allows it. The two missions are of
        // different kinds, so 11 is passed over.
        Assert.Equal("1 0 3 0 | 10 12", Show(manager));
    }

    [Fact]
    public void MissionsAreRestoredWithoutAnotherPlayersProgress()
    {
        KivoMissionsManager manager = Begin();
        ((KivoFinishRaceMission)manager.CurrentMissions[0]!).TypedData!.FinishedRaces = 3;
        string before = Show(manager);
        // No frame runs between the change above and this line, so the progress must be saved when
        // the manager is destroyed.
        EngineObject.DestroyNow(manager.SceneObject);
        manager = Open(Settings());
        Assert.True(manager.InitializeMissions(onlyIfSavePresent: true));
        Assert.Equal(before, Show(manager));
        Assert.Equal(0.3f * 10f, ((KivoFinishRaceMission)manager.CurrentMissions[0]!).TypedData!.FinishedRaces);

        // Two players share the device.
        EngineObject.DestroyNow(manager.SceneObject);
        // The file is changed only after its manager is gone, because destroying the manager
        // writes the file.
        KivoMissionsProgression? stored = null;
        Assert.True(IMissionsProgression.Load(ref stored, IMissionsProgression.GetFilePath()));
        stored!._playerUID = "another";
        stored.Save<KivoMissionsProgression>(IMissionsProgression.GetFilePath());
        manager = Open(Settings());
        Assert.True(manager.InitializeMissions(onlyIfSavePresent: true));
        // The other player's file still determines which missions are assigned, but the progress
        // in it starts from 0.
        Assert.Equal(before, Show(manager));
        Assert.Equal(0, ((KivoFinishRaceMission)manager.CurrentMissions[0]!).TypedData!.FinishedRaces);

        // The file's list of completed missions contains an ID that doesn't exist.
        manager.Progression!.CompletedOneTimeMissions.Add(99);
        manager.SetPersistentMissionProgression(4);
        EngineObject.DestroyNow(manager.SceneObject);
        manager = Open(Settings());
        manager.InitializeMissions(onlyIfSavePresent: true);
        // This restart may report the unknown ID. The test only cares about the state that
        // follows.
        ClearErrors();
        // The ID is dropped, and it doesn't cost the player a mission: there are still four.
        Assert.Empty(manager.Progression!.CompletedOneTimeMissions);
        Assert.Equal(4, manager.GetTotalActiveMissionsCount());

        // The services count more races than the mission requires. The card must not show the extra races.
        Assert.True(
            Player.MissionsProfile.SetFromJSON(
                JSONNode.Parse("""{ "missionsProfile": { "currentMissionsIds": [1], "persistentMissionFinishedRaces": 14 } }""")
            )
        );
        // The services report 14 races. The stored value is limited to the mission's step count.
        manager.Progression.UpdateFromMissionProfile(Player.MissionsProfile, manager.MissionsSettingsData!);
        Assert.Equal(
            manager.CurrentMissions[0]!.StepCount,
            manager.Progression.FindPersistentRaces(manager.MissionsSettingsData)!.FinishedRaces
        );
    }

    /// <param name="part">Fraction of the file that is left.</param>
    [Theory]
    [InlineData("missing", 0f)]
    [InlineData("empty", 0f)]
    [InlineData("cut off", 0.5f)]
    [InlineData("nonsense", 1f)]
    [InlineData("of an older version", 1f)]
    public void MissionsAreRestoredFromTheServicesIfTheirFileIsInvalid(string what, float part)
    {
        KivoMissionsManager manager = Begin();
        IMission mission = manager.CurrentMissions[1]!;
        // Mission 2 is finished and collected first, so that the services know a state that
        // differs from a new player's. Otherwise fresh missions could pass for restored ones.
        mission.ForceFinishMission();
        manager.RequestReward(mission, null);
        StepUntil(() => !manager.IsGettingReward);
        StepFrames(2);
        string path = IMissionsProgression.GetFilePath();
        // `List` reads the variable `manager` when it is called, so it describes the old manager
        // here and the new one after the restart.
        string before = List();
        byte[] content = File.ReadAllBytes(path);
        // The fixed seed makes the nonsense the same in each run.
        if (what == "nonsense")
            new Random(1).NextBytes(content);
        // The content is readable, but it holds the base class instead of the progression that the
        // manager stores.
        if (what == "of an older version")
            content = DtdTools.Serialize(new MissionsProgression());
        // This has to come before the file is damaged, because the manager saves when it is
        // destroyed and would replace the damaged content.
        EngineObject.DestroyNow(manager.SceneObject);
        // Keeps the first part of the content: 0.5 cuts it in half, 0 leaves an empty file and 1
        // leaves it whole.
        File.WriteAllBytes(path, content[..(int)(content.Length * part)]);
        if (what == "missing")
            File.Delete(path);
        manager = Open(Settings());
        // A missing file must not prevent the start, so the manager isn't told to require one.
        manager.InitializeMissions(onlyIfSavePresent: false);
        Assert.Equal((true, before), (manager.GetIsLoaded(), List()));
        // Without this list, the finished one-time mission could be assigned and paid again.
        Assert.Equal([2], manager.Progression!.CompletedOneTimeMissions);

        // Returns the IDs of all missions, whatever their slots.
        string List() =>
            string.Join(
                ' ',
                manager.CurrentMissions.OfType<IMission>().Concat(manager.DailyMissions).Select(static each => each.UniqueID).Order()
            );
    }

    /// <summary>The game ended before it knew whether skipping the mission had been paid for.</summary>
    [Theory]
    [InlineData(2, true)]
    [InlineData(0, false)]
    public void PaidMissionSkipIsCompletedAfterARestart(int price, bool leaves)
    {
        KivoMissionsManager manager = Begin();
        StepFrames(2);
        int unwanted = manager.DailyMissions[0].UniqueID;
        // The wallet is changed in the services, because they know after a restart whether the
        // skip was paid for.
        Change(static player => player["wallet"]!["kivoTickets"] = 10);
        // The skip is stored between the two changes, while the player has 10 tickets. After the
        // restart, 8 tickets mean that the price was paid, and 10 mean that it wasn't.
        PendingSkip.Store(manager.DailyMissions[0], Player);
        Change(player => player["wallet"]!["kivoTickets"] = 10 - price);
        Player.Ranking.SetLeague(5);
        EngineObject.DestroyNow(manager.SceneObject);
        manager = Open(Settings());
        manager.InitializeMissions(onlyIfSavePresent: true);
        Assert.Equal(leaves, !manager.TryGetDailyMission(unwanted, out _));
        // A paid skip replaces the mission instead of only removing it, so there is one daily
        // mission in both cases.
        Assert.Single(manager.DailyMissions);
    }

    /// <param name="isSeen">Whether the missions are visible. They aren't in a race.</param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ExpiredDailyMissionsKeepUnclaimedRewards(bool isSeen)
    {
        KivoMissionsManager manager = Begin();
        // Each finished one-time mission makes room for another daily one, which gives three with
        // the first.
        manager.EndMission(1, skipped: false);
        manager.EndMission(2, skipped: false);
        Assert.Equal(3, manager.DailyMissions.Count);
        // A visible page is represented by a listener to the event. Without one the list stays
        // empty, but the missions must be replaced all the same.
        List<int> changed = [];
        if (isSeen)
            manager.DailyMissionChangedEvent += (former, next) => changed.Add(former.UniqueID);
        IMission earned = manager.DailyMissions[1];
        // The mission is finished but its reward isn't requested, so replacing it would lose the
        // reward.
        earned.ForceFinishMission();
        // Taken before the dates change, in the order in which the replacements are expected.
        int[] others = [manager.DailyMissions[0].UniqueID, manager.DailyMissions[2].UniqueID];
        // 25 hours is just over the limit of 24, so all three missions are due, including the
        // finished one.
        foreach (KivoCooldown cooldown in manager.Progression!.DailyMissionsCooldown.Values)
            cooldown._lastDate -= TimeSpan.FromHours(25);
        StepUntil(() =>
            manager.DailyMissions.All(mission => mission == earned || !manager.GetMissionCooldown(mission)!.HasHoursPassed(24))
        );
        Assert.Equal(isSeen ? others : [], changed);
        Assert.Contains(earned, manager.DailyMissions);
        // The replacements come from a pool of four while several missions are active, so
        // duplicates would be easy to produce.
        Assert.Equal(manager.DailyMissions.Count, manager.DailyMissions.Distinct().Count());
    }

    [Fact]
    public void MissionDoesNotExpireWhileThePlayerPaysToSkipIt()
    {
        KivoMissionsManager manager = Begin();
        IMission mission = manager.DailyMissions[0];
        // The stored skip is what protects the mission. It is due from the next line on.
        PendingSkip.Store(mission, Player);
        manager.GetMissionCooldown(mission)!._lastDate -= TimeSpan.FromHours(25);
        // Lets 11 seconds of engine time pass, so that the mission has time to expire if the
        // pending skip doesn't hold it back.
        float end = ZorvikTime.RealtimeSinceStartup + 11f;
        while (ZorvikTime.RealtimeSinceStartup < end)
            StepFrames(60);
        Assert.True(manager.IsCurrentDailyMission(mission));
        PendingSkip.Clear();
        // The mission was only held back: once the skip is cleared, it expires without any other
        // change.
        StepUntil(() => !manager.IsCurrentDailyMission(mission));
    }

    /// <summary>The missions were assigned while the clock was a year ahead. They stay for one more day, and are then replaced.</summary>
    [Fact]
    public void DailyMissionsWithAFutureDateExpireAfterADay()
    {
        KivoMissionsManager manager = Begin();
        IMission mission = manager.DailyMissions[0];
        KivoCooldown cooldown = manager.GetMissionCooldown(mission)!;
        cooldown._lastDate += TimeSpan.FromDays(365);
        // Waits until the manager has corrected the date. Without a correction, about 366 days
        // would remain instead of at most 24 hours.
        StepUntil(() => manager.GetMissionCooldown(mission)!.GetRemainingTimeFromHours(24) <= TimeSpan.FromHours(24));
        Assert.Contains(mission, manager.DailyMissions);
        // Uses the cooldown object from before the correction, so the manager has to correct that
        // object in place rather than replace it.
        cooldown._lastDate -= TimeSpan.FromHours(25);
        StepUntil(() => !manager.DailyMissions.Contains(mission));
    }

    [Fact]
    public void MissionProgressIsSavedLaterIfAWriteFails()
    {
        KivoMissionsManager manager = Begin();
        StepFrames(2);
        string path = IMissionsProgression.GetFilePath();
        File.Delete(path);
        // A directory with the file's name makes each attempt to write the file fail.
        Directory.CreateDirectory(path);
        ((KivoFinishRaceMission)manager.CurrentMissions[0]!).TypedData!.FinishedRaces = 3;
        // Enough frames for an attempt to save, which must report its failure and keep the change.
        StepFrames(90);
        ExpectError("Missions can't be saved");
        Directory.Delete(path);
        // Nothing changes the progress again, so only a repeated attempt can write it.
        StepFrames(1000);
        KivoMissionsProgression? stored = null;
        Assert.True(IMissionsProgression.Load(ref stored, path));
        // The stored list isn't indexed like the manager's slots: the race data of slot 0 is at
        // index 1.
        Assert.Equal(3, ((FinishRaceData)stored!.CurrentMissions[1]).FinishedRaces);
    }

    [Fact]
    public void MissionIsReplacedOnlyWhenTheServicesPayItsReward()
    {
        KivoMissionsManager manager = Begin();
        List<string> heard = [];
        IMission unknown = manager.CurrentMissions[2]!;
        IMission mission = manager.CurrentMissions[1]!;
        // ID 40 is outside the services' rules, so its reward will be refused.
        unknown._uniqueID = 40;
        // The ID was changed behind the progression's back, so it has to be given the missions
        // again.
        manager.Progression!.SetCurrentMissions(manager.CurrentMissions);
        unknown.ForceFinishMission();
        mission.ForceFinishMission();
        StepFrames(2);
        // The file as it was before any reward was collected. It is put back below to play a game
        // that was killed too early.
        byte[] before = File.ReadAllBytes(IMissionsProgression.GetFilePath());
        Collect(unknown);
        // After the refusal the mission keeps its slot, and the manager is ready for another
        // request.
        Assert.Equal(("1 2 40 0 | 10", false), (Show(manager), manager.IsGettingReward));
        // The token is read now, because the mission is replaced once it has been collected.
        string run = mission.IdentifierToken;
        Collect(mission);
        // A refusal passes neither rewards nor a next mission, so only the spaces between them
        // remain in the text.
        Assert.Equal(["False  ", "True 1 13"], heard);
        // Request the same reward again, with the token of the first request.
        Player.MissionsProfile.CollectedMissionUID = 2;
        // The repeated request succeeds, so a client that missed the first answer can continue.
        // The token identifies it as the same collection, and the wallet stays at 5.
        Assert.True(SendRequest(new GSUpdateMissionsProfileRequest(Player.MissionsProfile, "pay", null, run)));
        Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));
        Assert.Equal(5f, Player.WalletProfile.KivoTickets);
        Assert.Equal(manager.Progression.SynchronizationDate, Player.MissionsProfile.SynchronizationDate);

        // The game was killed before it received the response, but the services have the state of the missions.
        EngineObject.DestroyNow(manager.SceneObject);
        // The file is put back after the manager is gone, so that its last save can't replace the
        // old content.
        File.WriteAllBytes(IMissionsProgression.GetFilePath(), before);
        manager = Open(Settings());
        manager.InitializeMissions(onlyIfSavePresent: true);
        // The old file still has mission 2 in its slot. The services' newer state wins, so the
        // mission is completed and isn't offered again.
        Assert.Equal([2], manager.Progression!.CompletedOneTimeMissions);
        Assert.DoesNotContain(manager.CurrentMissions, static each => each?.UniqueID == 2);
        Assert.Equal(4, manager.GetTotalActiveMissionsCount());

        void Collect(IMission target)
        {
            // Waits for one more entry than before, so an earlier answer can't end the wait.
            int count = heard.Count;
            manager.RequestReward(target, (success, rewards, next) => heard.Add($"{success} {rewards?.Count} {next?.UniqueID}"));
            StepUntil(() => heard.Count > count);
            StepFrames(2);
            // Lets later requests through if a refused one has paused the queue.
            Backend.PauseRequestsExecuter(false);
        }
    }

    /// <summary>The player requests the reward twice, and leaves the page before the reward arrives.</summary>
    [Fact]
    public void MissionRewardIsPaidOnceIfItsCardIsDestroyed()
    {
        Canvas canvas = new SceneObject("Canvas").AddComponent<Canvas>();
        // `Begin` isn't used here, because the line below must exist before the missions are
        // initialized.
        KivoMissionsManager manager = Open(Settings());
        // The line is created before a new player has any missions.
        var line = new SceneObject("Line", typeof(UiRect)).AddComponent<MissionItemUILite>();
        line._text = line.SceneObject.AddComponent<LocalizedRichText>();
        Player.Ranking.SetLeague(5);
        manager.InitializeMissions(onlyIfSavePresent: false);
        // The line must notice that the missions have arrived, because nothing in the test
        // refreshes it.
        Assert.Equal("1", line._text._replacementStrings["%%count2%%"]);

        IMission mission = manager.CurrentMissions[1]!;
        mission.ForceFinishMission();
        MissionItemUI card = MakeCard(canvas, mission);
        card.OnCollectRewardClicked();
        List<bool> heard = [];
        // The first request is still running, so this one must be answered with False and must not
        // pay.
        manager.RequestReward(mission, (success, _, _) => heard.Add(success));
        // The page that asked for the reward is gone before the answer. The manager has to finish
        // the payment and replace the mission without it.
        EngineObject.DestroyNow(card.SceneObject);
        StepUntil(() => !manager.IsGettingReward);
        Assert.Equal((5f, "False"), (Player.WalletProfile.KivoTickets, string.Join(' ', heard)));
        Assert.False(manager.IsCurrentMission(mission));
    }

    /// <summary>The services have paid a reward, but their response was lost. Collecting the reward again doesn't change the wallet.</summary>
    [Fact]
    public void MissionRewardIsPaidOnceAfterALostResponse()
    {
        KivoMissionsManager manager = Begin();
        IMission mission = manager.CurrentMissions[1]!;
        mission.ForceFinishMission();
        MissionItemUI card = MakeCard(new SceneObject("Canvas").AddComponent<Canvas>(), mission);
        HttpMessageHandler line = WebTransfer.DefaultHandler;
        // Wraps the normal handler, so requests still reach the services and only the answers are
        // lost.
        WebTransfer.DefaultHandler = new BrokenResponses { InnerHandler = line };
        card.OnCollectRewardClicked();
        StepUntil(() => !manager.IsGettingReward);
        // The handler is static. It is put back so that the following requests, and other tests,
        // get their answers.
        WebTransfer.DefaultHandler = line;
        Backend.PauseRequestsExecuter(false);
        // The manager can't know that the reward was paid, so it keeps the mission and the player
        // can collect again.
        Assert.True(manager.IsCurrentMission(mission));
        // Loads the player from the services, which shows that the payment did take place there.
        Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));
        Assert.Equal(5f, Player.WalletProfile.KivoTickets);
        card.OnCollectRewardClicked();
        StepUntil(() => !manager.IsCurrentMission(mission));
        Assert.Equal(5f, Player.WalletProfile.KivoTickets);
        // The line before checks the wallet in the game. Loading the player again checks the
        // services' wallet too.
        Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));
        Assert.Equal(5f, Player.WalletProfile.KivoTickets);
    }

    /// <summary>
    /// Builds a card without a complete page. The canvas is passed in, so that each test decides
    /// where the card lives.
    /// </summary>
    private static MissionItemUI MakeCard(Canvas canvas, IMission mission)
    {
        UiRect place = UiKit.Box(canvas);
        // The box is inactive while the card gets its parts and settings, so nothing that depends
        // on activation sees an unfinished card.
        place.SceneObject.SetActive(false);
        var card = place.SceneObject.AddComponent<MissionItemUI>();
        UiKit.Column(canvas).Fill(card);
        card._settings = DataAsset.Create<MissionsUISettings>();
        card.Init(mission);
        return card;
    }

    private sealed class BrokenResponses : DelegatingHandler
    {
        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            // The request is completed before its answer is replaced. Failing earlier would test a
            // request that never arrived, not a lost answer.
            HttpResponseMessage answer = await base.SendAsync(request, cancellationToken);
            // Messages pass unchanged. Any other answer becomes error 502, which doesn't tell the
            // game whether its request was carried out.
            return request.RequestUri!.AbsolutePath.EndsWith(BackendProtocol.MessagesPath, StringComparison.Ordinal)
                ? answer
                : new HttpResponseMessage(HttpStatusCode.BadGateway);
        }
    }

    /// <summary>The services store the player's progress in e-sport missions, and determine the next mission.</summary>
    [Fact]
    public void NextESportMissionStartsWithoutEarlierProgress()
    {
        Player.Ranking.SetLeague(5);
        KivoMissionsManager manager = Restart();
        // Two of the three required races, so the mission is in progress but can't be collected
        // yet.
        Races(manager).FinishedRaces = 2;
        // Gives the manager time to send the progress. The restart below reads it back from the
        // services.
        StepFrames(90);
        manager = Restart();
        Assert.Equal((0, 2), (PlaceOf(manager), Races(manager).FinishedRaces));

        // The player collects at the moment of completion, and the response takes a while.
        Backend.PauseRequestsExecuter(true);
        // Completes the mission right before it is collected, so the services may not have heard
        // of the last race yet.
        Races(manager).FinishedRaces = 3;
        manager.RequestReward(manager.EsportMissions[0], null);
        StepFrames(90);
        List<bool> impatient = [];
        manager.RequestReward(manager.EsportMissions[0], (success, _, _) => impatient.Add(success));
        manager.SkipEsportMission(manager.EsportMissions[0], (success, _, _) => impatient.Add(success));
        // Both callbacks have run although no frame has passed: while a reward is on its way, a
        // second collection and a skip are refused at once.
        Assert.Equal([false, false], impatient);
        Backend.PauseRequestsExecuter(false);
        StepUntil(() => !manager.IsGettingReward);
        // The next mission has the same class and the same kind of data, so the 3 races of the
        // former one could easily be carried over.
        Assert.Equal((1, 0), (PlaceOf(manager), Races(manager).FinishedRaces));
        StepFrames(90);
        manager = Restart();
        // The services must not have attached the old progress to the new mission either.
        Assert.Equal((1, 0), (PlaceOf(manager), Races(manager).FinishedRaces));

        static FinishRaceData Races(KivoMissionsManager manager) => (FinishRaceData)manager.EsportMissions[0].Data!;
        // Finds the mission's position in the services' list, where IDs are texts. 0 is the first
        // mission and 1 the one after it.
        static int PlaceOf(KivoMissionsManager manager) =>
            _rules.Rewards!.ESportMissions.FindIndex(each => each.UID == $"{manager.EsportMissions[0].UniqueID}");

        KivoMissionsManager Restart()
        {
            // On the first call there may be no manager yet.
            if (KivoMissionsManager.Instance is { } former)
                EngineObject.DestroyNow(former.SceneObject);
            // The player is loaded before the manager is opened, so the manager starts from the
            // progress that the services have stored.
            Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));
            KivoMissionsSettingsData data = Settings();
            // The missions take their IDs from the services' rules, as both sides have to agree on
            // which one is next. Two are enough for one change of mission.
            data.EsportMissions =
            [
                .. _rules
                    .Rewards!.ESportMissions.Take(2)
                    .Select(static each => new KivoFinishRaceMission
                    {
                        _uniqueID = int.Parse(each.UID),
                        _missionType = MissionType.ESport,
                        _raceCount = 3,
                    }),
            ];
            KivoMissionsManager begun = Open(data);
            begun.InitializeMissions(onlyIfSavePresent: false);
            return begun;
        }
    }

    [Theory]
    [InlineData(5, false)]
    [InlineData(0, true)]
    public void ESportMissionsUnlockInTheEliteLeague(int league, bool isOpen)
    {
        // The card needs league data to decide whether it is locked, and the catalog from the
        // constructor is empty.
        DatabaseManager
            .Instance.GetCatalog<KivoLeagueCatalog>()!
            .SetDatabaseData(new KivoLeagueCatalogData { Configuration = new KivoLeagueConfiguration(1) });
        Canvas canvas = new SceneObject("Canvas").AddComponent<Canvas>();
        KivoMissionsManager manager = Begin(league);
        UiRect place = UiKit.Box(canvas);
        place.SceneObject.SetActive(false);
        var card = place.SceneObject.AddComponent<EsportMissionItemUI>();
        UiKit.Column(canvas).Fill(card);
        card._settings = DataAsset.Create<MissionsUISettings>();
        // Any mission will do, because the league alone decides which container is shown.
        // `Settings` has no e-sport missions.
        card.Init(manager.CurrentMissions[1]);
        Assert.Equal(isOpen, card._missionContainer.ActiveSelf);
        Assert.Equal(!isOpen, card._lockedContainer.ActiveSelf);
    }

    /// <summary>Each shipped mission has texts, and a reward in every league. Each daily mission is available in at least one league.</summary>
    [Fact]
    public void ShippedMissionsHaveTextsRewardsAndPools()
    {
        // The missions are written and read once, so the checks apply to what the game would load
        // and not to the objects in memory.
        KivoMissionsSettingsData data = DtdTools.Deserialize<KivoMissionsSettingsData>(DtdTools.Serialize(MissionRecords.Build()))!;
        IMission[] all =
        [
            .. data
                .PersistentMissions.Concat(data.PredefinedMissions)
                .Concat(data.DailyMissions)
                .Concat(data.EsportMissions)
                .OfType<IMission>(),
        ];
        // IDs must be unique across all types, because progress, rewards and completed missions
        // are found by ID alone.
        Assert.Equal(all.Length, all.Select(static mission => mission.UniqueID).Distinct().Count());
        HashSet<string> texts = [.. MissionRecords.Texts.Select(static text => text.Id)];
        Assert.DoesNotContain(all, mission =>
            !texts.Contains(mission.LocalizedTitle.Identifier) || !texts.Contains(mission.Description.Identifier)
        );
        RewardRules rules = RewardRecords.Build();
        foreach (MissionRules mission in rules.Missions.Values)
        {
            // Covers the leagues from elite (0) to beginners (9). Experience alone isn't enough:
            // each reward also needs tickets or points.
            for (int league = 0; league <= 9; league++)
                Assert.True(mission.FindReward(league) is { Experience: > 0 } reward && reward.KivoTickets + reward.ResourcePoints > 0);
        }
        // Both the IDs and their order must match, or the game and the services would disagree
        // about the next mission.
        Assert.Equal(
            data.EsportMissions.Select(static mission => $"{mission!.UniqueID}"),
            rules.ESportMissions.Select(static mission => mission.UID)
        );
        // Leagues 1 to 8 are combined, so a daily mission may be missing from some pools but not
        // from all of them.
        IEnumerable<int> drawn = Enumerable
            .Range(1, 8)
            .SelectMany(league => data.GetDailyMissionsPool(league)!.MissionsPool)
            .Select(static entry => entry.MissionUID);
        // Only the drawn IDs are sorted, so the daily missions themselves have to be listed by
        // ascending ID. An ID in a pool without a mission fails here too.
        Assert.Equal(data.DailyMissions.Select(static mission => mission!.UniqueID), drawn.Distinct().Order());
    }
}
