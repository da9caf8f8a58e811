namespace Zorvik.Kivo.Leaderboards;

/// <summary>Sorts players with a result first. Of the players without a result, the one on this device comes first.</summary>
/// <param name="playerLogin">The ID of the player on this device.</param>
public abstract class RankFieldComparer(string playerLogin) : IComparer<RankField>
{
    private readonly string _playerLogin = playerLogin;

    public int Compare(RankField? A, RankField? B)
    {
        if (A is null || B is null)
            return (B is null).CompareTo(A is null);
        bool isRanked = A.Value > 0f;
        if (isRanked != (B.Value > 0f))
            return isRanked ? -1 : 1;
        bool isOwnA = A.Login == _playerLogin;
        bool isOwnB = B.Login == _playerLogin;
        if (isRanked || (isOwnA && isOwnB))
            return CompareValues(A.Value, B.Value);
        if (isOwnA)
            return -1;
        return isOwnB ? 1 : 0;
    }

    protected abstract int CompareValues(float a, float b);
}

/// <summary>Sorts the shortest time first.</summary>
public sealed class RankFieldIncreaseComparer(string playerLogin) : RankFieldComparer(playerLogin)
{
    protected override int CompareValues(float a, float b) => a.CompareTo(b);
}

/// <summary>Sorts the most points first.</summary>
public sealed class RankFieldDecreaseComparer(string playerLogin) : RankFieldComparer(playerLogin)
{
    protected override int CompareValues(float a, float b) => b.CompareTo(a);
}
