using System.Globalization;
using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>Stores players' track records, selected cars and safety ratings, and gives experience for single races.</summary>
internal sealed class DriveEvents(GameRules rules, Wallets wallets)
{
    /// <summary>Key of a time in the player's data. Races up to this time were already rewarded.</summary>
    private const string RacedUntil = "racedUntil";

    /// <summary>Maximum number of single races that are rewarded at once, for example when the game reports races that were driven offline.</summary>
    private const int MaxPendingRaces = 100;

    private readonly long _minRaceMS = rules.MinLapMS.Values.DefaultIfEmpty().Min();

    public void AddTo(BackendService backend)
    {
        backend.On(Keys.Stats.UpdateTrackRecordsEventKey, UpdateTrackRecords);
        backend.On(Keys.Vehicle.UpdateVehicleEventKey, UpdateVehicle, tellsPlayer: false);
        backend.On(Keys.Ranking.UpdateSafetyRatingEventKey, UpdateSafetyRating, tellsPlayer: false);
        backend.On(Keys.Race.SingleRaceEndedEventKey, EndSingleRace, tellsPlayer: false);
    }

    /// <summary>Stores the best values for each track, and the total distance.</summary>
    private JsonObject UpdateTrackRecords(PlayerEvent request)
    {
        int lap = ReadNumber(request, Keys.Stats.LapTimeMS);
        int speed = ReadNumber(request, Keys.Stats.TopSpeedKMH);
        int distance = ReadNumber(request, Keys.Stats.DistanceDrivenMeters);
        int track = ReadNumber(request, Keys.Stats.TrackUID);
        if (!rules.Tracks.Contains(track))
            return request.Refuse(Keys.Stats.TrackUID.Value);
        if (lap < 0 || speed < 0 || distance < 0)
            return request.Refuse(Keys.Stats.DistanceDrivenMeters.Value);
        if (lap > 0 && lap < rules.MinLapMS.GetValueOrDefault(track))
            return request.Refuse(Keys.Stats.LapTimeMS.Value);

        JsonObject stats = request.Data[Keys.Player.Stats.Value]!.AsObject();
        JsonArray tracks = stats[Keys.Stats.TracksRecords.Value]!.AsArray();
        if (tracks.FirstOrDefault(entry => (int?)entry?[Keys.Stats.TrackUID.Value] == track) is not JsonObject records)
        {
            records = new JsonObject { [Keys.Stats.TrackUID.Value] = track };
            tracks.Add((JsonNode)records);
        }
        long best = Number(records, Keys.Stats.LapTimeMS);
        records[Keys.Stats.LapTimeMS.Value] = lap == 0 || best == 0 ? lap + best : Math.Min(lap, best);
        records[Keys.Stats.TopSpeedKMH.Value] = Math.Max(speed, Number(records, Keys.Stats.TopSpeedKMH));
        stats[Keys.Stats.TotalDistanceDrivenMeters.Value] = Number(stats, Keys.Stats.TotalDistanceDrivenMeters) + distance;
        return [];
    }

    /// <summary>Stores the player's selected car. Players can select their own cars and the academy's cars.</summary>
    private JsonObject UpdateVehicle(PlayerEvent request)
    {
        int model = ReadNumber(request, Keys.Vehicle.ModelDescUID);
        if (model != DefaultCustomization.Car && !rules.AcademyModels.Contains(model) && !GetOwnedModels(request.Data).Contains(model))
            return request.Refuse(Keys.Vehicle.ModelDescUID.Value);
        request.Data[Keys.Player.Vehicle.Value]![Keys.Vehicle.ModelDescUID.Value] = model;
        return [];
    }

    /// <summary>Stores how fairly the player drives, from 0 to 1.</summary>
    private static JsonObject UpdateSafetyRating(PlayerEvent request)
    {
        string? text = request.Attributes[Keys.Ranking.SafetyRating.Value]?.ToString();
        if (!float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out float rating) || rating is not (>= 0f and <= 1f))
            return request.Refuse(Keys.Ranking.SafetyRating.Value);
        request.Data[Keys.Player.Ranking.Value]![Keys.Ranking.SafetyRating.Value] = rating;
        return [];
    }

    /// <summary>Sets the time from which a new player's single races are rewarded.</summary>
    public static void Begin(JsonObject player, DateTimeOffset now) => player[RacedUntil] = now.ToUnixTimeMilliseconds();

    /// <summary>
    /// Gives experience for a finished single race. Ignores the race if the player can't have driven so many races in the time that has passed. Such
    /// a race isn't refused, because the game would then report it again.
    /// </summary>
    private JsonObject EndSingleRace(PlayerEvent request)
    {
        long now = request.Time.ToUnixTimeMilliseconds();
        long until = JsonValues.Long(request.Data[RacedUntil]);
        // The stored time is in the future if the clock was wrong.
        until = until > now ? now : Math.Max(until, now - MaxPendingRaces * _minRaceMS) + _minRaceMS;
        if (until > now)
            return [];
        request.Data[RacedUntil] = until;
        wallets.Reward(request, Keys.Wallet.XP, rules.Experience.SingleParticipationXP);
        return [];
    }

    private IEnumerable<int> GetOwnedModels(JsonObject player) =>
        from item in player[Keys.Player.Inventory.Value]?["Vehicle"] as JsonArray ?? []
        from car in item as JsonObject ?? []
        where int.TryParse(car.Key, out int id) && rules.CarModels.ContainsKey(id) && (int?)car.Value > 0
        select rules.CarModels[int.Parse(car.Key, CultureInfo.InvariantCulture)];

    /// <summary>Reads an integer. Returns 0 for a missing value and -1 for an invalid value.</summary>
    private static int ReadNumber(PlayerEvent request, Server.Parameter key)
    {
        if (request.Attributes[key.Value] is not { } value)
            return 0;
        return value is JsonValue number && number.TryGetValue(out int result) ? result : -1;
    }

    private static long Number(JsonObject owner, Server.Parameter key) => (long?)owner[key.Value] ?? 0L;
}
