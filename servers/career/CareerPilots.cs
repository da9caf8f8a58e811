using Zorvik.Network;

namespace Zorvik.Servers;

/// <summary>Adds AI drivers to the world map's leaderboards, so that no player is alone there. All players see the same times.</summary>
internal sealed class CareerPilots(GameRules game)
{
    private const int MaxPilots = 12;

    // Times of the fastest and the slowest AI driver, as multiples of the race's best time.
    private const double BestPace = 1.01;
    private const double WorstPace = 1.14;

    /// <summary>
    /// The first drivers of the series. Later ones have helmets with higher IDs and don't take part, so that a new team doesn't change the results of
    /// contests.
    /// </summary>
    private readonly DuelPilot[] _pilots = [.. (game.Duels?.Pilots ?? []).OrderBy(static pilot => pilot.Helmet).Take(MaxPilots)];

    /// <summary>Returns the account name of an AI driver on the boards. No player has such an account.</summary>
    public static string NameOf(DuelPilot pilot) => $"driver-{pilot.ShortName}";

    public IEnumerable<(DuelPilot Pilot, double Seconds)> Drive(int week, int race, CareerRace rules) =>
        _pilots.Select(
            (pilot, place) => (pilot, rules.BestSeconds * (BestPace + (WorstPace - BestPace) * ComputeWeakness(pilot, place, week, race)))
        );

    /// <summary>Computes the AI drivers' points in the league. The points grow during the week.</summary>
    public IEnumerable<(DuelPilot Pilot, double Points)> Compete(int week, double passed, double most) =>
        _pilots.Select((pilot, place) => (pilot, Math.Round(most * passed * (1.0 - ComputeWeakness(pilot, place, week, 0)))));

    /// <summary>Returns how weak a driver is in a race, from 0 to 1. Half of the value is the same in every race.</summary>
    private double ComputeWeakness(DuelPilot pilot, int place, int week, int race)
    {
        uint hash = 2166136261;
        foreach (char letter in $"{week} {race} {pilot.ShortName}")
            hash = (hash ^ letter) * 16777619;
        hash = (hash ^ (hash >> 15)) * 2246822519;
        return (place / (double)Math.Max(1, _pilots.Length - 1) + (hash ^ (hash >> 13)) / (double)uint.MaxValue) * 0.5;
    }
}
