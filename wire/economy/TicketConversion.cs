namespace Zorvik.Network;

/// <summary>Computes how many tickets replace a missing amount of another currency.</summary>
/// <param name="Currency">The ID of the other currency.</param>
/// <param name="UnitCost">Tickets for one unit.</param>
public sealed record TicketConversion(int Currency, float UnitCost, PivotCurve? Pivot = null)
{
    public float Convert(float missing) =>
        Pivot is { } pivot ? pivot.Ceil(pivot.Compute(missing, UnitCost)) : MathF.Ceiling(UnitCost * missing);
}
