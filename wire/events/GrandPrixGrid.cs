namespace Zorvik.Kivo.Event;

/// <summary>Converts qualifying times to positions on the grid, and back. Interpolates between two positions with known times.</summary>
public static class GrandPrixGrid
{
    /// <summary>Fraction of a position that may be lost to rounding.</summary>
    private const float Tolerance = 0.001f;

    /// <summary>Returns the position on the grid for a qualifying time. A time between two positions gets the worse position.</summary>
    public static int CalculateStartPosition(
        float qualifTime,
        float polePosition,
        float polePositionTime,
        float maxStartPosition,
        float maxStartPositionTime
    ) => (int)MathF.Ceiling(Interpolate(qualifTime, polePositionTime, polePosition, maxStartPositionTime, maxStartPosition) - Tolerance);

    public static float GetTimeFromPosition(
        float position,
        float bestPosition,
        float bestPositionTime,
        float worstPosition,
        float worstPositionTime
    ) => Interpolate(position, bestPosition, bestPositionTime, worstPosition, worstPositionTime);

    private static float Interpolate(float at, float from, float first, float to, float last) =>
        first + (last - first) * (from == to ? 0f : Math.Clamp((at - from) / (to - from), 0f, 1f));
}

/// <summary>The qualifying times for the first, the target and the last position on the grid.</summary>
public readonly record struct GrandPrixGridTimes(float PoleTime, int TargetPosition, float TargetTime, int LastPosition, float LastTime)
{
    public int FindPosition(float time) =>
        time < TargetTime
            ? GrandPrixGrid.CalculateStartPosition(time, 1f, PoleTime, TargetPosition, TargetTime)
            : GrandPrixGrid.CalculateStartPosition(time, TargetPosition, TargetTime, LastPosition, LastTime);

    public float FindTime(int position) =>
        position < TargetPosition
            ? GrandPrixGrid.GetTimeFromPosition(position, 1f, PoleTime, TargetPosition, TargetTime)
            : GrandPrixGrid.GetTimeFromPosition(position, TargetPosition, TargetTime, LastPosition, LastTime);
}
