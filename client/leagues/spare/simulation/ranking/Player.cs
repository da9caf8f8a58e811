namespace RankingSimulator;

/// <summary>Somebody made up: how good he really is, and what a rating system takes him for.</summary>
public sealed class Player(double skill) : IComparable<Player>
{
    /// <summary>Place of the player among those who were made with him.</summary>
    public int Index { get; set; } = -1;
    public double Skill { get; set; } = skill;

    /// <summary>How far his results spread around his skill.</summary>
    public double SkillVariance { get; set; }
    public double EstimatedSkill { get; set; }
    public double EstimatedVariance { get; set; }

    // Estimates of the round that runs. They count when it has ended.
    public double CurrentEstimatedSkill { get; set; }
    public double CurrentEstimatedVariance { get; set; }

    public double EstimatedVarianceSqrt => Math.Sqrt(EstimatedVariance);

    public int CompareTo(Player? other) => other is null ? 1 : EstimatedSkill.CompareTo(other.EstimatedSkill);

    public string ToCSVString() => FormattableString.Invariant($"Player[{Index}];{Skill};{EstimatedSkill};{EstimatedVariance}");

    public override string ToString() =>
        FormattableString.Invariant($"Player[{Index}] : TrueSkill {Skill} / Estimated {EstimatedSkill} ({EstimatedVariance})");
}

/// <param name="Rank">1 for the first.</param>
public sealed record Outcome(Player Player, int Rank);

/// <summary>Makes players whose skills lie around a mean.</summary>
public static class PlayerGenerator
{
    /// <param name="varianceSkill">The spread of their skills, and that of each one's results.</param>
    public static Player[] Generate(int count, double meanSkill, double varianceSkill, double initialEstimatedSkill, double initialEstimatedVariance)
    {
        var random = new Random();
        var players = new Player[count];
        for (int i = 0; i < count; i++)
        {
            players[i] = new Player(random.NextGaussian(meanSkill, varianceSkill))
            {
                Index = i, SkillVariance = varianceSkill, EstimatedSkill = initialEstimatedSkill, EstimatedVariance = initialEstimatedVariance,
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
        // Never 0, which has no logarithm.
        double u1 = 1.0 - random.NextDouble(), u2 = random.NextDouble();
        return mu + sigma * Math.Sqrt(-2.0 * Math.Log(u1)) * Math.Sin(2.0 * Math.PI * u2);
    }
}
