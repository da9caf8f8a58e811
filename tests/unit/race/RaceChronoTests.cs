/*
 * Checks the order in which a lap visits its markers, how markers are added and removed, and what
 * happens when marker times are missing. `Make` loads a race into the shared `_settings` and
 * returns the chrono built from it. Marker indices follow the course: the start is 0, then come
 * the checkpoints and the end.
 */
using Zorvik.Kivo.Catalogs;
using Zorvik.TrackNetwork;

namespace Zorvik.Tests.Race;

/// <summary>Tests the markers of courses on a road that isn't a closed loop.</summary>
public sealed class RaceChronoTests : GameTest
{
    private readonly RaceModeSettings _settings = new SceneObject("settings").AddComponent<RaceModeSettings>();

    [Theory]
    [InlineData(RouteMode.Normal, 0.5f, "0 1 2 3 4 5", "5")]
    [InlineData(RouteMode.RoundTrip, 0.5f, "0 1 2 3 4 5 4 3 2 1 0", "0 10")]
    [InlineData(RouteMode.RoundaboutLoop, 0.5f, "0 1 2 3 2 1 0 4 5 4", "0")]
    [InlineData(RouteMode.RoundaboutLoop, 1f, "0 1 2 3 4 5 4 3 2 1 0", "0")]
    public void LapVisitsMarkersInTheOrderOfTheRouteMode(RouteMode mode, float start, string lap, string newLaps)
    {
        _settings.Mode = mode;
        RaceChrono chrono = Make(checkpoints: 4, times: 6);
        chrono.Start!.SplineTime = start;
        // The sequence depends on the start's position, so it is computed again after that has
        // changed. In a roundabout loop, a start at 0.5 gives another order than a start at 1.
        chrono.ComputeCheckpointSequence();
        IRaceMarker[] sequence = chrono.CheckpointSequence;
        Assert.Equal(lap, string.Join(' ', sequence.Select(chrono.GetMarkerIndex)));
        Assert.Equal(newLaps, string.Join(' ', Enumerable.Range(0, sequence.Length).Where(chrono.IsNewLapMarker)));
        // Indices beyond the sequence wrap around: with six entries, 14 becomes 2.
        Assert.Equal(2, chrono.GetCheckpointSequenceIndex(2 + 2 * sequence.Length));
        Assert.IsType(mode == RouteMode.RoundaboutLoop ? typeof(RaceStart) : typeof(RaceEnd), chrono.GetLapMarker());
        // In a roundabout loop, cars pass the start again during the lap. The start then counts as a checkpoint.
        int startAgain = Array.FindIndex(sequence, 1, static marker => marker is RaceStart);
        if (startAgain > 0)
            Assert.Equal(mode == RouteMode.RoundaboutLoop, chrono.IsCheckpoint(startAgain));
    }

    [Fact]
    public void RaceEndStaysTheLastMarkerWhenCheckpointsAreAdded()
    {
        RaceChrono chrono = Make(checkpoints: 3, times: 5);
        // Going down to one checkpoint and up to two must reuse the number 2 and insert the new
        // marker before the end.
        chrono.SetCheckpointCount(1);
        chrono.SetCheckpointCount(2);
        Assert.Equal(["Start", "Checkpoint#1", "Checkpoint#2", "End"], chrono.Markers.Select(static marker => marker.Name));
        chrono.SetCheckpointCount(0);
        // With no checkpoint left, this must leave the start and the end alone.
        chrono.DestroyCheckpoint();
        Assert.Equal(["Start", "End"], chrono.Markers.Select(static marker => marker.Name));
    }

    [Fact]
    public void MissingMarkerTimesAreReportedAndReadAsZero()
    {
        RaceChrono chrono = Make(checkpoints: 2, times: 2);
        ExpectError("probably corrupted");
        // Three markers share two times, 0 and 0.1. The third reads as 0 and the error is logged,
        // not thrown.
        Assert.Equal([0f, 0.1f, 0f], chrono.Markers.Select(static marker => marker.SplineTime));
    }

    /// <summary>
    /// The times are 0, 0.1, 0.2 and so on. Their number is independent of the checkpoints, so a
    /// test can supply too few.
    /// </summary>
    private RaceChrono Make(int checkpoints, int times)
    {
        _settings.InitializeChrono(
            new KivoRace(1) { CheckpointCount = checkpoints, MarkerTimes = [.. Enumerable.Range(0, times).Select(static i => i * 0.1f)] }
        );
        return _settings.Chrono!;
    }
}
