using System.Text.Json.Nodes;
using Zorvik.Kivo.Event;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>Rewards for cups, and the seasons of the best league.</summary>
internal sealed class LeagueEvents(GameRules game, Rewards rewards)
{
    private const string Forbidden = "forbidden";

    /// <summary>Used in place of a tier for the board that shows the player's neighbours.</summary>
    private const int AroundPlayer = -1;

    /// <summary>Key of the player's seasons. The value of a season is true after the season has ended.</summary>
    private const string Seasons = "eliteSeasons";

    /// <summary>Key of the cups that were taken from the player at the start of each season.</summary>
    private const string TakenCupsKey = "eliteCupsTaken";

    private readonly SeasonDrivers _drivers = new(game);

    public void AddTo(BackendService backend)
    {
        backend.On(Keys.Ranking.ConsumeLeagueProgressionRewardsEventKey, ClaimProgressionReward);
        backend.On(Keys.Ranking.ConsumeEliteSeasonRewardEventKey, ClaimSeasonReward);
        backend.On(Keys.Ranking.GetEliteLeaderboardEventKey, WriteBoards, tellsPlayer: false);
    }

    /// <summary>Ends the player's last season if it is over. Enters players of the best league into the current season.</summary>
    public void UpdateSeason(PlayerChange player)
    {
        if (game.Duels is not { } duels)
            return;
        JsonObject ranking = RankingOf(player);
        string current = EliteSeasons.GetSeasonPartitionCode(player.Time.UtcDateTime);
        string last = JsonValues.Text(ranking[Keys.Ranking.EliteSeasonPartitionCode.Value]);
        if (last.Length > 0 && EliteSeasons.IsBefore(last, current))
            EndSeason(duels, player, last, current);
        // A season in the future was started while the clock was wrong.
        bool wasAhead = EliteSeasons.IsBefore(current, last);
        if (wasAhead)
        {
            // Return the cups first, because they may bring the player back into the best league.
            ReturnCups(duels, player, last, current);
            ranking.Remove(Keys.Ranking.EliteSeasonPartitionCode.Value);
        }
        bool isElite = Rewards.LeagueOf(player.Data) == 0;
        if (!isElite && last != current && !wasAhead)
            return;
        for (int tier = 0; tier < duels.EliteLeagues.Count; tier++)
        {
            if (wasAhead)
                player.Leave(NameBoard(last, tier));
            // The player may have been in another tier before.
            if (!isElite || tier != Tier(ranking))
                player.Leave(NameBoard(current, tier));
        }
        if (!isElite)
            return;
        ranking[Keys.Ranking.EliteSeasonPartitionCode.Value] = current;
        GetOrAddObject(ranking, Seasons).TryAdd(current, false);
        player.Post(NameBoard(current, Tier(ranking)), GetCups(ranking));
    }

    /// <summary>
    /// Ends a season for the player: stores their reward and reduces their cups, so that all players start the next season close together. Each
    /// season gives only one reward, even if the clock is set back.
    /// </summary>
    private void EndSeason(DuelRules duels, PlayerChange player, string ended, string next)
    {
        JsonObject ranking = RankingOf(player);
        JsonObject seasons = GetOrAddObject(ranking, Seasons);
        if ((bool?)seasons[ended] != true)
        {
            seasons[ended] = true;
            Board board = FindBoard(ended, Tier(ranking), player.Time);
            var reward = new JsonObject
            {
                [Keys.Ranking.EliteSeasonPartitionCode.Value] = ended,
                [Keys.Ranking.EliteLeagueTier.Value] = Tier(ranking),
                [Keys.Ranking.CupsPoints.Value] = GetCups(ranking),
                [Keys.Ranking.Rank.Value] = player.Boards.FindRank(board, player.Account),
            };
            ranking[Keys.Ranking.PendingEliteSeasonRewards.Value]!.AsArray().Add((JsonNode)reward);
        }
        ranking.Remove(Keys.Ranking.EliteSeasonPartitionCode.Value);
        // If a wrong clock has already started the next season once, take no more cups than the first time.
        JsonObject taken = GetOrAddObject(ranking, TakenCupsKey);
        int cups = GetCups(ranking);
        int most = seasons.ContainsKey(next) ? JsonValues.Int(taken[next]) : cups;
        int left = Rewards.LeagueOf(player.Data) == 0 ? Math.Min(cups, Math.Max(duels.EliteLeagueResetMaxCupsPoints, cups - most)) : cups;
        taken[next] = cups - left;
        if (left < cups)
            SetCups(duels, player, left);
    }

    /// <summary>Gives back the cups that were taken while a wrong clock showed a later season.</summary>
    private static void ReturnCups(DuelRules duels, PlayerChange player, string last, string current)
    {
        int returned = GetOrAddObject(RankingOf(player), TakenCupsKey)
            .Where(season => EliteSeasons.IsBefore(current, season.Key) && !EliteSeasons.IsBefore(last, season.Key))
            .Sum(static season => JsonValues.Int(season.Value));
        if (returned > 0)
            SetCups(duels, player, Math.Min(duels.MaxCupsPointsAllowed, GetCups(RankingOf(player)) + returned));
    }

    private static void SetCups(DuelRules duels, PlayerChange player, int cups)
    {
        JsonObject ranking = RankingOf(player);
        ranking[Keys.Ranking.CupsPoints.Value] = cups;
        LeagueLadder.UpdateLeague(duels, player, ranking, cups);
    }

    private JsonObject ClaimProgressionReward(PlayerEvent request)
    {
        JsonObject ranking = RankingOf(request);
        int index = JsonValues.Int(request, Keys.Index);
        JsonArray taken = ranking[Keys.Ranking.LeagueProgressionRewardsConsumed.Value]!.AsArray();
        if (
            game.Rewards.LeagueProgression.ElementAtOrDefault(index) is not { } reward
            || taken.Any(each => JsonValues.Int(each) == index)
            || JsonValues.Int(ranking[Keys.Ranking.MaxCupsPoints.Value]) < reward.CupsPoints
        )
            return request.Refuse(Forbidden);
        taken.Add((JsonNode)index);
        RewardPack given = reward.Reward;
        // Players who already own the items get points instead. If a player's pass still includes a free car, but the reward is the last car that
        // they lack, no car would be left to choose. The player then gets the reward, and points in place of the free car.
        if (reward.PointsIfOwned > 0 && given.Items.All(kind => Rewards.OwnsAll(request.Data, kind.Key, kind.Value)))
            given = new RewardPack { ResourcePoints = reward.PointsIfOwned };
        else if (Passes.TryTakeLastCar(request.Data, given, game.CarModels))
            given = given with { ResourcePoints = reward.PointsIfOwned };
        return WriteRewards(rewards.Give(request, given, $"{Keys.Ranking.LeagueProgressionRewardsConsumed.Value} {index}"));
    }

    private JsonObject ClaimSeasonReward(PlayerEvent request)
    {
        JsonArray pending = RankingOf(request)[Keys.Ranking.PendingEliteSeasonRewards.Value]!.AsArray();
        string code = JsonValues.Text(request, Keys.Ranking.EliteSeasonPartitionCode);
        JsonObject? season = pending
            .OfType<JsonObject>()
            .FirstOrDefault(each => JsonValues.Text(each[Keys.Ranking.EliteSeasonPartitionCode.Value]) == code);
        if (season is null || game.Rewards.EliteSeasons.Count == 0)
            return request.Refuse(Forbidden);
        pending.Remove(season);
        RewardPack reward = game.Rewards.EliteSeasons[Math.Clamp(Tier(season), 0, game.Rewards.EliteSeasons.Count - 1)];
        return WriteRewards(rewards.Give(request, reward, code));
    }

    /// <summary>Writes the best players of the requested tier, and the player's neighbours in their own tier.</summary>
    private JsonObject WriteBoards(PlayerEvent request)
    {
        string code = JsonValues.Text(request, Keys.Ranking.EliteSeasonPartitionCode);
        int tier = JsonValues.Int(request, Keys.Ranking.EliteLeagueTier);
        var boards = new JsonArray(Tell(request.Boards.GetTopRows(FindBoard(code, tier, request.Time)), tier));
        Board own = FindBoard(code, Tier(RankingOf(request)), request.Time);
        if (request.Boards.FindRank(own, request.Account) > 0)
            boards.Add((JsonNode)Tell(request.Boards.GetRowsAround(own, request.Account), AroundPlayer));
        return new JsonObject { [Keys.Leaderboards.Value] = boards };

        static JsonObject Tell(JsonArray rows, int tier) =>
            new() { [Keys.Leaderboard.Value] = rows, [Keys.Ranking.EliteLeagueTier.Value] = tier };
    }

    private Board FindBoard(string season, int tier, DateTimeOffset time) =>
        new(NameBoard(season, tier), _drivers.RankForEliteTier(season, tier, time));

    private static string NameBoard(string season, int tier) => $"elite {season} {tier}";

    private static JsonObject RankingOf(PlayerChange player) => player.Data[Keys.Player.Ranking.Value]!.AsObject();

    private static JsonObject GetOrAddObject(JsonObject ranking, string name)
    {
        if (ranking[name] is not JsonObject value)
        {
            value = [];
            ranking[name] = value;
        }
        return value;
    }

    private static int Tier(JsonObject owner) => JsonValues.Int(owner[Keys.Ranking.EliteLeagueTier.Value]);

    private static int GetCups(JsonObject ranking) => JsonValues.Int(ranking[Keys.Ranking.CupsPoints.Value]);

    private static JsonObject WriteRewards(JsonNode reward) =>
        new() { [Keys.JsonKey.Value] = new JsonObject { [Keys.Rewards.Value] = new JsonArray(reward) } };
}
