namespace Zorvik.UI;

/// <summary>The range of points of a league.</summary>
[Storable]
public sealed class LeagueSettings
{
    [Authored]
    internal float _minPoints;

    [Authored]
    internal float _maxPoints = 1000f;

    public float MinPoints => _minPoints;
    public float MaxPoints => _maxPoints;
}
