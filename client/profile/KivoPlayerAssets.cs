using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Catalogs.Customization;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Catalogs.PlayerProfileSettings;
using Zorvik.Kivo.Customization;

namespace Zorvik.Kivo.Player;

/// <summary>
/// Replaces unknown helmets, banners and badges of drivers. Players with a newer version of the game may use items that this version lacks.
/// </summary>
internal static class KivoPlayerAssets
{
    private const int None = -1;

    public static KivoPlayerProfileSettingsDescription? Defaults =>
        DatabaseManager.TryGetInstance?.GetCatalog<KivoGameSettingsCatalog>()?.Description?.KivoPlayerProfileSettings;

    /// <summary>Returns the helmet, or the default one if this game lacks it.</summary>
    public static int CheckHelmet(string owner, int helmet)
    {
        if (DatabaseManager.TryGetInstance?.GetCatalog<KivoDataCatalog>() is not { } helmets || helmets.GetKivoHelmet(helmet) is not null)
            return helmet;
        Logger.LogWarning(owner, $"Helmet UID {helmet} not found in catalog : setting it to default.");
        return Defaults?.DefaultHelmetUID ?? helmet;
    }

    /// <summary>Returns the banner, or the default one if this game lacks it.</summary>
    public static int CheckBanner(string owner, int banner) =>
        CheckGamertag(owner, "Banner", banner, KivoCustomizationHelpers.GetPlayerBanner, Defaults?.DefaultGamertagBannerUID);

    /// <summary>Returns the badge, or the default one if this game lacks it.</summary>
    public static int CheckBadge(string owner, int badge) =>
        CheckGamertag(owner, "Badge", badge, KivoCustomizationHelpers.GetPlayerBadge, Defaults?.DefaultGamertagBadgeUID);

    private static int CheckGamertag(string owner, string kind, int uid, Func<int, KivoGamertagDescription?> find, int? byDefault)
    {
        if (byDefault is not { } replacement || find(uid) is not null)
            return uid;
        // Players who have never chosen one have no UID, which is no error.
        if (uid != None)
            Logger.LogWarning(owner, $"{kind} UID {uid} not found in catalog : setting it to default.");
        return replacement;
    }
}
