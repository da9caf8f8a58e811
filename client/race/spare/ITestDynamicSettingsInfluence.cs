using Zorvik.Vehicle;

namespace Zorvik.Race.Sandbox;

/// <summary>Lets equally good drivers race with different tunings to measure the influence of each tuning.</summary>
public abstract class ITestDynamicSettingsInfluence
    : DataAsset,
        ISandboxSessionStartListener,
        ISandboxOpponentsCountComputer,
        ISandboxAiSetupComputer,
        ISandboxRaceEndListener,
        ISandboxSessionEndCondition,
        ISandboxSessionEndListener
{
    /// <summary>A tuning to test.</summary>
    public class DynamicSettingsData(DynamicSettings dynamicSettings)
    {
        public DynamicSettings DynamicSettings { get; set; } = dynamicSettings;

        public override bool Equals(object? obj) => obj is DynamicSettingsData other && DynamicSettings.Equals(other.DynamicSettings);

        public override int GetHashCode() => DynamicSettings.GetHashCode();
    }

    /// <summary>The lap times that were driven with one tuning, in seconds.</summary>
    public sealed class RaceResult
    {
        private readonly List<float> _raceTimes = [];

        public IReadOnlyList<float> RaceTimes => _raceTimes;
        public int TimesCount => _raceTimes.Count;

        public void AddTime(float time) => _raceTimes.Add(time);
    }

    [Authored]
    internal int _maxVehiclesPerRace = 20;

    [Authored]
    internal int _racesPerSettings = 2;

    [Authored]
    internal float _defaultAiRatio = 3f;

    [Authored]
    internal DynamicsSimulationMode _simulationMode = DynamicsSimulationMode.Simplified;

    [Authored]
    internal SandboxCsvExporter _csvExporter = new();

    private List<DynamicSettingsData> _dynamicSettingsDataContainer = [];
    private List<RaceResult> _raceResults = [];

    // The tunings in the current race: the index of the first one, and the count.
    private int _firstTested;
    private int _testedCount;

    public int RacesPerSettings => _racesPerSettings;
    public SandboxCsvExporter CsvExporter => _csvExporter;

    /// <summary>The tunings to test, the weakest first.</summary>
    public IReadOnlyList<DynamicSettingsData> DynamicSettingsDataContainer => _dynamicSettingsDataContainer;

    /// <summary>The results, one for each tuning in the same order.</summary>
    public IReadOnlyList<RaceResult> RaceResults => _raceResults;

    public void OnSessionStarted(SandboxRaceMode raceMode) => Begin();

    public int GetOpponentsCount(SandboxRaceMode raceMode, int sessionStep) => _testedCount;

    public void SetupAiRacers(SandboxRaceMode raceMode, int sessionStep)
    {
        List<Racer> racers = SandboxRulesHelpers.GetAiRacers(raceMode);
        for (int i = 0; i < Math.Min(racers.Count, _testedCount); i++)
        {
            racers[i].Actor!.Dynamics.SimulationMode = _simulationMode;
            racers[i].Actor!.Dynamics.ApplyDynamicSettings(_dynamicSettingsDataContainer[_firstTested + i].DynamicSettings);
            racers[i].Actor!.Controller!.ApplyAiRatio(_defaultAiRatio);
        }
    }

    public void OnRaceEnded(SandboxRaceMode raceMode, int sessionStep) =>
        EndRace([
            .. SandboxRulesHelpers
                .GetAiRacers(raceMode)
                .Select(static racer => SandboxRulesHelpers.TryGetBestLapTime(racer, out float time) ? time : (float?)null),
        ]);

    public bool CanEndSession(SandboxRaceMode raceMode, SandboxSession session, int sessionStep) => _testedCount == 0;

    public void OnSessionEnded(SandboxRaceMode raceMode) => WriteOuputFile(raceMode);

    public void AddDynamicSettingsData(DynamicSettingsData data) => _dynamicSettingsDataContainer.Add(data);

    internal void Begin()
    {
        ClearData();
        ComputeDynamicSettingsToTest();
        _dynamicSettingsDataContainer = [.. _dynamicSettingsDataContainer.OrderBy(static data => data.DynamicSettings.Level)];
        _raceResults = _dynamicSettingsDataContainer.ConvertAll(static _ => new RaceResult());
        ChooseBatch();
    }

    /// <param name="times">The time of each car, in the order of the tunings; null without a lap.</param>
    internal void EndRace(ReadOnlySpan<float?> times)
    {
        for (int i = 0; i < Math.Min(times.Length, _testedCount); i++)
            if (times[i] is { } time)
                _raceResults[_firstTested + i].AddTime(time);
        if (_testedCount == 0 || _raceResults[_firstTested].TimesCount >= _racesPerSettings)
            ChooseBatch();
    }

    /// <summary>Adds the tunings to test.</summary>
    protected abstract void ComputeDynamicSettingsToTest();
    protected abstract void WriteOuputFile(SandboxRaceMode raceMode);

    protected virtual void ClearData()
    {
        _dynamicSettingsDataContainer.Clear();
        _raceResults.Clear();
        _testedCount = 0;
    }

    /// <summary>Chooses the next tunings that have no lap time yet.</summary>
    private void ChooseBatch()
    {
        _firstTested = _raceResults.FindIndex(static result => result.TimesCount == 0);
        _testedCount = _firstTested < 0 ? 0 : Math.Min(_maxVehiclesPerRace, _raceResults.Count - _firstTested);
    }
}
