using System.Text.Json.Nodes;
using Zorvik.Kivo.Event;
using Zorvik.Network;
using static Zorvik.Servers.GrandPrixRules;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>How far players have come in the season's grands prix. The points are worked out here: the game only tells times and places.</summary>
internal sealed class GrandPrixEvents(GrandPrixRules rules)
{
    private const string Profiles = "seasonalContentProfiles", Race = "Race", Rank = "Rank";

    public void AddTo(BackendService backend)
    {
        backend.On(Keys.GPEvents.JoinEventKey, Join, tellsPlayer: false);
        backend.On(Keys.GPEvents.RetryGPEventKey, Retry, tellsPlayer: false);
        backend.On(Keys.GPEvents.ScoreEventKey, TakeScore, tellsPlayer: false);
    }

    /// <summary>Who takes part already is told how far he has come.</summary>
    internal JsonObject Join(PlayerEvent asked)
    {
        int id = Whole(asked.Attributes[Keys.GPEvents.EventUID.Value]);
        return rules.FindSeries(id) is { } series ? Tell(asked, Find(asked.Data, id) ?? Begin(asked.Data, id, series)) : asked.Refuse("UNKNOWN_EVENT");
    }

    internal JsonObject Retry(PlayerEvent asked)
    {
        int id = Whole(asked.Attributes[Keys.GPEvents.EventUID.Value]);
        if (rules.FindSeries(id) is not { } series) return asked.Refuse("UNKNOWN_EVENT");
        long best = 0;
        if (Find(asked.Data, id) is { } former)
        {
            best = Long(former[Keys.GPEvents.BestPoints.Value]);
            ProfilesOf(asked.Data).Remove(former);
        }
        JsonObject profile = Begin(asked.Data, id, series);
        profile[Keys.GPEvents.BestPoints.Value] = best;
        return Tell(asked, profile);
    }

    internal JsonObject TakeScore(PlayerEvent asked)
    {
        JsonObject told = asked.Attributes;
        int id = Whole(told[Keys.GPEvents.EventUID.Value]), session = Whole(told[Keys.GPEvents.SessionUID.Value]);
        long score = Long(told[Keys.GPEvents.Score.Value]), subScore = Long(told[Keys.GPEvents.SubScore.Value]);
        JsonObject? rule = rules.FindSeries(id)?.FirstOrDefault(serie => Whole(serie[Keys.GPEvents.SerieId.Value]) == Whole(told[Keys.GPEvents.SerieId.Value]));
        JsonObject? profile = Find(asked.Data, id), serie = profile is null || rule is null ? null : FindSerie(profile, rule);
        if (serie is null || Sessions(serie).FirstOrDefault(each => Whole(each[Keys.UID.Value]) == session) is not { } progress)
            return asked.Refuse("UNKNOWN_SESSION");
        if ((bool)serie[Keys.GPEvents.Locked.Value]! || score <= 0 || subScore < 0) return asked.Refuse("INVALID_SCORE");

        int pool = Whole(FindSeason(asked.Data)[Keys.Ranking.LeagueTier.Value]);
        Keep(progress, score, subScore, CountPoints(rule!, session, pool, score, subScore));
        Advance(profile!, serie, pool);
        return Tell(asked, profile!);
    }

    private int CountPoints(JsonObject rule, int session, int pool, long score, long subScore)
    {
        int least = Whole(rule[Keys.GPEvents.MinPoints.Value]);
        if (rules.FindObjectiveType(session) != Rank)
        {
            return GrandPrixPoints.ForQualifying(Whole(rule[Keys.GPEvents.Points.Value]),
                CountMilliseconds(rules.FindObjective(session, pool, Keys.Value) - score), Whole(rule[Keys.GPEvents.PointsBonus.Value]), least);
        }
        int[] byPlace = [.. rule[Keys.GPEvents.PointsArray.Value]!.AsArray().Select(Whole)];
        return GrandPrixPoints.ForRace(byPlace, (int)Math.Min(score, int.MaxValue),
            CountMilliseconds(rules.FindObjective(session, pool, Keys.GPEvents.SubValue) - subScore), Whole(rule[Keys.GPEvents.PointsBonusSecondary.Value]),
            least);
    }

    private static long CountMilliseconds(long ticks) => (long)Math.Round(ticks / (double)TimeSpan.TicksPerMillisecond);

    private static void Keep(JsonObject session, long score, long subScore, long points)
    {
        bool isFirst = !(bool)session[Keys.GPEvents.HasScored.Value]!;
        session[Keys.GPEvents.HasScored.Value] = true;
        (session[Keys.GPEvents.Score.Value], session[Keys.GPEvents.SubScore.Value], session[Keys.GPEvents.Points.Value]) = (score, subScore, points);
        if (isFirst || score < Long(session[Keys.GPEvents.BestScore.Value])) session[Keys.GPEvents.BestScore.Value] = score;
        if (isFirst || subScore < Long(session[Keys.GPEvents.BestSubScore.Value])) session[Keys.GPEvents.BestSubScore.Value] = subScore;
        session[Keys.GPEvents.BestPoints.Value] = Math.Max(points, Long(session[Keys.GPEvents.BestPoints.Value]));
    }

    /// <summary>Opens what comes next, and counts all anew.</summary>
    private void Advance(JsonObject profile, JsonObject serie, int pool)
    {
        JsonObject? next = Sessions(serie).FirstOrDefault(static session => !(bool)session[Keys.GPEvents.HasScored.Value]!);
        serie[Keys.GPEvents.Completed.Value] = next is null;
        if (next is not null)
        {
            next[Keys.GPEvents.Locked.Value] = false;
            serie[Keys.GPEvents.SessionUID.Value] = Whole(next[Keys.UID.Value]);
        }
        serie[Keys.GPEvents.Points.Value] = Sessions(serie).Sum(static session => Long(session[Keys.GPEvents.Points.Value]));
        JsonObject[] series = [.. profile[Keys.GPEvents.Series.Value]!.AsArray().OfType<JsonObject>()];
        long points = series.Sum(static each => Long(each[Keys.GPEvents.Points.Value]));
        profile[Keys.GPEvents.Points.Value] = points;
        profile[Keys.GPEvents.BestPoints.Value] = Math.Max(points, Long(profile[Keys.GPEvents.BestPoints.Value]));
        profile[Keys.GPEvents.Completed.Value] = series.All(static each => (bool)each[Keys.GPEvents.Completed.Value]!);
        int index = Array.IndexOf(series, serie);
        if (next is null && index + 1 < series.Length) Open(series[index + 1], FindRule(profile, series[index + 1]), serie, pool);
    }

    /// <summary>A qualification decides the place on the grid of the race after it.</summary>
    private void Open(JsonObject serie, JsonObject rule, JsonObject former, int pool)
    {
        serie[Keys.GPEvents.Locked.Value] = false;
        JsonObject qualifying = Sessions(former).First();
        int objective = Whole(qualifying[Keys.UID.Value]);
        if ((string?)rule[Keys.GPEvents.ContentType.Value] != Race || rules.FindObjectiveType(objective) == Rank) return;
        int wanted = (int)rules.FindObjective(Whole(Sessions(serie).First()[Keys.UID.Value]), pool, Keys.Value);
        var grid = new GrandPrixGridTimes(TimeOf(Keys.GPEvents.PolePositionTimes), wanted, TimeOf(Keys.GPEvents.R1PositionTimes),
            Whole(rule[Keys.GPEvents.MaxBeginPosition.Value]), Seconds(rules.FindObjective(objective, pool, Keys.Value)));
        int position = grid.FindPosition(Seconds(Long(qualifying[Keys.GPEvents.Score.Value])));
        serie[Keys.GPEvents.Position.Value] = position;
        serie[Keys.GPEvents.NextPositionTime.Value] = position > 1 ? (long)(grid.FindTime(position - 1) * TimeSpan.TicksPerSecond) : 0;

        float TimeOf(Server.Parameter times) => Seconds(Long(rule[times.Value]![pool]![Keys.Value.Value]));
        static float Seconds(long ticks) => ticks / (float)TimeSpan.TicksPerSecond;
    }

    private JsonObject Begin(JsonObject player, int id, IReadOnlyList<JsonObject> series)
    {
        var profile = new JsonObject
        {
            [Keys.GPEvents.SeasonalContentDescriptionUID.Value] = id,
            [Keys.GPEvents.SeasonUID.Value] = rules.SeasonUID,
            [Keys.Ranking.LeagueTier.Value] = FindLeague(player),
            [Keys.GPEvents.Points.Value] = 0, [Keys.GPEvents.BestPoints.Value] = 0,
            [Keys.GPEvents.Completed.Value] = false, [Keys.GPEvents.Closed.Value] = false,
            [Keys.GPEvents.Series.Value] = new JsonArray([.. series.Select(static (rule, i) => BeginSerie(rule, isLocked: i > 0))]),
        };
        ProfilesOf(player).Add((JsonNode)profile);
        return profile;
    }

    private static JsonNode BeginSerie(JsonObject rule, bool isLocked)
    {
        int[] sessions = [.. rule[Keys.GPEvents.Sessions.Value]!.AsArray().Select(Whole)];
        return new JsonObject
        {
            [Keys.GPEvents.SerieId.Value] = Whole(rule[Keys.GPEvents.SerieId.Value]),
            [Keys.GPEvents.Points.Value] = 0, [Keys.GPEvents.Locked.Value] = isLocked, [Keys.GPEvents.Completed.Value] = false,
            [Keys.GPEvents.SessionUID.Value] = sessions[0], [Keys.GPEvents.Position.Value] = -1,
            [Keys.GPEvents.Sessions.Value] = new JsonArray([.. sessions.Select((uid, i) => (JsonNode)new JsonObject
            {
                [Keys.UID.Value] = uid, [Keys.GPEvents.Locked.Value] = i > 0, [Keys.GPEvents.HasScored.Value] = false,
            })]),
        };
    }

    private JsonObject Tell(PlayerEvent asked, JsonObject profile)
    {
        var shown = (JsonObject)profile.DeepClone();
        foreach (JsonObject serie in shown[Keys.GPEvents.Series.Value]!.AsArray().OfType<JsonObject>())
            foreach (JsonObject session in Sessions(serie)) session[Keys.Type.Value] = rules.FindObjectiveType(Whole(session[Keys.UID.Value]));
        return new JsonObject { [Keys.GPEvents.GPEventProfile.Value] = shown, [Keys.GPEvents.GPSeasonProfile.Value] = FindSeason(asked.Data).DeepClone() };
    }

    /// <summary>Whom the player meets in this season is settled when he comes.</summary>
    private JsonObject FindSeason(JsonObject player)
    {
        if (Find(player, rules.SeasonUID) is { } known) return known;
        var season = new JsonObject
        {
            [Keys.GPEvents.SeasonalContentDescriptionUID.Value] = rules.SeasonUID, [Keys.Ranking.LeagueTier.Value] = rules.FindPool(FindLeague(player)),
        };
        ProfilesOf(player).Add((JsonNode)season);
        return season;
    }

    private static int FindLeague(JsonObject player) => Whole(player[Keys.Player.Ranking.Value]?[Keys.Ranking.LeagueTier.Value]);

    private static JsonObject? Find(JsonObject player, int description) => ProfilesOf(player).OfType<JsonObject>()
        .FirstOrDefault(profile => Whole(profile[Keys.GPEvents.SeasonalContentDescriptionUID.Value]) == description);

    private static JsonArray ProfilesOf(JsonObject player)
    {
        if (player[Profiles] is not JsonArray profiles) player[Profiles] = profiles = [];
        return profiles;
    }

    private JsonObject FindRule(JsonObject profile, JsonObject serie) =>
        rules.FindSeries(Whole(profile[Keys.GPEvents.SeasonalContentDescriptionUID.Value]))!
            .First(rule => Whole(rule[Keys.GPEvents.SerieId.Value]) == Whole(serie[Keys.GPEvents.SerieId.Value]));

    private static JsonObject? FindSerie(JsonObject profile, JsonObject rule) => profile[Keys.GPEvents.Series.Value]!.AsArray().OfType<JsonObject>()
        .FirstOrDefault(serie => Whole(serie[Keys.GPEvents.SerieId.Value]) == Whole(rule[Keys.GPEvents.SerieId.Value]));

    private static IEnumerable<JsonObject> Sessions(JsonObject serie) => serie[Keys.GPEvents.Sessions.Value]!.AsArray().OfType<JsonObject>();
}
