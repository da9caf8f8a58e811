namespace Zorvik.Network;

/// <summary>How many tickets pay for what is missing of another currency: a rate for each unit, or a curve for many together.</summary>
/// <param name="Currency">What is missing, by its number.</param>
/// <param name="UnitCost">Tickets for one unit.</param>
public sealed record TicketConversion(int Currency, float UnitCost, PivotCurve? Pivot = null)
{
    public float Convert(float missing) =>
        Pivot is { } pivot ? pivot.Ceil(pivot.Compute(missing, UnitCost)) : MathF.Ceiling(UnitCost * missing);
}
