/*
 * Shows two race panels side by side, from map elements built in code. A new catalog with one
 * track, two events and their races takes the place of any map catalog already loaded. The local
 * Add function then makes a panel for each event and passes it the race, the end time and any
 * results.
 */
using Database;
using Vehicle;
using Zorvik.Assets.Screens;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.GameManagement;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Tests.Net;
using Zorvik.UI;
using MapRace = Zorvik.Brenik.Catalogs.Race;

namespace Zorvik.Visual;

internal sealed class RaceDescriptions : GameScreen
{
    public override string Shows => "two races of the world map: an event of the day with its rewards, and a time attack in a championship";

    protected override void Show()
    {
        // The login must equal that of the rank field below, so that the result belongs to the
        // player.
        GameManager.Instance.GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile = new QuorPlayerProfile
        {
            AuthLogin = "ada",
            ServerUID = "ada",
        };
        MapElementCatalog map = DataAsset.Create<MapElementCatalog>();
        // Removed first, so that a lookup by type can find only the catalog made here.
        DatabaseManager.Instance.Catalogs.RemoveAll(static catalog => catalog is MapElementCatalog);
        DatabaseManager.Instance.Catalogs.Add(map);
        map.AddElement(
            new TrackElement
            {
                _uniqueID = 1,
                Name = "Larkmoor Park",
                RoadType = RoadType.Circuit,
            }
        );
        // The elements refer to each other by ID: this event to race 101, the championship to race
        // 102, and both races to track 1. An ID changed in one place has to change in the other
        // too.
        var daily = new DailyEventSolo
        {
            _uniqueID = 10,
            _races = [101],
            Rewards = [new Reward(Consumable.ResourcePoint, 1200), new Reward(Consumable.KivoTicket, 3), new Reward(Consumable.XP, 40)],
        };
        daily._vehicleClasses.AddByte(Class.B);
        var championship = new ChampionshipSolo
        {
            _uniqueID = 11,
            _races = [102],
            _suggestedIP = 540,
        };
        championship._vehicleSubClasses.AddByte(SubClass.A2);
        var pool = new RewardPool();
        pool.RewardRules.Add(new RewardRule { Rewards = [new Reward(Consumable.ResourcePoint, 350), new Reward(Consumable.XP, 25)] });
        var checkpoints = new MapRace
        {
            _uniqueID = 101,
            _type = MapElementType.RaceCheckpoint,
            _trackId = 1,
        };
        var clock = new MapRace
        {
            _uniqueID = 102,
            _type = MapElementType.RaceTimeAttack,
            _trackId = 1,
        };
        foreach (Element element in new Element[] { daily, championship, checkpoints, clock })
            map.AddElement(element);

        DateTime now = ZorvikTime.UtcNow;
        // Ends 5 hours and 24 minutes from now. The championship below gets the latest possible
        // date instead, so in practice it has no end.
        Add(-440f, daily, checkpoints, now.AddHours(5.4), null);
        var results = new LeaderBoard();
        results.RankFields.Add(new RankField { Login = "ada", Value = 93.482f });
        Add(440f, championship, clock, DateTime.MaxValue, results);

        void Add(float x, Event shown, MapRace race, DateTime end, LeaderBoard? board)
        {
            UIRacePanel panel = RaceDescription.Add(Place);
            ((UiRect)panel.Transform).AnchoredPosition = new Vector2(x, 0f);
            // The gauge is added before the panel is initialized, and filled last.
            UIIpDifficultyGauge gauge = RaceDescription.AddGauge(panel);
            panel.FirstInit();
            panel.Init(shown, race, DateTime.MinValue, end, board);
            panel.InitAtMenuShow(shown, race);
            // The vehicle's 520 lies a little under the 540 that the championship suggests. The
            // daily event sets no suggested value, and its gauge stays empty.
            if (shown is ChampionshipSolo)
                gauge.Init(new VehicleStatistics { OverallIP = 520f }, race);
            else
                gauge.SetEmpty();
        }
    }
}
