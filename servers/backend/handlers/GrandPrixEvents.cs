using System.Text.Json.Nodes;
using Zorvik.Kivo.Event;
using Zorvik.Network;
using static Zorvik.Servers.Told;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;
using Prix = Zorvik.Kivo.Network.KivoServer.Parameters.GPEvents;

namespace Zorvik.Servers;

/// <summary>How far players have come in the season's grands prix. The points are counted here: the game only tells times and places.</summary>
internal sealed partial class GrandPrixEvents(GrandPrixRules rules, ExperienceRules experience, Wallets wallets, Rewards rewards, SeasonDrivers drivers)
{
    /// <summary>In the record of a grand prix: what its parts brought when it went best.</summary>
    private const string BestResults = "bestResults";

    // The kinds of records, as the game knows them.
    private const string EventRecord = "GpEventProfile", SeasonRecord = "GpSeasonProfile";

    public void AddTo(BackendService backend, bool forDevelopers)
    {
        AddSeasonTo(backend, forDevelopers);
        backend.On(Prix.JoinEventKey, Join, tellsPlayer: false);
        backend.On(Prix.RetryGPEventKey, Retry, tellsPlayer: false);
        backend.On(Prix.ScoreEventKey, TakeScore, tellsPlayer: false);
    }

    /// <summary>Who takes part already is told how far he has come.</summary>
    internal JsonObject Join(PlayerEvent asked)
    {
        int id = Int(asked.Attributes[Prix.EventUID.Value]);
        if (!rules.Events.TryGetValue(id, out List<GrandPrixSerieRules>? series)) return asked.Refuse("UNKNOWN_EVENT");
        if (Find(asked.Data, id) is { } known) return Tell(asked, known);

        JsonNode stats = asked.Data[Keys.Player.Stats.Value]!;
        stats[Keys.Stats.JoinedGPEventsCount.Value] = Int(stats[Keys.Stats.JoinedGPEventsCount.Value]) + 1;
        return Tell(asked, Begin(asked.Data, id, series));
    }

    internal JsonObject Retry(PlayerEvent asked)
    {
        int id = Int(asked.Attributes[Prix.EventUID.Value]);
        if (!rules.Events.TryGetValue(id, out List<GrandPrixSerieRules>? series)) return asked.Refuse("UNKNOWN_EVENT");
        JsonObject? former = Find(asked.Data, id);
        if (former is not null) ProfilesOf(asked.Data).Remove(former);
        JsonObject profile = Begin(asked.Data, id, series);
        if (former is null) return Tell(asked, profile);
        profile[Prix.BestPoints.Value] = Int(former[Prix.BestPoints.Value]);
        profile[BestResults] = former[BestResults]?.DeepClone();
        // What it has brought it doesn't bring again.
        foreach ((JsonObject now, JsonObject before) in Parts(profile, Prix.Series.Value).Zip(Parts(former, Prix.Series.Value)).Prepend((profile, former)))
            if (Is(before, Keys.Consumed.Value)) now[Keys.Consumed.Value] = true;
        return Tell(asked, profile);
    }

    internal JsonObject TakeScore(PlayerEvent asked)
    {
        JsonObject told = asked.Attributes;
        int id = Int(told[Prix.EventUID.Value]), session = Int(told[Prix.SessionUID.Value]);
        long score = Long(told[Prix.Score.Value]), subScore = Long(told[Prix.SubScore.Value]);
        int index = rules.Events.GetValueOrDefault(id)?.FindIndex(serie => serie.Id == Int(told[Prix.SerieId.Value])) ?? -1;
        if (index < 0 || Find(asked.Data, id) is not { } profile) return asked.Refuse("UNKNOWN_EVENT");
        GrandPrixSerieRules rule = rules.Events[id][index];
        JsonObject serie = Parts(profile, Prix.Series.Value)[index];
        int place = rule.Sessions.FindIndex(each => each.UID == session);
        if (place < 0) return asked.Refuse("UNKNOWN_SESSION");
        long time = rule.Sessions[place].IsRank ? subScore : score;
        if (Is(serie, Prix.Locked.Value) || score <= 0 || subScore < 0 || time < rule.Sessions[place].LeastTime) return asked.Refuse("INVALID_SCORE");
        int pool = Int(FindSeason(asked.Data)[Keys.Ranking.LeagueTier.Value]);
        JsonObject driven = Parts(serie, Prix.Sessions.Value)[place];
        Keep(driven, score, subScore, CountPoints(rule, rule.Sessions[place], rule.Sessions[place].Objectives[pool], score, subScore));
        asked.Post(GrandPrixPoints.NameBoard(id, index, place), Int(driven[Prix.BestPoints.Value]));
        Advance(profile, index, pool);
        PostPoints(asked, profile);
        wallets.Reward(asked, Keys.Wallet.XP, rule.Sessions[place].IsRank ? experience.GPRaceParticipationXP : experience.GPQualifParticipationXP);
        return Tell(asked, profile);
    }

    internal static int CountPoints(GrandPrixSerieRules rule, GrandPrixSessionRules session, GrandPrixObjective wanted, long score, long subScore) =>
        session.IsRank
            ? GrandPrixPoints.ForRace(rule.PointsByPlace, (int)Math.Min(score, int.MaxValue), CountMilliseconds(wanted.SubValue - subScore),
                rule.PointsPerMillisecond, rule.LeastPoints)
            : GrandPrixPoints.ForQualifying(rule.Points, CountMilliseconds(wanted.Value - score), rule.PointsPerMillisecond, rule.LeastPoints);

    private static long CountMilliseconds(long ticks) => (long)Math.Round(ticks / (double)TimeSpan.TicksPerMillisecond);

    private static void Keep(JsonObject session, long score, long subScore, int points)
    {
        bool isFirst = !Is(session, Prix.HasScored.Value);
        session[Prix.HasScored.Value] = true;
        (session[Prix.Score.Value], session[Prix.SubScore.Value], session[Prix.Points.Value]) = (score, subScore, points);
        if (isFirst || score < Long(session[Prix.BestScore.Value])) session[Prix.BestScore.Value] = score;
        if (isFirst || subScore < Long(session[Prix.BestSubScore.Value])) session[Prix.BestSubScore.Value] = subScore;
        session[Prix.BestPoints.Value] = Math.Max(points, Int(session[Prix.BestPoints.Value]));
    }

    /// <summary>Opens what comes next, and counts all anew.</summary>
    private void Advance(JsonObject profile, int index, int pool)
    {
        List<JsonObject> series = Parts(profile, Prix.Series.Value);
        JsonObject serie = series[index];
        List<JsonObject> sessions = Parts(serie, Prix.Sessions.Value);
        JsonObject? next = sessions.Find(static session => !Is(session, Prix.HasScored.Value));
        serie[Prix.Completed.Value] = next is null;
        if (next is not null)
        {
            next[Prix.Locked.Value] = false;
            serie[Prix.SessionUID.Value] = Int(next[Keys.UID.Value]);
        }
        serie[Prix.Points.Value] = sessions.Sum(static session => Int(session[Prix.Points.Value]));
        int points = series.Sum(static each => Int(each[Prix.Points.Value]));
        profile[Prix.Points.Value] = points;
        if (points >= Int(profile[Prix.BestPoints.Value]))
        {
            profile[Prix.BestPoints.Value] = points;
            profile[BestResults] = ShowResults(profile);
        }
        profile[Prix.Completed.Value] = series.TrueForAll(static each => Is(each, Prix.Completed.Value));
        if (next is null && index + 1 < series.Count) Open(profile, index + 1, pool);
    }

    /// <summary>A qualification decides the place on the grid of the race after it.</summary>
    private void Open(JsonObject profile, int index, int pool)
    {
        List<JsonObject> series = Parts(profile, Prix.Series.Value);
        List<GrandPrixSerieRules> all = rules.Events[Int(profile[Prix.SeasonalContentDescriptionUID.Value])];
        (JsonObject serie, GrandPrixSerieRules rule, GrandPrixSessionRules qualifying) = (series[index], all[index], all[index - 1].Sessions[0]);
        serie[Prix.Locked.Value] = false;
        if (qualifying.IsRank || !rule.Sessions[0].IsRank) return;
        var grid = new GrandPrixGridTimes(Seconds(rule.PoleTimes[pool]), (int)rule.Sessions[0].Objectives[pool].Value,
            Seconds(rule.WantedPlaceTimes[pool]), rule.LastPlace, Seconds(qualifying.Objectives[pool].Value));
        int position = grid.FindPosition(Seconds(Long(Parts(series[index - 1], Prix.Sessions.Value)[0][Prix.Score.Value])));
        serie[Prix.Position.Value] = position;
        serie[Prix.NextPositionTime.Value] = position > 1 ? (long)(grid.FindTime(position - 1) * TimeSpan.TicksPerSecond) : 0;

        static float Seconds(long ticks) => ticks / (float)TimeSpan.TicksPerSecond;
    }

    private JsonObject Begin(JsonObject player, int id, List<GrandPrixSerieRules> series)
    {
        var profile = new JsonObject
        {
            [Keys.Type.Value] = EventRecord,
            [Prix.SeasonalContentDescriptionUID.Value] = id,
            [Prix.SeasonUID.Value] = rules.SeasonUID,
            [Keys.Ranking.LeagueTier.Value] = FindLeague(player),
            [Prix.Points.Value] = 0, [Prix.BestPoints.Value] = 0, [Prix.Completed.Value] = false, [Prix.Closed.Value] = false,
            [Prix.Series.Value] = new JsonArray([.. series.Select(static (rule, i) => BeginSerie(rule, isLocked: i > 0))]),
        };
        ProfilesOf(player).Add((JsonNode)profile);
        return profile;
    }

    private static JsonNode BeginSerie(GrandPrixSerieRules rule, bool isLocked) => new JsonObject
    {
        [Prix.SerieId.Value] = rule.Id, [Prix.Points.Value] = 0, [Prix.Locked.Value] = isLocked, [Prix.Completed.Value] = false,
        [Prix.SessionUID.Value] = rule.Sessions[0].UID, [Prix.Position.Value] = -1,
        [Prix.Sessions.Value] = new JsonArray([.. rule.Sessions.Select(static (session, i) => (JsonNode)new JsonObject
        {
            [Keys.UID.Value] = session.UID, [Keys.Type.Value] = session.ObjectiveType, [Prix.Locked.Value] = i > 0, [Prix.HasScored.Value] = false,
        })]),
    };

    private JsonObject Tell(PlayerEvent asked, JsonObject profile) => new()
    {
        [Prix.GPEventProfile.Value] = profile.DeepClone(), [Prix.GPSeasonProfile.Value] = FindSeason(asked.Data).DeepClone(),
    };

    /// <summary>Whom the player meets in this season is settled when he comes.</summary>
    private JsonObject FindSeason(JsonObject player)
    {
        if (Find(player, rules.SeasonUID) is { } known) return known;
        var season = new JsonObject
        {
            [Keys.Type.Value] = SeasonRecord,
            [Prix.SeasonalContentDescriptionUID.Value] = rules.SeasonUID,
            [Keys.Ranking.LeagueTier.Value] = rules.LeaguePools.GetValueOrDefault(FindLeague(player)),
        };
        ProfilesOf(player).Add((JsonNode)season);
        return season;
    }

    private static int FindLeague(JsonObject player) => Int(player[Keys.Player.Ranking.Value]?[Keys.Ranking.LeagueTier.Value]);

    private static JsonObject? Find(JsonObject player, int description) => ProfilesOf(player).OfType<JsonObject>()
        .FirstOrDefault(profile => Int(profile[Prix.SeasonalContentDescriptionUID.Value]) == description);

    private static JsonArray ProfilesOf(JsonObject player)
    {
        if (player[Keys.Player.SeasonalContentProfiles.Value] is not JsonArray profiles)
            player[Keys.Player.SeasonalContentProfiles.Value] = profiles = [];
        return profiles;
    }

    private static List<JsonObject> Parts(JsonObject owner, string key) => [.. owner[key]!.AsArray().OfType<JsonObject>()];

    private static bool Is(JsonObject owner, string key) => Text(owner[key]) == "true";
}
