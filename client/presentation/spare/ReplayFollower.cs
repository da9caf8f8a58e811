/// <summary>Follows a point at a fraction of its speed, so that a camera falls behind a car.</summary>
internal struct ReplayFollower
{
    private Vector3 _followed;
    private Vector3 _follower;

    public ReplayFollower(Vector3 start) => _followed = _follower = start;

    /// <param name="ratio">Fraction of the point's speed, from 0 to below 1. Any other value returns the point itself.</param>
    public Vector3 Follow(Vector3 point, float ratio)
    {
        Vector3 way = point - _followed;
        _followed = point;
        if (ratio is < 0f or >= 1f)
            return point;
        _follower += way * ratio;
        return _follower;
    }
}
