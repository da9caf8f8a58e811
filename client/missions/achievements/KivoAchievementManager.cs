/*
 * Decides whether an agent may run in a race of a given type and passes progress to the backend's
 * request queue, for use by AchievementManager.
 */
using Zorvik.Achievements;
using Zorvik.Common.Player;
using Zorvik.Kivo.Player;
using Zorvik.Network;

namespace Zorvik.Kivo.Achievements;

public sealed class KivoAchievementManager : IAchievementManager
{
    /// <summary>
    /// Game modes other than races and unlisted race types return false. HasFlag lets one agent
    /// allow several types.
    /// </summary>
    public bool IsAgentOperational(AchievementAgent agent, IGameMode gameMode) =>
        gameMode is IRaceMode race
        && race.RaceType switch
        {
            RaceModeType.GrandPrix => agent.GameModeAllowed.HasFlag(GameModeAllowed.GrandPrix),
            RaceModeType.Single => agent.GameModeAllowed.HasFlag(GameModeAllowed.SinglePlayer),
            RaceModeType.Duel => agent.GameModeAllowed.HasFlag(GameModeAllowed.Duel),
            _ => false,
        };

    /// <summary>Sends the progress to the backend. Fails immediately while the game is shutting down.</summary>
    public void SaveProgress(IPlayerProfile playerProfile, Action<bool> callback)
    {
        // The request receives the callback and reports the result later.
        if (playerProfile is KivoPlayerProfile player && GSManager.TryGetInstance is { IsActiveAndEnabled: true } services)
            services.AddRequest(new GSUpdateAchievementsRequest(player, callback));
        else
            callback(false);
    }
}
