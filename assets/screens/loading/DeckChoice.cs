using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Research;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>The player's decks to choose from, over a race's loading screen.</summary>
internal static class DeckChoice
{
    private const float Width = 1180f, Height = 250f;

    public static RnDTransitionDeckSelector Add(Canvas screen)
    {
        UiRect holder = UiKit.Box(screen, "Deck choice").Fill();
        var selector = holder.SceneObject.AddComponent<RnDTransitionDeckSelector>();
        Image panel = UiKit.Panel(holder, UiStyle.Ink.WithAlpha(0.94f), throwsShadow: true, name: "Decks").At(UiAnchor.MiddleCenter, 0f, -60f, Width, Height);
        panel.SceneObject.AddComponent<CanvasGroup>();
        selector._root = panel.SceneObject.AddComponent<BaseUIHandler>();
        UiKit.Text(panel, UiStyle.Heading, "", UiStyle.Gold).At(UiAnchor.TopLeft, 44f, -24f, 420f, 50f).Says("R&D_DECK");
        selector._deckTypeText = UiKit.Text(panel, UiStyle.Heading, "", alignment: UiAnchor.MiddleRight).At(UiAnchor.TopLeft, 470f, -24f, 306f, 50f)
            .Says("COMMON_TRACK_TYPE_BALANCED").Localized();
        HorizontalLayout row = UiKit.Row(panel).At(UiAnchor.TopLeft, 44f, -96f, 740f, 96f);
        selector._buttons = [AddDeck(row), AddDeck(row), AddDeck(row)];

        UiRect place = UiKit.Box(panel, "Strength").At(UiAnchor.MiddleRight, -30f, 10f, 340f, 210f);
        var index = selector._piIndicator = place.SceneObject.AddComponent<StatCounter>();
        (index._palette, index._mode) = (ResearchLook.Palette, StatCounterMode.PI);
        UiKit.Fit(UiKit.Text(place, UiStyle.Small, "", UiStyle.Quiet)).At(UiAnchor.TopLeft, 0f, -42f, 130f, 30f).Says("R&D_INDEX");
        index._statBaseText = UiKit.Text(place, new TypeStyle(UiStyle.Digits, 58f), "", UiStyle.Gold).At(UiAnchor.TopLeft, 0f, -74f, 150f, 70f);
        selector._spiderGraph = ResearchPage.AddSpider(place, radius: 66f).At(UiAnchor.MiddleRight, 0f, 0f, 200f, 200f);
        Image track = UiKit.Panel(panel, UiStyle.Line, name: "Time").At(UiAnchor.BottomLeft, 44f, 26f, 740f, 12f);
        selector._progressBar = UiKit.Shape(track, null, UiStyle.Accent, "Left").Fill();
        selector._progressBar.Kind = ImageKind.Filled;
        return selector;
    }

    private static RnDTransitionDeckSelectorButton AddDeck(HorizontalLayout row) => ResearchPage.AddDeckButton<RnDTransitionDeckSelectorButton>(row, 230f, 96f);
}
