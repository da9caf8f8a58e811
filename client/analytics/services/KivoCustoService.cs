/*
 * Sends changes of team and livery to the two adapters added in `Initialize`. Callers reach the
 * service through `Get`, and each event method gives `Report` a lambda that makes the same call on
 * `ICustoServiceAPI`.
 */
using Analytics;

namespace Zorvik.Kivo.Analytics;

/// <summary>Reports which cars and liveries players choose.</summary>
public sealed class KivoCustoService(AnalyticsManager analyticsManager) : IAnalyticsService<ICustoServiceAPI>(analyticsManager)
{
    public const string CUSTOM_OFFICIAL = "custom_official";
    public const string OFFICIAL_LIVERY = "official_livery";
    public const string CUSTOM_SKIN = "custom_skin";
    public const string LIVERY_UID = "id";

    /// <summary>
    /// Gives null if there is no analytics manager, so callers need a null check, for example
    /// `Get()?.LiveryChanged(playerData, 12)`.
    /// </summary>
    public static KivoCustoService? Get() => AnalyticsManager.TryGetInstance?.GetService<KivoCustoService>();

    public override void Initialize() =>
        AddAdapters(new KivoProductAnalyticsCustoService(AnalyticsManager), new AppAnalyticsCustoService(AnalyticsManager));

    public void CarTeamChanged(PlayerData playerData, string teamName) =>
        Report(playerData, api => api.CarTeamChanged(playerData, teamName));

    public void LiveryChanged(PlayerData playerData, int liveryUID) => Report(playerData, api => api.LiveryChanged(playerData, liveryUID));
}
