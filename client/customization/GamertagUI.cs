using Zorvik.Common;
using Zorvik.Kivo.Catalogs.Customization;
using Zorvik.Kivo.Player;

namespace Zorvik.Kivo.Customization;

/// <summary>Shows the banner and the badge that a player has chosen.</summary>
public sealed class GamertagUI : Component
{
    [Authored(Optional = true)] internal Image? _bannerImage, _badgeImage;

    /// <summary>False for an unknown number: the picture stays as it is.</summary>
    public bool LoadBannerFromUID(int bannerUID) => LoadResource(KivoCustomizationHelpers.GetPlayerBanner(bannerUID), OnBannerLoaded);

    /// <inheritdoc cref="LoadBannerFromUID"/>
    public void LoadBadgeFromUID(int badgeUID) => LoadResource(KivoCustomizationHelpers.GetPlayerBadge(badgeUID), OnBadgeLoaded);

    /// <summary>False without a player.</summary>
    public bool LoadBannerFromProfile(KivoPlayerProfile? playerProfile) => LoadResource(KivoCustomizationHelpers.GetPlayerBanner(playerProfile), OnBannerLoaded);

    public void LoadBadgeFromProfile(KivoPlayerProfile? playerProfile) => LoadResource(KivoCustomizationHelpers.GetPlayerBadge(playerProfile), OnBadgeLoaded);

    /// <summary>When several pictures are on their way the one that arrives last stays.</summary>
    private static bool LoadResource(KivoGamertagDescription? gamertag, Action<Sprite> loaded)
    {
        if (gamertag is null) return false;
        if (gamertag.IconPath.BundlePath.Length > 0) SpriteLoaderHelper.LoadAsyncSprite(gamertag.IconPath.BundlePath, loaded, PriorityLoad.Instant);
        return true;
    }

    private void OnBannerLoaded(Sprite sprite) => Show(_bannerImage, sprite);
    private void OnBadgeLoaded(Sprite sprite) => Show(_badgeImage, sprite);

    private static void Show(Image? image, Sprite sprite)
    {
        if (image != null) (image.Sprite, image.Color) = (sprite, Color.White);
    }
}
