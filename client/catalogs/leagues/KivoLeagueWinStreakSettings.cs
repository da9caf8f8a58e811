using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.League;

/// <summary>The length of a streak from which on the rival's performance index changes, and by how much of itself.</summary>
public sealed class WinStreakOffsetData : IComparable
{
    [DtdSerializeField] internal int _streakSize = 1;
    [DtdSerializeField] internal float _rivalPiCoef;

    public WinStreakOffsetData()
    {
    }

    public WinStreakOffsetData(int streakSize, float rivalPiCoef) => (_streakSize, _rivalPiCoef) = (streakSize, rivalPiCoef);

    public int StreakSize => _streakSize;

    public float RivalAiPiCoef
    {
        get => _rivalPiCoef;
        set => _rivalPiCoef = value;
    }

    public int CompareTo(object? obj) => _streakSize.CompareTo(((WinStreakOffsetData)obj!)._streakSize);
}

/// <summary>Makes rivals stronger for those who keep winning, and weaker for those who keep losing.</summary>
public sealed class KivoLeagueWinStreakSettings : StoredRecord
{
    [DtdSerializeField] internal List<WinStreakOffsetData> _winStreakData = [];
    [DtdSerializeField] internal List<WinStreakOffsetData> _loseStreakData = [];

    public List<WinStreakOffsetData> WinStreakData => _winStreakData;
    public List<WinStreakOffsetData> LoseStreakData => _loseStreakData;

    /// <summary>What to add to the rival's index. Lost duels in a row count below 0.</summary>
    public float GetPiOffset(int pi, int winLoseStreak) =>
        (GetStreakData(Math.Abs(winLoseStreak), winLoseStreak < 0 ? _loseStreakData : _winStreakData)?.RivalAiPiCoef ?? 0f) * pi;

    /// <summary>The last entry in the list's order that the streak reaches.</summary>
    public static WinStreakOffsetData? GetStreakData(int streak, List<WinStreakOffsetData> data) =>
        data.FindLast(entry => entry.StreakSize <= streak);
}
