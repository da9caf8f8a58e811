namespace RankingSimulator;

/// <summary>Estimates the skill of players from their results.</summary>
public abstract class RankingSystem
{
    public enum RankingSystemType
    {
        None = 0,
        ELO = 1,
        Bayesian = 2,
    }

    public abstract RankingSystemType Type { get; }
    public abstract double InitialPlayerSkill { get; }
    public abstract double InitialPlayerVariance { get; }

    /// <summary>Computes new estimates for all players in a race. They are applied at the end of the round.</summary>
    /// <param name="outcomes">null for unused positions.</param>
    public abstract void RankPlayers(Outcome?[] outcomes, bool debug);
}

/// <summary>Players with a better result than expected gain points, and the others lose points.</summary>
public sealed class ELORankingSystem : RankingSystem
{
    /// <summary>Maximum number of points for an unexpected win against one player.</summary>
    public double K { get; set; } = 20.0;

    /// <summary>Lead in points at which the probability of winning is 10/11. Greater leads count the same.</summary>
    public double Sigma { get; set; } = 400.0;

    public override RankingSystemType Type => RankingSystemType.ELO;
    public override double InitialPlayerSkill => 1500.0;
    public override double InitialPlayerVariance => 0.0;

    public override void RankPlayers(Outcome?[] outcomes, bool debug)
    {
        Outcome[] finished = [.. outcomes.OfType<Outcome>()];
        int others = finished.Length - 1;
        foreach ((Player player, int rank) in finished)
        {
            player.CurrentEstimatedSkill = player.EstimatedSkill;
            if (others < 1)
                continue;
            int won = finished.Count(other => other.Rank > rank);
            double difference = finished.Sum(other => player.EstimatedSkill - other.Player.EstimatedSkill);
            double expected = others * LogisticLaw(Math.Clamp(difference / others, -Sigma, Sigma));
            player.CurrentEstimatedSkill += K * (won - expected);
            if (!debug)
                continue;
            Logger.Log(
                nameof(RankingSystem),
                FormattableString.Invariant(
                    $"{player.Index} : D = {difference}, W = {won}, PD = {expected} | Old Skill : {player.EstimatedSkill}, New Skill : {player.CurrentEstimatedSkill}"
                )
            );
        }
    }

    /// <summary>Returns the probability of winning with a lead of this many points.</summary>
    public double LogisticLaw(double D) => 1.0 / (Math.Pow(10.0, -D / Sigma) + 1.0);

    /// <summary>Scales the values so that their sum is the given length.</summary>
    public static void Normalize(double[] array, double length)
    {
        double sum = array.Sum();
        for (int i = 0; i < array.Length; i++)
            array[i] *= length / sum;
    }
}

/// <summary>Estimates each player's skill, and how uncertain the estimate is. The more certain an estimate is, the less it changes.</summary>
public sealed class BayesianRankingSystem : RankingSystem
{
    /// <summary>Variance of a single result.</summary>
    private const double _betaSquare = 25.0 / 6.0 * (25.0 / 6.0);

    /// <summary>The lowest number by which a race can multiply a player's variance. Keeps the variance above 0.</summary>
    private const double _k = 0.0001;

    public override RankingSystemType Type => RankingSystemType.Bayesian;
    public override double InitialPlayerSkill => 25.0;
    public override double InitialPlayerVariance => 25.0 / 3.0 * (25.0 / 3.0);

    public override void RankPlayers(Outcome?[] outcomes, bool debug)
    {
        Outcome[] finished = [.. outcomes.OfType<Outcome>()];
        foreach (Outcome own in finished)
        {
            Player player = own.Player;
            double gain = 0.0;
            double certainty = 0.0;
            foreach (Outcome other in finished)
            {
                if (ReferenceEquals(other, own))
                    continue;
                double spread = Math.Sqrt(player.EstimatedVariance + other.Player.EstimatedVariance + 2.0 * _betaSquare);
                double wins = computeVictoryProbability(player.EstimatedSkill, other.Player.EstimatedSkill, spread);
                double loses = computeVictoryProbability(other.Player.EstimatedSkill, player.EstimatedSkill, spread);
                gain += player.EstimatedVariance / spread * (computeScore(own, other) - wins);
                certainty += GetGamma(player.EstimatedVarianceSqrt, spread) * (player.EstimatedVariance / (spread * spread)) * wins * loses;
            }
            player.CurrentEstimatedSkill = player.EstimatedSkill + gain;
            player.CurrentEstimatedVariance = player.EstimatedVariance * Math.Max(1.0 - certainty, _k);
        }
    }

    /// <param name="Ciq">Standard deviation of the difference between both results.</param>
    public static double computeVictoryProbability(double Mui, double Muq, double Ciq) => 1.0 / (1.0 + Math.Exp((Muq - Mui) / Ciq));

    /// <summary>Returns 1 for a win, and 0 for a loss or a draw.</summary>
    public static double computeScore(Outcome player, Outcome opponent) => player.Rank < opponent.Rank ? 1.0 : 0.0;

    public static double GetGamma(double varianceSqrt, double Ciq) => varianceSqrt / Ciq;
}
