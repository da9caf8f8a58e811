using System.Text.Json.Nodes;
using Zorvik.Kivo.Event;
using Zorvik.Network;
using static Zorvik.Servers.Told;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;
using Prix = Zorvik.Kivo.Network.KivoServer.Parameters.GPEvents;

namespace Zorvik.Servers;

// The season as a whole: who takes part in what car, who is ahead, and what it brings.
internal sealed partial class GrandPrixEvents
{
    private const string Forbidden = "forbidden";
    private const int None = -1;

    private void AddSeasonTo(BackendService backend, bool forDevelopers)
    {
        backend.On(Prix.EnterSeasonEventKey, EnterSeason, tellsPlayer: false);
        backend.On(Prix.GetChampionshipOverview, asked => new JsonObject { [Prix.Seasons.Value] = new JsonArray(ShowSeason(asked)) }, tellsPlayer: false);
        backend.On(Prix.GetGPEventProfiles, TellProfiles, tellsPlayer: false);
        backend.On(Prix.UpdateSeasonTier, UpdateSeasonTier, tellsPlayer: false);
        backend.On(Prix.GetRewardsEventKey, TakeRewards);
        backend.On(Prix.GetLeaderboards, TellEventBoards, tellsPlayer: false);
        backend.On(Prix.GetSeasonRank, asked => TellSeasonBoard(asked, isAround: true), tellsPlayer: false);
        backend.On(Prix.GetSeasonLeaderboard, asked => TellSeasonBoard(asked, isAround: false), tellsPlayer: false);
        if (!forDevelopers) return;
        backend.On(Prix.DBGSetSeriesPointsEventKey, SetSeriesPoints, tellsPlayer: false);
        backend.On(Prix.DBGDeleteGPEProfilesEventKey, static asked =>
        {
            asked.Data[Keys.Player.SeasonalContentProfiles.Value] = new JsonArray();
            return [];
        }, tellsPlayer: false);
    }

    /// <summary>The car stays for the season. Without one the player drives what he likes.</summary>
    private JsonObject EnterSeason(PlayerEvent asked)
    {
        if (Int(asked, Prix.SeasonUID) != rules.SeasonUID) return asked.Refuse("UNKNOWN_SEASON");
        JsonObject season = FindSeason(asked.Data);
        season[Keys.IsRegistered.Value] = true;
        if (asked.Attributes[Prix.CarUID.Value] is { } car && !season.ContainsKey(Prix.CarUID.Value)) season[Prix.CarUID.Value] = Int(car);
        return new JsonObject { [Prix.SeasonOverview.Value] = ShowSeason(asked), [Prix.GPSeasonProfile.Value] = season.DeepClone() };
    }

    private JsonObject ShowSeason(PlayerEvent asked)
    {
        JsonObject season = FindSeason(asked.Data);
        (int pool, long points) = (PoolOf(asked.Data), CountPoints(asked.Data));
        Board board = FindSeasonBoard(pool, asked.Time);
        JsonObject own = Boards.Show(asked.Account, asked.Data, points, asked.Boards.FindRank(board, asked.Account));
        AddRounds(own, asked.Data);
        return new JsonObject
        {
            [Prix.SeasonalContentDescriptionUID.Value] = rules.SeasonUID,
            [Prix.CarUID.Value] = season.ContainsKey(Prix.CarUID.Value) ? Int(season[Prix.CarUID.Value]) : None,
            [Keys.IsRegistered.Value] = Is(season, Keys.IsRegistered.Value),
            [Prix.DivisionTier.Value] = pool,
            [Prix.SeasonPassFactor.Value] = Is(season, Prix.SeasonPassFactor.Value),
            [Prix.GPEventSeasonPlayerRank.Value] = own,
            [Keys.Leaderboard.Value] = asked.Boards.ShowTop(board),
        };
    }

    private JsonObject TellProfiles(PlayerEvent asked) => new()
    {
        [Keys.Player.SeasonalContentProfiles.Value] = new JsonArray([.. ProfilesOf(asked.Data).Select(static profile => profile?.DeepClone())]),
    };

    /// <summary>Whoever has risen in the leagues meets others from the next grand prix on.</summary>
    private JsonObject UpdateSeasonTier(PlayerEvent asked)
    {
        JsonObject season = FindSeason(asked.Data);
        season[Prix.Tier.Value] = FindTier(rules.SeasonTiers, CountPoints(asked.Data))?.Tier ?? None;
        return new JsonObject { [Prix.GPSeasonProfile.Value] = season.DeepClone() };
    }

    /// <summary>Of the season, of one of its grands prix, or of a part of that. Each once, and only when it is over.</summary>
    private JsonObject TakeRewards(PlayerEvent asked)
    {
        int eventUID = asked.Attributes.ContainsKey(Prix.EventUID.Value) ? Int(asked, Prix.EventUID) : None;
        int serieId = asked.Attributes.ContainsKey(Prix.SerieId.Value) ? Int(asked, Prix.SerieId) : None;
        JsonObject? profile = eventUID == None ? FindSeason(asked.Data) : Find(asked.Data, eventUID);
        if (profile is null) return asked.Refuse(Forbidden);
        if (serieId != None)
        {
            JsonObject? serie = Parts(profile, Prix.Series.Value).Find(each => Int(each[Prix.SerieId.Value]) == serieId);
            if (serie is null || !Is(serie, Prix.Completed.Value) || Is(serie, Keys.Consumed.Value)) return asked.Refuse(Forbidden);
            serie[Keys.Consumed.Value] = true;
            return Tell(rewards.Give(asked, rules.SerieReward, $"{eventUID} {serieId}", Rewards.GrandPrix), None);
        }
        bool isSeason = eventUID == None;
        List<GrandPrixTier> tiers = isSeason ? rules.SeasonTiers : rules.EventTiers;
        bool isOver = isSeason ? rules.Events.Keys.All(each => Find(asked.Data, each) is { } prix && Is(prix, Prix.Completed.Value))
            : Is(profile, Prix.Completed.Value);
        GrandPrixTier? tier = FindTier(tiers, isSeason ? CountPoints(asked.Data) : Int(profile[Prix.Points.Value]));
        if (!isOver || tier is null || Is(profile, Keys.Consumed.Value)) return asked.Refuse(Forbidden);
        (profile[Keys.Consumed.Value], profile[Prix.Tier.Value]) = (true, tier.Tier);
        return Tell(rewards.Give(asked, tier.Reward, $"{(isSeason ? rules.SeasonUID : eventUID)}", Rewards.GrandPrix), tier.Tier);

        static JsonObject Tell(JsonNode reward, int tier) => new()
        {
            [Keys.Rewards.Value] = new JsonObject { [Keys.Consumed.Value] = true, [Keys.Rewards.Value] = new JsonArray(reward) },
            [Prix.Tier.Value] = tier,
        };
    }

    /// <summary>The best of each tier of rewards, and the player among those who are about as good.</summary>
    private JsonObject TellEventBoards(PlayerEvent asked)
    {
        int eventUID = Int(asked, Prix.EventUID), pool = rules.LeaguePools.GetValueOrDefault(Int(asked, Keys.Ranking.LeagueTier));
        if (!rules.Events.ContainsKey(eventUID)) return asked.Refuse("UNKNOWN_EVENT");
        Board board = FindEventBoard(eventUID, pool, asked.Time);
        return new JsonObject
        {
            [Keys.Leaderboards.Value] = new JsonArray([
                .. rules.EventTiers.Select(tier => Tell(ShowTier(asked.Boards, board, rules.EventTiers, tier), tier.Tier)),
                Tell(asked.Boards.ShowAround(board, asked.Account), None),
            ]),
            [Prix.Tiers.Value] = ShowTiers(asked.Boards, board, rules.EventTiers),
        };

        static JsonNode Tell(JsonArray rows, int tier) => new JsonObject { [Keys.Leaderboard.Value] = rows, [Prix.Tier.Value] = tier };
    }

    /// <summary>
    /// The game reads one board as a member of the answer, and the other as the answer itself. Without a tier of rewards that is the best of all.
    /// </summary>
    private JsonObject TellSeasonBoard(PlayerEvent asked, bool isAround)
    {
        Board board = FindSeasonBoard(PoolOf(asked.Data), asked.Time);
        int wanted = asked.Attributes.ContainsKey(Prix.Tier.Value) ? Int(asked, Prix.Tier) : None;
        JsonArray rows = isAround ? asked.Boards.ShowAround(board, asked.Account)
            : rules.SeasonTiers.Find(tier => tier.Tier == wanted) is { } tier ? ShowTier(asked.Boards, board, rules.SeasonTiers, tier)
            : wanted == None ? asked.Boards.ShowTop(board) : [];
        return new JsonObject
        {
            [Keys.Leaderboard.Value] = isAround ? new JsonObject { [Keys.Leaderboard.Value] = rows } : rows,
            [Prix.Tiers.Value] = ShowTiers(asked.Boards, board, rules.SeasonTiers),
        };
    }

    private JsonObject SetSeriesPoints(PlayerEvent asked)
    {
        if (Find(asked.Data, Int(asked, Prix.EventUID)) is not { } profile
            || Parts(profile, Prix.Series.Value).Find(each => Int(each[Prix.SerieId.Value]) == Int(asked, Prix.SerieId)) is not { } serie) return asked.Refuse("UNKNOWN_EVENT");
        serie[Prix.Points.Value] = Int(asked, Prix.Points);
        profile[Prix.Points.Value] = Parts(profile, Prix.Series.Value).Sum(static each => Int(each[Prix.Points.Value]));
        return Tell(asked, profile);
    }

    /// <summary>Ranks the player by what he has now.</summary>
    private void PostPoints(PlayerEvent asked, JsonObject profile)
    {
        int eventUID = Int(profile[Prix.SeasonalContentDescriptionUID.Value]), pool = PoolOf(asked.Data);
        JsonObject season = FindSeason(asked.Data);
        season[Prix.PointsArray.Value] = new JsonArray([.. rules.Events.Keys.Select(each => Find(asked.Data, each)).OfType<JsonObject>().Select(static each =>
            new JsonObject { [Prix.EventUID.Value] = Int(each[Prix.SeasonalContentDescriptionUID.Value]), [Keys.Value.Value] = Int(each[Prix.BestPoints.Value]) })]);
        asked.Post(NameEventBoard(eventUID, pool), Int(profile[Prix.BestPoints.Value]));
        asked.Post(NameSeasonBoard(pool), CountPoints(asked.Data));
    }

    /// <summary>The best of each grand prix counts.</summary>
    private long CountPoints(JsonObject player) => rules.Events.Keys.Sum(each => Long(Find(player, each)?[Prix.BestPoints.Value]));

    private int PoolOf(JsonObject player) => Int(FindSeason(player)[Keys.Ranking.LeagueTier.Value]);

    private Board FindSeasonBoard(int pool, DateTimeOffset time) => new(NameSeasonBoard(pool), drivers.InSeason(rules, pool, time)) { Describe = AddRounds };

    private Board FindEventBoard(int eventUID, int pool, DateTimeOffset time) => new(NameEventBoard(eventUID, pool), drivers.InEvent(rules, eventUID, pool, time))
    {
        Describe = (row, player) =>
        {
            if (Find(player, eventUID) is { } profile) row[Prix.Series.Value] = profile[BestResults]?.DeepClone() ?? ShowResults(profile);
        },
    };

    private string NameSeasonBoard(int pool) => $"season {rules.SeasonUID} {pool}";
    private string NameEventBoard(int eventUID, int pool) => $"prix {rules.SeasonUID} {eventUID} {pool}";

    /// <summary>In how many grands prix the player has points.</summary>
    private void AddRounds(JsonObject row, JsonObject player) =>
        row[Keys.Count.Value] = rules.Events.Keys.Count(each => Long(Find(player, each)?[Prix.BestPoints.Value]) > 0);

    /// <summary>What each part of a grand prix has brought: its last place or time, and the points of all its sessions.</summary>
    private JsonArray ShowResults(JsonObject profile)
    {
        List<GrandPrixSerieRules> all = rules.Events[Int(profile[Prix.SeasonalContentDescriptionUID.Value])];
        return new JsonArray([.. Parts(profile, Prix.Series.Value).Zip(all, static (serie, rule) =>
        {
            JsonObject? driven = Parts(serie, Prix.Sessions.Value).FindLast(static session => Is(session, Prix.HasScored.Value));
            return (JsonNode)ShowResult(rule, Long(driven?[Prix.Score.Value]), Long(driven?[Prix.SubScore.Value]), Int(serie[Prix.Points.Value]));
        })]);
    }

    internal static JsonObject ShowResult(GrandPrixSerieRules serie, long score, long subScore, int points) => new()
    {
        [Prix.SerieId.Value] = serie.Id, [Keys.Type.Value] = serie.Sessions[^1].ObjectiveType,
        [Prix.Score.Value] = score, [Prix.SubScore.Value] = subScore, [Prix.Points.Value] = points,
    };

    /// <summary>The best that the points have reached.</summary>
    private static GrandPrixTier? FindTier(List<GrandPrixTier> tiers, long points) => tiers.FindLast(tier => tier.Points <= points);

    private static JsonArray ShowTier(Boards boards, Board board, List<GrandPrixTier> tiers, GrandPrixTier tier) =>
        boards.ShowBetween(board, tier.Points, FindMost(tiers, tier));

    /// <summary>A tier ends at the last player who has enough points. One that nobody has reached has no ranks.</summary>
    private static JsonArray ShowTiers(Boards boards, Board board, List<GrandPrixTier> tiers) => new([.. tiers.Select(tier =>
    {
        int before = boards.CountAbove(board, FindMost(tiers, tier)), last = boards.CountAbove(board, tier.Points - 1L);
        return (JsonNode)new JsonObject
        {
            [Prix.Tier.Value] = tier.Tier, [Prix.BottomScore.Value] = tier.Points, [Prix.TopScore.Value] = FindMost(tiers, tier),
            [Prix.TopRank.Value] = last > before ? before + 1 : 0, [Prix.BottomRank.Value] = last > before ? last : 0,
        };
    })]);

    private static int FindMost(List<GrandPrixTier> tiers, GrandPrixTier tier) =>
        tiers.ElementAtOrDefault(tiers.IndexOf(tier) + 1) is { } next ? next.Points - 1 : int.MaxValue;
}
