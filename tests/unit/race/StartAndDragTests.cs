/*
 * Checks two static calculations, the rating of a start and the search for a DRS marker, with
 * tables of cases on both sides of their limits.
 */
using Zorvik.Kivo.Race;

namespace Zorvik.Tests.Race;

/// <summary>Tests how the moment of releasing the clutch is rated, and which DRS markers are behind a car.</summary>
public sealed class StartAndDragTests : EngineTest
{
    /// <summary>
    /// Releasing at 0.75 still gives an effect of 0.25 without counting as a success, while 1.01
    /// counts as a failure without any effect.
    /// </summary>
    [Theory]
    [InlineData(-2f, -1f, -0.5f)]
    [InlineData(-1f, -1f, -0.5f)]
    [InlineData(-0.5f, 0f, 0f)]
    [InlineData(0f, 1f, 0.5f)]
    [InlineData(0.5f, 1f, 0.5f)]
    [InlineData(0.75f, 0f, 0.25f)]
    [InlineData(1.01f, -1f, 0f)]
    public void StartIsRatedByTheMomentOfReleasingTheClutch(float time, float success, float effect)
    {
        (float Success, float Torque, float Friction) start = KivoStartContext.FindSuccess(new StartContextSettings(), time);
        Assert.Equal(success, start.Success, 0.001f);
        Assert.Equal((effect, effect), (MathF.Round(start.Torque, 3), MathF.Round(start.Friction, 3)));
    }

    /// <summary>
    /// The distance is the plain difference of both positions if the marker is behind, otherwise
    /// one minus it: 0.9 and 0.1 give 0.2.
    /// </summary>
    [Theory]
    [InlineData(0.9f, 0.8f, true, 0.1f)]
    [InlineData(0.9f, 0.95f, false, 0.95f)]
    [InlineData(0.9f, 0.1f, false, 0.2f)]
    [InlineData(0.05f, 0.95f, true, 0.9f)]
    public void DrsMarkerCountsAsBehindUpToHalfALap(float player, float marker, bool isBehind, float distance)
    {
        Assert.Equal(isBehind, TrackDRSManager.IsMarkerBehindSplineTime(out float found, player, marker));
        Assert.Equal(distance, found, 0.001f);
    }
}
