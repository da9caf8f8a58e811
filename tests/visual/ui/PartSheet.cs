/*
 * Lays out a small card for each performance part in the catalog, ten to a row, and under them one
 * picture for each deck category. The deck sprites arrive through a callback, so each picture
 * starts transparent and turns white once its sprite is set.
 */
using Zorvik.Assets.Research;
using Zorvik.Assets.Ui;
using Zorvik.Common;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.ResearchAndDevelopment.UI;

namespace Zorvik.Visual;

internal sealed class PartSheet : GameScreen
{
    private const int Columns = 10;

    public override string Shows => "all parts with image, name and rarity colour, and the strengths of decks";

    protected override void Show()
    {
        if (!RnDIconCache.HasInstance)
            new SceneObject("Pictures").AddComponent<RnDIconCache>();
        int place = 0;
        foreach (PerformancePartDescription part in RnDHelpers.Catalog!.PerformancePartDescs.Values)
        {
            float x = 20f + place % Columns * 188f;
            // The increment happens after x has been read, so both coordinates use the same place:
            // place 12 is column 2 of row 1, at x = 396 and y = -235.
            float y = -20f - place++ / Columns * 215f;
            PartCards.Small(Place).At(UiAnchor.TopLeft, x, y, 180f, 205f).Init(part);
        }
        RnDHelpers.InitDeckCategoriesData();
        for (int i = 0; i < RnDHelpers.DeckCategories.Count; i++)
        {
            Image picture = UiKit
                .Shape(Place, null, Color.Clear, RnDHelpers.DeckCategories[i].CategoryName)
                .At(UiAnchor.TopLeft, 20f + i * 130f, -890f, 110f, 110f);
            SpriteLoaderHelper.LoadAsyncSprite(
                RnDHelpers.DeckCategories[i].CategoryIcon,
                sprite =>
                {
                    picture.Sprite = sprite;
                    picture.Color = Color.White;
                },
                PriorityLoad.Instant
            );
        }
    }
}
