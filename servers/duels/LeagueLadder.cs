using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>Moves players between the leagues. The best one has number 0.</summary>
internal static class LeagueLadder
{
    /// <summary>Updates the league from the cups. Players never fall back into the beginners' league.</summary>
    public static void UpdateLeague(DuelRules rules, PlayerChange player, JsonObject ranking, int cups)
    {
        int beginners = rules.Leagues.Count - 1;
        int league = FindTier(rules.Leagues.Select(static league => league.MinCupsPoints), cups);
        if (DuelRewards.Number(ranking, Keys.Ranking.LeagueTier) < beginners)
            league = Math.Min(league, beginners - 1);
        MoveToLeague(rules, player, ranking, league);
        if (league != 0)
            return;
        int newTier = FindEliteTier(rules, cups);
        if (Move(ranking, Keys.Ranking.EliteLeagueTier, Keys.Ranking.HighestEliteLeagueReached, newTier) is { } tier)
            player.AddMessage(Keys.Ranking.EliteLeagueChangedExtensionCode.Value, tier);
    }

    /// <summary>Returns whether the player is a beginner without any results, not even from a tutorial race.</summary>
    public static bool HasRacedNothing(DuelRules rules, PlayerChange player)
    {
        JsonObject ranking = DuelRewards.GetOrAddObject(player.Data, Keys.Player.Ranking);
        return DuelRewards.Number(ranking, Keys.Ranking.LeagueTier) >= rules.Leagues.Count - 1
            && DuelRewards.Number(ranking, Keys.Ranking.MatchsCount) == 0;
    }

    /// <summary>Moves players who have finished the tutorial out of the beginners' league.</summary>
    public static void EndOnBoarding(DuelRules rules, PlayerChange player)
    {
        JsonObject ranking = DuelRewards.GetOrAddObject(player.Data, Keys.Player.Ranking);
        int beginners = rules.Leagues.Count - 1;
        if (DuelRewards.Number(ranking, Keys.Ranking.LeagueTier) >= beginners)
            MoveToLeague(rules, player, ranking, beginners - 1);
        EnsureMinCups(rules, player);
    }

    /// <summary>Raises the player's cups to <see cref="GetMinCups"/> if they have fewer. Screens derive the league from the cups.</summary>
    public static void EnsureMinCups(DuelRules rules, PlayerChange player)
    {
        JsonObject ranking = DuelRewards.GetOrAddObject(player.Data, Keys.Player.Ranking);
        int first = GetMinCups(rules, DuelRewards.Number(ranking, Keys.Ranking.LeagueTier));
        foreach (Server.Parameter key in new[] { Keys.Ranking.CupsPoints, Keys.Ranking.MaxCupsPoints })
            if (DuelRewards.Number(ranking, key) < first)
                ranking[key.Value] = first;
    }

    /// <summary>Returns the number of cups to which a player of this league can fall. Beginners can lose all their cups.</summary>
    public static int GetMinCups(DuelRules rules, int league) => league < rules.Leagues.Count - 1 ? rules.Leagues[^2].MinCupsPoints : 0;

    /// <summary>Returns the tier within the best league for this number of cups.</summary>
    public static int FindEliteTier(DuelRules rules, int cups) =>
        FindTier(rules.EliteLeagues.Select(static tier => tier.MinCupsPoints), cups);

    private static void MoveToLeague(DuelRules rules, PlayerChange player, JsonObject ranking, int league)
    {
        if (Move(ranking, Keys.Ranking.LeagueTier, Keys.Ranking.HighestLeagueReached, league) is not { } change)
            return;
        // Each league has an offer for players who reach it for the first time.
        if ((bool)change[Keys.Ranking.NewHighestLeague.Value]!)
        {
            DuelRewards.GetOrAddObject(player.Data, Keys.Player.ShopProfile)[Keys.League.LeaguePromoEndDate.Value] = player
                .Time.AddHours(rules.LeagueOfferHours)
                .ToUnixTimeMilliseconds();
        }
        change[Keys.Player.ShopProfile.Value] = player.Data[Keys.Player.ShopProfile.Value]?.DeepClone() ?? new JsonObject();
        player.AddMessage(Keys.Ranking.LeagueChangedExtensionCode.Value, change);
        // Start below the lowest tier of the best league, so that the first tier that the player gets counts as newly reached.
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

    /// <summary>Moves the player to a tier. Returns the message for the player, or null if the tier is the same as before.</summary>
    private static JsonObject? Move(JsonObject ranking, Server.Parameter tierKey, Server.Parameter highestKey, int tier)
    {
        int previous = DuelRewards.Number(ranking, tierKey);
        if (previous == tier)
            return null;
        bool isHighest = tier < DuelRewards.Number(ranking, highestKey);
        ranking[tierKey.Value] = tier;
        if (isHighest)
            ranking[highestKey.Value] = tier;
        return new JsonObject
        {
            [Keys.Ranking.PreviousLeagueTier.Value] = previous,
            [Keys.Ranking.NextLeagueTier.Value] = tier,
            [Keys.Ranking.NewHighestLeague.Value] = isHighest,
        };
    }
}
