using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Zorvik.Servers;

/// <summary>Ranks players in an event of the map: in each of its races, and overall.</summary>
internal sealed class ContestBoards(CareerRules rules, CareerPilots pilots)
{
    /// <summary>How quickly the points fall from one position to the next.</summary>
    private const double PointsExponent = 2.0 / 7.0;

    /// <summary>Returns the accounts by their overall rank in the event, best first. In the game, `EventBoard` computes the same ranking.</summary>
    public List<string> Rank(CareerEvent request, int id, int week) =>
        [.. Count(List(request, id, week, withDrivers: true)).Select(static each => each.Account)];

    public static IEnumerable<(string Account, double Points)> Count(List<ContestRow> rows) =>
        rows.GroupBy(static row => row.Race)
            .SelectMany(static race => race.Select(static (row, place) => (row.Account, Points: 1.0 / Math.Pow(place + 1, PointsExponent))))
            .GroupBy(static each => each.Account)
            .Select(static each => (each.Key, Math.Round(100.0 * each.Sum(static one => one.Points), 1)))
            .OrderByDescending(static each => each.Item2);

    /// <summary>Lists runs by race, the fastest first.</summary>
    public List<ContestRow> List(CareerEvent request, int id, int week, bool withDrivers)
    {
        List<ContestRow> rows = Runs.List(request.Database, id, week)
            .Select(run => (Run: run, Player: request.FindPlayer(run.Account)))
            .Where(static each => each.Player is not null)
            .Select(static each => new ContestRow(
                each.Run.Race,
                each.Run.Account,
                CareerContests.NameOf(each.Player!),
                CareerContests.FlagOf(each.Player!),
                each.Run.Seconds,
                each.Run.Info
            ))
            .ToList();
        CareerContest? contest = rules.Contests.Find(each => each.Id == id) ?? rules.League.Contests.Find(each => each.Id == id);
        if (withDrivers && contest is not null)
            rows.AddRange(contest.Races.SelectMany(race => ListDrivers(week, race)));
        return [.. rows.OrderBy(static row => row.Race).ThenBy(static row => row.Seconds)];
    }

    /// <summary>Lists the runs of the AI drivers.</summary>
    private IEnumerable<ContestRow> ListDrivers(int week, int race)
    {
        foreach ((DuelPilot pilot, double seconds) in pilots.Drive(week, race, rules.Races[race]))
        {
            var car = new JsonObject { [Keys.VehicleID.Value] = pilot.ModelDescUID };
            yield return new ContestRow(race, CareerPilots.NameOf(pilot), pilot.Nickname, pilot.FlagCountryCode, seconds, car);
        }
    }
}

/// <param name="Car">What other players see of the car.</param>
internal sealed record ContestRow(int Race, string Account, string Name, string Flag, double Seconds, JsonObject Car)
{
    /// <summary>Maximum number of characters for a car. No car needs more.</summary>
    private const int MaxCarLength = 4096;

    public JsonObject Write() =>
        new()
        {
            [Keys.LogAuthLogin.Value] = Account,
            [Keys.PlayerNickname.Value] = Name,
            [Keys.FlagCountryCode.Value] = Flag,
            [Keys.Value.Value] = Seconds,
            [Keys.VehicleID.Value] = JsonValues.Int(Car[Keys.VehicleID.Value]),
            [Keys.VehicleIP.Value] = JsonValues.Text(Car[Keys.VehicleIP.Value]),
        };

    /// <summary>Returns an entry for the podium, with the winner's car.</summary>
    public JsonObject WriteWinner(int rank, double points) =>
        new()
        {
            [Keys.Rank.Value] = rank,
            [Keys.PlayerNickname.Value] = Name,
            [Keys.LogAuthLogin.Value] = Account,
            [Keys.Image.Value] = false,
            [Keys.FlagCountryCode.Value] = Flag,
            [Keys.Points.Value] = points,
            [Keys.Vehicle.Value] =
                Car[Keys.VehicleProfile.Value] is JsonObject own && own.ToJsonString().Length <= MaxCarLength
                    ? own.DeepClone()
                    : new JsonObject
                    {
                        [Keys.UID.Value] = 0,
                        [Keys.DescUID.Value] = 0,
                        [Keys.Wear.Value] = 0,
                        [Keys.ModelDescUID.Value] = JsonValues.Int(Car[Keys.VehicleID.Value]),
                    },
        };
}
