/*
 * Runs a player's way through a grand prix: joining, retrying and submitting scores. A grand prix
 * consists of parts, and each part of sessions that unlock one after the other. Begin writes this
 * structure into the player's data in the order of the rules, and later code matches the two by
 * position. SubmitScore checks a result, then StoreScore, Advance and PostPoints carry its points
 * from the session to the part, the grand prix and the season, so their order matters. Answers are
 * copies made by WriteEvent after the changes.
 */
using System.Text.Json.Nodes;
using Zorvik.Kivo.Event;
using Zorvik.Network;
using static Zorvik.Servers.JsonValues;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;
using Prix = Zorvik.Kivo.Network.KivoServer.Parameters.GPEvents;

namespace Zorvik.Servers;

/// <summary>Stores players' progress in seasons and their grands prix. Points are computed here: the game only sends times and positions.</summary>
internal sealed partial class GrandPrixEvents(
    GrandPrixRules rules,
    ExperienceRules experience,
    Wallets wallets,
    Rewards rewards,
    SeasonDrivers drivers
)
{
    /// <summary>Key of the best attempt's results in the record of a grand prix.</summary>
    private const string BestResults = "bestResults";

    // Types of records, as the game names them.
    private const string EventRecord = "GpEventProfile";
    private const string SeasonRecord = "GpSeasonProfile";
    private const string SpecialRecord = "GpSpecialEventProfile";

    /// <summary>
    /// Stands for a missing car, tier or index. It equals the result of FindIndex when nothing
    /// matches.
    /// </summary>
    private const int None = -1;

    /// <summary>The maximum time from the start of a session to the date that its score contains. Games before version 1.3.1 send the finish.</summary>
    private static readonly TimeSpan _maxRaceDuration = TimeSpan.FromHours(1);

    public void AddTo(BackendService backend, bool forDevelopers)
    {
        AddSeasonTo(backend, forDevelopers);
        backend.On(Prix.JoinEventKey, Join, tellsPlayer: false);
        backend.On(Prix.RetryGPEventKey, Retry, tellsPlayer: false);
        backend.On(Prix.ScoreEventKey, SubmitScore, tellsPlayer: false);
    }

    /// <summary>Enters the player into a grand prix and its season, and charges the entry price.</summary>
    internal JsonObject Join(PlayerEvent request)
    {
        int id = Int(request, Prix.EventUID);
        // The pattern fails on null, so an unknown id is refused here.
        if (rules.FindEvent(id) is not var (season, prix))
            return request.Refuse(GrandPrixRefusals.UnknownEvent);
        // Joining again returns the existing record without charging, even if the grand prix has
        // closed.
        if (Find(request.Data, id) is { } existing)
            return WriteEvent(request, season, existing);
        if (!IsOpen(prix, request.Time))
            return request.Refuse(GrandPrixRefusals.NotOpen);
        // The season entry must come before the payment, because the price depends on the pass and
        // the pool in its record.
        if (TryEnter(request, season, None) is not { } entered)
            return request.Refuse(GrandPrixRefusals.NotAllowed);
        // A pass makes joining free. A pool without a listed price pays 0 as well.
        int price = IsTrue(entered, Prix.SeasonPassFactor.Value) ? 0 : season.EntryCosts.GetValueOrDefault(PoolOf(entered));
        if (!Wallets.TryPay(request, Keys.Wallet.KivoTickets, price))
            return request.Refuse(GrandPrixRefusals.NotEnoughMoney);

        // Only a new, paid or free, join gets here, so repeated calls and retries of an existing
        // record aren't counted. The player's data must contain the stats object.
        JsonNode stats = request.Data[Keys.Player.Stats.Value]!;
        stats[Keys.Stats.JoinedGPEventsCount.Value] = Int(stats[Keys.Stats.JoinedGPEventsCount.Value]) + 1;
        return WriteEvent(request, season, Begin(request.Data, season, prix));
    }

    /// <summary>
    /// Starts a new attempt without a charge. A player who hasn't joined yet is sent through Join,
    /// which does charge.
    /// </summary>
    internal JsonObject Retry(PlayerEvent request)
    {
        int id = Int(request, Prix.EventUID);
        if (rules.FindEvent(id) is not var (season, prix))
            return request.Refuse(GrandPrixRefusals.UnknownEvent);
        if (!IsOpen(prix, request.Time))
            return request.Refuse(GrandPrixRefusals.NotOpen);
        if (Find(request.Data, id) is not { } former)
            return Join(request);
        // The old record must go before the new one is added, because Find returns the first match
        // and would keep finding the old one.
        ProfilesOf(request.Data).Remove(former);
        JsonObject profile = Begin(request.Data, season, prix);
        // Keep the best result and the rewards of earlier attempts.
        string[] keptKeys = [Prix.BestPoints.Value, BestResults, Keys.ProgressiveRewards.Value, Keys.Consumed.Value];
        // The values are cloned because they still belong to the former record. A new attempt
        // starts with 0 points, but the kept best points mean that only an equal or better total
        // replaces the best results.
        foreach (string key in keptKeys)
            if (former[key] is { } value)
                profile[key] = value.DeepClone();
        // Rewards of the parts are carried over by position, which works because both records
        // follow the order of the rules.
        foreach ((JsonObject now, JsonObject before) in GetObjects(profile, Prix.Series.Value).Zip(GetObjects(former, Prix.Series.Value)))
            if (before[Keys.Rewards.Value] is { } reward)
                now[Keys.Rewards.Value] = reward.DeepClone();
        return WriteEvent(request, season, profile);
    }

    internal JsonObject SubmitScore(PlayerEvent request)
    {
        JsonObject attributes = request.Attributes;
        int id = Int(attributes[Prix.EventUID.Value]);
        int session = Int(attributes[Prix.SessionUID.Value]);
        long score = Long(attributes[Prix.Score.Value]);
        long subScore = Long(attributes[Prix.SubScore.Value]);
        if (
            rules.FindEvent(id) is not var (season, prix)
            || Find(request.Data, id) is not { } profile
            || Find(request.Data, season.UID) is not { } entered
        )
            return request.Refuse(GrandPrixRefusals.UnknownEvent);
        List<GrandPrixSerieRules> series = rules.SeriesOf(prix);
        int index = series.FindIndex(serie => serie.Id == Int(attributes[Prix.SerieId.Value]));
        // An unknown part gives None and an unknown session gives -1, so one check covers both.
        int place = index < 0 ? None : series[index].Sessions.FindIndex(each => each.UID == session);
        if (place < 0)
            return request.Refuse(GrandPrixRefusals.UnknownSession);
        JsonObject serie = GetObjects(profile, Prix.Series.Value)[index];
        GrandPrixSessionRules asks = series[index].Sessions[place];
        // In a race, score is the position and subScore the time; in qualifying, score is the
        // time. The time, in ticks, must reach the session's minimum. Positions and times of 0 or
        // less in score are refused too.
        if (IsTrue(serie, Prix.Locked.Value) || score <= 0 || subScore < 0 || (asks.IsRank ? subScore : score) < asks.MinTicks)
            return request.Refuse(GrandPrixRefusals.InvalidScore);
        bool isOver = season.End <= request.Time.UtcDateTime;
        // A late result still counts if the session may have begun in time. After the end of the
        // season it is refused once the prize has been claimed, because the prize is updated
        // below.
        if (!WasOpen(prix, Long(attributes[Keys.Date.Value]), request.Time) || (isOver && IsPrizeClaimed(entered)))
            return request.Refuse(GrandPrixRefusals.NotOpen);

        GrandPrixSerieRules rule = series[index];
        int pool = PoolOf(entered);
        // Read before Advance, which may replace it; the answer needs the old value.
        int former = Int(profile[Prix.BestPoints.Value]);
        JsonObject driven = GetObjects(serie, Prix.Sessions.Value)[place];
        StoreScore(
            driven,
            score,
            subScore,
            CountPoints(rule, rule.Sessions[place], rule.Sessions[place].Objectives[pool], score, subScore)
        );
        // Each session has its own board, which gets the session's best points, not those of the
        // latest drive.
        request.Post(GrandPrixPoints.NameBoard(id, index, place), Int(driven[Prix.BestPoints.Value]));
        // Advance sums the session points that StoreScore has just written. PostPoints and
        // GrantProgressRewards then read the best points that Advance sets, so they must follow
        // it.
        Advance(profile, series, index, pool);
        AwardSerie(serie, id);
        PostPoints(request, season, prix, entered, profile);
        GrantProgressRewards(request, prix, profile, pool);
        // The result has arrived after the end of the season.
        if (isOver)
            UpdateSeasonPrize(request.Data, season, entered);
        // XP is given for taking part, whatever the points. It comes before WriteEvent so that the
        // answer contains the new balance.
        wallets.Reward(
            request,
            Keys.Wallet.XP,
            rule.Sessions[place].IsRank ? experience.GPRaceParticipationXP : experience.GPQualifParticipationXP
        );
        // The answer holds a copy of the record, so putting the former best into it leaves the
        // stored best unchanged.
        JsonObject answer = WriteEvent(request, season, profile);
        // The game needs the previous best to show what is new.
        answer[Prix.GPEventProfile.Value]![Prix.BestPoints.Value] = former;
        return answer;
    }

    /// <summary>Gives the rewards for points immediately, and each of them only once.</summary>
    private void GrantProgressRewards(PlayerEvent request, GrandPrixEvent prix, JsonObject profile, int pool)
    {
        // The rewards already given are kept in an object in the record, which Retry carries over
        // to the next attempt.
        if (profile[Keys.ProgressiveRewards.Value] is not JsonObject claimed)
        {
            claimed = [];
            profile[Keys.ProgressiveRewards.Value] = claimed;
        }
        int best = Int(profile[Prix.BestPoints.Value]);
        // Each reward is stored under its tier's points. With tiers at 1000, 2000 and 3000, a best
        // of 2500 and "1000" already claimed, only the reward for 2000 is given. If a tier's
        // points change in the rules, its key changes too and it counts as unclaimed.
        foreach (GrandPrixTier tier in rules.TiersOf(prix))
            if (tier.Points <= best && !claimed.ContainsKey($"{tier.Points}"))
                claimed[$"{tier.Points}"] = WriteClaimed(rewards.Give(request, tier.RewardOf(pool), $"{prix.UID}", Rewards.GrandPrix));
    }

    /// <summary>
    /// Each argument becomes one inner list, so a single list is still wrapped in an outer array.
    /// </summary>
    private static JsonObject WriteClaimed(params JsonNode[] lists) =>
        new() { [Keys.Consumed.Value] = true, [Keys.Rewards.Value] = new JsonArray(lists) };

    /// <summary>
    /// The start is inclusive and the end exclusive.
    /// </summary>
    private static bool IsOpen(GrandPrixEvent prix, DateTimeOffset time) => prix.Begin <= time.UtcDateTime && time.UtcDateTime < prix.End;

    /// <summary>Returns whether a session may have begun while the grand prix was open.</summary>
    /// <param name="ticks">When the session began or was finished, in ticks since the start of 1970; 0 for now.</param>
    private static bool WasOpen(GrandPrixEvent prix, long ticks, DateTimeOffset now)
    {
        // A missing date or one in the future is replaced by the current time, which also keeps
        // AddTicks in range.
        DateTime driven =
            ticks > 0 && ticks < (now - DateTimeOffset.UnixEpoch).Ticks ? DateTime.UnixEpoch.AddTicks(ticks) : now.UtcDateTime;
        // The date may be the finish, so up to an hour is allowed for the drive. If the grand prix
        // ends at 12:00, a date of 12:40 counts as begun by 11:40 and passes, while 13:00 gives
        // exactly 12:00 and fails.
        return prix.Begin <= driven && driven - _maxRaceDuration < prix.End;
    }

    /// <summary>
    /// Turns the lead over the target time into points. A qualifying time of 88.5 s against a
    /// target of 90 s gives 1500 ms; a slower time gives a negative number. A race takes its time
    /// from subScore and also uses the position, which is capped so that the cast to int can't
    /// overflow.
    /// </summary>
    internal static int CountPoints(
        GrandPrixSerieRules rule,
        GrandPrixSessionRules session,
        GrandPrixObjective objective,
        long score,
        long subScore
    ) =>
        session.IsRank
            ? GrandPrixPoints.ForRace(
                rule.PointsByPosition,
                (int)Math.Min(score, int.MaxValue),
                CountMilliseconds(objective.SubValue - subScore),
                rule.PointsPerMillisecond,
                rule.MinPoints
            )
            : GrandPrixPoints.ForQualifying(
                rule.Points,
                CountMilliseconds(objective.Value - score),
                rule.PointsPerMillisecond,
                rule.MinPoints
            );

    /// <summary>
    /// Divides as double so that part milliseconds are rounded, not cut off: 17,000 ticks are 1.7
    /// ms and give 2. Negative differences keep their sign.
    /// </summary>
    private static long CountMilliseconds(long ticks) => (long)Math.Round(ticks / (double)TimeSpan.TicksPerMillisecond);

    private static void StoreScore(JsonObject session, long score, long subScore, int points)
    {
        // Must be read before HasScored is set. On the first score there is no earlier best to
        // compare with.
        bool isFirst = !IsTrue(session, Prix.HasScored.Value);
        session[Prix.HasScored.Value] = true;
        session[Prix.Score.Value] = score;
        session[Prix.SubScore.Value] = subScore;
        session[Prix.Points.Value] = points;
        // Lower is better for both values, and each best is kept on its own, so the two may come
        // from different drives.
        if (isFirst || score < Long(session[Prix.BestScore.Value]))
            session[Prix.BestScore.Value] = score;
        if (isFirst || subScore < Long(session[Prix.BestSubScore.Value]))
            session[Prix.BestSubScore.Value] = subScore;
        session[Prix.BestPoints.Value] = Math.Max(points, Int(session[Prix.BestPoints.Value]));
    }

    /// <summary>Unlocks the next session or the next part of the grand prix, and recomputes the points.</summary>
    private static void Advance(JsonObject profile, List<GrandPrixSerieRules> all, int index, int pool)
    {
        List<JsonObject> series = GetObjects(profile, Prix.Series.Value);
        JsonObject serie = series[index];
        List<JsonObject> sessions = GetObjects(serie, Prix.Sessions.Value);
        // The first session without a score is the next one. If there is none, the part is
        // complete.
        JsonObject? next = sessions.Find(static session => !IsTrue(session, Prix.HasScored.Value));
        serie[Prix.Completed.Value] = next is null;
        if (next is not null)
        {
            next[Prix.Locked.Value] = false;
            serie[Prix.SessionUID.Value] = Int(next[Keys.UID.Value]);
        }
        // Sums the latest points of the sessions, not their best ones. The part's total must be
        // stored before the sum over all parts.
        serie[Prix.Points.Value] = sessions.Sum(static session => Int(session[Prix.Points.Value]));
        int points = series.Sum(static each => Int(each[Prix.Points.Value]));
        profile[Prix.Points.Value] = points;
        // An equal total also replaces the results. In a retry with an earlier best of 2000, a
        // first part worth 800 changes nothing here until the total reaches 2000. WriteResults
        // reads the part's points, so they are set above.
        if (points >= Int(profile[Prix.BestPoints.Value]))
        {
            profile[Prix.BestPoints.Value] = points;
            profile[BestResults] = WriteResults(all, profile);
        }
        profile[Prix.Completed.Value] = series.TrueForAll(static each => IsTrue(each, Prix.Completed.Value));
        // Only a completed part opens the next, and the last part has none to open.
        if (next is null && index + 1 < series.Count)
            Open(profile, all, index + 1, pool);
    }

    /// <summary>Unlocks a part of the grand prix. After a qualifying session, the result determines the position on the grid.</summary>
    private static void Open(JsonObject profile, List<GrandPrixSerieRules> all, int index, int pool)
    {
        List<JsonObject> series = GetObjects(profile, Prix.Series.Value);
        JsonObject serie = series[index];
        GrandPrixSerieRules rule = all[index];
        // The index must be at least 1, because the grid depends on the first session of the part
        // before.
        GrandPrixSessionRules qualifying = all[index - 1].Sessions[0];
        serie[Prix.Locked.Value] = false;
        // Without a qualifying session before a race there is no grid to work out, so the part is
        // only unlocked.
        if (qualifying.IsRank || !rule.Sessions[0].IsRank)
            return;
        // The objectives and times are chosen by pool, so the same qualifying time can give
        // different positions in different pools.
        var grid = new GrandPrixGridTimes(
            Seconds(rule.PoleTimes[pool]),
            (int)rule.Sessions[0].Objectives[pool].Value,
            Seconds(rule.TargetPositionTimes[pool]),
            rule.LastPosition,
            Seconds(qualifying.Objectives[pool].Value)
        );
        int position = grid.FindPosition(Seconds(Long(GetObjects(series[index - 1], Prix.Sessions.Value)[0][Prix.Score.Value])));
        serie[Prix.Position.Value] = position;
        // The time that would have gained one more place, turned back into ticks. Position 4 gets
        // the time of position 3, and position 1 gets 0 because no place is better.
        serie[Prix.NextPositionTime.Value] = position > 1 ? (long)(grid.FindTime(position - 1) * TimeSpan.TicksPerSecond) : 0;

        static float Seconds(long ticks) => ticks / (float)TimeSpan.TicksPerSecond;
    }

    /// <summary>
    /// Adds a fresh record in which only the first part is unlocked. LeagueTier holds the league
    /// here, while the season record keeps the pool under that key. The caller must make sure that
    /// no record of this grand prix is left.
    /// </summary>
    private JsonObject Begin(JsonObject player, GrandPrixSeason season, GrandPrixEvent prix)
    {
        var profile = new JsonObject
        {
            [Keys.Type.Value] = EventRecord,
            [Prix.SeasonalContentDescriptionUID.Value] = prix.UID,
            [Prix.SeasonUID.Value] = season.UID,
            [Keys.Ranking.LeagueTier.Value] = FindLeague(player, season),
            [Prix.Points.Value] = 0,
            [Prix.BestPoints.Value] = 0,
            [Prix.Completed.Value] = false,
            [Prix.Closed.Value] = false,
            [Prix.Series.Value] = new JsonArray([.. rules.SeriesOf(prix).Select(static (rule, i) => BeginSerie(rule, isLocked: i > 0))]),
        };
        ProfilesOf(player).Add((JsonNode)profile);
        return profile;
    }

    /// <summary>
    /// Only the first session is unlocked, and the rules must contain at least one. The position
    /// stays -1 until Open finds a place on the grid. StoreScore adds the score keys later.
    /// </summary>
    private static JsonNode BeginSerie(GrandPrixSerieRules rule, bool isLocked) =>
        new JsonObject
        {
            [Prix.SerieId.Value] = rule.Id,
            [Prix.Points.Value] = 0,
            [Prix.Locked.Value] = isLocked,
            [Prix.Completed.Value] = false,
            [Prix.SessionUID.Value] = rule.Sessions[0].UID,
            [Prix.Position.Value] = -1,
            [Prix.Sessions.Value] = new JsonArray([
                .. rule.Sessions.Select(
                    static (session, i) =>
                        new JsonObject
                        {
                            [Keys.UID.Value] = session.UID,
                            [Keys.Type.Value] = session.ObjectiveType,
                            [Prix.Locked.Value] = i > 0,
                            [Prix.HasScored.Value] = false,
                        }
                ),
            ]),
        };

    /// <summary>Writes the player's progress in a grand prix, and the current balances.</summary>
    private static JsonObject WriteEvent(PlayerEvent request, GrandPrixSeason season, JsonObject profile) =>
        new()
        {
            [Prix.GPEventProfile.Value] = profile.DeepClone(),
            [Prix.GPSeasonProfile.Value] = Find(request.Data, season.UID)?.DeepClone(),
            [Keys.JsonKey.Value] = new JsonObject { [Keys.Player.Wallet.Value] = request.Data[Keys.Player.Wallet.Value]?.DeepClone() },
        };

    private static int FindLeague(JsonObject player) => Int(player[Keys.Player.Ranking.Value]?[Keys.Ranking.LeagueTier.Value]);

    /// <summary>
    /// Seasons and grands prix are looked up by the same key in the same array, so their UIDs must
    /// not overlap. The first match wins.
    /// </summary>
    private static JsonObject? Find(JsonObject player, int description) =>
        ProfilesOf(player)
            .OfType<JsonObject>()
            .FirstOrDefault(profile => Int(profile[Prix.SeasonalContentDescriptionUID.Value]) == description);

    /// <summary>
    /// Creates and stores the array if it is missing, so even a lookup can change the player's
    /// data. Callers can add to the result directly.
    /// </summary>
    private static JsonArray ProfilesOf(JsonObject player)
    {
        if (player[Keys.Player.SeasonalContentProfiles.Value] is not JsonArray profiles)
        {
            profiles = [];
            player[Keys.Player.SeasonalContentProfiles.Value] = profiles;
        }
        return profiles;
    }

    /// <summary>
    /// The list is new, but its objects are those of the record, so changes to them are kept. The
    /// key must hold an array.
    /// </summary>
    private static List<JsonObject> GetObjects(JsonObject owner, string key) => [.. owner[key]!.AsArray().OfType<JsonObject>()];

    /// <summary>
    /// Only the exact text "true" counts as set.
    /// </summary>
    private static bool IsTrue(JsonObject owner, string key) => Text(owner[key]) == "true";
}
