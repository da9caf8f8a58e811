/*
 * Lays out the catalog's liveries, stickers and paints as a sheet without scrolling. Show counts
 * places from zero for each group, and Add turns a place into a grid position and loads the icon
 * there.
 */
using Zorvik.Assets.Ui;
using Zorvik.Common;
using Zorvik.Kivo.Catalogs.Customization;

namespace Zorvik.Visual;

internal sealed class PaintSheet : GameScreen
{
    private const int Columns = 6;

    public override string Shows => "the liveries and stickers of the academy's car, and all paints, as in the lists";

    protected override void Show()
    {
        KivoCustomizationDescription records = Database.DatabaseManager.Instance.GetCatalog<KivoCustomizationCatalog>()!.Description!;
        int place = 0;
        foreach (MasterLiveryDescription livery in records.MasterLiveriesDescs.Values)
            Add(livery, place++, 300f, 75f, 0f);
        place = 0;
        foreach (KivoStickerDescription sticker in records.StickersDescs.Values)
            Add(sticker, place++, sticker.IsRectangular ? 150f : 75f, 75f, 420f, columns: 12);
        place = 0;
        foreach (KivoCustomizationColorDescription color in records.MasterLiveryColorsDescs)
            UiKit.Shape(Place, null, color.Color, color.WorkName).At(UiAnchor.TopLeft, 20f + place++ * 70f, -660f, 62f, 62f);
    }

    private void Add(KivoCustomizationTextureDescription item, int place, float width, float height, float down, int columns = Columns)
    {
        // Columns share a width of 1880 and rows are 12 apart. Sticker 13 in 12 columns is at
        // column 1, row 1: x = 176.7, y = -20 - 420 - 87 = -527.
        Image picture = UiKit
            .Shape(Place, null, Color.Clear, item.WorkName)
            .At(UiAnchor.TopLeft, 20f + place % columns * (1880f / columns), -20f - down - place / columns * (height + 12f), width, height);
        SpriteLoaderHelper.LoadAsyncSprite(
            item.IconPath.BundlePath,
            sprite =>
            {
                // The picture is clear until its sprite arrives, so an unfinished load doesn't
                // show as a white box.
                picture.Sprite = sprite;
                picture.Color = Color.White;
            },
            PriorityLoad.Instant
        );
    }
}
