using Database;
using MessageBoard;
using Zorvik.Ai;
using Zorvik.Assets.Series;
using Zorvik.Driving;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.MainMenu;
using Zorvik.Kivo.Multiplayer;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.Tools;
using Zorvik.Network;
using Zorvik.Vehicle;
using static GameManager;

namespace Zorvik.Benchmarks;

/// <summary>
/// Measures the lap times of the strongest rivals in three leagues, and whether they overtake a slightly slower player. DUELS="Larkmoor,Karsholm"
/// selects circuits.
/// </summary>
public sealed class DuelsOfLeagues : ILongMeasurement
{
    private const int Laps = 2;
    private const float MaxDuelSeconds = 600f;

    /// <summary>The rival's lead, in metres, from which the duel counts as decided.</summary>
    private const float DecisiveLead = 400f;

    /// <summary>The player's lap time relative to the rival's.</summary>
    private const float PlayerLapTimeRatio = 1.035f;

    /// <summary>Performance index of the player's car.</summary>
    private const int PlayersIndex = 125;

    // The player's speeds in two test races, as shares of the speed that the bends allow. Their lap times show which speed the player needs in the
    // duel.
    private const float CarefulSpeedShare = 0.8f;
    private const float DaringSpeedShare = 1.15f;

    private static readonly (string Name, int League)[] _leagues = [("the elite", 0), ("the middle", 5), ("the first steps", 8)];

    public IEnumerable<Figure> Measure()
    {
        using var game = new ShippedGame();
        // Distant cars would otherwise use the simplified simulation.
        DunvikDebugManager.Instance.DebugSettings._noFakeSimulation = true;
        string[] chosen = (Environment.GetEnvironmentVariable("DUELS") ?? "").Split(',', StringSplitOptions.RemoveEmptyEntries);
        int[] passed = new int[_leagues.Length];
        foreach (CircuitPlan circuit in SeriesCircuits.All)
        {
            if (chosen.Length > 0 && !chosen.Contains(circuit.LevelName))
                continue;
            float careful = 1f / Drive(circuit.LevelName, _leagues[0].League, CarefulSpeedShare, isAlone: true).Player;
            float daring = 1f / Drive(circuit.LevelName, _leagues[0].League, DaringSpeedShare, isAlone: true).Player;
            for (int i = 0; i < _leagues.Length; i++)
            {
                (string name, int league) = _leagues[i];
                float alone = Drive(circuit.LevelName, league, CarefulSpeedShare, isAlone: true).Rival;
                yield return new Figure($"Duels: {circuit.Name}, {name}: a rival's lap without traffic", alone / Laps, "s");
                float courage = Maths.LerpUnclamped(
                    CarefulSpeedShare,
                    DaringSpeedShare,
                    (1f / (alone * PlayerLapTimeRatio) - careful) / (daring - careful)
                );
                if (Drive(circuit.LevelName, league, courage, isAlone: false).IsPassed)
                    passed[i]++;
            }
        }
        for (int i = 0; i < _leagues.Length; i++)
            yield return new Figure($"Duels: {_leagues[i].Name}: rivals that overtook the player", passed[i], "");
    }

    /// <param name="courage">The player's speed, as a share of the speed that the bends allow.</param>
    /// <param name="isAlone">Whether the cars ignore each other and can't collide.</param>
    /// <returns>The race times in seconds, and whether the rival is ahead at the end.</returns>
    private static (float Player, float Rival, bool IsPassed) Drive(string level, int league, float courage, bool isAlone)
    {
        DuelRaceMode duel = Begin(level, league);
        Racer player = duel.MainRacer!;
        Racer rival = duel.RivalRacer!;
        var car = (CarDynamics)player.Actor!.Dynamics;
        car.DynamicSettings = RnDHelpers.GenerateDynamicSettings(new RuntimePerformanceStats(PlayersIndex));
        rival.Actor!.Dynamics.DynamicSettings = RnDHelpers.GenerateDynamicSettings(
            new RuntimePerformanceStats(SeriesLeagues.IndicesOf(league).Highest)
        );
        var driver = new LineDriver(car) { SpeedShare = courage };
        car.Inputs = driver;
        if (isAlone)
            ((IStatesAiBehaviour)rival.Actor.Dynamics.AiBehaviour!).IgnoreAvoidanceWith(car);
        float lead = 0f;
        for (int i = 0; i < MaxDuelSeconds * 60f; i++)
        {
            if (isAlone)
                rival.Actor.Dynamics.DisableCollisionWith(car, duel);
            driver.UpdateInputs();
            GameLoop.Step();
            lead = rival.Actor.RacingLineDistance - player.Actor.RacingLineDistance;
            bool hasPlayer = HasFinished(player);
            bool hasRival = HasFinished(rival);
            if (isAlone ? hasPlayer && hasRival : hasPlayer || hasRival || lead > DecisiveLead)
                break;
        }
        (float, float, bool) result = (player.Progression!.FinalTimeInSeconds, rival.Progression!.FinalTimeInSeconds, lead > 0f);
        duel.OnQuit();
        ShippedGame.Await(static () =>
            GameManager.Instance is { CurrentGameMode: Common.MainMenu.MainMenu, CurrentGameLoopState: GameLoopState.Running }
        );
        return result;

        static bool HasFinished(Racer racer) => racer.Progression!.FinalTimeInSeconds < float.MaxValue;
    }

    private static DuelRaceMode Begin(string level, int league)
    {
        MatchMaker search = MatchMaker.Instance;
        search.SearchOpponent();
        WebTransfers.StepsWaitForAll = true;
        ShippedGame.Await(() => search.Status == MatchMakerStatus.Found);
        WebTransfers.StepsWaitForAll = false;
        var catalog = DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()!;
        int track = catalog.FindTrack(level)!.UniqueID;
        KivoRace race = catalog.Races.Values.First(race =>
            race is { GameMode: DunvikGameModes.Duel, LapCount: Laps } && race.TrackUID == track
        );
        KivoPlayerProfile.Current!.Ranking.LeagueTier = league;
        MainMenuRaceSelector.Instance.StartDuelMode(race.UniqueID);
        ShippedGame.Await(static () => GameManager.Instance.CurrentGameMode is DuelRaceMode { IsRaceStarted: true });
        return (DuelRaceMode)GameManager.Instance.CurrentGameMode!;
    }
}
