/*
 * Shows each badge and banner from the customization catalog in a row of its own. Show walks the
 * record IDs; Add makes an empty picture with a GamertagUI, which then loads the art for that ID.
 */
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Catalogs.Customization;
using Zorvik.Kivo.Customization;

namespace Zorvik.Visual;

internal sealed class GamertagSheet : GameScreen
{
    public override string Shows => "the banners and badges of players";

    protected override void Show()
    {
        KivoCustomizationDescription records = Database.DatabaseManager.Instance.GetCatalog<KivoCustomizationCatalog>()!.Description!;
        // The ID sets the place, so badge 2 sits at x = 200 + 280 = 480 and missing IDs leave
        // gaps.
        foreach (int badge in records.GamerTagsBadgesDescs.Keys)
            Add(badge, 96f, badge * 140f, 120f).LoadBadgeFromUID(badge);
        foreach (int banner in records.GamerTagsBannerDescs.Keys)
            Add(banner, 384f, banner * 420f, -60f).LoadBannerFromUID(banner);
    }

    private GamertagUI Add(int number, float width, float x, float y)
    {
        Image picture = UiKit.Shape(Place, null, Color.Clear, $"Tag {number}").At(UiAnchor.MiddleLeft, 200f + x, y, width, 96f);
        var tag = picture.SceneObject.AddComponent<GamertagUI>();
        tag._badgeImage = picture;
        tag._bannerImage = picture;
        return tag;
    }
}
