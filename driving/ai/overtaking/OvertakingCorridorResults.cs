namespace Zorvik.Ai;

/// <summary>The room for passing another car on either side: the smallest width ahead in metres, and whether it is enough.</summary>
public readonly record struct OvertakingCorridorResults(
    bool _hasFoundResult,
    float _smallestRightWidth,
    bool _canGoRight,
    float _smallestLeftWidth,
    bool _canGoLeft
)
{
    public static readonly OvertakingCorridorResults Null = default;

    public OvertakingCorridorResults(bool hasFoundResult, bool canGoRight, bool canGoLeft)
        : this(hasFoundResult, 0f, canGoRight, 0f, canGoLeft) { }
}
