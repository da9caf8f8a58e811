/*
 * Gathers the best lap of each AI racer under its player settings, performance index and AI ratio,
 * and exports one line per such combination. AddRaceTimes fills the records race by race,
 * WriteOuputFile reads them, and ClearData drops them. Subclasses supply the cells that describe
 * the player settings, and the file name.
 */
using Zorvik.Catalogs;
using Zorvik.Race.Sandbox;

namespace Zorvik.Kivo.Race.Sandbox;

/// <summary>Measures the lap times of AI rivals for several player settings, and writes a table of these times.</summary>
public abstract class IKivoBenchmarkRaceModeAi : IBenchmarkRaceModeAi
{
    /// <summary>The best laps, in seconds, of rivals with the same settings.</summary>
    protected sealed record AiResultData(int PlayerSettingsIndex, int Pi, float AiRatio)
    {
        public List<float> Times { get; } = [];
    }

    /// <summary>
    /// Ratios closer than this count as equal, so rounding doesn't split a record: 0.5 and 0.50005
    /// share one, 0.5 and 0.501 don't.
    /// </summary>
    private const float SameRatio = 0.0001f;

    private readonly List<AiResultData> _aiResultsData = [];

    protected override void ClearData()
    {
        base.ClearData();
        _aiResultsData.Clear();
    }

    protected override void AddRaceTimes(SandboxRaceMode raceMode)
    {
        foreach (Racer racer in SandboxRulesHelpers.GetAiRacers(raceMode))
            if (SandboxRulesHelpers.TryGetBestLapTime(racer, out float time))
                GetOrCreateResultData(racer).Times.Add(time);
    }

    protected override void WriteOuputFile(SandboxRaceMode raceMode)
    {
        CsvExporter.Initialize();
        WritePlayerSettingsHeader();
        CsvExporter.AddCellToLine("Ai Pi").AddCellToLine("Ai Ratio");
        for (int i = 1; i <= RacesPerPlayerSettings; i++)
            CsvExporter.AddCellToLine($"Time {i}");
        CsvExporter.AddCellToLine("Average Time").CompleteLine();
        foreach (AiResultData result in _aiResultsData)
        {
            WritePlayerSettings(result.PlayerSettingsIndex);
            CsvExporter.AddCellToLine(result.Pi).AddCellToLine(result.AiRatio);
            foreach (float time in result.Times)
                CsvExporter.AddCellToLine(time);
            // AddRaceTimes adds a time as soon as it has a record, so the average isn't taken of
            // an empty list.
            CsvExporter.AddCellToLine(result.Times.Average()).CompleteLine();
        }
        // The file is named after the track, so without a track no file is written.
        if (KivoSandboxRulesHelpers.FindTrack(raceMode) is { } track)
            Log.Info($"Data Saved at: {CsvExporter.WriteFile(GetFileName(track))}");
    }

    protected AiResultData GetOrCreateResultData(Racer racer)
    {
        int pi = KivoSandboxRulesHelpers.GetPi(racer);
        float ratio = racer.Actor!.Controller!.BaseAiRatio;
        // Compares with the ratio stored when the record was made, which later racers don't shift.
        AiResultData? existing = _aiResultsData.Find(result =>
            result.PlayerSettingsIndex == CurrentPlayerSettingsIndex && result.Pi == pi && MathF.Abs(result.AiRatio - ratio) < SameRatio
        );
        if (existing is not null)
            return existing;
        _aiResultsData.Add(new AiResultData(CurrentPlayerSettingsIndex, pi, ratio));
        return _aiResultsData[^1];
    }

    protected abstract void WritePlayerSettingsHeader();
    /// <summary>
    /// Must add as many cells as WritePlayerSettingsHeader, in the same order, or the columns after
    /// them no longer match their titles.
    /// </summary>
    protected abstract void WritePlayerSettings(int playerSettingsIndex);
    protected abstract string GetFileName(ITrack track);
}
