using Zorvik.Common;
using Zorvik.Kivo.Catalogs.Customization;
using Zorvik.Kivo.Player;

namespace Zorvik.Kivo.Customization;

/// <summary>Shows a player's banner and badge.</summary>
public sealed class GamertagUI : Component
{
    [Authored]
    internal Image? _bannerImage;

    [Authored]
    internal Image? _badgeImage;

    /// <summary>Shows a banner. Returns false and keeps the current image if the id is unknown.</summary>
    public bool LoadBannerFromUID(int bannerUID) => LoadResource(KivoCustomizationHelpers.GetPlayerBanner(bannerUID), OnBannerLoaded);

    /// <summary>Shows a badge. Keeps the current image if the id is unknown.</summary>
    public void LoadBadgeFromUID(int badgeUID) => LoadResource(KivoCustomizationHelpers.GetPlayerBadge(badgeUID), OnBadgeLoaded);

    /// <summary>Shows the player's banner. Returns false if there is none.</summary>
    public bool LoadBannerFromProfile(KivoPlayerProfile? playerProfile) =>
        LoadResource(KivoCustomizationHelpers.GetPlayerBanner(playerProfile), OnBannerLoaded);

    public void LoadBadgeFromProfile(KivoPlayerProfile? playerProfile) =>
        LoadResource(KivoCustomizationHelpers.GetPlayerBadge(playerProfile), OnBadgeLoaded);

    /// <summary>Loads an image. If several images are being loaded, the last one to finish is shown.</summary>
    private static bool LoadResource(KivoGamertagDescription? gamertag, Action<Sprite> loaded)
    {
        if (gamertag is null)
            return false;
        if (gamertag.IconPath.BundlePath.Length > 0)
            SpriteLoaderHelper.LoadAsyncSprite(gamertag.IconPath.BundlePath, loaded, PriorityLoad.Instant);
        return true;
    }

    private void OnBannerLoaded(Sprite sprite) => Show(_bannerImage, sprite);

    private void OnBadgeLoaded(Sprite sprite) => Show(_badgeImage, sprite);

    private static void Show(Image? image, Sprite sprite)
    {
        if (image != null)
        {
            image.Sprite = sprite;
            image.Color = Color.White;
        }
    }
}
