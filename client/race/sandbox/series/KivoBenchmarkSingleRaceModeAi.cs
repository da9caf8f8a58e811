/*
 * Recreates the opponents of a normal single race for each configured player, so that their lap
 * times can be measured in sandbox races. The opponent count comes from the catalog's single race
 * on the same track. SetupAiRacers then derives performance indices and AI ratios from the current
 * player settings, and the base class records the times.
 */
using RaceData;
using Vehicle;
using Zorvik.AI;
using Zorvik.Catalogs;
using Zorvik.Common.Player;
using Zorvik.Kivo.Catalogs;
using Zorvik.Race.Sandbox;

namespace Zorvik.Kivo.Race.Sandbox;

/// <summary>Measures the lap times of AI rivals in single races, for each entry of <see cref="_playerSettings"/>.</summary>
public sealed class KivoBenchmarkSingleRaceModeAi : IKivoBenchmarkRaceModeAi
{
    [Storable]
    public sealed class PlayerSettings
    {
        [Authored]
        internal int _pi;

        [Authored]
        internal GameDifficulty _difficulty = GameDifficulty.Medium;
    }

    [Authored]
    internal PlayerSettings[] _playerSettings = [];

    private readonly SingleRaceModeAiDifficultyComputer _aiDifficultyComputer = new();

    public override int PlayerSettingsCount => _playerSettings.Length;

    public override int GetOpponentsCount(SandboxRaceMode raceMode, int sessionStep)
    {
        // Matches by track, because the race being driven need not be the single race itself. The
        // first match in the catalog decides.
        int track = raceMode.GetRace()?.TrackUID ?? -1;
        foreach (KivoRace race in DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()!.Races.Values)
            if (race.GameMode == GameManager.DunvikGameModes.Single && race.TrackUID == track)
                return race.OpponentCount;
        Logger.LogError(nameof(KivoBenchmarkSingleRaceModeAi), $"Single race not found : {track}");
        return 0;
    }

    public override void SetupAiRacers(SandboxRaceMode raceMode, int sessionStep)
    {
        // CurrentPlayerSettingsIndex has to be below PlayerSettingsCount, otherwise this throws.
        PlayerSettings player = _playerSettings[CurrentPlayerSettingsIndex];
        KivoTrack? track = KivoSandboxRulesHelpers.FindTrack(raceMode);
        var data = new RaceModeData(
            null,
            null,
            RaceModeModifier.None,
            SegmentType.Qualifying,
            player._difficulty,
            RaceModeDataParameters.None,
            RaceModeData.NoWearDownPerBlock
        );
        SingleRaceModeAiDifficultyComputer.SetAiPi(raceMode.Racers, _aiDifficultyComputer.GetPiRange(track, data, player._pi));
        // Without a setup, the performance indices set above remain, but no AI ratio is applied.
        if (_aiDifficultyComputer.SelectAiSetup(track, data) is not { } setup)
            return;
        List<Racer> rivals = SandboxRulesHelpers.GetAiRacers(raceMode);
        for (int i = 0; i < rivals.Count; i++)
        {
            // Spreads the ratios evenly from best to worst in list order. With 1.0 as best and 0.8
            // as worst, three rivals get places 0, 0.5 and 1, so 1.0, 0.9 and 0.8. A single rival
            // gets the best ratio, which also avoids dividing by zero.
            float place = rivals.Count > 1 ? i / (rivals.Count - 1f) : 0f;
            rivals[i].Actor!.Controller!.ApplyAiRatio(setup.BestAiRatio + (setup.WorstAiRatio - setup.BestAiRatio) * place);
        }
    }

    protected override void WritePlayerSettingsHeader() => CsvExporter.AddCellToLine("Player Pi").AddCellToLine("Difficulty");

    /// <summary>
    /// Writes two cells, in the order of the two header titles.
    /// </summary>
    protected override void WritePlayerSettings(int playerSettingsIndex) =>
        CsvExporter
            .AddCellToLine(_playerSettings[playerSettingsIndex]._pi)
            .AddCellToLine($"{_playerSettings[playerSettingsIndex]._difficulty}");

    protected override string GetFileName(ITrack track) => $"{track.Name} - single benchmark.csv";
}
