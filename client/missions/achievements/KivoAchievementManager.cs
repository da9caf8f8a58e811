using Zorvik.Achievements;

namespace Zorvik.Kivo.Achievements;

public sealed class KivoAchievementManager : IAchievementManager
{
    public bool IsAgentOperational(AchievementAgent agent, IGameMode gameMode) => gameMode is IRaceMode race && race.RaceType switch
    {
        RaceModeType.GrandPrix => agent.GameModeAllowed.HasFlag(GameModeAllowed.GrandPrix),
        RaceModeType.Single => agent.GameModeAllowed.HasFlag(GameModeAllowed.SinglePlayer),
        RaceModeType.Duel => agent.GameModeAllowed.HasFlag(GameModeAllowed.Duel),
        _ => false,
    };
}
