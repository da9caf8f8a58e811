using Zorvik.Serialization;

namespace Zorvik.Achievements;

/// <summary>Modes in which an agent may count.</summary>
[Flags]
public enum GameModeAllowed
{
    GrandPrix = 1,
    SinglePlayer = 4,
    Duel = 8,
}

/// <summary>Watches what counts for an achievement.</summary>
public abstract class AchievementAgent
{
    [DtdSerializeField] internal bool _permanentAgent;
    [DtdSerializeField] internal GameModeAllowed _gameModeAllowed;

    /// <summary>Counts everywhere.</summary>
    public bool PermanentAgent { get => _permanentAgent; set => _permanentAgent = value; }
    public GameModeAllowed GameModeAllowed { get => _gameModeAllowed; set => _gameModeAllowed = value; }
}

/// <summary>Knows which agents count in a mode of the game.</summary>
public interface IAchievementManager
{
    bool IsAgentOperational(AchievementAgent agent, IGameMode gameMode);
}
