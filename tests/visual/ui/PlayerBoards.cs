/*
 * Fills leaderboard screens with generated drivers, one of whom stands for the player. The base
 * class selects the season, gives the profile its ID and hands a column to the subclass. Most
 * subclasses then turn ranked drivers into JSON with MakeResponse and let a board object of the
 * game parse it, so the data takes the same form as a response. The season and grand prix boards
 * also give the tiers in that response to the event manager before the list is loaded. The
 * friends' times at the end stand apart and clone their cards from a template.
 */
using System.Globalization;
using System.Text.Json.Nodes;
using Database;
using SeasonalContent;
using Social;
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Ui;
using Zorvik.Assets.WorldMap;
using Zorvik.Common;
using Zorvik.GameManagement;
using Zorvik.Kivo.Elite.UI;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Kivo.Player;
using Zorvik.Network;
using Zorvik.Servers;
using Zorvik.UI;

namespace Zorvik.Visual;

/// <summary>A leaderboard with the season's drivers and the player, as the services send it.</summary>
public abstract class PlayerBoard : GameScreen
{
    private const int Pool = 4;
    /// <summary>
    /// Counts from zero, so the player is in the twelfth row. MakeResponse moves the player up when
    /// there are fewer rows.
    /// </summary>
    private const int OwnPlace = 11;

    /// <summary>
    /// An empty name, very long ones, markup and several scripts. They are used in turn, and only
    /// when LOOK_ROWS asks for a number of rows that differs from the number of drivers.
    /// </summary>
    private static readonly string[] _hardNames =
    [
        "",
        "Anneke",
        "速水 あおい",
        "WWWWWWWWWWWWWWWWWWWW",
        "<color=red>Bo</color>",
        "김하늘",
        "Gwendolyn van der Meulen-Okonkwo",
        "<sprite=3>",
        "王小明",
        "Ægir Þórsson",
    ];

    public override string Variables => "LOOK_ROWS=200: number of players, some with names that are hard to fit";

    /// <summary>
    /// The rankings are made for this fixed moment and not for the time of the clock.
    /// </summary>
    private protected static readonly DateTimeOffset Day = new(2026, 6, 20, 12, 0, 0, TimeSpan.Zero);

    private protected static readonly GrandPrixRules Rules = GrandPrixServiceRules.Build();
    private protected static readonly SeasonDrivers Drivers = new(
        new GameRules { Duels = DuelRecords.Build(), Experience = LeagueRecords.BuildExperienceRules() }
    );

    private protected GPEventManager Events { get; private set; } = null!;

    /// <summary>
    /// Sealed, so a subclass can't skip the setup and fills in only the overload that takes a
    /// column.
    /// </summary>
    protected sealed override void Show()
    {
        Events = GPEventManager.TryGetInstance ?? new SceneObject("Events").AddComponent<GPEventManager>();
        Events.SetCurSeason(GPEventManager.FindSeason(Season.UID)!);
        // Must stay the same as the UID that MakeResponse writes into one row, because that ties
        // the row to the player.
        GameManager.Instance.PlayerProfile!.ServerUID = "me";
        Show(new PageFrame(Place, "GP_PAGE").Columns(1f)[0]);
    }

    private protected abstract void Show(VerticalLayout column);

    private protected static GrandPrixSeason Season => Rules.Seasons[0];
    /// <summary>
    /// Ranked anew on each access, as is InEvent.
    /// </summary>
    private protected static List<BoardDriver> InSeason => Drivers.RankForSeason(Rules, Season, Pool, Day);
    private protected static List<BoardDriver> InEvent => Drivers.RankForEvent(Rules, Season.Events[0], Pool, Day);

    /// <summary>Returns the response of the services, with the ranks at which the tiers end.</summary>
    private protected static JSONNode MakeResponse(List<BoardDriver> drivers, List<GrandPrixTier> tiers)
    {
        // Without the variable there is one row for each driver. Text that isn't a whole number
        // makes the parsing throw.
        int count = int.Parse(Environment.GetEnvironmentVariable("LOOK_ROWS") ?? $"{drivers.Count}", CultureInfo.InvariantCulture);
        // In a short list the player takes the last row: 8 rows give place 7, counted from zero.
        int ownPlace = Math.Min(OwnPlace, count - 1);
        JsonArray rows = [.. Enumerable.Range(0, count).Select(Show)];
        // The bottom rank of a tier is the number of drivers with at least its points: with 900,
        // 700 and 400 points, a tier at 500 ends at rank 2. Only the real drivers are counted, so
        // LOOK_ROWS doesn't move these ranks. The tiers are written in the reverse of the order in
        // which they come in.
        var response = new JsonObject
        {
            ["leaderboard"] = rows,
            ["tiers"] = new JsonArray([
                .. tiers
                    .Select(tier =>
                        (JsonNode)
                            new JsonObject { ["tier"] = tier.Tier, ["bottomRank"] = drivers.Count(driver => driver.Points >= tier.Points) }
                    )
                    .Reverse(),
            ]),
        };
        // Goes through text, because the game's classes read a JSONNode and not the JsonObject
        // built here.
        return JSONNode.Parse(response.ToJsonString())!;

        // Starts again at the first driver when there are more rows than drivers. Each row except
        // the player's gets an empty UID.
        JsonNode Show(int place)
        {
            JsonObject row = drivers[place % drivers.Count].Write(place + 1);
            row["UID"] = place == ownPlace ? "me" : "";
            if (count == drivers.Count)
                return row;
            // Repeated drivers would break the descending order, so the points fall evenly from
            // those of the first driver: with 1000 points and 200 rows, place 50 gets 750.
            row["value"] = (long)(drivers[0].Points * (1.0 - (double)place / count));
            row["nickname"] = _hardNames[place % _hardNames.Length];
            return row;
        }
    }
}

internal sealed class SeasonBoard : PlayerBoard
{
    public override string Shows => "a season's leaderboard around the player, in the colours of the tiers";

    private protected override void Show(VerticalLayout column)
    {
        RankTabWidget tabs = column.RankTabs();
        KivoUIGPSeasonLeaderboard list = GrandPrixBoards.Season(column);
        GPEventSeasonDescription season = Events.GetCurSeasonDescription()!;
        foreach (GPEventRewardsWithCondition tier in season.GPEventRewardsWithCondition)
        {
            tabs.AddItem(
                tier.Tier,
                tier.ComputeLocalizedRewardQuality(),
                GPEventHelper.GetRewardQualityColor(tier.RewardQuality),
                selected: false
            );
        }
        // Comes after the loop, since there is no tab to select before it.
        tabs.SelectRank(1, silentSelect: false);
        JSONNode response = MakeResponse(InSeason, Rules.TiersOf(Season));
        Events.SetSeasonTiersDescFromJSON(response);
        var board = new KivoLeaderBoardGPSeason(season.UniqueID, tier: -1);
        board.SetFromJSON(response);
        list.InitializeLeaderboard();
        list.LoadLeaderboardFinished(season, board);
    }
}

internal sealed class GrandPrixBoard : PlayerBoard
{
    public override string Shows => "a grand prix leaderboard, with the points of each part";

    private protected override void Show(VerticalLayout column)
    {
        KivoUIGPEventLeaderboard list = GrandPrixBoards.Event(column);
        // Throws if the catalog has no grand prix. The drivers and tiers come from the first event
        // of the rules, and the tiers are then stored under the ID of this description.
        GPEventDescription prix = Events.SeasonalContentCatalog.ContentsDescriptions.OfType<GPEventDescription>().First();
        JSONNode response = MakeResponse(InEvent, Rules.TiersOf(Season.Events[0]));
        Events.SetGPEventTiersDescFromJSON(prix.UniqueID, response);
        var board = new KivoLeaderboardGPEvent();
        board.SetFromJSON(response);
        list.LoadLeaderboardFinished(prix, board);
    }
}

internal sealed class BoardWithoutPlayer : PlayerBoard
{
    public override string Shows => "a leaderboard without a rank for the player";

    private protected override void Show(VerticalLayout column)
    {
        GPEventSeasonDescription season = Events.GetCurSeasonDescription()!;
        // The board goes to the list without a call to SetFromJSON, so it has no rows and no rank
        // for the player.
        GrandPrixBoards.Season(column).LoadLeaderboardFinished(season, new KivoLeaderBoardGPSeason(season.UniqueID, tier: -1));
    }
}

internal sealed class EliteStandings : PlayerBoard
{
    public override string Shows => "the standings of the elite league around the player";

    private protected override void Show(VerticalLayout column)
    {
        // The player's own points and tier are set on the current profile before the popup opens.
        KivoPlayerRanking ranking = KivoPlayerProfile.Current!.Ranking;
        ranking.CupsPoints = 6400;
        ranking.LeagueTier = 0;
        EliteLeagueLeaderboardPopup popup = EliteBoardWindow.Add(Place);
        popup.OpenLeaderboard();
        var board = new KivoLeaderboardElite();
        string season = EliteSeasons.GetSeasonPartitionCode(Day.UtcDateTime);
        // Joins the rankings of the elite tiers 1 to 4 into one list, in that order. No grand prix
        // tiers are passed, so the response has an empty array for them.
        board.SetFromJSON(MakeResponse([.. Enumerable.Range(1, 4).SelectMany(tier => Drivers.RankForEliteTier(season, tier, Day))], []));
        popup._eliteLeagueLeaderboard!.LoadLeaderboardFinished(board);
    }
}

internal sealed class FriendTimes : GameScreen
{
    public override string Shows => "the times of the player's friends in a race of the world map";

    protected override void Show()
    {
        UIFriendLeaderboard board = FriendBoard.Add(Place, Place).At(UiAnchor.MiddleCenter, 0f, 0f, 724f, FriendBoard.Height);
        board._notConnectedPanel.SceneObject.SetActive(false);
        Add(0, new RankField { Nickname = "ada", Value = 83.12f }, new Friend(SocialType.Facebook, "me", "1", NameOf("Ada Okafor")));
        Add(
            1,
            new RankField
            {
                Login = "me",
                Nickname = NameOf("Ben Lindqvist"),
                Value = 84.5f,
            },
            null
        );

        void Add(int place, RankField row, Friend? friend)
        {
            // Each card is a copy of the grid's template, switched on explicitly so that it shows
            // even if the template is inactive. Places count from zero here, and the card gets
            // place + 1. Cards are 300 wide and start 312 apart, which leaves a gap of 12.
            UiRect cell = EngineObject.Clone(board._grid._itemTemplate!, board._connectedPanel).GetComponent<UiRect>()!;
            cell.SceneObject.SetActive(true);
            cell.At(UiAnchor.TopLeft, place * 312f, 0f, 300f, 80f);
            cell.GetComponent<FriendLeaderboardCard>()!
                .Init(new UIFriendLeaderboard.FriendLeaderboardContainer(row, friend, place + 1, isConnected: true), null, board);
        }
    }
}
