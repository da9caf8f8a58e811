namespace Zorvik.Ai;

/// <summary>The cells of a map that another car takes, both ends included, and how strongly.</summary>
public struct TrackAvoidanceMapOpponentData
{
    public int _repulsionStartIndex;
    public int _repulsionEndIndex;
    public float _repulsionInfluence;
    public bool _isLateralOpponent;
}
