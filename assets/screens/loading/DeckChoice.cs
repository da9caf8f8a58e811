using Zorvik.Assets.Ui;
using Zorvik.Kivo.Transition.UI;

namespace Zorvik.Assets.Screens;

/// <summary>Three decks to choose from, over a duel's loading screen.</summary>
internal static class DeckChoice
{
    public static KivoDeckSelector Add(Canvas screen)
    {
        UiRect holder = UiKit.Box(screen, "Deck choice").Fill();
        var selector = holder.SceneObject.AddComponent<KivoDeckSelector>();
        Image panel = UiKit.Panel(holder, UiStyle.Ink.WithAlpha(0.94f), UiStyle.Slant, throwsShadow: true, name: "Decks")
            .At(UiAnchor.MiddleCenter, 0f, -60f, 900f, 240f);
        selector._root = panel.SceneObject;
        selector._selectedLabel = UiKit.Text(panel, UiStyle.Heading, "").At(UiAnchor.TopLeft, 64f, -32f, 600f, 56f);
        selector._remainingTimeLabel = UiKit.Text(panel, new TypeStyle(UiStyle.Digits, 52f), "", UiStyle.Gold, UiAnchor.MiddleRight)
            .At(UiAnchor.TopRight, -48f, -28f, 160f, 60f);
        HorizontalLayout row = UiKit.Row(panel).At(UiAnchor.BottomLeft, 44f, 36f, 812f, UiStyle.ButtonHeight);
        Action[] choices = [selector.SelectDeck1, selector.SelectDeck2, selector.SelectDeck3];
        for (int i = 0; i < choices.Length; i++)
            UiKit.Button(row, $"{i + 1}").Sized(250f, UiStyle.ButtonHeight).Clicked.Bind(choices[i]);
        return selector;
    }
}
