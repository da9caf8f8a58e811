using System.Diagnostics;
using System.Globalization;

namespace Zorvik.Benchmarks;

/// <summary>
/// Plays the game at random, faster than real time, and prints all faults. BY_CHANCE="MINUTES SEED" sets the duration and the random seed.
/// BY_CHANCE_TOLD=1 prints every action.
/// </summary>
public sealed class RacesByChance : ILongMeasurement
{
    public IEnumerable<Figure> Measure()
    {
        string[] chosen = (Environment.GetEnvironmentVariable("BY_CHANCE") ?? "1").Split(' ');
        using var game = new ShippedGame();
        using var player = new RandomPlayer(chosen.Length > 1 ? int.Parse(chosen[1], CultureInfo.InvariantCulture) : 1);
        player.Play(double.Parse(chosen[0], CultureInfo.InvariantCulture) * 60.0);
        yield return new Figure("Races by chance: started", player.Started, "");
        yield return new Figure("Races by chance: finished", player.Finished, "");
        yield return new Figure("Races by chance: faults", player.Faults, "");
        yield return new Figure("Races by chance: memory growth", player.GetGrowth(), "kB per race");
        yield return new Figure(
            "Races by chance: memory of the process afterwards",
            Process.GetCurrentProcess().WorkingSet64 / 1048576.0,
            "MB"
        );

        // Play one more race to find out which objects it leaves behind.
        var heldObjects = new HeldObjects();
        player.RaceLoaded += heldObjects.TakeSnapshotDuringRace;
        heldObjects.TakeSnapshotBeforeRace();
        player.PlayOnce();
        yield return new Figure("Races by chance: duration of a snapshot", heldObjects.Duration, "s");
        yield return new Figure("Races by chance: objects left in memory by a race", heldObjects.PrintHolders(), "");
    }
}
