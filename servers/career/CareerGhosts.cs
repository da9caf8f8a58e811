using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Zorvik.Servers;

/// <summary>Stores the recording of each player's best run, and sends it to players who drive the same race.</summary>
internal sealed class CareerGhosts(string folder, CareerContests contests, CareerChallenges challenges)
{
    public const string Path = "/ghosts";

    private const int MaxBytes = 900 * 1024;
    private const int MaxGhosts = 20;

    /// <summary>Maximum size of all players' recordings together.</summary>
    internal const long MaxStoredBytes = 256L * 1024 * 1024;

    /// <summary>The age at which unused recordings are deleted, and the shortest time between two searches for them.</summary>
    private static readonly TimeSpan _unusedLifetime = TimeSpan.FromHours(1);

    private DateTimeOffset _lastClean;

    // The folder of ghosts and the category of their files, as games name them.
    private const string GameFolder = "Ghosts";
    private const string Category = "50";

    public void AddTo(CareerService career, ServiceHost host)
    {
        const string ranking = QuorServer.EndPoints.GhostEndPoint;
        career.On(ranking, QuorServer.Actions.SaveGhostAction, Save);
        career.On(ranking, QuorServer.Actions.GetGhostsNamesAction, List);
        host.Add(Path, request =>
            request.RemainingPath.All(char.IsAsciiLetterOrDigit)
            && System.IO.Path.Combine(folder, request.RemainingPath) is var file
            && File.Exists(file)
                ? ServiceReply.OfFile(file)
                : new ServiceReply([], Status: 404)
        );
    }

    private JsonObject Save(CareerEvent request)
    {
        if (request.Object(Keys.GhostInfo) is not { } report)
            return request.Refuse();
        if (request.Files.Count > 0)
            Clean(request);
        byte[]? content = request.Files.GetValueOrDefault(Keys.File.Value)?.Content;
        if (content?.Length > MaxBytes || (content is not null && request.Text(Keys.FileCategory) != Category))
            return request.Refuse();
        challenges.AddRun(
            request,
            JsonValues.Int(report[Keys.Event.Value]),
            JsonValues.Int(report[Keys.Race.Value]),
            JsonValues.Text(report[Keys.Time.Value])
        );
        if (contests.AddRun(request, report, out uint refusal) is not { } run)
            return refusal == 0 ? [] : request.Refuse(refusal);
        double seconds = double.Parse(JsonValues.Text(report[Keys.Time.Value]), CultureInfo.InvariantCulture);
        // A slower run doesn't replace the existing recording.
        if (content is null || seconds >= run.RecordedSeconds)
            return new JsonObject { [Keys.FileVersion.Value] = run.GhostVersion };
        MakeRoom(request.Database, content.Length);
        Run updatedRun = run with { Ghost = Write(run, content), GhostVersion = run.GhostVersion + 1, RecordedSeconds = seconds };
        Runs.Store(request.Database, updatedRun);
        return new JsonObject { [Keys.FileVersion.Value] = updatedRun.GhostVersion };
    }

    /// <summary>
    /// Deletes old recordings that no run refers to. A replaced recording is only deleted by a later request, because the transaction that replaces
    /// it may still fail.
    /// </summary>
    private void Clean(CareerEvent request)
    {
        if ((request.Time - _lastClean).Duration() < _unusedLifetime || !Directory.Exists(folder))
            return;
        _lastClean = request.Time;
        foreach (FileInfo file in ListUnused(request.Database))
            if (DateTime.UtcNow - file.LastWriteTimeUtc > _unusedLifetime)
                file.Delete();
    }

    /// <summary>Lists recordings that no run refers to, the oldest first.</summary>
    private IEnumerable<FileInfo> ListUnused(BackendDatabase database)
    {
        HashSet<string> named = [.. database.Rows("SELECT ghost FROM runs WHERE ghost <> ''").Select(static row => (string)row[0])];
        return new DirectoryInfo(folder)
            .EnumerateFiles()
            .Where(file => !named.Contains(file.Name))
            .OrderBy(static file => file.LastWriteTimeUtc);
    }

    /// <summary>
    /// Deletes recordings until there is room for a new one. Unused ones go first, then the oldest ones of players with many recordings. The players'
    /// times are kept.
    /// </summary>
    private void MakeRoom(BackendDatabase database, int bytes)
    {
        Directory.CreateDirectory(folder);
        long stored = bytes + new DirectoryInfo(folder).EnumerateFiles().Sum(static file => file.Length);
        if (stored <= MaxStoredBytes)
            return;
        foreach (FileInfo file in ListUnused(database).TakeWhile(_ => stored > MaxStoredBytes))
        {
            stored -= file.Length;
            file.Delete();
        }
        const string oldest = """
            SELECT ghost FROM runs WHERE ghost <> '' AND account = (SELECT account FROM runs WHERE ghost <> '' GROUP BY account ORDER BY COUNT(*) DESC LIMIT 1)
            ORDER BY week = 0, week LIMIT 1
            """;
        while (stored > MaxStoredBytes && database.Row(oldest) is [string ghost])
        {
            database.Run("UPDATE runs SET ghost = '' WHERE ghost = @ghost", ("ghost", ghost));
            var file = new FileInfo(System.IO.Path.Combine(folder, ghost));
            if (!file.Exists)
                continue;
            stored -= file.Length;
            file.Delete();
        }
    }

    /// <summary>
    /// Stores a recording and returns its file name. A new recording gets a new file, because another player may still be downloading the old one.
    /// </summary>
    private string Write(Run run, byte[] content)
    {
        string name = Convert.ToHexStringLower(
            SHA256.HashData([.. Encoding.UTF8.GetBytes($"{run.Event} {run.Week} {run.Race} {run.Account} "), .. content])
        );
        DurableFile.Write(System.IO.Path.Combine(folder, name), content);
        return name;
    }

    private JsonObject List(CareerEvent request)
    {
        if (request.Object(Keys.GhostsParams) is not { } query)
            return request.Refuse();
        int id = JsonValues.Int(query[Keys.Event.Value]);
        int race = JsonValues.Int(query[Keys.Race.Value]);
        if (contests.FindBoardWeek(request, id) is not { } week)
            return new JsonObject { [Keys.Names.Value] = new JsonArray() };
        List<Run> all = Runs.List(request.Database, id, week).FindAll(run => run.Race == race);
        Run? own = all.Find(run => run.Account == request.Player.Account);
        IEnumerable<Run> chosen = SelectRuns(request, query, all.FindAll(static run => run.Ghost.Length > 0), own)
            .Take(Math.Clamp(JsonValues.Int(query[Keys.Count.Value]), 0, MaxGhosts));
        var answer = new JsonObject
        {
            [Keys.Names.Value] = new JsonArray([
                .. chosen.Select(run => new JsonObject
                {
                    [Keys.FileName.Value] = $"{GameFolder}/{run.Event}/{run.Race}/{(run.Week > 0 ? $"{run.Week}/" : "")}{run.Account}",
                    [Keys.FileVersion.Value] = run.GhostVersion,
                    [Keys.PublicLink.Value] = $"{ServiceAddress.Root}{Path}/{run.Ghost}",
                    [Keys.LogAuthLogin.Value] = run.Account,
                    [Keys.AutoGenerated.Value] = false,
                }),
            ]),
        };
        if (own is not null)
            answer[Keys.User.Value] = own.Seconds;
        return answer;
    }

    /// <param name="all">Sorted by time, the fastest first.</param>
    private static IEnumerable<Run> SelectRuns(CareerEvent request, JsonObject query, List<Run> all, Run? own)
    {
        List<Run> others = all.FindAll(run => run.Account != request.Player.Account);
        double pace = own?.Seconds ?? (others.Count > 0 ? others[others.Count / 2].Seconds : 0.0);
        switch (JsonValues.Text(query[Keys.GhostsMode.Value]))
        {
            case "JustMe":
                return all.Where(run => run.Account == request.Player.Account);
            case "Specific":
                return all.Where(run => run.Account == JsonValues.Text(query[Keys.User.Value]));
            case "WorstRanked":
                return others.AsEnumerable().Reverse();
            case "AroundMe":
                return others.OrderBy(run => Math.Abs(run.Seconds - pace));
            case "Bounded" or "ExtremBounded":
                return others.Where(run => IsWithin(run.Seconds, Keys.MinScore, Keys.MaxScore));
            case "EventOverview":
                return others.Where(run => IsWithin(run.Seconds - pace, Keys.DeltaMin, Keys.DeltaMax));
            case "Friends":
                HashSet<string> friends = [.. CareerProfiles.FindAccounts(request, query[Keys.Friends.Value] as JsonArray)];
                return others.Where(run => friends.Contains(run.Account));
            default:
                return others;
        }

        // Without a range all times are allowed.
        bool IsWithin(double seconds, Server.Parameter least, Server.Parameter most) =>
            Number(most) <= Number(least) || (seconds >= Number(least) && seconds <= Number(most));

        double Number(Server.Parameter key) =>
            double.TryParse(JsonValues.Text(query[key.Value]), CultureInfo.InvariantCulture, out double number) ? number : 0.0;
    }
}
