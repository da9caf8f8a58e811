using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>What players have driven.</summary>
internal static class DriveEvents
{
    /// <summary>Keeps the best of each track, and how far the player has driven in all.</summary>
    public static JsonObject UpdateTrackRecords(PlayerEvent asked)
    {
        JsonObject drive = asked.Attributes;
        if (asked.Data[Keys.Player.Stats.Value] is not JsonObject stats) asked.Data[Keys.Player.Stats.Value] = stats = [];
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
        return [];
    }

    private static long Number(JsonObject owner, Server.Parameter key) => Math.Max(0L, (long?)owner[key.Value] ?? 0L);
}
