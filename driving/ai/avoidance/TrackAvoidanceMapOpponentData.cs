namespace Zorvik.Ai;

/// <summary>Another car on a <see cref="TrackAvoidanceMap"/>: the first and last cell that it occupies, and how strongly it repels.</summary>
public struct TrackAvoidanceMapOpponentData
{
    public int _repulsionStartIndex;
    public int _repulsionEndIndex;
    public float _repulsionInfluence;
    public bool _isLateralOpponent;
}
