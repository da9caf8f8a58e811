namespace RankingSimulator;

/// <summary>A simulated player with their true skill and the estimate of a ranking system.</summary>
public sealed class Player(double skill) : IComparable<Player>
{
    /// <summary>Index in the array when the players were generated. The array is sorted later.</summary>
    public int Index { get; set; } = -1;
    public double Skill { get; set; } = skill;

    /// <summary>The worse of two players can win if their skills differ by less than this.</summary>
    public double SkillVariance { get; set; }
    public double EstimatedSkill { get; set; }
    public double EstimatedVariance { get; set; }

    // Estimates of the current round. Applied at its end.
    public double CurrentEstimatedSkill { get; set; }
    public double CurrentEstimatedVariance { get; set; }

    public double EstimatedVarianceSqrt => Math.Sqrt(EstimatedVariance);

    public int CompareTo(Player? other) => other is null ? 1 : EstimatedSkill.CompareTo(other.EstimatedSkill);

    public string ToCSVString() => FormattableString.Invariant($"Player[{Index}];{Skill};{EstimatedSkill};{EstimatedVariance}");

    public override string ToString() =>
        FormattableString.Invariant($"Player[{Index}] : TrueSkill {Skill} / Estimated {EstimatedSkill} ({EstimatedVariance})");
}

/// <param name="Rank">From 1.</param>
public sealed record Outcome(Player Player, int Rank);

/// <summary>Generates players with normally distributed skills.</summary>
public static class PlayerGenerator
{
    /// <param name="varianceSkill">Standard deviation of the skills, and the <see cref="Player.SkillVariance"/> of each player.</param>
    public static Player[] Generate(
        int count,
        double meanSkill,
        double varianceSkill,
        double initialEstimatedSkill,
        double initialEstimatedVariance
    )
    {
        var random = new Random();
        var players = new Player[count];
        for (int i = 0; i < count; i++)
        {
            players[i] = new Player(random.NextGaussian(meanSkill, varianceSkill))
            {
                Index = i,
                SkillVariance = varianceSkill,
                EstimatedSkill = initialEstimatedSkill,
                EstimatedVariance = initialEstimatedVariance,
            };
        }
        return players;
    }
}

public static class RandomExtensions
{
    /// <param name="sigma">The standard deviation.</param>
    public static double NextGaussian(this Random random, double mu, double sigma)
    {
        // Avoid 0, because its logarithm is undefined.
        double u1 = 1.0 - random.NextDouble();
        double u2 = random.NextDouble();
        return mu + sigma * Math.Sqrt(-2.0 * Math.Log(u1)) * Math.Sin(2.0 * Math.PI * u2);
    }
}
