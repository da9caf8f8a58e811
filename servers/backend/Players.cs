using System.Text.Json;
using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>What the backend keeps of each player, in the form in which the game reads it.</summary>
public sealed partial class Players(BackendDatabase database)
{
    /// <summary>The stored player, with what follows from the account.</summary>
    public JsonObject Read(Account account, string login)
    {
        JsonObject player = database.Transact(database =>
            Parse(database.Row("SELECT data FROM players WHERE account = @id", ("id", account.Id))?[0])
            ?? throw new InvalidDataException($"No player for account {account.Id}"));
        Complete(player, _newcomer);
        player[Keys.UID.Value] = account.Id;
        player[Keys.Login.AuthLogin.Value] = login;
        player[Keys.Player.CreationDate.Value] = account.Created;
        player[Keys.Player.LastLoginDate.Value] = account.LastLogin == 0 ? account.Created : account.LastLogin;
        return player;
    }

    /// <summary>Keeps the best of each track, and how far the player has driven in all.</summary>
    public void AddDrive(Account account, JsonObject drive) => database.Transact(database =>
    {
        JsonObject player = Parse(database.Row("SELECT data FROM players WHERE account = @id", ("id", account.Id))?[0])
            ?? throw new InvalidDataException($"No player for account {account.Id}");
        JsonObject stats = Part(player, Keys.Player.Stats.Value);
        int track = (int)drive[Keys.Stats.TrackUID.Value]!;
        long lap = Number(drive, Keys.Stats.LapTimeMS), speed = Number(drive, Keys.Stats.TopSpeedKMH);
        if (stats[Keys.Stats.TracksRecords.Value] is not JsonArray tracks) stats[Keys.Stats.TracksRecords.Value] = tracks = [];
        if (tracks.FirstOrDefault(known => (int?)known?[Keys.Stats.TrackUID.Value] == track) is not JsonObject records)
            tracks.Add((JsonNode)(records = new JsonObject { [Keys.Stats.TrackUID.Value] = track }));
        long best = Number(records, Keys.Stats.LapTimeMS);
        records[Keys.Stats.LapTimeMS.Value] = lap == 0 || best == 0 ? lap + best : Math.Min(lap, best);
        records[Keys.Stats.TopSpeedKMH.Value] = Math.Max(speed, Number(records, Keys.Stats.TopSpeedKMH));
        stats[Keys.Stats.TotalDistanceDrivenMeters.Value] = Number(stats, Keys.Stats.TotalDistanceDrivenMeters)
            + Number(drive, Keys.Stats.DistanceDrivenMeters);
        return database.Run("UPDATE players SET data = @data WHERE account = @id", ("data", player.ToJsonString()), ("id", account.Id));
    });

    /// <summary>Whether a row of the table can be what was written.</summary>
    internal static bool IsSound(object[] row) => row is [string { Length: > 0 }, var data] && Parse(data) is not null;

    private static JsonObject Part(JsonObject owner, string key)
    {
        if (owner[key] is not JsonObject part) owner[key] = part = [];
        return part;
    }

    private static long Number(JsonObject owner, Server.Parameter key) => Math.Max(0L, (long?)owner[key.Value] ?? 0L);

    private static JsonObject? Parse(object? data)
    {
        try
        {
            return data is string text ? JsonNode.Parse(text) as JsonObject : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
