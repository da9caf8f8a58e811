namespace Zorvik.Ai;

/// <summary>Whether a car can be overtaken on each side, and the smallest widths in metres.</summary>
public readonly record struct OvertakingCorridorResults(
    bool _hasFoundResult, float _smallestRightWidth, bool _canGoRight, float _smallestLeftWidth, bool _canGoLeft)
{
    public static readonly OvertakingCorridorResults Null = default;

    public OvertakingCorridorResults(bool hasFoundResult, bool canGoRight, bool canGoLeft)
        : this(hasFoundResult, 0f, canGoRight, 0f, canGoLeft)
    {
    }
}
