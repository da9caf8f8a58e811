/*
 * Describes automatic races as linked data objects, from the inside out: rules, benchmark, saved
 * data and end condition go into a container of sessions, the container into a sequence, and the
 * sequence into a player. Only the player is registered as a resource, at the path that
 * SandboxStarter defines, and the rest is reached through it.
 */
using Zorvik.Assets.Series;
using Zorvik.Common.Player;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Race.Sandbox;
using Zorvik.Race.Sandbox;

namespace Zorvik.Assets.Race;

/// <summary>
/// The races that the game runs without a human driver when developers start it with "--sandbox". They measure the lap times of the AI rivals in
/// single races, on each circuit and at each difficulty.
/// </summary>
internal sealed class SandboxSessions : ContentPiece
{
    /// <summary>The performance index of an average player's car.</summary>
    private const int PlayerPi = 750;

    /// <summary>Seconds until the race ends without the remaining drivers.</summary>
    private const float MaxRaceSeconds = 900f;

    public override void Build(ContentOutput content)
    {
        var series = content.Data<KivoSandboxBackboneRules>("Series");
        // Creates one setting for each value of GameDifficulty, all with the index 750, so results
        // differ by difficulty and not by the player's car. A new difficulty is included without a
        // change here.
        var benchmark = content.Data<KivoBenchmarkSingleRaceModeAi>("Rivals of single races", static benchmark =>
            benchmark._playerSettings = Enum.GetValues<GameDifficulty>()
                .Select(static value => new KivoBenchmarkSingleRaceModeAi.PlayerSettings { _pi = PlayerPi, _difficulty = value })
                .ToArray()
        );
        // The flags are combined with a bitwise or, so a further value to save needs only another
        // flag.
        var drivers = content.Data<KivoSaveSandboxRacersData>("Drivers", static data =>
            data._dataToSave =
                SaveSandboxRacersData.DataToSave.BestLapTime
                | SaveSandboxRacersData.DataToSave.AiRatio
                | SaveSandboxRacersData.DataToSave.PI
                | SaveSandboxRacersData.DataToSave.SessionStep
        );
        // The timeout of 900 seconds is 15 minutes.
        var end = content.Data<WaitForAiToFinishSandboxRace>("All are home", static wait => wait._timeout = MaxRaceSeconds);
        var sessions = content.Data<KivoSandboxSessionsContainer>("Circuits", container =>
        {
            // One rules object takes all the roles that prepare and control a race, from the
            // listeners to the creator of the AI manager.
            container._gameModePreStartListener = series;
            container._gameModeSequenceChangedListener = series;
            container._gameModeRetryListener = series;
            container._gameModeQuitListener = series;
            container._vehiclesPlacer = series;
            container._mainRacerSelector = series;
            container._aiManagerCreator = series;
            // The benchmark sets up the opponents, decides when a session ends and listens to its
            // events, so these roles work on the same object.
            container._opponentsCountComputer = benchmark;
            container._aiSetupComputer = benchmark;
            container._raceEndConditions = [end];
            container._sessionEndConditions = [benchmark];
            // The chained assignment gives all three events the same listeners, with the benchmark
            // before the saved data.
            container._sessionStartListeners = container._raceEndListeners = container._sessionEndListeners = [benchmark, drivers];
            // Each circuit gets one session. Its race id is the base for single races plus the
            // circuit's id: a base of 100 and circuit 3 would give 103.
            container._sessions = SeriesCircuits
                .All.Select(static circuit => new KivoSandboxSession
                {
                    _raceId = SeriesIds.SingleRaces + circuit.Id,
                    _segmentType = SegmentType.Qualifying,
                })
                .ToArray();
        });
        var sequence = content.Data<SandboxSequence>("Rivals", sequence => sequence._sessionsContainers = [sessions]);
        content.Resource(SandboxStarter.DefaultPlayerPath, content.Data<SandboxPlayer>("Player", player => player._sequences = [sequence]));
    }
}
