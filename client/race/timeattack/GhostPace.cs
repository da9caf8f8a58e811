using Zorvik.TrackNetwork;

namespace Zorvik.Race;

/// <summary>Remembers when a car and the ghost beside it came by where, and so tells what the car has lost on the ghost.</summary>
/// <param name="start">The item of the racing line at which both are about to drive off.</param>
public sealed class GhostPace(Transform car, Transform ghost, RacingLineItem start)
{
    /// <summary>How far off the line a car still passes its points, in metres.</summary>
    private const float MaxLateralDistance = 60f;

    // The places that each has passed, and the seconds of the run.
    private readonly List<(RacingLineItem Place, float Time)> _passed = new(1024), _passedByGhost = new(1024);

    /// <summary>Seconds, below 0 when won; none before both have come anywhere.</summary>
    public float? TimeLost => Math.Min(_passed.Count, _passedByGhost.Count) is > 0 and var both ? _passed[both - 1].Time - _passedByGhost[both - 1].Time : null;

    /// <param name="time">The run's time. It may go back.</param>
    public void Update(float time)
    {
        Follow(car.Position, _passed, time);
        Follow(ghost.Position, _passedByGhost, time);
    }

    private void Follow(Vector3 position, List<(RacingLineItem Place, float Time)> passed, float time)
    {
        while (passed.Count > 0 && passed[^1].Time > time) passed.RemoveAt(passed.Count - 1);
        while ((passed.Count > 0 ? passed[^1].Place : start).NextMainItem is { } next && Vector3.Dot(position - next.Position, next.Forward) >= 0f
            && Vector3.SquareDistance(position, next.Position) < MaxLateralDistance * MaxLateralDistance) passed.Add((next, time));
    }
}
