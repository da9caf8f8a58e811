using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>Moves players between the leagues, where the best one has number 0.</summary>
internal static class LeagueLadder
{
    /// <summary>Follows the cups. Nobody falls back into the league of the beginners.</summary>
    public static void UpdateLeague(DuelRules rules, PlayerChange player, JsonObject ranking, int cups)
    {
        int beginners = rules.Leagues.Count - 1;
        int league = FindTier(rules.Leagues.Select(static league => league.MinCupsPoints), cups);
        if (DuelRewards.Number(ranking, Keys.Ranking.LeagueTier) < beginners) league = Math.Min(league, beginners - 1);
        MoveToLeague(rules, player, ranking, league);
        if (league != 0) return;
        int newTier = FindEliteTier(rules, cups);
        if (Move(ranking, Keys.Ranking.EliteLeagueTier, Keys.Ranking.HighestEliteLeagueReached, newTier) is { } tier)
            player.AddMessage(Keys.Ranking.EliteLeagueChangedExtensionCode.Value, tier);
    }

    /// <summary>Whether the player is still in the beginners' league and hasn't driven a lesson here.</summary>
    public static bool HasRacedNothing(DuelRules rules, PlayerChange player)
    {
        JsonObject ranking = DuelRewards.Part(player.Data, Keys.Player.Ranking);
        return DuelRewards.Number(ranking, Keys.Ranking.LeagueTier) >= rules.Leagues.Count - 1 && DuelRewards.Number(ranking, Keys.Ranking.MatchsCount) == 0;
    }

    /// <summary>Whoever has learnt to race meets others who have.</summary>
    public static void EndOnBoarding(DuelRules rules, PlayerChange player)
    {
        JsonObject ranking = DuelRewards.Part(player.Data, Keys.Player.Ranking);
        int beginners = rules.Leagues.Count - 1;
        if (DuelRewards.Number(ranking, Keys.Ranking.LeagueTier) >= beginners) MoveToLeague(rules, player, ranking, beginners - 1);
        EnsureMinCups(rules, player);
    }

    /// <summary>Screens find the league by its cups: nobody has less than his first league begins with.</summary>
    public static void EnsureMinCups(DuelRules rules, PlayerChange player)
    {
        JsonObject ranking = DuelRewards.Part(player.Data, Keys.Player.Ranking);
        int first = GetMinCups(rules, DuelRewards.Number(ranking, Keys.Ranking.LeagueTier));
        foreach (Server.Parameter key in (Server.Parameter[])[Keys.Ranking.CupsPoints, Keys.Ranking.MaxCupsPoints])
            if (DuelRewards.Number(ranking, key) < first) ranking[key.Value] = first;
    }

    /// <summary>Cups to which a player of a league can fall. Beginners can lose all.</summary>
    public static int GetMinCups(DuelRules rules, int league) => league < rules.Leagues.Count - 1 ? rules.Leagues[^2].MinCupsPoints : 0;

    /// <summary>The tier of the best league to which so many cups belong.</summary>
    public static int FindEliteTier(DuelRules rules, int cups) => FindTier(rules.EliteLeagues.Select(static tier => tier.MinCupsPoints), cups);

    private static void MoveToLeague(DuelRules rules, PlayerChange player, JsonObject ranking, int league)
    {
        if (Move(ranking, Keys.Ranking.LeagueTier, Keys.Ranking.HighestLeagueReached, league) is not { } change) return;
        // Each league has an offer for those who have just reached it.
        if ((bool)change[Keys.Ranking.NewHighestLeague.Value]!)
            DuelRewards.Part(player.Data, Keys.Player.ShopProfile)[Keys.League.LeaguePromoEndDate.Value] = player.Time.AddHours(rules.LeagueOfferHours).ToUnixTimeMilliseconds();
        change[Keys.Player.ShopProfile.Value] = player.Data[Keys.Player.ShopProfile.Value]?.DeepClone() ?? new JsonObject();
        player.AddMessage(Keys.Ranking.LeagueChangedExtensionCode.Value, change);
        // Whoever comes into the best league for the first time has been in none of its tiers.
        if (league == 0 && (bool)change[Keys.Ranking.NewHighestLeague.Value]!)
        {
            ranking[Keys.Ranking.EliteLeagueTier.Value] = rules.EliteLeagues.Count;
            ranking[Keys.Ranking.HighestEliteLeagueReached.Value] = rules.EliteLeagues.Count;
        }
    }

    private static int FindTier(IEnumerable<int> firstCups, int cups)
    {
        int tier = firstCups.TakeWhile(first => cups < first).Count();
        return Math.Min(tier, firstCups.Count() - 1);
    }

    /// <summary>Answers what the player is to be told, if anything.</summary>
    private static JsonObject? Move(JsonObject ranking, Server.Parameter tierKey, Server.Parameter highestKey, int tier)
    {
        int previous = DuelRewards.Number(ranking, tierKey);
        if (previous == tier) return null;
        bool isHighest = tier < DuelRewards.Number(ranking, highestKey);
        ranking[tierKey.Value] = tier;
        if (isHighest) ranking[highestKey.Value] = tier;
        return new JsonObject
        {
            [Keys.Ranking.PreviousLeagueTier.Value] = previous, [Keys.Ranking.NextLeagueTier.Value] = tier,
            [Keys.Ranking.NewHighestLeague.Value] = isHighest,
        };
    }
}
