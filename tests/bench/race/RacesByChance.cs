using System.Diagnostics;
using System.Globalization;

namespace Zorvik.Benchmarks;

/// <summary>
/// Somebody who races, pauses, restarts and leaves as he likes, faster than real time. BY_CHANCE="MINUTES SEED" plays for longer, or
/// something else; each fault is told with the moment at which it came, and what is held of a closed race with its holder. BY_CHANCE_TOLD=1 tells
/// all that he does.
/// </summary>
public sealed class RacesByChance : ILongMeasurement
{
    public IEnumerable<Figure> Measure()
    {
        string[] chosen = (Environment.GetEnvironmentVariable("BY_CHANCE") ?? "1").Split(' ');
        using var game = new ShippedGame();
        using var player = new RandomPlayer(chosen.Length > 1 ? int.Parse(chosen[1], CultureInfo.InvariantCulture) : 1);
        player.Play(double.Parse(chosen[0], CultureInfo.InvariantCulture) * 60.0);
        yield return new Figure("Races by chance: begun", player.Started, "");
        yield return new Figure("Races by chance: driven to the end", player.Finished, "");
        yield return new Figure("Races by chance: faults", player.Faults, "");
        yield return new Figure("Races by chance: memory grows by", player.GetGrowth(), "kB a race");
        yield return new Figure("Races by chance: the process holds then", Process.GetCurrentProcess().WorkingSet64 / 1048576.0, "MB");

        // One more, to see what it leaves behind.
        var held = new HeldObjects();
        player.InRace += held.Look;
        held.LookBefore();
        player.PlayOnce();
        yield return new Figure("Races by chance: a snapshot of one takes", held.Duration, "s");
        yield return new Figure("Races by chance: objects that one leaves behind", held.Tell(), "");
    }
}
