/*
 * Repeats races for one group of player settings after another and collects the results for a
 * file. The same asset is plugged in as several sandbox rules, which share one settings index and
 * one race counter. Starting a session clears both, each finished race adds its times and moves
 * the counters, and the session may end once the index reaches the settings count, after which the
 * output is written.
 */
namespace Zorvik.Race.Sandbox;

/// <summary>Runs several races for each set of player settings, and writes the results of the rivals to a file.</summary>
public abstract class IBenchmarkRaceModeAi
    : DataAsset,
        ISandboxSessionStartListener,
        ISandboxOpponentsCountComputer,
        ISandboxAiSetupComputer,
        ISandboxRaceEndListener,
        ISandboxSessionEndCondition,
        ISandboxSessionEndListener
{
    [Authored]
    internal SandboxCsvExporter _csvExporter = new();

    [Authored]
    internal int _racesPerPlayerSettings = 1;

    private int _racesWithCurrentPlayerSettings;

    public SandboxCsvExporter CsvExporter => _csvExporter;
    public int RacesPerPlayerSettings => _racesPerPlayerSettings;
    public int CurrentPlayerSettingsIndex { get; private set; }
    public abstract int PlayerSettingsCount { get; }

    public abstract int GetOpponentsCount(SandboxRaceMode raceMode, int sessionStep);
    public abstract void SetupAiRacers(SandboxRaceMode raceMode, int sessionStep);

    public void OnSessionStarted(SandboxRaceMode raceMode) => ClearData();

    public void OnRaceEnded(SandboxRaceMode raceMode, int sessionStep)
    {
        // Times are recorded before the index moves, so a subclass still reads the settings that
        // this race was driven with.
        AddRaceTimes(raceMode);
        _racesWithCurrentPlayerSettings++;
        // With 3 races per settings and 2 settings, the index becomes 1 after the third race and 2
        // after the sixth, which lets the session end. A value of 0 or less acts like 1.
        if (_racesWithCurrentPlayerSettings < _racesPerPlayerSettings)
            return;
        CurrentPlayerSettingsIndex++;
        _racesWithCurrentPlayerSettings = 0;
    }

    public bool CanEndSession(SandboxRaceMode raceMode, SandboxSession session, int sessionStep) =>
        CurrentPlayerSettingsIndex >= PlayerSettingsCount;

    public void OnSessionEnded(SandboxRaceMode raceMode) => WriteOuputFile(raceMode);

    /// <summary>
    /// An override must call this base method. Otherwise the index stays at its final value and the
    /// next session could end after one race.
    /// </summary>
    protected virtual void ClearData() => CurrentPlayerSettingsIndex = _racesWithCurrentPlayerSettings = 0;

    protected abstract void AddRaceTimes(SandboxRaceMode raceMode);
    protected abstract void WriteOuputFile(SandboxRaceMode raceMode);
}
