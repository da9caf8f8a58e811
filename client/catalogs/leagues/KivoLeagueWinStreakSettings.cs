using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.League;

/// <summary>Changes the performance index of AI rivals after a streak of wins or losses. The coefficient is a fraction of the index.</summary>
public sealed class WinStreakOffsetData : IComparable
{
    [DtdSerializeField]
    internal int _streakSize = 1;

    [DtdSerializeField]
    internal float _rivalPiCoef;

    public WinStreakOffsetData() { }

    public WinStreakOffsetData(int streakSize, float rivalPiCoef) => (_streakSize, _rivalPiCoef) = (streakSize, rivalPiCoef);

    public int StreakSize => _streakSize;

    public float RivalAiPiCoef
    {
        get => _rivalPiCoef;
        set => _rivalPiCoef = value;
    }

    public int CompareTo(object? obj) => _streakSize.CompareTo(((WinStreakOffsetData)obj!)._streakSize);
}

/// <summary>Adapts the strength of AI rivals to the player's winning or losing streak.</summary>
public sealed class KivoLeagueWinStreakSettings : StoredRecord
{
    [DtdSerializeField]
    internal List<WinStreakOffsetData> _winStreakData = [];

    [DtdSerializeField]
    internal List<WinStreakOffsetData> _loseStreakData = [];

    public List<WinStreakOffsetData> WinStreakData => _winStreakData;
    public List<WinStreakOffsetData> LoseStreakData => _loseStreakData;

    /// <summary>Returns the offset for the rival's performance index. Negative streaks are lost duels.</summary>
    public float GetPiOffset(int pi, int winLoseStreak) =>
        (GetStreakData(Math.Abs(winLoseStreak), winLoseStreak < 0 ? _loseStreakData : _winStreakData)?.RivalAiPiCoef ?? 0f) * pi;

    /// <summary>Returns the last entry whose streak size isn't greater than the given streak; null if there is none.</summary>
    public static WinStreakOffsetData? GetStreakData(int streak, List<WinStreakOffsetData> data) =>
        data.FindLast(entry => entry.StreakSize <= streak);
}
