namespace Zorvik.Kivo.Customization;

/// <summary>Looks up what players have chosen.</summary>
public static class KivoCustomizationHelpers
{
    private static KivoCustomizationDescription? Records => DatabaseManager.TryGetInstance?.GetCatalog<KivoCustomizationCatalog>()?.Description;

    // None for a number that nobody has.
    public static KivoGamertagDescription? GetPlayerBanner(int bannerUID) => Records?.GamerTagsBannerDescs.GetValueOrDefault(bannerUID);
    public static KivoGamertagDescription? GetPlayerBadge(int badgeUID) => Records?.GamerTagsBadgesDescs.GetValueOrDefault(badgeUID);
}
