/*
 * Sorts the frame rates that the FpsAnalyzer reports into five tiers and shows their shares in a
 * panel when a race finishes. OnFrame watches the current game mode and hands a new race to
 * Follow, which moves the event handlers from the old race to it. The start of a race clears the
 * counts, the finish turns them into results, and a restart or a change of race hides the panel.
 */
using System.Globalization;
using System.Text;

namespace Zorvik.Tools.Benchmarking;

/// <summary>Shows the frame rate after a race, as measured by the <see cref="FpsAnalyzer"/> on the same object.</summary>
public sealed class RacePerformancesStatistics : Component
{
    /// <summary>
    /// Exclusive upper bounds in ascending order, because Count takes the first one above the rate.
    /// The last catches everything from 30 up.
    /// </summary>
    private static readonly int[] FPS_TIER_VALUES = [5, 10, 20, 30, int.MaxValue];
    private static readonly Vector2 _position = new(620f, -330f);
    private static readonly Vector2 _size = new(330f, 230f);

    private readonly int[] _fpsTiers = new int[FPS_TIER_VALUES.Length];
    private FpsAnalyzer? _analyzer;
    private IRaceMode? _raceMode;
    private SceneObject? _uiRoot;

    /// <summary>
    /// The values are indices into FPS_TIER_VALUES and the names appear in the panel, so both must
    /// match the bounds.
    /// </summary>
    public enum FpsTier
    {
        Under5fps = 0,
        Under10fps = 1,
        Under20fps = 2,
        Under30fps = 3,
        Over30fps = 4,
    }

    /// <param name="_fpsTiers">In percent, one value per tier.</param>
    public readonly record struct Results(float _averageFPS, float _minFPS, float[] _fpsTiers);

    /// <summary>Shows the panel with sample values.</summary>
    public void TestUI() => ShowResults(new Results(25.80923f, 5.025f, [.. Enumerable.Repeat(25.28094f, FPS_TIER_VALUES.Length)]));

    internal Results ComputeResults()
    {
        // At least 1, so that a race without frames gives 0% instead of a division by zero. As a
        // float it also keeps the fractions: the counts 0, 0, 1, 1, 2 give 0, 0, 25, 25 and 50%.
        float frames = Math.Max(1, _fpsTiers.Sum());
        return new Results(
            _analyzer?.AverageFps ?? 0f,
            _analyzer is { Ticks: > 0 } ? _analyzer.MinFps : 0f,
            [.. _fpsTiers.Select(count => count / frames * 100f)]
        );
    }

    /// <summary>
    /// A rate of 4.9 goes to tier 0, 5 to tier 1 and 30 to tier 4. The rate has to be below
    /// int.MaxValue, or no bound is found.
    /// </summary>
    internal void Count(float rate) => _fpsTiers[Array.FindIndex(FPS_TIER_VALUES, bound => rate < bound)]++;

    internal static string Describe(Results results)
    {
        var text = new StringBuilder();
        text.Append(CultureInfo.InvariantCulture, $"Average fps : {results._averageFPS:0.0}\nMin fps : {results._minFPS:0.0}\n\n");
        for (int i = 0; i < FPS_TIER_VALUES.Length; i++)
        {
            // Lists the fastest tier first. The color runs along with i, from green at 0 through a
            // quarter of the way at 1 to red at 4.
            int tier = FPS_TIER_VALUES.Length - 1 - i;
            string color = ColorHelper.ColorToHexCode(Color.Lerp(Color.Green, Color.Red, i / (FPS_TIER_VALUES.Length - 1f)));
            text.Append(CultureInfo.InvariantCulture, $"<color=#{color}>{(FpsTier)tier} : {results._fpsTiers[tier]:0.0}%\n");
        }
        return text.ToString();
    }

    protected override void OnEnable()
    {
        _analyzer = GetComponent<FpsAnalyzer>();
        // Without an analyzer the panel still works, but shows zeros.
        if (_analyzer is not null)
            _analyzer.Recorded += Count;
    }

    /// <summary>Detects when a race mode begins or ends.</summary>
    protected override void OnFrame()
    {
        IRaceMode? race = GameManager.TryGetInstance?.CurrentGameMode as IRaceMode;
        if (race == _raceMode)
            return;
        Follow(race);
    }

    protected override void OnDisable()
    {
        Follow(null);
        if (_analyzer is not null)
            _analyzer.Recorded -= Count;
        _analyzer = null;
    }

    private void Follow(IRaceMode? race)
    {
        // Leaves the old race first, so that its events can't reach this panel any more and no
        // handler is added twice.
        if (_raceMode is not null)
        {
            _raceMode.RaceStartedEvent -= OnRaceStarted;
            _raceMode.RaceFinishedEvent -= OnRaceFinished;
            _raceMode.RestartRaceEvent -= HideResults;
        }
        HideResults();
        _raceMode = race;
        if (race is null)
            return;
        race.RaceStartedEvent += OnRaceStarted;
        race.RaceFinishedEvent += OnRaceFinished;
        race.RestartRaceEvent += HideResults;
    }

    /// <summary>
    /// Counting goes on between races, so this discards the frames from before the start.
    /// </summary>
    private void OnRaceStarted() => Array.Clear(_fpsTiers);

    private void OnRaceFinished(FinishState state) => ShowResults(ComputeResults());

    private void ShowResults(Results results)
    {
        // Keeps at most one panel open.
        HideResults();
        _uiRoot = DeveloperOverlay.Open("Results");
        _uiRoot.Transform.SetParent(Transform, keepWorldPlace: false);
        // The 8 lines are two values, a blank line and five tiers, so another tier needs another
        // line.
        new DeveloperWindow(_uiRoot, "This race", _position, _size).Text(Describe(results), lines: 8);
    }

    private void HideResults()
    {
        Destroy(_uiRoot);
        _uiRoot = null;
    }
}
