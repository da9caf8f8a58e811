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
        return new JsonObject
        {
            [Prix.SeasonalContentDescriptionUID.Value] = rules.SeasonUID,
            [Prix.CarUID.Value] = season.ContainsKey(Prix.CarUID.Value) ? Int(season[Prix.CarUID.Value]) : None,
            [Keys.IsRegistered.Value] = Is(season, Keys.IsRegistered.Value),
            [Prix.DivisionTier.Value] = pool,
            [Prix.SeasonPassFactor.Value] = Is(season, Prix.SeasonPassFactor.Value),
            [Prix.GPEventSeasonPlayerRank.Value] = Boards.Show(asked.Account, asked.Data, points, asked.Boards.FindRank(SeasonBoard(pool), asked.Account)),
            [Keys.Leaderboard.Value] = asked.Boards.ShowTop(SeasonBoard(pool)),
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
        season[Prix.Tier.Value] = FindTier(rules.SeasonTiers, CountPoints(asked.Data));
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
            return Tell(rewards.Give(asked, rules.SerieReward, $"{eventUID} {serieId}"), None);
        }
        bool isSeason = eventUID == None;
        List<GrandPrixTier> tiers = isSeason ? rules.SeasonTiers : rules.EventTiers;
        bool isOver = isSeason ? rules.Events.Keys.All(each => Find(asked.Data, each) is { } prix && Is(prix, Prix.Completed.Value))
            : Is(profile, Prix.Completed.Value);
        int tier = FindTier(tiers, isSeason ? CountPoints(asked.Data) : Int(profile[Prix.Points.Value]));
        if (!isOver || tier == None || Is(profile, Keys.Consumed.Value)) return asked.Refuse(Forbidden);
        (profile[Keys.Consumed.Value], profile[Prix.Tier.Value]) = (true, tier);
        return Tell(rewards.Give(asked, tiers[tier].Reward, $"{(isSeason ? rules.SeasonUID : eventUID)}"), tier);

        static JsonObject Tell(JsonNode reward, int tier) => new()
        {
            [Keys.Rewards.Value] = new JsonObject { [Keys.Consumed.Value] = true, [Keys.Rewards.Value] = new JsonArray(reward) },
            [Prix.Tier.Value] = tier,
        };
    }

    private JsonObject TellEventBoards(PlayerEvent asked)
    {
        int eventUID = Int(asked, Prix.EventUID), league = Int(asked, Keys.Ranking.LeagueTier);
        if (!rules.Events.ContainsKey(eventUID)) return asked.Refuse("UNKNOWN_EVENT");
        string board = EventBoard(eventUID, rules.LeaguePools.GetValueOrDefault(league));
        return new JsonObject
        {
            [Keys.Leaderboards.Value] = new JsonArray(
                new JsonObject { [Keys.Leaderboard.Value] = asked.Boards.ShowTop(board), [Prix.Tier.Value] = league },
                new JsonObject { [Keys.Leaderboard.Value] = asked.Boards.ShowAround(board, asked.Account), [Prix.Tier.Value] = None }),
            [Prix.Tiers.Value] = ShowTiers(rules.EventTiers),
        };
    }

    /// <summary>The game reads one board as a member of the answer, and the other as the answer itself. Here it is both.</summary>
    private JsonObject TellSeasonBoard(PlayerEvent asked, bool isAround)
    {
        string board = SeasonBoard(PoolOf(asked.Data));
        JsonArray rows = isAround ? asked.Boards.ShowAround(board, asked.Account) : asked.Boards.ShowTop(board);
        return new JsonObject
        {
            [Keys.Leaderboard.Value] = isAround ? new JsonObject { [Keys.Leaderboard.Value] = rows } : rows, [Prix.Tiers.Value] = ShowTiers(rules.SeasonTiers),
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
        asked.Post(EventBoard(eventUID, pool), Int(profile[Prix.BestPoints.Value]));
        asked.Post(SeasonBoard(pool), CountPoints(asked.Data));
    }

    /// <summary>The best of each grand prix counts.</summary>
    private long CountPoints(JsonObject player) => rules.Events.Keys.Sum(each => Long(Find(player, each)?[Prix.BestPoints.Value]));

    private int PoolOf(JsonObject player) => Int(FindSeason(player)[Keys.Ranking.LeagueTier.Value]);

    private string SeasonBoard(int pool) => $"season {rules.SeasonUID} {pool}";
    private string EventBoard(int eventUID, int pool) => $"prix {rules.SeasonUID} {eventUID} {pool}";

    private static int FindTier(List<GrandPrixTier> tiers, long points) => tiers.FindLastIndex(tier => tier.Points <= points);

    private static JsonArray ShowTiers(List<GrandPrixTier> tiers) => new([.. tiers.Select((tier, i) => new JsonObject
    {
        [Prix.Tier.Value] = i, [Prix.BottomScore.Value] = tier.Points, [Prix.TopScore.Value] = i + 1 < tiers.Count ? tiers[i + 1].Points - 1 : int.MaxValue,
        [Prix.TopRank.Value] = 0, [Prix.BottomRank.Value] = 0,
    })]);
}
