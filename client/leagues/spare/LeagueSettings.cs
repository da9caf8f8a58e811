namespace Zorvik.UI;

/// <summary>Between which points the players of a league lie.</summary>
[Storable]
public sealed class LeagueSettings
{
    [Authored] internal float _minPoints, _maxPoints = 1000f;

    public float MinPoints => _minPoints;
    public float MaxPoints => _maxPoints;
}
