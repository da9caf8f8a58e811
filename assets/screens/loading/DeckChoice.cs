using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Research;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>The panel on a race's loading screen in which the player chooses a deck of parts.</summary>
internal static class DeckChoice
{
    private const float Width = 900f;
    private const float Height = 316f;
    private const float Side = 36f;
    private const float DeckWidth = 184f;
    private const float Decks = 3f * DeckWidth + 2f * UiStyle.SmallGap;

    public static RnDTransitionDeckSelector Add(Canvas screen)
    {
        UiRect holder = UiKit.Box(screen, "Deck choice").Fill();
        var selector = holder.SceneObject.AddComponent<RnDTransitionDeckSelector>();
        Image panel = UiKit
            .Panel(holder, UiStyle.Ink.WithAlpha(0.94f), throwsShadow: true, name: "Decks")
            .At(UiAnchor.MiddleCenter, 90f, 350f, Width, Height);
        panel.SceneObject.AddComponent<CanvasGroup>();
        selector._root = panel.SceneObject.AddComponent<BaseUIHandler>();
        UiKit.Text(panel, UiStyle.Heading, "", UiStyle.Gold).At(UiAnchor.TopLeft, Side, -20f, 300f, 50f).WithText("R&D_DECK");
        selector._deckTypeText = UiKit
            .Fit(UiKit.Text(panel, UiStyle.Action, "", alignment: UiAnchor.MiddleRight))
            .At(UiAnchor.TopLeft, Side + 310f, -22f, Decks - 310f, 46f)
            .WithText("COMMON_TRACK_TYPE_BALANCED")
            .Localized();
        HorizontalLayout row = UiKit.Row(panel, UiStyle.SmallGap).At(UiAnchor.TopLeft, Side, -84f, Decks, 92f);
        selector._buttons = [AddDeck(row), AddDeck(row), AddDeck(row)];

        var index = selector._piIndicator = panel.SceneObject.AddComponent<StatCounter>();
        index._palette = ResearchLook.Palette;
        index._mode = StatCounterMode.PI;
        UiKit.Fit(UiKit.Text(panel, UiStyle.Small, "", UiStyle.Muted)).At(UiAnchor.TopRight, -145f, -28f, 120f, 30f).WithText("R&D_INDEX");
        index._statBaseText = UiKit
            .Text(panel, new TypeStyle(UiStyle.Digits, 46f), "", UiStyle.Gold, UiAnchor.MiddleRight)
            .At(UiAnchor.TopRight, -Side, -18f, 110f, 50f);
        selector._spiderGraph = ResearchPage.AddSpider(panel, radius: 74f).At(UiAnchor.BottomRight, -Side, 14f, 210f, 226f);

        Image track = UiKit.Panel(panel, UiStyle.Line, name: "Time").At(UiAnchor.BottomLeft, Side, 58f, 260f, 12f);
        selector._progressBar = UiKit.Shape(track, null, UiStyle.Accent, "Left").Fill();
        selector._progressBar.Kind = ImageKind.Filled;
        Button go = UiKit
            .Button(panel, "", isMain: true)
            .At(UiAnchor.BottomLeft, Side + 290f, 28f, Decks - 290f, 72f)
            .OnClick(selector.OnConfirmed)
            .WithText("GP_CONTINUE");
        go.Navigation = new Navigation { Mode = NavigationMode.Automatic };
        selector._root._defaultSelectable = go.SceneObject;
        return selector;
    }

    private static RnDTransitionDeckSelectorButton AddDeck(HorizontalLayout row) =>
        ResearchPage.AddDeckButton<RnDTransitionDeckSelectorButton>(row, DeckWidth, 92f);
}
