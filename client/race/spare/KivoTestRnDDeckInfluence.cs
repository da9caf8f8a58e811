/*
 * Builds series of part decks for the base class to race and writes their lap times to a CSV file.
 * `Begin` in the base class calls `ComputeDynamicSettingsToTest`, which turns each generated deck
 * into a tuning, and then sorts the tunings by level. Each tuning therefore carries its own deck,
 * which `WriteOuputFile` reads back at the end of the session and pairs with the result at the
 * same index.
 */
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Race.Sandbox;

namespace Zorvik.Kivo.Race.Sandbox;

/// <summary>Races decks of parts against each other to measure the influence of each kind of part.</summary>
public sealed class KivoTestRnDDeckInfluence : ITestDynamicSettingsInfluence
{
    [Storable]
    public struct RnDDeckStats
    {
        [Authored]
        internal int _power;

        [Authored]
        internal int _aero;

        [Authored]
        internal int _lightweight;

        [Authored]
        internal int _brakes;

        [Authored]
        internal int _handling;

        public readonly int PI => _power + _aero + _lightweight + _brakes + _handling;

        /// <summary>
        /// The limit itself is excluded: with 700, a stat of 699 passes and 700 does not.
        /// </summary>
        internal readonly bool IsBelow(int maxStatPi) =>
            Math.Max(Math.Max(Math.Max(_power, _aero), Math.Max(_lightweight, _brakes)), _handling) < maxStatPi;

        /// <summary>
        /// Applies `change` to each pair of stats, this deck's value first. Called on a default
        /// deck, it scales or copies `other` alone.
        /// </summary>
        internal readonly RnDDeckStats Combine(Func<int, int, int> change, RnDDeckStats other) =>
            new()
            {
                _power = change(_power, other._power),
                _aero = change(_aero, other._aero),
                _lightweight = change(_lightweight, other._lightweight),
                _brakes = change(_brakes, other._brakes),
                _handling = change(_handling, other._handling),
            };
    }

    /// <summary>A series of decks to test: the base deck, then the offsets multiplied by 1, 2, 3 and so on.</summary>
    [Storable]
    public struct RnDDeckGenerator
    {
        [Authored]
        internal RnDDeckStats _baseDeck;

        [Authored]
        internal RnDDeckStats _statsOffsets;
    }

    /// <summary>
    /// Equality comes from the base class and compares the generated settings, not the decks.
    /// </summary>
    public sealed class RnDDynamicsSettingsData(RnDDeckStats rndDeckStats)
        : DynamicSettingsData(
            RnDHelpers.GenerateDynamicSettings(
                new RuntimePerformanceStats(
                    rndDeckStats._power,
                    rndDeckStats._aero,
                    rndDeckStats._lightweight,
                    rndDeckStats._brakes,
                    rndDeckStats._handling,
                    0
                )
            )
        )
    {
        public RnDDeckStats RndDeckStats => rndDeckStats;
    }

    [Authored]
    internal int _maxTotalPi = 1618;

    [Authored]
    internal int _maxStatPi = 700;

    [Authored]
    internal RnDDeckGenerator[] _deckGenerators = [];

    /// <summary>
    /// Returns the base deck, then the multiples of the offsets up to the limits. The last deck may exceed the limit for the total.
    /// </summary>
    internal IEnumerable<RnDDeckStats> GenerateDecks(RnDDeckGenerator generator)
    {
        // The base deck is returned even if it breaks the limits, but then no multiples follow.
        yield return generator._baseDeck;
        RnDDeckStats step = generator._statsOffsets;
        // Without growth the sequence would never end.
        bool grows = step._power > 0 || step._aero > 0 || step._lightweight > 0 || step._brakes > 0 || step._handling > 0;
        if (!grows || !IsValid(generator._baseDeck))
            yield break;
        for (int k = 1; ; k++)
        {
            // The multiples start from zero, not from the base deck. As at least one offset is
            // positive, a stat reaches `_maxStatPi` in the end and the loop stops.
            RnDDeckStats deck = default(RnDDeckStats).Combine((_, offset) => offset * k, step);
            if (!IsValid(deck))
            {
                yield return Clamp(step, k);
                yield break;
            }
            yield return deck;
        }
    }

    protected override void ComputeDynamicSettingsToTest()
    {
        foreach (RnDDeckGenerator generator in _deckGenerators)
        {
            foreach (RnDDeckStats deck in GenerateDecks(generator))
                AddDynamicSettingsData(new RnDDynamicsSettingsData(deck));
        }
    }

    protected override void WriteOuputFile(SandboxRaceMode raceMode)
    {
        CsvExporter.Initialize();
        ReadOnlySpan<string> statNames = ["Power", "Aero", "Lightweight", "Brakes", "Handling", "Pi"];
        foreach (string name in statNames)
            CsvExporter.AddCellToLine(name);
        for (int i = 1; i <= RacesPerSettings; i++)
            CsvExporter.AddCellToLine($"Time {i}");
        // The number of time columns is fixed here, so the rows below must not hold more times
        // than `RacesPerSettings`.
        CsvExporter.AddCellToLine("Average Time").CompleteLine();
        for (int i = 0; i < DynamicSettingsDataContainer.Count; i++)
        {
            // The cast needs each entry to be an `RnDDynamicsSettingsData`; a plain
            // `DynamicSettingsData` passed to `AddDynamicSettingsData` would throw here.
            RnDDeckStats deck = ((RnDDynamicsSettingsData)DynamicSettingsDataContainer[i]).RndDeckStats;
            ReadOnlySpan<int> stats = [deck._power, deck._aero, deck._lightweight, deck._brakes, deck._handling, deck.PI];
            foreach (int stat in stats)
                CsvExporter.AddCellToLine(stat);
            // A race in which the car completed no lap gets no cell.
            List<float> times = [.. RaceResults[i].RaceTimes.Take(RacesPerSettings)];
            foreach (float time in times)
                CsvExporter.AddCellToLine(time);
            // A tuning without any lap gets an average of 0, since `Average` throws on an empty
            // list.
            CsvExporter.AddCellToLine(times.Count > 0 ? times.Average() : 0f).CompleteLine();
        }
        string track = KivoSandboxRulesHelpers.FindTrack(raceMode)?.Name ?? "";
        Log.Info($"Data Saved at: {CsvExporter.WriteFile($"{track} dynamicSettingsTest.csv")}");
    }

    private bool IsValid(RnDDeckStats deck) => deck.IsBelow(_maxStatPi) && deck.PI <= _maxTotalPi;

    /// <summary>
    /// Builds the last deck of a series from the multiple before the first invalid one. Each stat
    /// then grows by its share of the total limit, but no further than `_maxStatPi`. With the
    /// default limits and offsets of 100 power and 50 aero, k = 7 fails at 700 power. The deck
    /// starts at 600 and 300, the shares are 1078 and 539, and both stats end at 700.
    /// </summary>
    private RnDDeckStats Clamp(RnDDeckStats step, int k)
    {
        float share = _maxTotalPi / (float)step.PI;
        return default(RnDDeckStats)
            .Combine((_, offset) => offset * (k - 1), step)
            .Combine((stat, offset) => stat + Math.Min(_maxStatPi - stat, (int)MathF.Floor(share * offset)), step);
    }
}
