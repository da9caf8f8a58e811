/*
 * Handles the season side of the grands prix: entry, passes, the overview, tiers and leaderboards.
 * Handlers look up the season or grand prix in the rules, then read or change the player's
 * records, which share one array for both kinds. TryEnter creates the season record and fixes the
 * player's pool in it; that pool then selects prices, objectives and boards. After a score is
 * stored, PostPoints copies the best points into the season record and posts them under the board
 * names that the Write methods read. CountPoints sums a season's points from its grands prix
 * whenever they are needed.
 */
using System.Diagnostics.CodeAnalysis;
using System.Text.Json.Nodes;
using Zorvik.Kivo.Event;
using Zorvik.Network;
using static Zorvik.Servers.JsonValues;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;
using Prix = Zorvik.Kivo.Network.KivoServer.Parameters.GPEvents;

namespace Zorvik.Servers;

// Entering a season, season passes, and leaderboards.
internal sealed partial class GrandPrixEvents
{
    private void AddSeasonTo(BackendService backend, bool forDevelopers)
    {
        backend.On(Prix.EnterSeasonEventKey, EnterSeason, tellsPlayer: false);
        // A season is listed from Announced up to, but not including, Over. Entering is checked
        // separately with IsOpen, so a listed season need not accept entries.
        backend.On(
            Prix.GetChampionshipOverview,
            request => new JsonObject
            {
                [Prix.Seasons.Value] = new JsonArray([
                    .. rules
                        .Seasons.Where(season => season.Announced <= request.Time.UtcDateTime && request.Time.UtcDateTime < season.Over)
                        .Select(season => (JsonNode)WriteSeason(request, season)),
                ]),
            },
            tellsPlayer: false
        );
        backend.On(Prix.GetGPEventProfiles, WriteProfiles, tellsPlayer: false);
        backend.On(Prix.UpdateSeasonTier, UpdateSeasonTier, tellsPlayer: false);
        backend.On(Prix.GetRewardsEventKey, ClaimRewards);
        backend.On(Prix.GetLeaderboards, WriteEventBoards, tellsPlayer: false);
        backend.On(Prix.GetSeasonRank, request => WriteSeasonBoard(request, isAround: true), tellsPlayer: false);
        backend.On(Prix.GetSeasonLeaderboard, request => WriteSeasonBoard(request, isAround: false), tellsPlayer: false);
        // The handlers below overwrite points and delete records, so they are registered only for
        // developers.
        if (!forDevelopers)
            return;
        backend.On(Prix.DBGSetSeriesPointsEventKey, SetSeriesPoints, tellsPlayer: false);
        backend.On(
            Prix.DBGDeleteGPEProfilesEventKey,
            static request =>
            {
                // Replaces the whole array, so the records of seasons and of grands prix go
                // together, including passes and claimed rewards.
                request.Data[Keys.Player.SeasonalContentProfiles.Value] = new JsonArray();
                return [];
            },
            tellsPlayer: false
        );
    }

    /// <summary>
    /// Checks that the season exists and is open before TryEnter applies the entry rules and
    /// changes the player's data. A repeated call finds the existing record and answers with it
    /// again.
    /// </summary>
    private JsonObject EnterSeason(PlayerEvent request)
    {
        if (rules.FindSeason(Int(request, Prix.SeasonUID)) is not { } season)
            return request.Refuse(GrandPrixRefusals.UnknownSeason);
        if (!season.IsOpen(request.Time.UtcDateTime))
            return request.Refuse(GrandPrixRefusals.NotOpen);
        // None tells TryEnter that the player named no car, so it chooses one if the rules limit
        // the cars.
        int car = request.Attributes.ContainsKey(Prix.CarUID.Value) ? Int(request, Prix.CarUID) : None;
        if (TryEnter(request, season, car) is not { } entered)
            return request.Refuse(GrandPrixRefusals.NotAllowed);
        // The record is cloned because a JsonNode can have only one parent, and this one already
        // belongs to the player's data.
        return new JsonObject
        {
            [Prix.SeasonOverview.Value] = WriteSeason(request, season),
            [Prix.GPSeasonProfile.Value] = entered.DeepClone(),
        };
    }

    /// <summary>Enters the player into the season. If they can't use the given car, they get their first allowed car.</summary>
    /// <returns>Null if the player isn't allowed to enter.</returns>
    private static JsonObject? TryEnter(PlayerEvent request, GrandPrixSeason season, int car)
    {
        JsonObject? entered = Find(request.Data, season.UID);
        // A registered player skips the entry rules, so a later change of league or cars doesn't
        // shut them out of a season they have entered.
        if (entered is null || !IsTrue(entered, Keys.IsRegistered.Value))
        {
            if (!IsAllowed(request.Data, season.EntryRules))
                return null;
            // IsAllowed has made sure that the player owns a listed car, so Find has a result. If
            // cars 3 and 7 are allowed and the player owns only 7, a request with car 3, car 9 or
            // None ends with car 7. Without a car list, the given car is kept.
            if (season.EntryRules.Cars is { } cars && !(cars.Contains($"{car}") && IsOwned(request.Data, $"{car}")))
                car = Int(cars.Find(each => IsOwned(request.Data, each)));
        }
        if (entered is null)
        {
            // LeagueTier holds the pool here, not the league. PoolOf still derives it from the
            // current league, because the record isn't in the array yet. Later calls read it from
            // the record, which fixes the pool for the season.
            entered = new JsonObject
            {
                [Keys.Type.Value] = SeasonRecord,
                [Prix.SeasonalContentDescriptionUID.Value] = season.UID,
                [Keys.Ranking.LeagueTier.Value] = PoolOf(request.Data, season),
            };
            ProfilesOf(request.Data).Add((JsonNode)entered);
        }
        entered[Keys.IsRegistered.Value] = true;
        // The car is stored once, and a later entry with another car doesn't replace it. Joining a
        // grand prix and buying a pass send None, so the car stays open if the rules list no cars.
        if (car != None && !entered.ContainsKey(Prix.CarUID.Value))
            entered[Prix.CarUID.Value] = car;
        return entered;
    }

    /// <summary>Gives the player the pass of a running season. Returns false if that isn't possible. The caller charges the price.</summary>
    /// <param name="seasonUID">0 for any season that sells a pass.</param>
    internal static bool TryBuyPass(PlayerEvent request, GrandPrixRules? rules, int seasonUID, [NotNullWhen(true)] out GrandPrixPass? pass)
    {
        DateTime now = request.Time.UtcDateTime;
        // With 0, the first season in the order of the rules that sells a pass now is taken.
        GrandPrixSeason? season = rules?.Seasons.Find(each => (seasonUID == 0 || each.UID == seasonUID) && SellsPass(each, now));
        pass = season?.Pass;
        // A season without a pass stops here before the player is entered. TryEnter must come
        // before the last check, because the pass is a flag in the season record. A player who
        // already has the pass gets false, so the caller must charge only on true. The out value
        // can be set even when the result is false.
        if (pass is null || TryEnter(request, season!, None) is not { } entered || IsTrue(entered, Prix.SeasonPassFactor.Value))
            return false;
        entered[Prix.SeasonPassFactor.Value] = true;
        return true;
    }

    /// <summary>
    /// The sale starts with the season but has its own end, pass.End, which is exclusive.
    /// </summary>
    private static bool SellsPass(GrandPrixSeason season, DateTime now) => season.Pass is { } pass && season.Begin <= now && now < pass.End;

    /// <summary>
    /// All conditions must hold. A limit that is null, or 0 for missions, isn't applied.
    /// </summary>
    private static bool IsAllowed(JsonObject player, GrandPrixEntryRules entry)
    {
        int elite = Int(player[Keys.Player.Ranking.Value]?[Keys.Ranking.HighestEliteLeagueReached.Value]);
        // With a limit, the player must have reached an elite league at all. If LastEliteLeague is
        // 3, a player with 2 passes, while 0 and 4 fail.
        bool isEliteLeagueAllowed = entry.LastEliteLeague is not { } last || (elite > 0 && elite <= last);
        // Comparing with "!= false" lets a missing car list pass, because the result is then null.
        // An empty list refuses everyone. Missions are counted only if some are required.
        return FindLeague(player) <= (entry.LastLeague ?? int.MaxValue)
            && isEliteLeagueAllowed
            && entry.Cars?.Exists(car => IsOwned(player, car)) != false
            && (entry.Missions == 0 || CountMissions(player) >= entry.Missions);
    }

    private static bool IsOwned(JsonObject player, string car) => Rewards.CountItems(player, Rewards.Vehicles, car) > 0;

    /// <summary>
    /// Adds up the entries of both mission lists. Once the player has an ESport profile, both
    /// arrays must exist in it; without the profile the count is 0.
    /// </summary>
    private static int CountMissions(JsonObject player) =>
        player[Keys.Player.ESportProfile.Value] is { } missions
            ? missions[Keys.ESport.OneTimeMissions.Value]!.AsArray().Count + missions[Keys.ESport.SkippableMissions.Value]!.AsArray().Count
            : 0;

    /// <summary>Writes the player's data for a season. Only players with points have a rank.</summary>
    private JsonObject WriteSeason(PlayerEvent request, GrandPrixSeason season)
    {
        JsonObject? entered = Find(request.Data, season.UID);
        int pool = PoolOf(request.Data, season);
        long points = CountPoints(request.Data, season);
        // The pool is known even before the player enters, so they see the board that they would
        // join.
        Board board = FindSeasonBoard(season, pool, request.Time);
        // The tier is worked out from the current points, not read from the record, where
        // UpdateSeasonTier stores it. None means that the points reach no tier.
        var shown = new JsonObject
        {
            [Prix.SeasonalContentDescriptionUID.Value] = season.UID,
            [Prix.CarUID.Value] = entered?[Prix.CarUID.Value] is { } car ? Int(car) : None,
            [Keys.IsRegistered.Value] = entered is not null && IsTrue(entered, Keys.IsRegistered.Value),
            [Prix.DivisionTier.Value] = pool,
            [Prix.SeasonPassFactor.Value] = entered is not null && IsTrue(entered, Prix.SeasonPassFactor.Value),
            [Prix.Tier.Value] = FindTier(rules.TiersOf(season), points)?.Tier ?? None,
            [Keys.Leaderboard.Value] = request.Boards.GetTopRows(board),
        };
        if (points == 0)
            return shown;
        // The player's own row gets its round count from AddRounds, just as the board's rows do
        // through AddDetails.
        JsonObject own = Boards.GetRows(request.Account, request.Data, points, request.Boards.FindRank(board, request.Account));
        AddRounds(season, own, request.Data);
        shown[Prix.GPEventSeasonPlayerRank.Value] = own;
        return shown;
    }

    /// <summary>
    /// Copies the records, because nodes that have a parent can't be added to the answer's array.
    /// </summary>
    private JsonObject WriteProfiles(PlayerEvent request) =>
        new()
        {
            [Keys.Player.SeasonalContentProfiles.Value] = new JsonArray([
                .. ProfilesOf(request.Data).Select(static profile => profile?.DeepClone()),
            ]),
        };

    /// <summary>Updates the tier that the player has reached in the season.</summary>
    private JsonObject UpdateSeasonTier(PlayerEvent request)
    {
        if (rules.FindSeason(Int(request, Prix.SeasonUID)) is not { } season)
            return request.Refuse(GrandPrixRefusals.UnknownSeason);
        // A player without a record gets an empty answer, not a refusal.
        if (Find(request.Data, season.UID) is not { } entered)
            return [];
        // Once the prize is claimed, the stored tier stays as it is, even if the points have
        // changed since.
        if (!IsPrizeClaimed(entered))
            entered[Prix.Tier.Value] = FindTier(rules.TiersOf(season), CountPoints(request.Data, season))?.Tier ?? None;
        return new JsonObject { [Prix.GPSeasonProfile.Value] = entered.DeepClone() };
    }

    /// <summary>Writes the best players of each tier, and the player's neighbours on the board.</summary>
    private JsonObject WriteEventBoards(PlayerEvent request)
    {
        // The pattern fails if FindEvent returns null, and otherwise names both the season and the
        // grand prix.
        if (rules.FindEvent(Int(request, Prix.EventUID)) is not var (season, prix))
            return request.Refuse(GrandPrixRefusals.UnknownEvent);
        // A player with a season record sees the board of their own pool, whatever league the
        // request names. For others that league decides, and a league without a pool gives pool 0.
        int pool = Find(request.Data, season.UID) is { } entered
            ? PoolOf(entered)
            : season.LeaguePools.GetValueOrDefault(Int(request, Keys.Ranking.LeagueTier));
        Board board = FindEventBoard(season, prix, pool, request.Time);
        List<GrandPrixTier> tiers = rules.TiersOf(prix);
        // There is one board for each tier, then a last one with tier None for the rows around the
        // player. Three tiers therefore give four boards.
        return new JsonObject
        {
            [Keys.Leaderboards.Value] = new JsonArray([
                .. tiers.Select(tier => WriteBoard(WriteTier(request.Boards, board, tiers, tier), tier.Tier)),
                WriteBoard(request.Boards.GetRowsAround(board, request.Account), None),
            ]),
            [Prix.Tiers.Value] = WriteTiers(request.Boards, board, tiers),
        };

        static JsonNode WriteBoard(JsonArray rows, int tier) =>
            new JsonObject { [Keys.Leaderboard.Value] = rows, [Prix.Tier.Value] = tier };
    }

    /// <summary>Writes rows of the season's board. The game expects the rows around the player in a nested object.</summary>
    /// <param name="isAround">Whether to write the rows around the player instead of the best players.</param>
    private JsonObject WriteSeasonBoard(PlayerEvent request, bool isAround)
    {
        if (rules.FindSeason(Int(request, Prix.SeasonUID)) is not { } season)
            return request.Refuse(GrandPrixRefusals.UnknownSeason);
        Board board = FindSeasonBoard(season, PoolOf(request.Data, season), request.Time);
        List<GrandPrixTier> tiers = rules.TiersOf(season);
        int tierNumber = request.Attributes.ContainsKey(Prix.Tier.Value) ? Int(request, Prix.Tier) : None;
        JsonArray rows;
        // Rows around the player ignore the requested tier. Otherwise a known tier gives its own
        // rows, no tier gives the top rows, and an unknown tier gives an empty list.
        if (isAround)
            rows = request.Boards.GetRowsAround(board, request.Account);
        else if (tiers.Find(tier => tier.Tier == tierNumber) is { } tier)
            rows = WriteTier(request.Boards, board, tiers, tier);
        else
            rows = tierNumber == None ? request.Boards.GetTopRows(board) : [];
        return new JsonObject
        {
            [Keys.Leaderboard.Value] = isAround ? new JsonObject { [Keys.Leaderboard.Value] = rows } : rows,
            [Prix.Tiers.Value] = WriteTiers(request.Boards, board, tiers),
        };
    }

    /// <summary>
    /// Sets the current points of one part for testing. The best points and the boards keep their
    /// values.
    /// </summary>
    private JsonObject SetSeriesPoints(PlayerEvent request)
    {
        int eventUID = Int(request, Prix.EventUID);
        int serieId = Int(request, Prix.SerieId);
        if (
            Find(request.Data, eventUID) is not { } profile
            || GetObjects(profile, Prix.Series.Value).Find(each => Int(each[Prix.SerieId.Value]) == serieId) is not { } serie
            || rules.FindEvent(eventUID) is not var (season, _)
        )
            return request.Refuse(GrandPrixRefusals.UnknownEvent);
        serie[Prix.Points.Value] = Int(request, Prix.Points);
        // The total is the sum of all parts, so it must be recomputed after one of them changes.
        profile[Prix.Points.Value] = GetObjects(profile, Prix.Series.Value).Sum(static each => Int(each[Prix.Points.Value]));
        return WriteEvent(request, season, profile);
    }

    /// <summary>Updates the player's points in the record of the season and on the boards.</summary>
    private void PostPoints(PlayerEvent request, GrandPrixSeason season, GrandPrixEvent prix, JsonObject entered, JsonObject profile)
    {
        // The list is rebuilt in full from the grands prix that have a record, so repeated calls
        // don't add duplicates. Advance must have updated BestPoints before this runs.
        entered[Prix.PointsArray.Value] = new JsonArray([
            .. season
                .Events.Select(each => Find(request.Data, each.UID))
                .OfType<JsonObject>()
                .Select(static each => new JsonObject
                {
                    [Prix.EventUID.Value] = Int(each[Prix.SeasonalContentDescriptionUID.Value]),
                    [Keys.Value.Value] = Int(each[Prix.BestPoints.Value]),
                }),
        ]);
        // Both posts use the pool stored on entry, not the current league, so a player's points
        // for a season stay on the boards of one pool.
        request.Post(NameEventBoard(season, prix, PoolOf(entered)), Int(profile[Prix.BestPoints.Value]));
        // The season board gets the sum of the best results: bests of 1200 and 900 post 2100.
        request.Post(NameSeasonBoard(season, PoolOf(entered)), CountPoints(request.Data, season));
    }

    /// <summary>Adds up the best points of each grand prix.</summary>
    private static long CountPoints(JsonObject player, GrandPrixSeason season) =>
        season.Events.Sum(each => Long(Find(player, each.UID)?[Prix.BestPoints.Value]));

    /// <summary>
    /// Accepts only season records. The record of a grand prix keeps the league under the same key,
    /// so its value would be mistaken for a pool.
    /// </summary>
    private static int PoolOf(JsonObject entered) => Int(entered[Keys.Ranking.LeagueTier.Value]);

    /// <summary>Returns the player's pool. A pool is a group of leagues with the same objectives and rewards.</summary>
    private static int PoolOf(JsonObject player, GrandPrixSeason season) =>
        Find(player, season.UID) is { } entered ? PoolOf(entered) : season.LeaguePools.GetValueOrDefault(FindLeague(player));

    /// <summary>
    /// Returns the player's league if it belongs to their pool, otherwise another league of that pool. Players keep their pool for the whole season,
    /// even if their league changes.
    /// </summary>
    private static int FindLeague(JsonObject player, GrandPrixSeason season)
    {
        int league = FindLeague(player);
        int pool = PoolOf(player, season);
        // Suppose leagues 1 and 2 form pool 0 and league 3 belongs to pool 1. A player who entered
        // in league 2 and has risen to league 3 still has pool 0, so a league of pool 0 is
        // returned instead of 3. If no league has the pool, the current league is returned.
        return season.LeaguePools.GetValueOrDefault(league) == pool
            ? league
            : season.LeaguePools.Where(each => each.Value == pool).Select(static each => each.Key).FirstOrDefault(league);
    }

    /// <summary>
    /// The name must match the one that PostPoints uses, so both take it from NameSeasonBoard.
    /// </summary>
    private Board FindSeasonBoard(GrandPrixSeason season, int pool, DateTimeOffset time) =>
        new(NameSeasonBoard(season, pool), drivers.RankForSeason(rules, season, pool, time))
        {
            AddDetails = (row, player) => AddRounds(season, row, player),
        };

    private Board FindEventBoard(GrandPrixSeason season, GrandPrixEvent prix, int pool, DateTimeOffset time) =>
        new(NameEventBoard(season, prix, pool), drivers.RankForEvent(rules, prix, pool, time))
        {
            AddDetails = (row, player) =>
            {
                // The stored results belong to the best attempt, so they fit the best points on
                // the board. A record without them shows the results of its current attempt.
                if (Find(player, prix.UID) is { } profile)
                    row[Prix.Series.Value] = profile[BestResults]?.DeepClone() ?? WriteResults(rules.SeriesOf(prix), profile);
            },
        };

    /// <summary>
    /// Each pool has its own board: season 4 and pool 2 give "season 4 2". Posts and reads meet
    /// only through this text, so a new format would no longer find points posted under the old
    /// one.
    /// </summary>
    private static string NameSeasonBoard(GrandPrixSeason season, int pool) => $"season {season.UID} {pool}";

    /// <summary>
    /// The season comes before the grand prix: season 4, grand prix 31 and pool 2 give "prix 4 31
    /// 2".
    /// </summary>
    private static string NameEventBoard(GrandPrixSeason season, GrandPrixEvent prix, int pool) => $"prix {season.UID} {prix.UID} {pool}";

    /// <summary>Writes the number of grands prix in which the player has points.</summary>
    private static void AddRounds(GrandPrixSeason season, JsonObject row, JsonObject player) =>
        row[Keys.Count.Value] = season.Events.Count(each => Long(Find(player, each.UID)?[Prix.BestPoints.Value]) > 0);

    /// <summary>Returns the player's result in each part of a grand prix.</summary>
    private static JsonArray WriteResults(List<GrandPrixSerieRules> all, JsonObject profile) =>
        new([
            .. GetObjects(profile, Prix.Series.Value)
                .Zip(all, static (serie, rule) =>
                {
                    // Zip pairs parts with rules by position, so the record must keep the order of
                    // the rules. The times come from the last session with a score, but the points
                    // below are those of the whole part.
                    JsonObject? driven = GetObjects(serie, Prix.Sessions.Value)
                        .FindLast(static session => IsTrue(session, Prix.HasScored.Value));
                    return (JsonNode)WriteResult(
                        rule,
                        Long(driven?[Prix.Score.Value]),
                        Long(driven?[Prix.SubScore.Value]),
                        Int(serie[Prix.Points.Value])
                    );
                }),
        ]);

    /// <summary>
    /// The type is that of the last session, even if only an earlier one has been driven. A part
    /// needs at least one session, or the index fails.
    /// </summary>
    internal static JsonObject WriteResult(GrandPrixSerieRules serie, long score, long subScore, int points) =>
        new()
        {
            [Prix.SerieId.Value] = serie.Id,
            [Keys.Type.Value] = serie.Sessions[^1].ObjectiveType,
            [Prix.Score.Value] = score,
            [Prix.SubScore.Value] = subScore,
            [Prix.Points.Value] = points,
        };

    /// <summary>Returns the best tier that the points reach.</summary>
    private static GrandPrixTier? FindTier(List<GrandPrixTier> tiers, long points) => tiers.FindLast(tier => tier.Points <= points);

    /// <summary>
    /// A tier covers the points from its own threshold to one below the next tier's.
    /// </summary>
    private static JsonArray WriteTier(Boards boards, Board board, List<GrandPrixTier> tiers, GrandPrixTier tier) =>
        boards.GetRowsBetween(board, tier.Points, GetMaxPoints(tiers, tier));

    /// <summary>Writes each tier with the ranks of its first and last player. These ranks are 0 for an empty tier.</summary>
    private static JsonArray WriteTiers(Boards boards, Board board, List<GrandPrixTier> tiers) =>
        new([
            .. tiers.Select(tier =>
            {
                // Players above this tier come before its first rank. If 3 players are above it
                // and 5 have at least its points, the tier spans ranks 4 to 5. If both counts are
                // 3, it is empty and both ranks are 0.
                int before = boards.CountAbove(board, GetMaxPoints(tiers, tier));
                // Counting above one point less includes players who have exactly the tier's
                // points.
                int last = boards.CountAbove(board, tier.Points - 1L);
                return new JsonObject
                {
                    [Prix.Tier.Value] = tier.Tier,
                    [Prix.BottomScore.Value] = tier.Points,
                    [Prix.TopScore.Value] = GetMaxPoints(tiers, tier),
                    [Prix.TopRank.Value] = last > before ? before + 1 : 0,
                    [Prix.BottomRank.Value] = last > before ? last : 0,
                };
            }),
        ]);

    /// <summary>
    /// The tiers must be sorted by rising points, which FindTier needs too. Thresholds of 0, 1000
    /// and 2000 give 999, 1999 and int.MaxValue. The tier must come from this list: IndexOf returns
    /// -1 for a strange one, and the first tier would be taken as the next.
    /// </summary>
    private static int GetMaxPoints(List<GrandPrixTier> tiers, GrandPrixTier tier) =>
        tiers.ElementAtOrDefault(tiers.IndexOf(tier) + 1) is { } next ? next.Points - 1 : int.MaxValue;
}
