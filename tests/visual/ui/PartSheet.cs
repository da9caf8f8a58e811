using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Ui;
using Zorvik.Common;
using Zorvik.Kivo.ResearchAndDevelopment;

namespace Zorvik.Visual;

internal sealed class PartSheet : GameScreen
{
    private const int Columns = 10;

    public override string Shows => "All parts with their pictures, names and the colours of their rarities, and what decks are good at";

    protected override void Show()
    {
        int place = 0;
        foreach (PerformancePartDescription part in RnDHelpers.Catalog!.PerformancePartDescs.Values)
        {
            (float x, float y) = (20f + place % Columns * 188f, -20f - place++ / Columns * 215f);
            UiKit.Panel(Place, UiStyle.Panel, name: part.WorkName).At(UiAnchor.TopLeft, x, y, 180f, 205f);
            UiKit.Shape(Place, Resources.Load<Sprite>(part.SpriteBundlePath), ResearchLook.Palette.GetRarityColor(part.Rarity), "Picture").At(UiAnchor.TopLeft, x + 30f, y - 10f, 120f, 120f);
            Label name = UiKit.Text(Place, UiStyle.Small, part.Name, alignment: UiAnchor.MiddleCenter).At(UiAnchor.TopLeft, x, y - 135f, 180f, 30f);
            UiKit.Fit(name);
            UiKit.Text(Place, UiStyle.Small, RnDHelpers.GetRarityLocalization(part.Rarity), UiStyle.Quiet, UiAnchor.MiddleCenter).At(UiAnchor.TopLeft, x, y - 165f, 180f, 30f);
        }
        RnDHelpers.InitDeckCategoriesData();
        for (int i = 0; i < RnDHelpers.DeckCategories.Count; i++)
        {
            Image picture = UiKit.Shape(Place, null, Color.Clear, RnDHelpers.DeckCategories[i].CategoryName).At(UiAnchor.TopLeft, 20f + i * 130f, -890f, 110f, 110f);
            SpriteLoaderHelper.LoadAsyncSprite(RnDHelpers.DeckCategories[i].CategoryIcon, sprite => (picture.Sprite, picture.Color) = (sprite, Color.White), PriorityLoad.Instant);
        }
    }
}
