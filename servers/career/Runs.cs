using System.Text.Json.Nodes;

namespace Zorvik.Servers;

/// <param name="Week">
/// The week of a contest's run, as numbered by <see cref="CareerCalendar"/>; 0 for races that are always open. Contests start over each week.
/// </param>
/// <param name="Seconds">Lower is better.</param>
/// <param name="Info">The car, and everything else that other players see of the run.</param>
/// <param name="Ghost">The name of the recording; empty without one.</param>
internal sealed record Run(int Event, int Week, int Race, string Account, double Seconds, JsonObject Info, string Ghost, int GhostVersion)
{
    private const string GhostSeconds = "ghostSeconds";

    /// <summary>The time of the recorded run; infinity without a recording. The best run may be faster, because not every run is recorded.</summary>
    public double RecordedSeconds
    {
        get => Ghost.Length == 0 ? double.PositiveInfinity : Info[GhostSeconds]?.GetValue<double>() ?? Seconds;
        init => Info[GhostSeconds] = value;
    }
}

/// <summary>The best run of each player in each race of an event.</summary>
internal static class Runs
{
    private const string Columns = "event, week, race, account, seconds, info, ghost, ghost_version";

    public static Run? Find(BackendDatabase database, int eventId, int week, int race, string account)
    {
        object[]? row = database.Row(
            $"SELECT {Columns} FROM runs WHERE event = @event AND week = @week AND race = @race AND account = @id",
            ("event", eventId),
            ("week", week),
            ("race", race),
            ("id", account)
        );
        return row is null ? null : Read(row);
    }

    /// <summary>Lists the runs by race, the fastest first.</summary>
    public static List<Run> List(BackendDatabase database, int eventId, int week) =>
        database
            .Rows(
                $"SELECT {Columns} FROM runs WHERE event = @event AND week = @week ORDER BY race, seconds, account",
                ("event", eventId),
                ("week", week)
            )
            .ConvertAll(Read);

    /// <summary>Returns the weeks in which the player has driven.</summary>
    public static List<int> ListWeeks(BackendDatabase database, int eventId, string account) =>
        database
            .Rows(
                "SELECT DISTINCT week FROM runs WHERE event = @event AND account = @id ORDER BY week",
                ("event", eventId),
                ("id", account)
            )
            .ConvertAll(static row => (int)(long)row[0]);

    public static void Store(BackendDatabase database, Run run) =>
        database.Run(
            $"""
            INSERT INTO runs ({Columns}) VALUES (@event, @week, @race, @id, @seconds, @info, @ghost, @version)
            ON CONFLICT (event, week, race, account) DO UPDATE SET seconds = @seconds, info = @info, ghost = @ghost, ghost_version = @version
            """,
            ("event", run.Event),
            ("week", run.Week),
            ("race", run.Race),
            ("id", run.Account),
            ("seconds", run.Seconds),
            ("info", run.Info.ToJsonString()),
            ("ghost", run.Ghost),
            ("version", run.GhostVersion)
        );

    /// <summary>Returns whether a row of the database's table of runs is valid.</summary>
    internal static bool IsValidRow(object[] row) =>
        row is [long, long, long, string { Length: > 0 }, double, var info, string, long] && Players.Parse(info) is not null;

    private static Run Read(object[] row) =>
        IsValidRow(row)
            ? new Run(
                (int)(long)row[0],
                (int)(long)row[1],
                (int)(long)row[2],
                (string)row[3],
                (double)row[4],
                Players.Parse(row[5])!,
                (string)row[6],
                (int)(long)row[7]
            )
            : throw new InvalidDataException("Invalid run");
}
