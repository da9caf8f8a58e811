namespace Zorvik.Assets.Circuits;

/// <summary>What stands where along a circuit. Distances count from the start line, sides are 1 right and -1 left.</summary>
internal sealed record Decor
{
    /// <summary>The pits lie on the right.</summary>
    public required (float From, float To) Pits { get; init; }
    public StandPlan[] Stands { get; init; } = [];
    public float[] Bridges { get; init; } = [];
    public int Trees { get; init; } = 1100;
}

internal readonly record struct StandPlan(float Distance, int Side, float Length, int Rows, bool HasRoof = true);
