using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Catalogs.PlayerProfileSettings;

namespace Zorvik.Kivo.Player;

/// <summary>What drivers show of themselves. A newer game may know more of it than this one.</summary>
internal static class KivoPlayerAssets
{
    public static KivoPlayerProfileSettingsDescription? Defaults =>
        DatabaseManager.TryGetInstance?.GetCatalog<KivoGameSettingsCatalog>()?.Description?.KivoPlayerProfileSettings;

    /// <summary>The helmet, or the default one when this game lacks it.</summary>
    public static int CheckHelmet(string owner, int helmet)
    {
        if (DatabaseManager.TryGetInstance?.GetCatalog<KivoDataCatalog>() is not { } helmets || helmets.GetKivoHelmet(helmet) is not null)
            return helmet;
        Logger.LogWarning(owner, $"Helmet UID {helmet} not found in catalog : setting it to default.");
        return Defaults?.DefaultHelmetUID ?? helmet;
    }
}
