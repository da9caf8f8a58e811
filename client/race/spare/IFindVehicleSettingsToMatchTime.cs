using Zorvik.Kivo.ResearchAndDevelopment;

namespace Zorvik.Race.Sandbox;

/// <summary>Searches for cars and driver skills that match given lap times. Each race tries several settings.</summary>
public abstract partial class IFindVehicleSettingsToMatchTime
    : DataAsset,
        ISandboxSessionStartListener,
        ISandboxOpponentsCountComputer,
        ISandboxAiSetupComputer,
        ISandboxRaceEndListener,
        ISandboxSessionEndCondition,
        ISandboxSessionEndListener
{
    /// <summary>The settings of a rival. Only drivers of the weakest cars can have a reduced skill.</summary>
    /// <param name="Pi">The car's performance index; 0 for the weakest cars.</param>
    /// <param name="AiRatio">The driver's skill.</param>
    protected internal readonly record struct Settings(int Pi, float AiRatio)
    {
        /// <summary>Returns whether the car is at least as strong. Two cars with an index of 0 are compared by their drivers' skill.</summary>
        public bool UsesBetterSettings(Settings other) => Pi != 0 ? Pi >= other.Pi : other.Pi < 1 && AiRatio > other.AiRatio;
    }

    /// <summary>The result of one rival in one race.</summary>
    protected readonly record struct ResultData(Settings Settings, float Time);

    public enum MatchedTimeType
    {
        BestLapTime = 0,
    }

    /// <summary>Settings that may match a time, and the times that were driven with them.</summary>
    protected sealed class CandidateData(Settings settings)
    {
        public Settings Settings => settings;
        public List<float> Times { get; } = [];
        public List<float> InvalidTimes { get; } = [];
        public int ValidTriesCount => Times.Count;
        public int InvalidTriesCount => InvalidTimes.Count;

        /// <summary>The last time that matched, or the last one if none did.</summary>
        public float ReferenceTime => ValidTriesCount > 0 ? Times[^1] : InvalidTimes[^1];
    }

    /// <summary>The search for one time.</summary>
    protected sealed class Target(float time, int vehicles)
    {
        public float Time => time;

        /// <summary>Number of cars in the next race; 0 once the settings are found.</summary>
        public int Vehicles { get; set; } = vehicles;
        public CandidateData? Candidate { get; set; }

        /// <summary>Index of the rival that tests the candidate's settings.</summary>
        public int RacerIndex { get; set; } = -1;

        /// <summary>A candidate that failed. The next race tries settings that are one step weaker or stronger.</summary>
        public CandidateData? Dropped { get; set; }
        public HashSet<Settings> Failed { get; } = [];
    }

    [Authored]
    internal MatchedTimeType _timeToMatch;

    [Authored]
    internal int _maxVehiclesPerTime = 3;

    /// <summary>Fraction of the rivals in the first race whose drivers get a reduced skill.</summary>
    [Authored]
    internal float _aiRatioVehiclesPercent = 0.3f;

    [Authored]
    internal int _minTriesToValidateSettings = 2;

    [Authored]
    internal int _maxInvalidTries = 2;

    /// <summary>Largest accepted difference from the target time, in seconds.</summary>
    [Authored]
    internal float _maxValidTimeThreshold = 0.5f;

    [Authored]
    internal int _lowestPi;

    [Authored]
    internal int _highestPi = 1500;

    [Authored]
    internal int _piOffset = 20;

    /// <summary>The skill of AI drivers at their best.</summary>
    [Authored]
    internal float _defaultAiRatio = 3f;

    [Authored]
    internal float _aiRatioOffset = 0.05f;

    /// <summary>The range of the drivers' skill if even the weakest car is too fast.</summary>
    [Authored]
    internal Vector2 _penalyAiRatioRange = new(0f, 1.1f);

    /// <summary>The minimum number of results before the settings of earlier races can also become candidates.</summary>
    [Authored]
    internal int _minResultsToCheckPastResults = 100;

    [Authored]
    internal char _csvSeparationChar = ';';

    /// <summary>The folder for results; empty for the default one.</summary>
    [Authored]
    internal string _outputDirectory = "";

    private readonly List<Target> _targets = [];
    private readonly List<ResultData> _results = [];
    private readonly Dictionary<Settings, List<float>> _compiledData = [];
    private Settings[] _current = [];

    /// <summary>In seconds.</summary>
    protected List<float> TargetTimes { get; set; } = [];

    public void OnSessionStarted(SandboxRaceMode raceMode)
    {
        TargetTimes.Clear();
        FetchUniqueTargetTimes(raceMode);
        InitializeData();
    }

    public int GetOpponentsCount(SandboxRaceMode raceMode, int sessionStep) => CountVehicles();

    public void SetupAiRacers(SandboxRaceMode raceMode, int sessionStep)
    {
        List<Racer> racers = SandboxRulesHelpers.GetAiRacers(raceMode);
        _current = sessionStep == 0 ? SetupAiOnFirstTry(racers.Count) : SetupAiSettings(racers.Count);
        for (int i = 0; i < racers.Count; i++)
        {
            racers[i].Actor!.Dynamics.ApplyDynamicSettings(RnDHelpers.GenerateDynamicSettings(new RuntimePerformanceStats(_current[i].Pi)));
            racers[i].Actor!.Controller!.ApplyAiRatio(_current[i].AiRatio);
        }
    }

    public void OnRaceEnded(SandboxRaceMode raceMode, int sessionStep) =>
        EndRace([.. SandboxRulesHelpers.GetAiRacers(raceMode).Select(GetTimeResult)]);

    public bool CanEndSession(SandboxRaceMode raceMode, SandboxSession session, int sessionStep) => IsDone;

    public void OnSessionEnded(SandboxRaceMode raceMode) =>
        SandboxRulesHelpers.TryWriteTable(raceMode, MakeTable(), _outputDirectory, "Settings for lap times");

    internal bool IsDone => _targets.TrueForAll(static target => target.Vehicles == 0);

    internal int CountVehicles() => _targets.Sum(static target => target.Vehicles);

    /// <summary>Returns a table with a line for each time, the fastest first.</summary>
    internal string MakeTable()
    {
        var text = new System.Text.StringBuilder();
        text.AppendJoin(
                _csvSeparationChar,
                Enumerable
                    .Range(0, _minTriesToValidateSettings)
                    .Select(static i => $"Time {i}")
                    .Prepend("Ai ratio")
                    .Prepend("Pi")
                    .Prepend("Target time")
            )
            .AppendLine();
        foreach (Target target in _targets)
        {
            IEnumerable<float> cells = target.Candidate is { } found
                ? [target.Time, found.Settings.Pi, found.Settings.AiRatio, .. found.Times.Take(_minTriesToValidateSettings)]
                : [target.Time];
            text.AppendJoin(_csvSeparationChar, cells.Select(SandboxRulesHelpers.Format)).AppendLine();
        }
        return text.ToString();
    }

    /// <summary>Returns the racer's time; null if there is none.</summary>
    private float? GetTimeResult(Racer racer)
    {
        if (_timeToMatch == MatchedTimeType.BestLapTime)
            return SandboxRulesHelpers.TryGetBestLapTime(racer, out float time) ? time : null;
        Logger.LogError(GetType().Name, $"Match time type not handled : {_timeToMatch}");
        return null;
    }

    /// <summary>Fills <see cref="TargetTimes"/> without duplicates.</summary>
    protected abstract void FetchUniqueTargetTimes(SandboxRaceMode raceMode);

    protected internal virtual void InitializeData()
    {
        TargetTimes.Sort();
        _targets.Clear();
        _targets.AddRange(TargetTimes.Select(time => new Target(time, _maxVehiclesPerTime)));
        _results.Clear();
        _compiledData.Clear();
    }
}
