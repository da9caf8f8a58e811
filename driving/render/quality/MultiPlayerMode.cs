namespace Zorvik.Graphics;

/// <summary>How many players share the screen.</summary>
public enum MultiPlayerMode
{
    SinglePlayer = 0,
    TwoPlayers = 1,
    ThreePlayers = 2,
    FourPlayers = 3,
    Count = 4,
}
