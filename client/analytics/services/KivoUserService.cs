/*
 * Sends completed-race counts to the attribution adapter, which Initialize adds. Callers get the
 * service through Get; each event method then gives Report the player, an adapter call and a text
 * with the count.
 */
using Analytics;

namespace Zorvik.Kivo.Analytics;

/// <summary>Reports completed races.</summary>
public sealed class KivoUserService(AnalyticsManager analyticsManager) : IAnalyticsService<IUserServiceAPI>(analyticsManager)
{
    /// <summary>
    /// Null without an AnalyticsManager instance, so callers must check.
    /// </summary>
    public static KivoUserService? Get() => AnalyticsManager.TryGetInstance?.GetService<KivoUserService>();

    public override void Initialize() => AddAdapters(new AttributionUserService(AnalyticsManager));

    public void SingleRaceCompleted(PlayerData playerData, int nbSingleRace) =>
        Report(playerData, api => api.SingleRaceCompleted(playerData, nbSingleRace), $"{nameof(SingleRaceCompleted)} ({nbSingleRace})");

    public void DuelRaceCompleted(PlayerData playerData, int nbDuelRace) =>
        Report(playerData, api => api.DuelRaceCompleted(playerData, nbDuelRace), $"{nameof(DuelRaceCompleted)} ({nbDuelRace})");
}
