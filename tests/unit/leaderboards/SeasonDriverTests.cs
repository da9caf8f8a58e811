/*
 * Checks the AI drivers who fill up the players' boards. The first two tests ask SeasonDrivers for
 * the drivers of an event or an elite tier at the start and at the end of a season, and compare
 * points and counts. The last test stores the points of six players in a database and merges them
 * with four drivers through Boards, which must give one ranking for the top rows, the rows around
 * a player and the rows between two scores.
 */
using System.Text.Json.Nodes;
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Series;
using Zorvik.Kivo.Event;
using Zorvik.Network;
using Zorvik.Servers;

namespace Zorvik.Tests.Leaderboards;

/// <summary>AI drivers on players' boards, and how they share the ranks with the players.</summary>
public sealed class SeasonDriverTests : EngineTest
{
    /// <summary>
    /// The two times are one minute less than 35 days apart, so that the second is still just
    /// inside the season.
    /// </summary>
    private static readonly DateTimeOffset _begin = new(2026, 6, 1, 10, 0, 0, TimeSpan.Zero);
    private static readonly DateTimeOffset _end = new(2026, 7, 6, 9, 59, 0, TimeSpan.Zero);

    private static readonly GrandPrixRules _rules = GrandPrixServiceRules.Build();
    private readonly SeasonDrivers _drivers = new(
        new GameRules { Duels = DuelRecords.Build(), Experience = LeagueRecords.BuildExperienceRules() }
    );

    /// <summary>A player who wins everything at the pole time beats all AI drivers. A player who reaches all targets isn't last.</summary>
    [Fact]
    public void AiSeasonDriversGainPointsOverTimeAndCanBeBeaten()
    {
        foreach (GrandPrixEvent prix in _rules.Seasons[0].Events)
        {
            for (int pool = 0; pool < 10; pool++)
            {
                List<BoardDriver> now = _drivers.RankForEvent(_rules, prix, pool, _begin);
                List<BoardDriver> later = _drivers.RankForEvent(_rules, prix, pool, _end);
                Assert.Equal(2 * SeriesTeams.All.Length, now.Count);
                // Asking again for the same time must give the same points, so that a board
                // doesn't change between two looks.
                Assert.Equal(
                    later.Select(static driver => driver.Points),
                    _drivers.RankForEvent(_rules, prix, pool, _end).Select(static driver => driver.Points)
                );
                // Drivers are matched by pilot, because their order in the list can change as
                // points are added.
                Assert.All(later, driver => Assert.True(driver.Points >= now.Single(each => each.Pilot == driver.Pilot).Points));
                Assert.True(later.Sum(static driver => driver.Points) > now.Sum(static driver => driver.Points));
                Assert.True(later[0].Points < Count(prix, pool, place: 1, pace: 0.94));
                Assert.True(later[^1].Points < Count(prix, pool, place: 0, pace: 1.0));
            }
        }

        // Adds up the points a player would get in all sessions of an event. A place of 0 stands
        // for the target place of each session. The pace scales the target times: 0.94 turns
        // 100000 into 94000. In sessions that aren't about rank, the target itself is scaled and
        // the place has no effect. The sum of each series is cut to whole points before the
        // event's total is formed.
        long Count(GrandPrixEvent prix, int pool, int place, double pace) =>
            _rules
                .SeriesOf(prix)
                .Sum(serie =>
                    (long)
                        serie.Sessions.Sum(session =>
                        {
                            GrandPrixObjective objective = session.Objectives[pool];
                            return session.IsRank
                                ? GrandPrixEvents.CountPoints(
                                    serie,
                                    session,
                                    objective,
                                    place > 0 ? place : objective.Value,
                                    (long)(objective.SubValue * pace)
                                )
                                : GrandPrixEvents.CountPoints(serie, session, objective, (long)(objective.Value * pace), 0);
                        })
                );
    }

    [Fact]
    public void EachAiSeasonDriverIsListedInOnlyOneEliteTier()
    {
        foreach (DateTimeOffset time in new[] { _begin, _end })
        {
            // The array starts at 0 and the tiers at 1, so the first two entries below are tiers 1
            // and 2.
            List<BoardDriver>[] tiers = [.. Enumerable.Range(1, 4).Select(tier => _drivers.RankForEliteTier("2026-5", tier, time))];
            Assert.Equal(
                2 * SeriesTeams.All.Length,
                tiers.SelectMany(static tier => tier).Select(static driver => driver.Pilot).Distinct().Count()
            );
            // At the start of a season, no driver has enough cups for the two best tiers.
            Assert.Equal((time == _end, time == _end), (tiers[0].Count > 0, tiers[1].Count > 0));
        }
    }

    [Fact]
    public void BoardRanksPlayersAndSeasonDriversTogether()
    {
        using var database = new BackendDatabase(Path.Combine(DataFolder, "boards.db"));
        // Each look runs in its own transaction, with a Boards object made for it.
        JsonArray Look(Func<Boards, JsonArray> show) => database.Transact(open => show(new Boards(open)));
        int[] points = [900, 700, 700, 500, 300, 100];
        database.Transact(open =>
        {
            for (int i = 0; i < points.Length; i++)
            {
                open.Run("INSERT INTO accounts (id, user_name, password, created) VALUES (@id, @id, '', 0)", ("id", $"p{i}"));
                open.Run(
                    "INSERT INTO players (account, data) VALUES (@id, @data)",
                    ("id", $"p{i}"),
                    ("data", $$"""{"nickname":"P{{i}}"}""")
                );
                Boards.Post(open, $"p{i}", [("b", points[i])]);
            }
            return true;
        });
        var board = new Board(
            "b",
            [.. new[] { 1000, 700, 400, 50 }.Select(static i => new BoardDriver(new DuelPilot($"D{i}", "", 0, 0, "", 0), i, []))]
        );
        // Equal points share a rank, and players are listed before drivers. Three rows have 700
        // points and rank 3, so the next row has five rows ahead of it and gets rank 6.
        string[] all = ["1 D1000", "2 P0", "3 P1", "3 P2", "3 D700", "6 P3", "7 D400", "8 P4", "9 P5", "10 D50"];
        Assert.Equal(all, Name(Look(boards => boards.GetTopRows(board))));
        // Each player is in the middle of the three rows around them.
        for (int i = 0; i < points.Length; i++)
        {
            int place = Array.FindIndex(all, row => row.EndsWith($"P{i}"));
            // P0 is at index 1, so its rows are 0 to 2. P5 is at index 8, so its rows are 7 to 9.
            int first = Math.Max(0, place - 1);
            Assert.Equal(all[first..Math.Min(all.Length, first + 3)], Name(Look(boards => boards.GetRowsAround(board, $"p{i}", 3))));
        }
        // Both limits belong to the range: the rows with exactly 700 and 400 points are included.
        Assert.Equal(all[2..7], Name(Look(boards => boards.GetRowsBetween(board, 400, 700))));
        Assert.Empty(Look(boards => boards.GetRowsBetween(board, 2000, 3000)));
        // An account without points on the board gets the top rows instead.
        Assert.Equal(all[..3], Name(Look(boards => boards.GetRowsAround(board, "nobody", 3))));

        static IEnumerable<string> Name(JsonArray rows) => rows.Select(static row => $"{row!["ranking"]} {row["nickname"]}");
    }
}
