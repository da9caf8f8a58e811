using Database;
using Jobs;
using Purchase;
using QuorProfile;
using SeasonalContent;
using Zorvik.Assets.Ui;
using Zorvik.Assets.WorldMap;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.GameManagement;
using Zorvik.Tests.Localization;
using Zorvik.UI;
using MapRace = Zorvik.Brenik.Catalogs.Race;

namespace Zorvik.Tests.Events;

/// <summary>Events around one car: their tiers, what they change in races, and the car while it is being worked on.</summary>
public sealed class CarEventTests : GameTest
{
    private static CarEventDescription Describe(params int[] races)
    {
        int id = 0;
        return new CarEventDescription(7)
        {
            _mapElementEventId = 3,
            _unlockedZoneId = 2,
            _racingTiers =
            [
                .. races.Select(count => new CarEventTierDescription
                {
                    _tierPurchasableUniqueID = "prize",
                    _tierRaces = [.. Enumerable.Range(0, count).Select(_ => new CarEventRaceDescription { _raceUID = ++id })],
                }),
            ],
        };
    }

    [Fact]
    public void RacesOfACarEventAreNumberedAcrossItsTiers()
    {
        CarEventDescription contest = Describe(2, 3);
        Assert.Equal([0, 0, 1, 1, 1, 2, 2], new[] { 0, 1, 2, 3, 4, 5, 7 }.Select(contest.ComputeTierIndexFromRaceIndex));
        Assert.Equal([1, 2, 3], contest.FindFinishedRacesFromGlobalIndex(3).Select(static race => race.RaceUID));
        Assert.Equal(5, contest.FindFinishedRacesFromGlobalIndex(9).Count);
        Assert.Null(contest.FindRaceFromGlobalIndex(5));
        Assert.Equal(4, contest.FindRaceIndex(new CarEventRaceDescription { _raceUID = 5 }));
        Assert.Equal(-1, contest.FindRaceIndex(new CarEventRaceDescription { _raceUID = 6 }));
        Assert.Equal(0, Describe().ComputeTierIndexFromRaceIndex(4));
        Assert.Equal(-1, contest.FindTierIndex(new CarEventTierDescription()));
    }

    [Fact]
    public void RaceGetsItsOwnValuesBackWhenOverridesAreRemoved()
    {
        var race = new MapRace(MapElementType.RaceDerby) { LapCount = 3, OpponentCount = 5 };
        var rewards = new RewardPool { RewardRules = [new RewardRule(1, [new Reward(Consumable.ResourcePoint, 40)])] };
        var changes = new RaceOverrider
        {
            _overrideFlags = MapRace.OverrideTarget.LapCount | MapRace.OverrideTarget.Rewards,
            _lapCount = 2,
            _opponentCount = 9,
            _rewards = rewards,
        };
        Assert.Equal(2, changes.GetOverriddenValue<int>(race, MapRace.OverrideTarget.LapCount));
        Assert.Equal(5, changes.GetOverriddenValue<int>(race, MapRace.OverrideTarget.OpponentCount));
        Assert.Throws<NotImplementedException>(() => changes.GetOverriddenValue<int>(race, MapRace.OverrideTarget.DifficultyUID));
        Assert.Equal(3, race.LapCount);
        Assert.True(changes.OverridesTarget(MapRace.OverrideTarget.None));
        changes.ApplyOverrides(race);
        Assert.Equal(2, race.LapCount);
        Assert.Equal(5, race.OpponentCount);
        Assert.Equal(rewards, race.GetInstantReward());
        race.SetOverride(MapRace.OverrideTarget.OpponentCount, 1);
        changes.RemoveOverrides(race);
        Assert.Equal(3, race.LapCount);
        Assert.Equal(5, race.OpponentCount);
        Assert.Null(race.GetInstantReward());
        changes.ApplyOverrides(null);
    }

    [Fact]
    public void CarEventJsonContainsTiersAndRaceRewards()
    {
        CarEventDescription contest = Describe(1, 1);
        RaceOverrider changes = contest.RacingTiers[1].TierRaces[0].Overrider;
        changes._overrideFlags = MapRace.OverrideTarget.Rewards;
        changes._rewards = new RewardPool();
        JSONNode json = contest.ToJSONString();
        Assert.Equal("2", json["seasonalContentUnlockedZone"]!.AsText);
        Assert.Equal("3", json["event"]!.AsText);
        JSONNode[] tiers = [.. ((JSONArray)json["Tiers"]!).OfType<JSONNode>()];
        JSONNode[] races = [.. tiers.Select(static tier => ((JSONArray)tier["races"]!).First()!)];
        Assert.Equal("1", tiers[1]["Index"]!.AsText);
        Assert.Equal("prize", tiers[1]["item"]!.AsText);
        Assert.Equal("2", races[1]["UID"]!.AsText);
        Assert.Equal([false, true], races.Select(static race => race.HasKey("rewards")));
    }

    [Fact]
    public void CustomAgentsOfACarEventAreUsedInEveryPhase()
    {
        var further = new CarEventAgentResults();
        CarEventDescription contest = Describe();
        contest._customAgents = [further];
        Assert.Equal<SeasonalContentAgent>([contest.AgentOngoing, further], contest.GetAgent(SeasonalContentPhase.Ongoing));
        Assert.Equal<SeasonalContentAgent>([further], contest.GetAgent(SeasonalContentPhase.Unknown));
        Assert.Equal<SeasonalContentAgent>(
            [contest.AgentPreview, contest.AgentOngoing, contest.AgentResults, further],
            contest.GetAllAgents()
        );
    }

    [Theory]
    [InlineData(new float[] { 1000f, 50f }, new float[] { 800f }, 60)]
    [InlineData(new float[] { 1000f }, new float[] { 1000f }, 0)]
    [InlineData(new float[] { 1000f }, new float[] { 800f }, 20)]
    [InlineData(new float[0], new float[0], 0)]
    public void RebateIncludesAllCurrencies(float[] usual, float[] now, int percent)
    {
        Assert.Equal(percent, CarEventUI.ComputeRebate(Make(now), Make(usual)));

        static ConsumablesDictionary Make(float[] amounts)
        {
            var prices = new ConsumablesDictionary();
            for (int i = 0; i < amounts.Length; i++)
                prices.BankConsumables((Consumable)i, amounts[i]);
            return prices;
        }
    }

    [Theory]
    [InlineData(3, 5, 61)]
    [InlineData(6, 10, 61)]
    [InlineData(1, 5, 20)]
    [InlineData(4, 8, 50)]
    [InlineData(4, 6, 67)]
    [InlineData(0, 0, 0)]
    public void CarEventCompletionPercentageIsRoundedUp(int finished, int total, int percent) =>
        Assert.Equal(percent, NavigatorUI.ComputeCompletion(finished, total));

    /// <summary>The event's screen works even if no catalog contains its races and its car.</summary>
    [Fact]
    public void CarEventScreenOpensIfCatalogsLackItsRacesAndCar()
    {
        TestTexts.Load([
            .. CarEventTexts.Texts.Concat(RaceChoice.Texts).Select(static text => (text.Id, text.English)),
            ("COMMON_CANCEL", "Cancel"),
        ]);
        DatabaseManager.Instance.Catalogs.Add(DataAsset.Create<global::Vehicle.Catalog>());
        GameManager game = new SceneObject("Game").AddComponent<GameManager>();
        game.Enabled = false;
        IPlayerProfileGameContext players = game.GetGameContext<IPlayerProfileGameContext>()!;
        players.PlayerProfile = new Zorvik.Kivo.Player.KivoPlayerProfile { ServerUID = "p1" };
        CarEventDescription contest = Describe(3, 3);
        players.OpenCareer().GetOrCreateCarEvent(contest).CurrentRaceIndex = 4;
        Assert.True(contest.AgentOngoing.Start(contest, players.PlayerProfile));

        CarEventUI screen = CarEventScreen.Add(UiKit.Screen())._carEventUI;
        screen.Bind(contest.AgentOngoing);
        screen.SceneObject.SetActive(true);
        StepFrames(2);
        screen.Show();
        StepFrames(60);
        Assert.True(screen._menuRoot.ActiveSelf);
        TierUI[] tiers = [.. screen.GetComponentsInChildren<TierUI>()];
        Assert.Equal([ICarEventStepUI.State.Finished, ICarEventStepUI.State.Current], tiers.Select(static tier => tier.CurrentState));
        Assert.Equal(
            [ICarEventStepUI.State.Finished, ICarEventStepUI.State.Current, ICarEventStepUI.State.Locked],
            tiers[1].RaceTiles.Select(static race => race.CurrentState)
        );
        Assert.Equal("67%", screen._navigator._completionText.Text);
        tiers[1].RaceTiles[1].OnClick();
        tiers[1].RaceTiles[1].OnRaceConfirmation();
        MenuContext.MenuContextManager.PopCurrentContext(ignoreModal: false);
        StepFrames(60);
        Assert.False(screen._menuRoot.ActiveSelf);
    }

    /// <summary>While a car is being worked on, the panel counts down, and reports the end of the work.</summary>
    [Fact]
    public void UnavailableCarPanelCountsDownUntilTheCarIsReady()
    {
        GameManager game = new SceneObject("game").AddComponent<GameManager>();
        game.Enabled = false;
        new SceneObject("clock").AddComponent<ZorvikTime>()._InitializeReference(new DateTime(2026, 7, 1, 12, 0, 0, DateTimeKind.Utc));
        var place = new SceneObject("Panel", typeof(UiRect));
        UIUnavailableVehiclePanel panel = place.AddComponent<UIUnavailableVehiclePanel>();
        panel._gauge = place.AddComponent<Gauge>();
        panel._availableText = new SceneObject("Time", typeof(UiRect)).AddComponent<Label>();
        panel._fastTrackCostText = new SceneObject("Price", typeof(UiRect)).AddComponent<Label>();
        int calls = 0;
        panel.Initialize(new QuorCarEventProfile(), new QuorVehicleProfile(), () => calls++);
        panel.OnFastTrackButtonPressed();
        StepFrames(2);
        Assert.Equal((0, ""), (calls, panel._availableText.Text));

        Painting work = new SceneObject("work").AddComponent<Painting>();
        work._ResumeFromProfile(
            new QuorCarEventProfile(),
            new QuorJobProfile(300f, 1, JobType.VehiclePainting) { StartTime = ZorvikTime.Now.AddSeconds(-210) }
        );
        panel.Follow(work);
        StepFrames(2);
        Assert.Equal(0.7f, panel._gauge.Value, 0.01f);
        Assert.Contains("29", panel._availableText.Text);
        StepFrames(88 * 60);
        Assert.Equal(0, calls);
        // The panel reports the end of its countdown one second early, and then the end of the work.
        StepFrames(70);
        Assert.Equal((1, true), (calls, panel._gauge.Value > 0.98f));
        StepFrames(60);
        Assert.Equal(2, calls);
    }

    private sealed class Painting : Job<QuorJobProfile>
    {
        public override QuorPurchaseContext[]? GetRequiredPurchaseContexts() => null;

        public override string GetLocalizedName(JobNameFormat format) => "paint";
    }
}
