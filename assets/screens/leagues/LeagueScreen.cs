using Zorvik.Assets.Sounds;
using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>
/// The page with all leagues side by side. The things that a league unlocks are above the progress bar, the rewards for cups below it.
/// </summary>
internal sealed class LeagueScreen : IMenuArea, IScreenTexts
{
    // Vertical positions are distances from the top of the path.
    public const float LeagueHeight = 408f;
    public const float BarCenter = 452f;
    public const float BarHeight = 14f;
    public const float RewardsTop = 508f;

    private const float Top = 96f;
    private const float Strip = 814f;
    private const float HintSize = 64f;
    private const int PlaceWidth = 236;

    /// <summary>The cup icon in the text's colour, because a golden one isn't visible on gold.</summary>
    private const string CupShape = "<sprite=1 tint=1>";

    public static GameText[] Texts =>
        [
            new("LEAGUES_TITLE", "Leagues", "Ligues", "Ligen", "Ligas", "Leghe"),
            new(
                "LEAGUES_START",
                "Your climb starts here. The leagues bring new circuits, new parts and better prizes.",
                "La route commence ici. Les ligues apportent de nouveaux circuits, de nouvelles pièces et de meilleurs prix.",
                "Hier beginnt der Weg. Die Ligen bringen neue Strecken, neue Teile und bessere Preise.",
                "Aquí empieza el camino. Las ligas traen circuitos nuevos, piezas nuevas y mejores premios.",
                "Qui comincia la strada. Le leghe portano nuovi circuiti, nuovi pezzi e premi migliori."
            ),
            new("LEAGUES_COLLECT", "Collect", "Récupérer", "Abholen", "Recoger", "Ritira"),
            new("LEAGUES_TRACKS", "New in duels", "Nouveau en duel", "Neu in Duellen", "Nuevo en duelos", "Novità nei duelli"),
            new(
                "LEAGUES_PARTS",
                "%%count%% parts to find",
                "%%count%% pièces à trouver",
                "%%count%% Teile zu finden",
                "%%count%% piezas por hallar",
                "%%count%% pezzi da trovare"
            ),
            new("LEAGUES_PRIZE", "Season prize", "Prix de saison", "Saisonpreis", "Premio final", "Premio finale"),
            new(
                "LEAGUES_TIER",
                "Elite %%leagueTier%%",
                "Élite %%leagueTier%%",
                "Elite %%leagueTier%%",
                "Élite %%leagueTier%%",
                "Élite %%leagueTier%%"
            ),
            new(
                "LEAGUES_SEASON_ENDS",
                "Ends in %%time%%",
                "Fin dans %%time%%",
                "Endet in %%time%%",
                "Termina en %%time%%",
                "Finisce tra %%time%%"
            ),
            new("LEAGUES_SKIP", "Skip", "Passer", "Weiter", "Saltar", "Salta"),
            new("LEAGUES_CAR", "Car", "Voiture", "Auto", "Coche", "Auto"),
            new("LEAGUES_LIVERY", "Livery", "Livrée", "Lackierung", "Decoración", "Livrea"),
            new("LEAGUES_HELMET", "Helmet", "Casque", "Helm", "Casco", "Casco"),
            new("LEAGUES_STICKER", "Sticker", "Autocollant", "Aufkleber", "Pegatina", "Adesivo"),
        ];

    public static void AddTo(MenuParts menu)
    {
        LeagueInfosWidget widget = menu.Menu._leagueInfosPanel = Add(menu.Menu);
        // Keeps the header and the back button accessible.
        widget.Transform.SiblingIndex = menu.Menu.Header!.Transform.SiblingIndex;
        menu.Menu._leagueChangeWidget = LeagueNews.Add(menu.Popups);
        MenuHeader.AddLeaguesButton(menu.Menu.Header, widget);
    }

    public static LeagueInfosWidget Add(Component screen)
    {
        UiRect root = UiKit.Box(screen, "Leagues").Fill();
        var widget = root.SceneObject.AddComponent<LeagueInfosWidget>();
        UiRect panel = UiKit.Box(root, "Panel").Fill();
        widget._panel = panel.SceneObject;
        UiKit.Shape(panel, null, UiStyle.Ink.WithAlpha(UiStyle.PageShade), "Ground").Fill().BlocksPointers = true;
        AddTitle(panel, widget);
        widget._leaguePath = AddPath(panel);
        panel.SceneObject.SetActive(false);
        return widget;
    }

    private static void AddTitle(UiRect panel, LeagueInfosWidget widget)
    {
        UiKit.Shape(panel, null, UiStyle.Accent, "Mark").At(UiAnchor.TopLeft, UiStyle.Margin, -Top - 24f, 10f, 56f).Slant = UiStyle.Slant;
        UiKit
            .Text(panel, UiStyle.WindowTitle, "")
            .At(UiAnchor.TopLeft, UiStyle.Margin + 34f, -Top - 16f, 400f, 72f)
            .WithText("LEAGUES_TITLE");
        widget._eliteLeaderboardButton = UiKit
            .Button(panel, "")
            .At(UiAnchor.TopLeft, UiStyle.Margin + 460f, -Top - 20f, 300f, 64f)
            .WithText("ELITE_BOARD_OPEN");
        UiRect season = UiKit.Box(panel, "Season").At(UiAnchor.TopRight, -UiStyle.Margin, -Top - 14f, 760f, 76f);
        widget._eliteLeagueInfoContainer = season.SceneObject;
        widget._eliteLeagueSeasonTitle = UiKit
            .Fit(UiKit.Text(season, UiStyle.Action, "", UiStyle.Gold, UiAnchor.MiddleRight))
            .At(UiAnchor.TopRight, 0f, 0f, 760f, 40f);
        widget._eliteLeagueResetTimer = UiKit
            .Text(season, UiStyle.Plain, "", UiStyle.Muted, UiAnchor.MiddleRight)
            .At(UiAnchor.BottomRight, 0f, 0f, 760f, 34f)
            .WithText("LEAGUES_SEASON_ENDS")
            .Localized();
        widget._eliteLeagueTimerColorStandard = UiStyle.Muted;
        widget._eliteLeagueTimerColorAlert = UiStyle.AccentBright;
        season.SceneObject.SetActive(false);
    }

    private static LeaguePath AddPath(UiRect panel)
    {
        // Keeps the path near the middle of taller screens.
        UiRect place = UiKit.Box(panel, "Path");
        place.Set(
            new Vector2(0f, 0.5f),
            new Vector2(1f, 0.5f),
            new Vector2(0f, (UiStyle.Height - Strip) * 0.5f - Top - 104f),
            new Vector2(0f, Strip)
        );
        ScrollView view = UiKit.Strip(place);
        UiRect strip = UiKit.Box(view.Viewport, "Strip");
        strip.Pivot = new Vector2(0f, 0.5f);
        strip.Set(Vector2.Zero, new Vector2(0f, 1f), Vector2.Zero, new Vector2(4000f, 0f));
        view.Content = strip;
        view.Movement = ScrollMovement.Clamped;

        var path = place.SceneObject.AddComponent<LeaguePath>();
        path._scrollView = view;
        path._leagueProgressionContainer = strip;
        path._imageSize = PlaceWidth;
        path._imageLeftSideSize = PlaceWidth / 2;
        path._imageRightSideSize = PlaceWidth - PlaceWidth / 2;
        path._standardLeagueNameTemplate = new LocalizedString("MENU_LEAGUE");
        path._eliteLeagueNameTemplate = new LocalizedString("MENU_ELITE_LEAGUE");
        path._leftHiderImageTransform = UiKit.Box(strip, "Start").At(UiAnchor.TopLeft, 0f, 0f, UiStyle.Width * 0.5f, LeagueHeight);
        path._startLabel = UiKit
            .Paragraph(path._leftHiderImageTransform, UiStyle.Heading, UiStyle.Muted, UiAnchor.MiddleLeft)
            .Fill(UiStyle.Margin + 34f, 0f, PlaceWidth)
            .WithText("LEAGUES_START");
        AddBars(strip, path);
        path._stepValuesRoot = Layer(strip, "Markers");
        path._markersContainer = Layer(strip, "Player");
        path._leagueMarker = AddCursor(path._markersContainer);
        LeagueMarkers.AddTo(place, path);

        path._leftCursorHintButton = Hint(place, isForward: false);
        path._rightCursorHintButton = Hint(place, isForward: true);
        // The button is beside the control hints.
        path._skipAnimButton = UiKit.Button(panel, "").At(UiAnchor.BottomCenter, 0f, 12f, 220f, 56f).WithText("LEAGUES_SKIP");
        path._skipAnimButton.SceneObject.SetActive(false);
        path._soundUnlockStep = MenuSounds.AddSource(place, SoundMixers.Menus, MenuSounds.Of(UISoundManager.UISoundAction.ActionValid));
        path._soundIncrementPoint = MenuSounds.AddSource(UiKit.Box(place, "Counting"), SoundMixers.Menus, MenuSounds.Rattle);
        path._soundIncrementPoint._loops = true;
        return path;
    }

    private static UiRect Layer(UiRect strip, string name) => UiKit.Box(strip, name).Fill();

    /// <summary>Adds the bars for the current and for the highest progress. The bar for the current progress is on top.</summary>
    private static void AddBars(UiRect strip, LeaguePath path)
    {
        path._progressBarsContainer = Layer(strip, "Bars");
        Bar("Way", UiStyle.Line);
        path._highestProgressBar = Run(Bar("Highest", UiStyle.Accent.WithAlpha(0.4f)));
        path._progressBar = Run(Bar("Player", UiStyle.Accent));

        Image Bar(string name, Color color)
        {
            Image bar = UiKit.Shape(path._progressBarsContainer, null, color, name);
            bar.UiRect.Pivot = new Vector2(0f, 0.5f);
            bar.UiRect.Set(new Vector2(0f, 1f), Vector2.One, new Vector2(0f, -BarCenter), new Vector2(0f, BarHeight));
            return bar;
        }

        static FriezeProgressBar Run(Image fill)
        {
            var bar = fill.SceneObject.AddComponent<FriezeProgressBar>();
            bar._progressBarImage = fill;
            bar.SetProgression(0f);
            return bar;
        }
    }

    private static LeaguePathCursor AddCursor(UiRect layer)
    {
        UiRect place = UiKit.Box(layer, "Cursor");
        place.Set(new Vector2(0f, 1f), new Vector2(0f, 1f), new Vector2(0f, -BarCenter), new Vector2(10f, 46f));
        var cursor = place.SceneObject.AddComponent<LeaguePathCursor>();
        Image pin = UiKit.Shape(place, null, UiStyle.Gold, "Pin").Fill();
        Image flag = UiKit
            .Panel(place, UiStyle.Gold, UiStyle.Slant, throwsShadow: true, name: "Flag")
            .At(UiAnchor.BottomCenter, 0f, 42f, 156f, 44f);
        cursor._cursorPinImage = pin;
        cursor._cursorBackGround = flag;
        UiKit.Text(flag, UiStyle.Action, CupShape, UiStyle.Ink, UiAnchor.MiddleCenter).At(UiAnchor.MiddleLeft, 14f, 0f, 40f, 44f);
        cursor._valueText = UiKit.Text(flag, UiStyle.Number, "", UiStyle.Ink, UiAnchor.MiddleCenter).Fill(48f, 0f, 12f);
        return cursor;
    }

    private static Button Hint(UiRect place, bool isForward)
    {
        UiRect box = UiKit
            .Box(place, isForward ? "To the right" : "To the left")
            .At(
                isForward ? UiAnchor.TopRight : UiAnchor.TopLeft,
                isForward ? -16f : 16f,
                -BarCenter + HintSize * 0.5f + 14f,
                HintSize,
                HintSize
            );
        Image disc = UiKit.Shape(box, UiShapes.Disc, UiStyle.Gold, "Disc").Fill();
        Image arrow = UiKit.Shape(disc, UiShapes.Next, UiStyle.Ink, "Arrow").At(UiAnchor.MiddleCenter, 0f, 0f, 40f, 40f);
        if (!isForward)
            arrow.Transform.LocalEulerAngles = new Vector3(0f, 0f, 180f);
        ButtonClassic button = UiKit.Control<ButtonClassic>(disc);
        // Only for mouse and touch: keys scroll the path by selecting its markers.
        button.Navigation = default;
        return button;
    }
}
