using Zorvik.Kivo.Player;

namespace Zorvik.Kivo.Multiplayer;

public enum MatchMakerStatus
{
    Innactive = 0,
    Searching = 1,
    Found = 2,
    TimeOut = 3,
    Cancelling = 4,
    Error = 5,
    Count = 6,
}

/// <summary>Finds an opponent for a duel.</summary>
public sealed class MatchMaker : Singleton<MatchMaker>
{
    public MatchMakerStatus Status { get; internal set; } = MatchMakerStatus.Innactive;

    /// <summary>None before one is found.</summary>
    public KivoPublicPlayerProfile? OpponentProfile { get; internal set; }
}
