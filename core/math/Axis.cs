namespace Zorvik.Common;

/// <summary>The local x, y and z axes. Their values are the indices of their columns in a matrix.</summary>
public enum Axis
{
    Lateral = 0,
    Vertical = 1,
    Longitudinal = 2,
    Count = 3,
}
