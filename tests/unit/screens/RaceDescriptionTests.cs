using Database;
using Network;
using RaceSettings;
using Vehicle;
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Screens;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Network;
using Zorvik.Tests.Localization;
using Zorvik.Tests.Net;
using Zorvik.UI;
using MapRace = Zorvik.Brenik.Catalogs.Race;

namespace Zorvik.Tests.Screens;

/// <summary>Tests what the world map shows about a race.</summary>
public sealed class RaceDescriptionTests : GameTest
{
    private const int Track = 1;
    private const int Solo = 10;
    private const int Daily = 11;
    private const int Versus = 12;
    private const int Lesson = 13;
    private const int Clock = 101;
    private const int Gates = 102;
    private const int Plain = 103;

    private readonly MapElementCatalog _map = DataAsset.Create<MapElementCatalog>();
    private readonly GameManager _game = new SceneObject("Game").AddComponent<GameManager>();
    private readonly UIRacePanel _panel;

    public RaceDescriptionTests()
    {
        TestTexts.Load(
            ("GAMEMODE_CHECKPOINT", "gates"),
            ("GAMEMODE_TIMEATTACK", "clock"),
            ("CARDEALER_CATEGORY", "class"),
            ("CHAMPIONSHIP_ICONFINISHIN", "ends in %%date%%"),
            ("CHAMPIONSHIP_ICONFINISHED", "over"),
            ("CHAMPIONSHIP_ICONBEGININ", "in %%date%%"),
            ("CHAMPIONSHIP_DATEDAYS", "%%count%% days"),
            ("CHAMPIONSHIP_DATEDAY", "%%count%% day"),
            ("CHAMPIONSHIP_DATEMONTHS", "%%count%% months"),
            ("CHAMPIONSHIP_DATEMOREYEAR", "years"),
            ("CHAMPIONSHIP_DATEHOURS", "%%count%% hours")
        );
        DatabaseManager.Instance.Catalogs.Add(_map);
        _game.Enabled = false;
        _game.GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile = new QuorPlayerProfile { AuthLogin = "ada", ServerUID = "ada" };
        _game.ServerSettings = new ServerSettings();
        const string starRewards = """
            [{"star":0,"values":[{"currency":"ResourcePoint","value":0.5}]},{"star":1,"values":[{"currency":"ResourcePoint","value":1}]},
             {"star":2,"values":[{"currency":"ResourcePoint","value":1.5}]},{"star":3,"values":[{"currency":"ResourcePoint","value":2}]}]
            """;
        Assert.True(_game.ServerSettings.RewardConfiguration.SetFromJSON(JSONNode.Parse(starRewards)));
        var stars = new RewardStar { RewardBaseList = { Rewards = [new Reward(Consumable.ResourcePoint, 100)] } };
        for (int star = 1; star <= 3; star++)
            stars.AddRewardList(star, star == 3 ? [new Reward(Consumable.XP, 22)] : []);
        var pool = new RewardPool();
        pool.RewardRules.Add(new RewardRule { Rewards = [new Reward(Consumable.ResourcePoint, 30), new Reward(Consumable.XP, 0)] });
        Element[] elements =
        [
            new Zone { _uniqueID = 2, _eventList = [Solo] },
            new TrackElement { _uniqueID = Track, Name = "Larkmoor" },
            new ChampionshipSolo
            {
                _uniqueID = Solo,
                _races = [Clock],
                _suggestedIP = 500,
            },
            new DailyEventSolo
            {
                _uniqueID = Daily,
                Rewards = [new Reward(Consumable.ResourcePoint, 7), new Reward(Consumable.XP, 0), new Reward(Consumable.XP, 3)],
            },
            new EventPvP { _uniqueID = Versus },
            new Tuto { _uniqueID = Lesson },
            new MapRace
            {
                _uniqueID = Clock,
                _type = MapElementType.RaceTimeAttack,
                _trackId = Track,
                _instantReward = stars,
            },
            new MapRace
            {
                _uniqueID = Gates,
                _type = MapElementType.RaceCheckpoint,
                _trackId = Track,
                _instantReward = pool,
            },
            new MapRace
            {
                _uniqueID = Plain,
                _type = MapElementType.Duel,
                _trackId = Track,
            },
        ];
        foreach (Element element in elements)
            _map.AddElement(element);
        _panel = RaceDescription.Add(UiKitRoot());
        _panel.FirstInit();

        static Component UiKitRoot() => new SceneObject("screen").AddComponent<Canvas>();
    }

    // Championship rewards are rounded down to multiples of 5. Stars that the player already has give half their reward.
    [Theory]
    [InlineData(Solo, Clock, "ResourcePoint 325, XP 20")]
    [InlineData(Daily, Gates, "ResourcePoint 7, XP 0, XP 3")]
    [InlineData(Versus, Gates, "ResourcePoint 30")]
    [InlineData(Lesson, Gates, "ResourcePoint 30")]
    [InlineData(Solo, Gates, "")]
    [InlineData(Versus, Clock, "")]
    public void RaceRewardsDependOnTheKindOfEvent(int shown, int race, string expected)
    {
        QuorPlayerProgressionHelper.SetRaceStars(Solo, Clock, 2);
        for (int i = 0; i < 2; i++)
        {
            List<Reward> rewards = _panel._checkpointSubPanel.GetRaceRewards(
                _map.FindMapElementRace(race)!,
                _map.FindMapElementEvent(shown)!
            );
            Assert.Equal(expected, string.Join(", ", rewards.Select(static reward => $"{reward.Type} {reward.Value}")));
            // The caller may change the returned rewards.
            rewards.ForEach(static reward => reward.Value++);
        }
    }

    [Fact]
    public void RacePanelShowsTheDetailsForItsRaceType()
    {
        Show(Versus, Gates);
        var results = new LeaderBoard();
        results.RankFields.AddRange([new RankField { Login = "bob", Value = 60f }, new RankField { Login = "ada", Value = 62.5f }]);
        Show(Solo, Clock, results);
        Assert.Equal("Larkmoor", _panel._textRaceName.Text);
        Assert.Equal("clock", _panel._textRaceMode.Text);
        Assert.False(_panel._textRemainingTime.SceneObject.ActiveSelf);
        Assert.Contains("01:02:50", ((UITimeAttackSubPanel)_panel._timeAttackSubPanel)._textBestTime.Text);
        _panel.OnLeaderBoardUpdated(new LeaderBoard());
        Label best = ((UITimeAttackSubPanel)_panel._timeAttackSubPanel)._textBestTime;
        Assert.Contains("--:--", best.Text);
        // Daily events have no leaderboard.
        Show(Daily, Clock);
        Assert.False(best.SceneObject.ActiveInHierarchy);
        Show(Solo, Clock);
        Assert.True(best.SceneObject.ActiveInHierarchy);

        _map.FindMapElementEvent(Versus)!.VehicleClasses.AddByte(Class.B);
        Show(Versus, Gates);
        Assert.Equal("gates", _panel._textRaceMode.Text);
        Assert.Equal("class B", _panel._textChampionshipClass.Text);
        Assert.True(_panel._imageChampionshipClass.SceneObject.ActiveSelf);
        // The class icon is part of the shipped content, which this test doesn't load.
        ExpectError("to load sprites/ui/vehicleclassblazons/classblazonb");
        Assert.True(
            _panel._checkpointSubPanel._rewardItem1.SceneObject.ActiveSelf
                && !_panel._checkpointSubPanel._rewardItem2.SceneObject.ActiveSelf
        );
        Assert.False(_panel._timeAttackSubPanel.Transform.GetChild(0).SceneObject.ActiveSelf);

        Show(Daily, Gates);
        StepFrames(3);
        Assert.Equal(
            2,
            _panel
                ._checkpointSubPanel._rewardsContent!.GetComponentsInChildren<UIRewardItem>(includeInactive: true)
                .Count(static item => item.RewardGroups[0]._text!.Text.Length > 0)
        );
    }

    [Theory]
    [InlineData(-1f, -0.1f, "over")]
    [InlineData(-1f, 0.5f, "ends in 12h")]
    [InlineData(-1f, 1f, "ends in 1 day")]
    [InlineData(-1f, 1.1f, "ends in 2 days")]
    [InlineData(3f, 9f, "in 3 days")]
    [InlineData(70f, 90f, "in 1 months")]
    [InlineData(800f, 900f, "in years")]
    public void TimedEventShowsItsRemainingTime(float start, float end, string expected)
    {
        DateTime now = new(2026, 3, 1, 12, 0, 0, DateTimeKind.Utc);
        Map.MapUtils.GetTimeEventAvailableInfos(
            now,
            now.AddDays(start),
            now.AddDays(end),
            _map.FindMapElementEvent(Daily),
            out string text,
            out _,
            out _,
            out bool isLocked
        );
        Assert.Equal(expected, text.Replace("\u00A0", " "));
        Assert.Equal(!expected.StartsWith("ends"), isLocked);
    }

    [Fact]
    public void UnknownRaceTypeIsLogged()
    {
        Assert.Throws<NotImplementedException>(() => Show(Versus, Plain));
        ExpectError("Could not find a sub panel");
    }

    [Fact]
    public void DifficultyGaugeRequiresARatedCar()
    {
        var rules = DataAsset.Create<RaceSettingsCatalog>();
        rules.SetDatabaseData(RaceSettingsRecords.Build());
        DatabaseManager.Instance.Catalogs.Add(rules);
        UIIpDifficultyGauge gauge = RaceDescription.AddGauge(_panel);
        Assert.False(gauge.Init(new VehicleStatistics { OverallIP = 0.9f }, _map.FindMapElementRace(Clock)!));
        int colorChanges = 0;
        gauge.ChangeColor += _ => colorChanges++;
        Assert.True(gauge.Init(new VehicleStatistics { OverallIP = 520f }, _map.FindMapElementRace(Clock)!));
        Assert.Equal(("500", 1), (gauge.TextChampionshipIp.Text, colorChanges));
    }

    private void Show(int shown, int race, LeaderBoard? results = null)
    {
        Event found = _map.FindMapElementEvent(shown)!;
        MapRace mapRace = _map.FindMapElementRace(race)!;
        _panel.Init(found, mapRace, DateTime.MinValue, DateTime.MaxValue, results);
        _panel.InitAtMenuShow(found, mapRace);
    }
}
