using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player.Ads;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>The page for duels, and the search for a rival.</summary>
internal sealed class DuelPages : IScreenTexts
{
    private const float CardAside = 470f;
    private const float CardsUp = 250f;
    private const float SearchWidth = 760f;
    private const float NewsWidth = 420f;
    private const float NewsGap = 16f;
    private const float SlideDistance = 1300f;
    private const float SlideSeconds = 0.3f;

    private static readonly float[] NewsHeights = [166f, 80f];

    public static GameText[] Texts =>
        [
            new(
                "DUEL_ABOUT",
                "Two drivers, one short race. The winner takes cups from the loser.",
                "Deux pilotes, une course courte. Le vainqueur prend des coupes à l'autre.",
                "Zwei Fahrer, ein kurzes Rennen. Wer gewinnt, nimmt dem anderen Pokale ab.",
                "Dos pilotos, una carrera corta. Quien gana le quita copas al otro.",
                "Due piloti, una gara breve. Chi vince prende coppe all'altro."
            ),
            new(
                "DUEL_FRIENDS",
                "To race a friend here, both press it within a few seconds of each other.",
                "Pour affronter un ami ici, appuyez tous deux à quelques secondes d'intervalle.",
                "Um hier gegen Freunde zu fahren, drückt ihr beide innerhalb weniger Sekunden.",
                "Para competir aquí con un amigo, pulsad los dos con pocos segundos de diferencia.",
                "Per sfidare qui un amico, premete entrambi a pochi secondi di distanza."
            ),
            new("DUEL_FIND", "Find a rival", "Trouver un rival", "Gegner suchen", "Buscar rival", "Trova un rivale"),
            new(
                "DUEL_SEASON_REWARD",
                "Your season reward",
                "Votre prime de saison",
                "Dein Saisonpreis",
                "Tu premio de temporada",
                "Il premio della stagione"
            ),
            new(
                "DUEL_SEARCH",
                "Looking for a rival…",
                "Recherche d'un rival…",
                "Gegner wird gesucht …",
                "Buscando rival…",
                "Ricerca di un rivale…"
            ),
            new(
                "DUEL_SEARCH_WIDER",
                "Widening the search…",
                "La recherche s'élargit…",
                "Die Suche wird ausgeweitet …",
                "Ampliando la búsqueda…",
                "La ricerca si allarga…"
            ),
            new(
                "DUEL_NO_COLLISIONS",
                "Collisions are off in this duel.",
                "Les voitures ne peuvent pas se toucher dans ce duel.",
                "In diesem Duell können sich die Autos nicht berühren.",
                "En este duelo los coches no pueden tocarse.",
                "In questo duello le auto non possono toccarsi."
            ),
        ];

    /// <summary>Adds the page for duels and returns its rows of controls.</summary>
    public static Transform[] AddHome(UIMainMenu menu)
    {
        UiRect box = UiKit.Box(menu, "Duel").Fill();
        var panel = box.SceneObject.AddComponent<MainMenuMainPanel>();
        menu._initialPanel = panel;
        ShadeLeft(box);
        UiKit
            .Shape(box, null, UiStyle.Accent, "Mark")
            .At(UiAnchor.BottomLeft, UiStyle.Margin + 14f, PageBar.Height + 246f, 14f, 100f)
            .Slant = UiStyle.Slant;
        UiKit
            .Text(box, new TypeStyle(UiStyle.Display, 100f), "")
            .At(UiAnchor.BottomLeft, UiStyle.Margin + 56f, PageBar.Height + 234f, 1100f, 124f)
            .WithText("COMMON_GAME_MODE_DUEL");
        panel._about = About("DUEL_ABOUT");
        panel._friendsHint = About("DUEL_FRIENDS");
        HorizontalLayout row = UiKit.Row(box).At(UiAnchor.BottomLeft, UiStyle.Margin, PageBar.Height + 28f, 900f, UiStyle.ButtonHeight);
        panel._playDuelButton = UiKit
            .Button(row, "", isMain: true)
            .Sized(420f, UiStyle.ButtonHeight)
            .OnClick(panel.OnPlayDuelButtonPressed)
            .WithText("DUEL_FIND")
            .SceneObject;
        panel._eliteRewardsButton = UiKit
            .Button(row, "", isMain: true)
            .Sized(420f, UiStyle.ButtonHeight)
            .OnClick(panel.OnEliteRewardsButtonPressed)
            .WithText("DUEL_SEASON_REWARD")
            .FlashesRepeatedly()
            .SceneObject;
        panel._eliteRewardsButton.SetActive(false);
        ButtonClassic haunted = UiKit.Button(row, "").Sized(360f, UiStyle.ButtonHeight).WithText("GP_SEASON_HAUNTED");
        haunted.OnClick(haunted.SceneObject.AddComponent<HalloweenGyroButton>().OnButtonClicked);
        panel._mainMenuAdButton = Films.AddButton(row, KivoAdType.MainMenu, 360f);
        panel._defaultSelectable = panel._playDuelButton;
        return [.. Enumerable.Range(0, NewsHeights.Length).Select(place => AddNewsPlace(box, place)), row.Transform];

        SceneObject About(string text) =>
            UiKit
                .Paragraph(box, UiStyle.Plain)
                .At(UiAnchor.BottomLeft, UiStyle.Margin + 30f, PageBar.Height + 134f, 640f, 90f)
                .WithText(text)
                .SceneObject;
    }

    /// <summary>Returns a container for news from other parts of the menu.</summary>
    /// <param name="place">0 has room for a card, 1 for a button.</param>
    public static Transform FindNewsPlace(UIMainMenu menu, int place) =>
        menu._initialPanel.Transform.First(child => child.SceneObject.Name == NewsName(place));

    /// <summary>Makes the duel page slide out when another page opens, and back in when the player returns.</summary>
    public static void AddSlide(UIMainMenu menu, MainMenuNavigatorButton home)
    {
        var slide = menu.SceneObject.AddComponent<MainMenuGarageAnimation>();
        slide._mainMenu = menu;
        slide._allowedButtons = [home];
        slide._maxTranslationDuration = SlideSeconds;
        // Starts fast, so that a press has an immediate effect.
        slide._translationCurve = new AnimationCurve(new Keyframe(0f, 0f, 2f, 2f), new Keyframe(1f, 1f));
        slide._page = menu._initialPanel.SceneObject.AddComponent<Afterimage>();
        slide._movableElements =
        [
            new() { _elementTransform = slide._page.Transform, _outElementLocalPosition = new Vector3(-SlideDistance, 0f, 0f) },
        ];
    }

    private static string NewsName(int place) => $"News {place}";

    private static Transform AddNewsPlace(UiRect box, int place) =>
        UiKit
            .Box(box, NewsName(place))
            .At(
                UiAnchor.TopLeft,
                UiStyle.Margin,
                -MenuHeader.Height - UiStyle.Gap - NewsHeights.Take(place).Sum(),
                NewsWidth,
                NewsHeights[place] - NewsGap
            );

    /// <summary>Adds a dark gradient, which keeps texts on the left readable in front of any car.</summary>
    public static void ShadeLeft(UiRect box)
    {
        Image shade = UiKit.Shape(box, UiShapes.Fade, UiStyle.Ink.WithAlpha(0.8f), "Shade").At(UiAnchor.MiddleLeft, -40f, 0f, 1000f, 1600f);
        shade.Transform.LocalEulerAngles = new Vector3(0f, 0f, 180f);
        shade.UiRect.Pivot = new Vector2(1f, 0.5f);
    }

    public static void AddSearch(UIMainMenu menu)
    {
        UiRect box = UiKit.Box(menu, "Search").Fill();
        var panel = box.SceneObject.AddComponent<MainMenuMatchMakerPanel>();
        menu._matchMakerPanel = panel;
        UiKit
            .Text(box, UiStyle.Title, "", alignment: UiAnchor.MiddleCenter)
            .At(UiAnchor.MiddleCenter, 0f, CardsUp + 190f, 1100f, 110f)
            .WithText("COMMON_GAME_MODE_DUEL");
        panel._playerPresentation = DriverCard
            .Add(box, "Player")
            .At(UiAnchor.MiddleCenter, -CardAside, CardsUp, DriverCard.Width, DriverCard.Height);
        panel._opponentPresentation = DriverCard
            .Add(box, "Rival")
            .At(UiAnchor.MiddleCenter, CardAside, CardsUp, DriverCard.Width, DriverCard.Height);

        Label versus = UiKit
            .Text(box, new TypeStyle(UiStyle.Display, 120f), "VS", UiStyle.Gold, UiAnchor.MiddleCenter)
            .At(UiAnchor.MiddleCenter, 0f, CardsUp, 220f, 150f);
        panel._versusTxt = versus.SceneObject;
        panel._versusAnim = box.SceneObject.AddComponent<ClipPlayer>();
        panel._versusAnim.PlaysAutomatically = false;
        panel._versusAnim.Clip = new ClipBuilder("Versus", box)
            .Pop(versus, 0.45f)
            .Slide(panel._opponentPresentation, new Vector2(900f, 0f), Vector2.Zero, 0.45f);

        UiRect searching = UiKit.Box(box, "Searching").Fill();
        panel._searchPanel = searching.SceneObject;
        Image unknown = UiKit
            .Panel(searching, UiStyle.Ink.WithAlpha(0.5f), UiStyle.Slant, name: "Unknown")
            .At(UiAnchor.MiddleCenter, CardAside, CardsUp, DriverCard.Width, DriverCard.Height);
        UiKit.Text(unknown, new TypeStyle(UiStyle.Display, 110f), "?", UiStyle.Muted, UiAnchor.MiddleCenter).Fill();
        VerticalLayout search = UiKit.Column(searching, UiStyle.Gap).At(UiAnchor.MiddleCenter, 0f, CardsUp - 210f, SearchWidth, 90f);
        panel._lookingForAnOpponentText = Say("DUEL_SEARCH");
        panel._expandingOpponentSearchText = Say("DUEL_SEARCH_WIDER");
        panel._progressBar = search.Gauge();

        Image notice = UiKit
            .Panel(box, UiStyle.Panel, UiStyle.Slant, name: "No collisions")
            .At(UiAnchor.MiddleCenter, 0f, CardsUp - 190f, 1000f, 72f);
        UiKit.Text(notice, UiStyle.Plain, "", UiStyle.Text, UiAnchor.MiddleCenter).Fill(40f, 0f, 40f).WithText("DUEL_NO_COLLISIONS");
        panel._removeCollisionEnabledContainer = notice.SceneObject;

        panel._cancelBtn = UiKit
            .Button(box, "")
            .At(UiAnchor.MiddleCenter, 0f, -430f, UiStyle.ButtonWidth, UiStyle.ButtonHeight)
            .OnClick(panel.OnCancelButtonPressed)
            .WithText("COMMON_CANCEL")
            .PressedByBackKey();

        SceneObject Say(string text) =>
            UiKit.Text(search, UiStyle.Heading, "", alignment: UiAnchor.MiddleCenter).Sized(height: 52f).WithText(text).SceneObject;
    }
}
