/*
 * Builds a real racing line with a start and an end checkpoint and wraps it in an initialised
 * analyser for one lap. Each conversion calls Follow again, so two conversions of the same object
 * give separate analysers.
 */
using Zorvik.Tests.Tracks;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

/// <summary>A straight race of 1000 m along z, on a level road 10 m wide. Converts implicitly to the vehicle's analyser.</summary>
internal sealed class FakeRacingLine(Dynamics dynamics)
{
    public float Height { get; init; }
    public int Ranking { get; init; }
    public bool IsReady { get; init; } = true;
    public bool IsLost { get; init; }
    public bool IsDone { get; init; }
    public float Radius { get; init; } = float.MaxValue;

    public static implicit operator RacingLineAnalyzer(FakeRacingLine fake) => fake.Follow();

    private RacingLineAnalyzer Follow()
    {
        RacingLine line = Lines.Straight(-100f, 1200f, height: Height);
        foreach (RacingLineItem item in line.Items)
            item.CurvatureRadius = Radius;
        // The line starts at -100 and its items are 5 m apart, so item 20 is at 0 m and item 220
        // at 1000 m.
        Checkpoint start = Lines.CheckpointAt(line.Item(20), isStart: true);
        Checkpoint end = Lines.CheckpointAt(line.Item(220), isEnd: true);
        var analyzer = new RacingLineAnalyzer(
            line,
            dynamics,
            reversedRacingLine: null,
            noWrongWay: false,
            stayOnMainItemSeries: false,
            [start, end],
            raceLapCount: 1
        );
        // Beginning at lap 1 of a one-lap race means that the race is already over.
        analyzer.RaceLapIndexBegin = IsDone ? 1 : 0;
        analyzer.TryInitialize(IsLost, widthLimit: true, restart: false, initializeRaceData: !IsLost, racingLineAnalyzer: null);
        // The ranking is set after TryInitialize and left untouched when the race isn't ready.
        if (IsReady)
            analyzer.InitialRaceRanking = Ranking;
        return analyzer;
    }
}
