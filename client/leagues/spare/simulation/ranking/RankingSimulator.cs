using static RankingSimulator.RankingSystem;

namespace RankingSimulator;

/// <summary>
/// For developers: simulates races to test a ranking system. Call <see cref="InitializeSimulation"/>, then <see cref="DoARound"/> for each round.
/// </summary>
public sealed class RankingSimulator
{
    /// <summary>Maximum change of the total of all estimates before the system counts as divergent.</summary>
    private const double MaxDrift = 5.0;

    private RankingSystemType _rankingSystemType = RankingSystemType.ELO;
    private Player[] _players = [];
    private Matchmaker _matchmaker = new();

    public float MeanPlayerSkill { get; set; }
    public float VariancePlayerSkill { get; set; } = 1f;
    public int RoundCount { get; set; } = 20;
    public int PlayerCount { get; set; } = 100;
    public int PlayersByBucket { get; set; } = 8;

    /// <summary>Has no effect.</summary>
    public bool ShowIntermediateData { get; set; }
    public bool Debug { get; set; }

    /// <summary>Type of the ranking system. Setting another type creates a new system.</summary>
    public RankingSystemType RankingSystemType
    {
        get => _rankingSystemType;
        set
        {
            _rankingSystemType = value;
            if (System?.Type != value)
                System = Create(value) ?? System;
        }
    }

    public RankingSystem? System { get; set; }
    public int CurrentRound { get; private set; }
    public bool Running { get; private set; }

    // One key per player, with times from 0 to 1, sorted by value.
    public AnimationCurve TrueSkillCurve { get; } = new();
    public AnimationCurve EstimatedSkillCurve { get; } = new();

    public void InitializeSimulation()
    {
        System ??= Create(_rankingSystemType) ?? throw new InvalidOperationException("A simulation needs a ranking system");
        _players = PlayerGenerator.Generate(
            PlayerCount,
            MeanPlayerSkill,
            VariancePlayerSkill,
            System.InitialPlayerSkill,
            System.InitialPlayerVariance
        );
        _matchmaker = new Matchmaker(PlayersByBucket) { Debug = Debug };
        Running = true;
        CurrentRound = 0;
    }

    /// <summary>Simulates a round. Does nothing after the last round.</summary>
    public void DoARound()
    {
        if (CurrentRound >= RoundCount || System is null)
            return;
        Round.MakeRound(_players, System, _matchmaker, Debug);
        CurrentRound++;
    }

    public void FinalizeSimulation() => Running = false;

    public bool ControlData() => ControlDivergence(_players, verbose: false);

    /// <summary>Returns whether the sum of all estimated skills has stayed almost the same since the start.</summary>
    public bool ControlDivergence(Player[] players, bool verbose)
    {
        double initial = (System?.InitialPlayerSkill ?? 0.0) * players.Length;
        double total = players.Sum(static player => player.EstimatedSkill);
        if (verbose)
        {
            Logger.Log(
                nameof(RankingSimulator),
                FormattableString.Invariant($"Control Divergence : Initial = {initial} / Total = {total}")
            );
        }
        return Math.Abs(total - initial) < MaxDrift;
    }

    /// <summary>Logs the errors of the estimated ranks and updates the curves.</summary>
    public void AnalyzeData()
    {
        Player[] bySkill = [.. _players.OrderBy(static player => player.Skill)];
        Player[] byEstimate = [.. _players.OrderBy(static player => player.EstimatedSkill)];
        int[] errors = [.. byEstimate.Select((player, i) => Array.IndexOf(bySkill, player) - i)];
        float error = errors.Sum(Math.Abs) / (float)Math.Max(_players.Length, 1);
        BuildOutputCurve([.. _players]);
        IEnumerable<string> playerErrors = byEstimate.Select((player, i) => $"{player} - {errors[i]}");
        Logger.Log(nameof(RankingSimulator), FormattableString.Invariant($"Error : {error}\n{string.Join('\n', playerErrors)}"));
        ControlDivergence(_players, verbose: true);
    }

    /// <param name="players">Sorted by true skill afterwards.</param>
    public void BuildOutputCurve(Player[] players)
    {
        Draw(EstimatedSkillCurve, static player => player.EstimatedSkill);
        Draw(TrueSkillCurve, static player => player.Skill);

        void Draw(AnimationCurve curve, Func<Player, double> skill)
        {
            Array.Sort(players, (a, b) => skill(a).CompareTo(skill(b)));
            curve.Clear();
            for (int i = 0; i < players.Length; i++)
                curve.AddKey(i / (float)players.Length, (float)skill(players[i]));
        }
    }

    public string ToString(Player[] players) => string.Join('\n', players.AsEnumerable());

    private static RankingSystem? Create(RankingSystemType type) =>
        type switch
        {
            RankingSystemType.ELO => new ELORankingSystem(),
            RankingSystemType.Bayesian => new BayesianRankingSystem(),
            _ => null,
        };
}
