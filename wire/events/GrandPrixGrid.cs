namespace Zorvik.Kivo.Event;

/// <summary>
/// Converts a qualifying time to a position on the grid and back, between two positions with known times. Game and services share it.
/// </summary>
public static class GrandPrixGrid
{
    /// <summary>Fraction of a position that may be lost to rounding.</summary>
    private const float Tolerance = 0.001f;

    /// <summary>
    /// Returns the position on the grid for a qualifying time. If the time lies between two positions, this is the one further back.
    /// </summary>
    public static int CalculateStartPosition(float qualifTime, float polePosition, float polePositionTime, float maxStartPosition,
        float maxStartPositionTime) =>
        (int)MathF.Ceiling(Interpolate(qualifTime, polePositionTime, polePosition, maxStartPositionTime, maxStartPosition) - Tolerance);

    public static float GetTimeFromPosition(float position, float bestPosition, float bestPositionTime, float worstPosition, float worstPositionTime) =>
        Interpolate(position, bestPosition, bestPositionTime, worstPosition, worstPositionTime);

    private static float Interpolate(float at, float from, float first, float to, float last) =>
        first + (last - first) * (from == to ? 0f : Math.Clamp((at - from) / (to - from), 0f, 1f));
}

/// <summary>The qualifying times that decide the grid: for the first position, for the target position of the race, and for the last one.</summary>
public readonly record struct GrandPrixGridTimes(float PoleTime, int TargetPosition, float TargetTime, int LastPosition, float LastTime)
{
    public int FindPosition(float time) => time < TargetTime
        ? GrandPrixGrid.CalculateStartPosition(time, 1f, PoleTime, TargetPosition, TargetTime)
        : GrandPrixGrid.CalculateStartPosition(time, TargetPosition, TargetTime, LastPosition, LastTime);

    public float FindTime(int position) => position < TargetPosition
        ? GrandPrixGrid.GetTimeFromPosition(position, 1f, PoleTime, TargetPosition, TargetTime)
        : GrandPrixGrid.GetTimeFromPosition(position, TargetPosition, TargetTime, LastPosition, LastTime);
}
