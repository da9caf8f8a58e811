using System.Text.Json.Nodes;
using Zorvik.Kivo.Event;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>Rewards for cups, and the seasons of the best league.</summary>
internal sealed class LeagueEvents(GameRules game, Rewards rewards)
{
    private const string Forbidden = "forbidden";

    public void AddTo(BackendService backend)
    {
        backend.On(Keys.Ranking.ConsumeLeagueProgressionRewardsEventKey, TakeProgressionReward);
        backend.On(Keys.Ranking.ConsumeEliteSeasonRewardEventKey, TakeSeasonReward);
        backend.On(Keys.Ranking.GetEliteLeaderboardEventKey, TellBoards, tellsPlayer: false);
    }

    /// <summary>Whoever is in the best league takes part in its season. When that has ended, a reward waits, and all begin near each other.</summary>
    public void Follow(PlayerChange player, DateTimeOffset time)
    {
        if (game.Duels is not { } duels) return;
        JsonObject ranking = RankingOf(player);
        string current = EliteSeasons.GetSeasonPartitionCode(time.UtcDateTime), last = Told.Text(ranking[Keys.Ranking.EliteSeasonPartitionCode.Value]);
        if (last.Length > 0 && last != current)
        {
            ranking[Keys.Ranking.PendingEliteSeasonRewards.Value]!.AsArray().Add((JsonNode)new JsonObject
            {
                [Keys.Ranking.EliteSeasonPartitionCode.Value] = last, [Keys.Ranking.EliteLeagueTier.Value] = Tier(ranking),
                [Keys.Ranking.CupsPoints.Value] = Cups(ranking), [Keys.Ranking.Rank.Value] = player.Boards.FindRank(BoardOf(last, Tier(ranking)), player.Account),
            });
            ranking.Remove(Keys.Ranking.EliteSeasonPartitionCode.Value);
            if (Rewards.LeagueOf(player.Data) == 0 && Cups(ranking) > duels.EliteLeagueResetMaxCupsPoints)
            {
                ranking[Keys.Ranking.CupsPoints.Value] = duels.EliteLeagueResetMaxCupsPoints;
                LeagueLadder.Place(duels, player, ranking, duels.EliteLeagueResetMaxCupsPoints);
            }
        }
        if (Rewards.LeagueOf(player.Data) != 0) return;
        ranking[Keys.Ranking.EliteSeasonPartitionCode.Value] = current;
        player.Post(BoardOf(current, Tier(ranking)), Cups(ranking));
    }

    private JsonObject TakeProgressionReward(PlayerEvent asked)
    {
        JsonObject ranking = RankingOf(asked);
        int index = Told.Int(asked, Keys.Index);
        JsonArray taken = ranking[Keys.Ranking.LeagueProgressionRewardsConsumed.Value]!.AsArray();
        if (game.Rewards.LeagueProgression.ElementAtOrDefault(index) is not { } reward || taken.Any(each => Told.Int(each) == index)
            || Told.Int(ranking[Keys.Ranking.MaxCupsPoints.Value]) < reward.CupsPoints) return asked.Refuse(Forbidden);
        taken.Add((JsonNode)index);
        return TellRewards(rewards.Give(asked, reward.Reward, $"{Keys.Ranking.LeagueProgressionRewardsConsumed.Value} {index}"));
    }

    private JsonObject TakeSeasonReward(PlayerEvent asked)
    {
        JsonArray pending = RankingOf(asked)[Keys.Ranking.PendingEliteSeasonRewards.Value]!.AsArray();
        string code = Told.Text(asked, Keys.Ranking.EliteSeasonPartitionCode);
        JsonObject? season = pending.OfType<JsonObject>().FirstOrDefault(each => Told.Text(each[Keys.Ranking.EliteSeasonPartitionCode.Value]) == code);
        if (season is null || game.Rewards.EliteSeasons.Count == 0) return asked.Refuse(Forbidden);
        pending.Remove(season);
        RewardPack reward = game.Rewards.EliteSeasons[Math.Clamp(Tier(season), 0, game.Rewards.EliteSeasons.Count - 1)];
        return TellRewards(rewards.Give(asked, reward, code));
    }

    /// <summary>The best of a tier, and the player among his like.</summary>
    private static JsonObject TellBoards(PlayerEvent asked)
    {
        string code = Told.Text(asked, Keys.Ranking.EliteSeasonPartitionCode);
        int tier = Told.Int(asked, Keys.Ranking.EliteLeagueTier);
        string board = BoardOf(code, tier);
        return new JsonObject
        {
            [Keys.Leaderboards.Value] = new JsonArray(
                new JsonObject { [Keys.Leaderboard.Value] = asked.Boards.ShowTop(board), [Keys.Ranking.EliteLeagueTier.Value] = tier },
                new JsonObject { [Keys.Leaderboard.Value] = asked.Boards.ShowAround(board, asked.Account), [Keys.Ranking.EliteLeagueTier.Value] = -1 }),
        };
    }

    private static string BoardOf(string season, int tier) => $"elite {season} {tier}";

    private static JsonObject RankingOf(PlayerChange player) => player.Data[Keys.Player.Ranking.Value]!.AsObject();
    private static int Tier(JsonObject owner) => Told.Int(owner[Keys.Ranking.EliteLeagueTier.Value]);
    private static int Cups(JsonObject ranking) => Told.Int(ranking[Keys.Ranking.CupsPoints.Value]);

    private static JsonObject TellRewards(JsonNode reward) =>
        new() { [Keys.JsonKey.Value] = new JsonObject { [Keys.Rewards.Value] = new JsonArray(reward) } };
}
