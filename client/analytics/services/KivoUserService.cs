using Analytics;

namespace Zorvik.Kivo.Analytics;

/// <summary>Tells how often players race.</summary>
public sealed class KivoUserService(AnalyticsManager analyticsManager) : IAnalyticsService<IUserServiceAPI>(analyticsManager)
{
    public static KivoUserService? Get() => AnalyticsManager.TryGetInstance?.GetService<KivoUserService>();

    public override void Initialize() => Use(new AttributionUserService(AnalyticsManager));

    public void SingleRaceCompleted(PlayerData playerData, int nbSingleRace) =>
        Tell(playerData, api => api.SingleRaceCompleted(playerData, nbSingleRace), $"{nameof(SingleRaceCompleted)} ({nbSingleRace})");

    public void DuelRaceCompleted(PlayerData playerData, int nbDuelRace) =>
        Tell(playerData, api => api.DuelRaceCompleted(playerData, nbDuelRace), $"{nameof(DuelRaceCompleted)} ({nbDuelRace})");
}
