using Zorvik.Kivo.Tutorial;
using Zorvik.UI;

namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>Shows the proportions of a car's stats on five axes.</summary>
public sealed class RnDSpiderGraph : StatUIBase
{
    private const int STAT_COUNT = 5;

    /// <summary>The stats in the order of the axes. The first axis points up.</summary>
    private static readonly RnDPerformanceStat[] _statsOrder =
    [
        RnDPerformanceStat.Power,
        RnDPerformanceStat.Brakes,
        RnDPerformanceStat.Handling,
        RnDPerformanceStat.Lightweight,
        RnDPerformanceStat.Aero,
    ];

    [Authored]
    internal SpiderGraph _spiderGraph = null!;

    /// <summary>One for each axis.</summary>
    [Authored]
    internal List<Image> _iconStats = [];

    [Authored]
    internal SceneObject? _spiderPopUp;

    /// <summary>Whether the highest value fills its axis. Otherwise, the values are shares of their sum.</summary>
    [Authored]
    internal bool _maximizeSpiderArea;

    private readonly List<float> _statsPercentageValues = [.. Enumerable.Repeat(EvenRatio, STAT_COUNT)];
    private readonly float[] _baseStats = new float[STAT_COUNT];
    private readonly float[] _bonusStats = new float[STAT_COUNT];

    /// <summary>Proportions by axis.</summary>
    public IReadOnlyList<float> Ratios => _statsPercentageValues;

    public override void Init()
    {
        base.Init();
        Array.Clear(_baseStats);
        Array.Clear(_bonusStats);
        for (int i = 0; i < STAT_COUNT; i++)
            _statsPercentageValues[i] = EvenRatio;
        _spiderGraph.Initialize(STAT_COUNT);
    }

    public override void SetBaseStats(IPerformanceStats baseStats) => ShowBase(baseStats, "set");

    public override void SetBonusStats(IPerformanceStats bonusStats) => ShowBonus(bonusStats, isAdditive: false, duration: 0f, "set");

    /// <summary>Shows the stats immediately, regardless of the duration.</summary>
    public override void ApplyBaseStats(IPerformanceStats stats, float duration) => ShowBase(stats, "apply");

    public override void ApplyBonusStats(IPerformanceStats stats, bool additive, float duration) =>
        ShowBonus(stats, additive, duration, "apply");

    /// <summary>Clears the bonus. The graph doesn't change until stats are applied again.</summary>
    public override void ResetBonusStats(float duration) => Array.Clear(_bonusStats);

    // Bound to the graph.
    public void OnSpiderClicked()
    {
        if (_spiderPopUp != null && !TutorialManager.IsPlayerInTutorialLeague())
            _spiderPopUp.SetActive(true);
    }

    // A failure in the graph must not affect the rest of the screen.

    private void ShowBase(IPerformanceStats stats, string what)
    {
        try
        {
            for (int i = 0; i < STAT_COUNT; i++)
                _baseStats[i] = stats.GetStat(_statsOrder[i]);
            UpdateStatsTotalAndSpiderGraph(duration: 0f);
        }
        catch (Exception error)
        {
            Logger.LogError(nameof(RnDSpiderGraph), $"Unable to {what} base stats: {error.Message}", error);
        }
    }

    private void ShowBonus(IPerformanceStats stats, bool isAdditive, float duration, string what)
    {
        try
        {
            if (!isAdditive)
                ResetBonusStats(0f);
            for (int i = 0; i < STAT_COUNT; i++)
                _bonusStats[i] += stats.GetStat(_statsOrder[i]);
            UpdateStatsTotalAndSpiderGraph(duration);
        }
        catch (Exception error)
        {
            Logger.LogError(nameof(RnDSpiderGraph), $"Unable to {what} bonus stats: {error.Message}", error);
        }
    }

    private void UpdateStatsTotalAndSpiderGraph(float duration)
    {
        float most = 0f;
        float sum = 0f;
        for (int i = 0; i < STAT_COUNT; i++)
        {
            float value = _baseStats[i] + _bonusStats[i];
            most = MathF.Max(most, value);
            sum += value;
        }
        for (int i = 0; i < STAT_COUNT; i++)
        {
            float ratio = sum == 0f ? EvenRatio : (_baseStats[i] + _bonusStats[i]) / (_maximizeSpiderArea ? most : sum);
            _statsPercentageValues[i] = ratio;
            if (i < _iconStats.Count)
                _iconStats[i].Color = GetColor(ratio);
        }
        _spiderGraph.SetPositions(_statsPercentageValues, instant: false, duration);
    }
}
