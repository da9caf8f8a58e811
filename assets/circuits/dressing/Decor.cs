namespace Zorvik.Assets.Circuits;

/// <summary>What stands where along a circuit. Distances count from the start line, sides are 1 right and -1 left.</summary>
internal sealed record Decor
{
    /// <summary>The pits lie on the right.</summary>
    public required (float From, float To) Pits { get; init; }
    public StandPlan[] Stands { get; init; } = [];
    public float[] Bridges { get; init; } = [];
    public Village[] Villages { get; init; } = [];
    public HouseRow[] HouseRows { get; init; } = [];
    public Avenue[] Avenues { get; init; } = [];
    public Lighthouse[] Lighthouses { get; init; } = [];
    public int Balloons { get; init; }

    /// <summary>The first and the last of the track's blocks that a roof reaches into.</summary>
    public (int First, int Last)? Gallery { get; init; }

    /// <summary>Between the road and the barriers of its straights, in metres.</summary>
    public float Verge { get; init; } = 8f;

    /// <summary>How much room there is outside of corners; 1 is plenty.</summary>
    public float RunOff { get; init; } = 1f;

    /// <summary>Through a town: walls instead of rails, pavement instead of grass.</summary>
    public bool IsStreet { get; init; }
}

internal readonly record struct StandPlan(float Distance, int Side, float Length, int Rows, bool HasRoof = true);

/// <summary>Houses scattered around a place beside the road.</summary>
internal readonly record struct Village(float Distance, int Side, float Away, float Radius, int Houses);

/// <summary>Houses side by side along the barrier.</summary>
internal readonly record struct HouseRow(float From, float To, int Side);

/// <summary>Trees in a row along the barrier.</summary>
internal readonly record struct Avenue(float From, float To, int Side, Plant Plant, float Spacing = 16f);

internal readonly record struct Lighthouse(float Distance, int Side, float Away);
