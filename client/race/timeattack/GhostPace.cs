using Zorvik.TrackNetwork;

namespace Zorvik.Race;

/// <summary>Measures how much time a car has lost to a ghost.</summary>
/// <param name="start">The item of the racing line at which both start.</param>
public sealed class GhostPace(Transform car, Transform ghost, RacingLineItem start)
{
    /// <summary>The distance from the line within which a car still passes its points, in metres.</summary>
    private const float MaxLateralDistance = 60f;

    // The points that the car and the ghost have passed, with the time of the run in seconds.
    private readonly List<(RacingLineItem Place, float Time)> _passed = new(1024);
    private readonly List<(RacingLineItem Place, float Time)> _passedByGhost = new(1024);

    /// <summary>Seconds lost to the ghost; negative if the car is ahead. Null until both cars have passed a point.</summary>
    public float? TimeLost =>
        Math.Min(_passed.Count, _passedByGhost.Count) is > 0 and var both ? _passed[both - 1].Time - _passedByGhost[both - 1].Time : null;

    /// <param name="time">The time of the run. It decreases in a rewind.</param>
    public void Update(float time)
    {
        Follow(car.Position, _passed, time);
        Follow(ghost.Position, _passedByGhost, time);
    }

    private void Follow(Vector3 position, List<(RacingLineItem Place, float Time)> passed, float time)
    {
        while (passed.Count > 0 && passed[^1].Time > time)
            passed.RemoveAt(passed.Count - 1);
        RacingLineItem last = passed.Count > 0 ? passed[^1].Place : start;
        while (last.NextMainItem is { } next && HasPassed(position, next))
        {
            passed.Add((next, time));
            last = next;
        }
    }

    private static bool HasPassed(Vector3 position, RacingLineItem place) =>
        Vector3.Dot(position - place.Position, place.Forward) >= 0f
        && Vector3.SquareDistance(position, place.Position) < MaxLateralDistance * MaxLateralDistance;
}
