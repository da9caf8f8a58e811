namespace RankingSimulator;

/// <summary>Groups players with similar estimated skills.</summary>
public sealed class Matchmaker(int playersByBucket = 8)
{
    public bool Debug;

    /// <param name="players">Sorted by estimated skill afterwards.</param>
    /// <returns>Buckets of equal size. The last one may contain null.</returns>
    public List<Player?[]> Matchmake(Player[] players)
    {
        Array.Sort(players);
        List<Player?[]> buckets = [];
        for (int first = 0; first < players.Length; first += playersByBucket)
        {
            var bucket = new Player?[playersByBucket];
            Array.Copy(players, first, bucket, 0, Math.Min(playersByBucket, players.Length - first));
            buckets.Add(bucket);
        }
        return buckets;
    }
}

public static class MatchOutcome
{
    /// <summary>Determines the order in which the players finish. Better players are more likely to finish ahead.</summary>
    /// <returns>The outcomes in finishing order, after one null for each null player.</returns>
    public static Outcome?[] GenerateOutcome(Player?[] players)
    {
        var random = new Random();
        List<Player> order = [];
        // Each comparison uses a new random number.
        foreach (Player player in players.OfType<Player>())
        {
            int place = order.Count;
            while (place > 0 && IsAhead(player, order[place - 1], random))
                place--;
            order.Insert(place, player);
        }
        int empty = players.Length - order.Count;
        return [.. Enumerable.Repeat<Outcome?>(null, empty), .. order.Select((player, i) => new Outcome(player, empty + i + 1))];
    }

    private static bool IsAhead(Player player, Player other, Random random)
    {
        double difference = player.Skill - other.Skill;
        double spread = player.SkillVariance;
        return spread > 0.0 ? random.NextDouble() < Math.Clamp(difference / spread, -1.0, 1.0) * 0.5 + 0.5 : difference > 0.0;
    }
}

/// <summary>A round in which each player races once.</summary>
public static class Round
{
    public static void MakeRound(Player[] players, RankingSystem system, Matchmaker matchmaker, bool debug)
    {
        List<Player?[]> buckets = matchmaker.Matchmake(players);
        for (int i = 0; i < buckets.Count; i++)
        {
            Outcome?[] outcomes = MatchOutcome.GenerateOutcome(buckets[i]);
            if (debug)
            {
                Logger.Log(nameof(Round), $"Bucket {i} outcome : ");
                foreach (Outcome outcome in outcomes.OfType<Outcome>())
                    Logger.Log(nameof(Round), $"{outcome.Rank} : {outcome.Player}");
            }
            system.RankPlayers(outcomes, debug);
        }
        foreach (Player player in players)
        {
            player.EstimatedSkill = player.CurrentEstimatedSkill;
            player.EstimatedVariance = player.CurrentEstimatedVariance;
        }
    }
}
