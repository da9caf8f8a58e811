using System.Text.Json.Nodes;
using Zorvik.Kivo.Event;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;
using Prix = Zorvik.Kivo.Network.KivoServer.Parameters.GPEvents;

namespace Zorvik.Servers;

/// <summary>An AI driver on a leaderboard. The driver's row has an empty account ID.</summary>
/// <param name="Details">Values that only this kind of board shows.</param>
internal sealed record BoardDriver(DuelPilot Pilot, long Points, JsonObject Details)
{
    public JsonObject Write(int rank)
    {
        var row = (JsonObject)Details.DeepClone();
        row[Keys.UID.Value] = "";
        row[Keys.Value.Value] = Points;
        row[Keys.Player.Ranking.Value] = rank;
        row[Keys.Player.Nickname.Value] = Pilot.Nickname;
        row[Keys.Player.FlagCountryCode.Value] = Pilot.FlagCountryCode;
        row[Keys.Player.Helmet.Value] = Pilot.Helmet;
        row[Prix.CarUID.Value] = Pilot.ModelDescUID;
        return row;
    }
}

/// <summary>
/// Adds AI drivers to leaderboards, so that no player is alone there. Their results improve during the season. All players see the same results.
/// </summary>
internal sealed class SeasonDrivers(GameRules game)
{
    /// <summary>Fraction of their skill that drivers show in the last league.</summary>
    private const double LastLeague = 0.7;

    // Fraction of the skill at the first attempt, and what each further attempt adds.
    private const double FirstTryFactor = 0.84;
    private const double NextTryBonus = 0.08;

    // The best and the worst difference from the target time, as fractions of it.
    private const double BestLap = -0.02;
    private const double WorstLap = 0.06;
    private const double BestRace = -0.01;
    private const double WorstRace = 0.04;

    private readonly List<DuelPilot> _pilots = [.. game.Duels?.Pilots ?? []];

    public List<BoardDriver> RankForEvent(GrandPrixRules rules, GrandPrixEvent prix, int pool, DateTimeOffset time) =>
        Rank(pilot =>
        {
            (string, double) day = FindDay(prix, time);
            var series = new JsonArray([.. rules.SeriesOf(prix).Select(serie => (JsonNode)Drive(serie, prix.UID, pilot, pool, day))]);
            return (series.Sum(static serie => JsonValues.Int(serie![Prix.Points.Value])), new JsonObject { [Prix.Series.Value] = series });
        });

    /// <summary>Ranks the drivers in a season, by the grands prix that have started.</summary>
    public List<BoardDriver> RankForSeason(GrandPrixRules rules, GrandPrixSeason season, int pool, DateTimeOffset time)
    {
        List<GrandPrixEvent> open = season.Events.FindAll(prix => prix.Begin <= time.UtcDateTime);
        return Rank(pilot =>
        {
            long points = open.Sum(prix =>
                rules
                    .SeriesOf(prix)
                    .Sum(serie => (long)JsonValues.Int(Drive(serie, prix.UID, pilot, pool, FindDay(prix, time))[Prix.Points.Value]))
            );
            return (points, new JsonObject { [Keys.Count.Value] = open.Count, [Keys.Wallet.XP.Value] = FindExperience(pilot, pool) });
        });
    }

    /// <summary>
    /// Ranks the drivers in a tier of the best league. All drivers start the month with similar points, and only some reach the best tiers.
    /// </summary>
    public List<BoardDriver> RankForEliteTier(string season, int tier, DateTimeOffset time)
    {
        if (game.Duels is not { EliteLeagues: [.., { MinCupsPoints: var last }] } duels)
            return [];
        (string current, double passed) = FindDay(time);
        // A past season was driven to its end.
        if (season != current)
            passed = 1.0;
        int begin = Math.Min(duels.EliteLeagueResetMaxCupsPoints, duels.MaxCupsPointsAllowed);
        List<BoardDriver> all = Rank(pilot =>
        {
            double skill = (GetStrength(pilot) + GetRandomFactor($"{season} {pilot.ShortName}")) * 0.5;
            double first = last + (begin - last) * skill;
            double most = last + (duels.MaxCupsPointsAllowed - last) * Math.Pow(skill, 1.2);
            long cups = (long)(first + Math.Max(0.0, most - first) * passed);
            return (cups, new JsonObject { [Keys.DuelsCount.Value] = (int)((cups - last) / 12 + 40 * passed) });
        });
        return all.FindAll(driver => LeagueLadder.FindEliteTier(duels, (int)driver.Points) == tier);
    }

    /// <summary>Sorts the drivers by descending points.</summary>
    private List<BoardDriver> Rank(Func<DuelPilot, (long Points, JsonObject More)> drive) =>
        _pilots
            .Select(pilot =>
            {
                (long points, JsonObject more) = drive(pilot);
                return new BoardDriver(pilot, points, more);
            })
            .OrderByDescending(static driver => driver.Points)
            .ToList();

    /// <summary>Computes the result of one part of a grand prix, in the format of players' results.</summary>
    private JsonObject Drive(GrandPrixSerieRules serie, int eventUID, DuelPilot pilot, int pool, (string Name, double Passed) day)
    {
        int points = 0;
        long score = 0;
        long subScore = 0;
        foreach (GrandPrixSessionRules session in serie.Sessions)
        {
            double skill = FindSkill(
                $"{eventUID} {session.UID} {pilot.ShortName}",
                pilot,
                (double)pool / Math.Max(1, session.Objectives.Count - 1),
                day
            );
            GrandPrixObjective objective = session.Objectives[Math.Min(pool, session.Objectives.Count - 1)];
            if (session.IsRank)
            {
                score = 1 + (long)((1.0 - skill) * (serie.LastPosition - 1));
                subScore = (long)(objective.SubValue * (1.0 + WorstRace + (BestRace - WorstRace) * skill));
            }
            else
            {
                score = (long)(objective.Value * (1.0 + WorstLap + (BestLap - WorstLap) * skill));
                subScore = 0;
            }
            points += GrandPrixEvents.CountPoints(serie, session, objective, score, subScore);
        }
        return GrandPrixEvents.WriteResult(serie, score, subScore, points);
    }

    /// <summary>Returns the skill that a driver shows in a session, from 0 to 1.</summary>
    /// <param name="league">0 for the best league, 1 for the last.</param>
    private double FindSkill(string what, DuelPilot pilot, double league, (string Name, double Passed) day)
    {
        (string month, double passed) = day;
        double tries =
            FirstTryFactor
            + (passed > GetRandomFactor($"{month} second {what}") ? NextTryBonus : 0.0)
            + (passed > GetRandomFactor($"{month} third {what}") ? NextTryBonus : 0.0);
        return (0.6 * GetStrength(pilot) + 0.4 * GetRandomFactor($"{month} {what}")) * tries * (1.0 - (1.0 - LastLeague) * league);
    }

    /// <summary>Returns a driver's strength, from 0 to 1. The list of drivers begins with the strongest team.</summary>
    private double GetStrength(DuelPilot pilot) => 1.0 - (double)_pilots.IndexOf(pilot) / Math.Max(1, _pilots.Count - 1);

    private int FindExperience(DuelPilot pilot, int pool) =>
        game.Experience.Levels is { Count: > 0 } levels
            ? levels[(int)((levels.Count - 1) * Math.Max(0.0, 0.7 - 0.07 * pool) * (0.5 + 0.5 * GetStrength(pilot)))].ExperiencePoints
            : 0;

    /// <summary>
    /// Returns the fraction of a grand prix that is over, and an empty name. For a grand prix without an end, returns the month's season and the
    /// fraction of that season.
    /// </summary>
    private static (string Name, double Passed) FindDay(GrandPrixEvent prix, DateTimeOffset time) =>
        prix.End == DateTime.MaxValue
            ? FindDay(time)
            : ("", Math.Clamp((time.UtcDateTime - prix.Begin) / (prix.End - prix.Begin), 0.0, 1.0));

    /// <summary>Returns the month's season, and the fraction of it that is over.</summary>
    private static (string Season, double Passed) FindDay(DateTimeOffset time)
    {
        DateTime now = time.UtcDateTime;
        DateTime begin = EliteSeasons.GetFirstMondayOfTheMonth10AM(EliteSeasons.GetCurrentSeasonMonth(now));
        return (
            EliteSeasons.GetSeasonPartitionCode(now),
            Math.Clamp((now - begin) / (EliteSeasons.GetSeasonEndDate(now) - begin), 0.0, 1.0)
        );
    }

    /// <summary>Returns a random value from 0 to 1. The same text gives the same value on every machine.</summary>
    private static double GetRandomFactor(string text)
    {
        ulong hash = 14695981039346656037;
        foreach (char letter in text)
            hash = (hash ^ letter) * 1099511628211;
        // The last characters have hardly changed the highest bits so far.
        hash = (hash ^ (hash >> 32)) * 0x9E3779B97F4A7C15;
        return (hash >> 11) * (1.0 / (1UL << 53));
    }
}
