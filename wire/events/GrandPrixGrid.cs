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
        (int)MathF.Ceiling(Between(qualifTime, polePositionTime, polePosition, maxStartPositionTime, maxStartPosition) - Tolerance);

    public static float GetTimeFromPosition(float position, float bestPosition, float bestPositionTime, float worstPosition, float worstPositionTime) =>
        Between(position, bestPosition, bestPositionTime, worstPosition, worstPositionTime);

    private static float Between(float at, float from, float first, float to, float last) =>
        first + (last - first) * (from == to ? 0f : Math.Clamp((at - from) / (to - from), 0f, 1f));
}

/// <summary>The times of a qualification that decide the grid: for the first place, for the one that the race asks for, and for the last one.</summary>
public readonly record struct GrandPrixGridTimes(float PoleTime, int WantedPlace, float WantedTime, int LastPlace, float LastTime)
{
    public int FindPosition(float time) => time < WantedTime
        ? GrandPrixGrid.CalculateStartPosition(time, 1f, PoleTime, WantedPlace, WantedTime)
        : GrandPrixGrid.CalculateStartPosition(time, WantedPlace, WantedTime, LastPlace, LastTime);

    public float FindTime(int position) => position < WantedPlace
        ? GrandPrixGrid.GetTimeFromPosition(position, 1f, PoleTime, WantedPlace, WantedTime)
        : GrandPrixGrid.GetTimeFromPosition(position, WantedPlace, WantedTime, LastPlace, LastTime);
}
