using Zorvik.Common;
using Zorvik.Kivo.Catalogs.Customization;
using Zorvik.Kivo.Player;

namespace Zorvik.Kivo.Customization;

/// <summary>Shows the banner and the badge that a player has chosen.</summary>
public sealed class GamertagUI : Component
{
    [Authored(Optional = true)] internal Image? _bannerImage, _badgeImage;

    /// <summary>False for an unknown number: the picture stays as it is.</summary>
    public bool LoadBannerFromUID(int bannerUID) => LoadResource(KivoCustomizationHelpers.GetPlayerBanner(bannerUID), _bannerImage);

    /// <inheritdoc cref="LoadBannerFromUID"/>
    public void LoadBadgeFromUID(int badgeUID) => LoadResource(KivoCustomizationHelpers.GetPlayerBadge(badgeUID), _badgeImage);

    /// <summary>False without a player.</summary>
    public bool LoadBannerFromProfile(KivoPlayerProfile? playerProfile) => LoadResource(KivoCustomizationHelpers.GetPlayerBanner(playerProfile), _bannerImage);

    public void LoadBadgeFromProfile(KivoPlayerProfile? playerProfile) => LoadResource(KivoCustomizationHelpers.GetPlayerBadge(playerProfile), _badgeImage);

    /// <summary>Of several pictures the one that arrives last stays.</summary>
    private static bool LoadResource(KivoGamertagDescription? gamertag, Image? image)
    {
        if (gamertag is null) return false;
        if (gamertag.IconPath.BundlePath.Length > 0) SpriteLoaderHelper.LoadAsyncSprite(gamertag.IconPath.BundlePath, Show, PriorityLoad.Instant);
        return true;

        void Show(Sprite sprite)
        {
            if (image != null) (image!.Sprite, image.Color) = (sprite, Color.White);
        }
    }
}
