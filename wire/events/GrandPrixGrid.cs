namespace Zorvik.Kivo.Event;

/// <summary>
/// Leads from a qualifying time to a place on the grid and back, between two places whose times are known. Services and game agree on it.
/// </summary>
public static class GrandPrixGrid
{
    /// <summary>So much of a place may be lost to rounding.</summary>
    private const float Tolerance = 0.001f;

    /// <summary>The lower one of two places for a time between them.</summary>
    public static int CalculateStartPosition(float qualifTime, float polePosition, float polePositionTime, float maxStartPosition,
        float maxStartPositionTime) =>
        (int)MathF.Ceiling(Interpolate(qualifTime, polePositionTime, polePosition, maxStartPositionTime, maxStartPosition) - Tolerance);

    public static float GetTimeFromPosition(float position, float bestPosition, float bestPositionTime, float worstPosition, float worstPositionTime) =>
        Interpolate(position, bestPosition, bestPositionTime, worstPosition, worstPositionTime);

    private static float Interpolate(float at, float from, float first, float to, float last) =>
        first + (last - first) * (from == to ? 0f : Math.Clamp((at - from) / (to - from), 0f, 1f));
}

/// <summary>The times of a qualification that decide the grid: for the first place, for the one that the race asks for, and for the last one.</summary>
public readonly record struct GrandPrixGridTimes(float PoleTime, int TargetPosition, float TargetTime, int LastPosition, float LastTime)
{
    public int FindPosition(float time) => time < TargetTime
        ? GrandPrixGrid.CalculateStartPosition(time, 1f, PoleTime, TargetPosition, TargetTime)
        : GrandPrixGrid.CalculateStartPosition(time, TargetPosition, TargetTime, LastPosition, LastTime);

    public float FindTime(int position) => position < TargetPosition
        ? GrandPrixGrid.GetTimeFromPosition(position, 1f, PoleTime, TargetPosition, TargetTime)
        : GrandPrixGrid.GetTimeFromPosition(position, TargetPosition, TargetTime, LastPosition, LastTime);
}
