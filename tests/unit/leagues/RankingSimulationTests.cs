using RankingSimulator;
using static RankingSimulator.RankingSystem;
using Simulator = RankingSimulator.RankingSimulator;

namespace Zorvik.Tests.Leagues;

/// <summary>Simulated players and their ratings.</summary>
public sealed class RankingSimulationTests : GameTest
{
    [Theory]
    [InlineData(100, 8, 13, 4)]
    [InlineData(100, 9, 12, 1)]
    [InlineData(16, 8, 2, 8)]
    public void MatchmakerFillsAllBucketsExceptTheLast(int players, int size, int buckets, int last)
    {
        List<Player?[]> made = new Matchmaker(size).Matchmake(PlayerGenerator.Generate(players, 0, 1, 1500, 0));
        Assert.Equal(buckets, made.Count);
        Assert.Equal(last, made[^1].Count(static player => player is not null));
        Assert.All(made[..^1], static bucket => Assert.DoesNotContain(null, bucket));
        // Empty places count as the best ranks, so the players get the ranks after them.
        Outcome?[] outcomes = MatchOutcome.GenerateOutcome(made[^1]);
        Assert.Equal(Enumerable.Range(size - last + 1, last), outcomes.OfType<Outcome>().Select(static outcome => outcome.Rank));
    }

    [Fact]
    public void MoreSkilledPlayerWinsWithoutVariance()
    {
        Player[] players = [.. Enumerable.Range(0, 40).Select(static i => new Player(i * 7 % 40) { Index = i })];
        Assert.Equal(
            Enumerable.Range(0, 40).Select(static i => 39d - i),
            MatchOutcome.GenerateOutcome(players).Select(static outcome => outcome!.Player.Skill)
        );
        // Chance now affects the results. The best player still wins, because the skills differ enough.
        Assert.All(players, static player => player.SkillVariance = 0.5);
        Assert.Equal(39d, MatchOutcome.GenerateOutcome(players)[0]!.Player.Skill);
    }

    [Fact]
    public void WinAgainstAnEqualMovesBothRatingsEqually()
    {
        Player winner = new(1) { EstimatedSkill = 1500 };
        Player loser = new(0) { EstimatedSkill = 1500 };
        Player alone = new(0) { EstimatedSkill = 3 };
        var elo = new ELORankingSystem();
        elo.RankPlayers([null, new Outcome(winner, 2), new Outcome(loser, 3)], debug: false);
        elo.RankPlayers([new Outcome(alone, 1)], debug: false);
        Assert.Equal(1510d, winner.CurrentEstimatedSkill);
        Assert.Equal(1490d, loser.CurrentEstimatedSkill);
        Assert.Equal(3d, alone.CurrentEstimatedSkill);

        var bayes = new BayesianRankingSystem();
        foreach (Player player in new[] { winner, loser })
        {
            player.EstimatedSkill = bayes.InitialPlayerSkill;
            player.EstimatedVariance = bayes.InitialPlayerVariance;
        }
        bayes.RankPlayers([new Outcome(winner, 1), new Outcome(loser, 2)], debug: false);
        Assert.Equal(50d, winner.CurrentEstimatedSkill + loser.CurrentEstimatedSkill, 9);
        Assert.InRange(winner.CurrentEstimatedSkill, 27.6, 27.7);
        Assert.InRange(winner.CurrentEstimatedVariance, 60d, bayes.InitialPlayerVariance - 1d);
    }

    [Theory]
    [InlineData(RankingSystemType.ELO)]
    [InlineData(RankingSystemType.Bayesian)]
    public void EstimatedSkillFollowsTheTrueSkill(RankingSystemType type)
    {
        var simulator = new Simulator
        {
            RankingSystemType = type,
            VariancePlayerSkill = 2f,
            RoundCount = 60,
        };
        RankingSystem chosen = simulator.System!;
        simulator.RankingSystemType = type;
        Assert.Same(chosen, simulator.System);
        simulator.InitializeSimulation();
        Assert.True(simulator.Running && simulator.ControlData());
        simulator.DoARound();
        if (type == RankingSystemType.ELO)
            Assert.True(simulator.ControlData());
        for (int i = 0; i < 100; i++)
            simulator.DoARound();
        simulator.AnalyzeData();
        simulator.FinalizeSimulation();
        Assert.Equal((60, false), (simulator.CurrentRound, simulator.Running));
        foreach (AnimationCurve curve in new[] { simulator.TrueSkillCurve, simulator.EstimatedSkillCurve })
        {
            Assert.Equal((100, 0.99f), (curve.Length, curve[99].Time));
            Assert.True(curve[0].Value < curve[99].Value);
        }
        simulator.RankingSystemType = type == RankingSystemType.ELO ? RankingSystemType.Bayesian : RankingSystemType.ELO;
        Assert.NotSame(chosen, simulator.System);
    }

    [Fact]
    public void SimulatorUsesEloByDefault()
    {
        var simulator = new Simulator();
        simulator.InitializeSimulation();
        Assert.IsType<ELORankingSystem>(simulator.System);
    }
}
