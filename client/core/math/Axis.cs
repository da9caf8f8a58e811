namespace Zorvik.Common;

/// <summary>The local axes x, y and z, which are also columns of a matrix.</summary>
public enum Axis
{
    Lateral = 0,
    Vertical = 1,
    Longitudinal = 2,
    Count = 3,
}
