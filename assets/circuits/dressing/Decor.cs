namespace Zorvik.Assets.Circuits;

/// <summary>Objects along a circuit. Distances are measured from the start line; side 1 is right, -1 is left.</summary>
internal sealed record Decor
{
    /// <summary>Start and end of the pits, which are on the right.</summary>
    public required (float From, float To) Pits { get; init; }
    public StandPlan[] Stands { get; init; } = [];
    public float[] Bridges { get; init; } = [];
    public Village[] Villages { get; init; } = [];
    public HouseRow[] HouseRows { get; init; } = [];
    public Avenue[] Avenues { get; init; } = [];
    public Landmark[] Landmarks { get; init; } = [];

    /// <summary>Buildings behind the ends of the straights, in turn. The main straight has a landmark of its own.</summary>
    public LandmarkKind[] Sights { get; init; } = [];

    /// <summary>Objects behind the barriers, in turn.</summary>
    public TracksideKind[] Trackside { get; init; } =
    [TracksideKind.Fence, TracksideKind.Bales, TracksideKind.Flags, TracksideKind.Fence, TracksideKind.Lorry, TracksideKind.CameraTower];

    /// <summary>The places of rock arches over the road.</summary>
    public float[] Arches { get; init; } = [];
    public int Balloons { get; init; }

    /// <summary>Indices of the first and the last block with a roof over the road.</summary>
    public (int First, int Last)? Gallery { get; init; }

    /// <summary>Distance between the road and the barriers on straights, in metres.</summary>
    public float Verge { get; init; } = 8f;

    /// <summary>Scale of the run-off areas on the outside of corners; 1 is generous.</summary>
    public float RunOff { get; init; } = 1f;

    /// <summary>Whether it is a street circuit, with walls instead of rails and pavement instead of grass.</summary>
    public bool IsStreet { get; init; }
}

internal readonly record struct StandPlan(float Distance, int Side, float Length, int Rows, bool HasRoof = true);

/// <summary>Houses scattered around a point beside the road.</summary>
internal readonly record struct Village(float Distance, int Side, float Away, float Radius, int Houses);

/// <summary>A row of houses along the barrier.</summary>
internal readonly record struct HouseRow(float From, float To, int Side);

/// <summary>A row of trees along the barrier.</summary>
internal readonly record struct Avenue(float From, float To, int Side, Plant Plant, float Spacing = 16f);

internal enum LandmarkKind
{
    BigWheel,
    Turbine,
    Windmill,
    Church,
    Farm,
    Lighthouse,
    Watchtower,
    RockNeedle,
    RadioDish,
    Castle,
    Waterfall,
    Harbour,
    SkiJump,
    CableBridge,
    Viaduct,
}

internal enum TracksideKind
{
    Fence,
    Bales,
    Flags,
    Lorry,
    CameraTower,
}

/// <summary>A tall building or rock that drivers see from afar. It faces the point of the road from which its place is measured.</summary>
internal readonly record struct Landmark(LandmarkKind Kind, float Distance, float Ahead, float Aside);
