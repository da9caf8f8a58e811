namespace Zorvik.Ai;

/// <summary>The cells of a map that another car occupies, both ends included, and its repulsion.</summary>
public struct TrackAvoidanceMapOpponentData
{
    public int _repulsionStartIndex;
    public int _repulsionEndIndex;
    public float _repulsionInfluence;
    public bool _isLateralOpponent;
}
