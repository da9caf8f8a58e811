using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Assets.WorldMap;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>A slide about one league, with a panel for each kind of content. Panels with many images show a few at a time.</summary>
internal sealed class LeagueSlides : IScreenTexts
{
    private const float Width = 1640f;
    private const float Height = 820f;
    private const float Edge = 32f;
    private const float TextHeight = 40f;
    private const int ImagesPerFrame = 8;

    public static GameText[] Texts =>
        [
            new(
                "LEAGUE_SLIDE",
                "League %%leagueTier%%",
                "Ligue %%leagueTier%%",
                "Liga %%leagueTier%%",
                "Liga %%leagueTier%%",
                "Lega %%leagueTier%%"
            ),
            new(
                "LEAGUE_SLIDE_PARTS",
                "%%AMOUNT%% parts in total",
                "%%AMOUNT%% pièces au total",
                "%%AMOUNT%% Teile insgesamt",
                "%%AMOUNT%% piezas en total",
                "%%AMOUNT%% pezzi in totale"
            ),
            new(
                "LEAGUE_SLIDE_RESEARCH",
                "Research: %%AMOUNT%%",
                "Recherche : %%AMOUNT%%",
                "Forschung: %%AMOUNT%%",
                "Investigación: %%AMOUNT%%",
                "Ricerca: %%AMOUNT%%"
            ),
            new(
                "LEAGUE_SLIDE_CIRCUITS",
                "%%AMOUNT%% circuits in total",
                "%%AMOUNT%% circuits au total",
                "%%AMOUNT%% Strecken insgesamt",
                "%%AMOUNT%% circuitos en total",
                "%%AMOUNT%% circuiti in totale"
            ),
            new(
                "LEAGUE_SLIDE_RACES",
                "%%AMOUNT%% race types in total",
                "%%AMOUNT%% types de courses au total",
                "%%AMOUNT%% Rennarten insgesamt",
                "%%AMOUNT%% tipos de carreras en total",
                "%%AMOUNT%% tipi di gare in totale"
            ),
            new(
                "LEAGUE_SLIDE_STICKERS",
                "%%AMOUNT%% stickers",
                "%%AMOUNT%% autocollants",
                "%%AMOUNT%% Aufkleber",
                "%%AMOUNT%% pegatinas",
                "%%AMOUNT%% adesivi"
            ),
            new(
                "LEAGUE_SLIDE_LIVERIES",
                "%%AMOUNT%% liveries",
                "%%AMOUNT%% livrées",
                "%%AMOUNT%% Lackierungen",
                "%%AMOUNT%% decoraciones",
                "%%AMOUNT%% livree"
            ),
            new("LEAGUE_SLIDE_NOTHING", "Nothing new", "Rien de nouveau", "Nichts Neues", "Nada nuevo", "Nessuna novità"),
        ];

    public static LeagueInfosSlide Add(Component parent)
    {
        Image ground = UiKit
            .Panel(parent, UiStyle.Panel, throwsShadow: true, name: "League")
            .At(UiAnchor.MiddleCenter, 0f, 0f, Width, Height);
        var slide = ground.SceneObject.AddComponent<LeagueInfosSlide>();
        slide._title = UiKit
            .Text(ground, UiStyle.WindowTitle, "")
            .At(UiAnchor.TopLeft, Edge, -24f, 600f, 72f)
            .WithText("LEAGUE_SLIDE")
            .Localized();
        slide._cupPointsThreshold = UiKit
            .Text(ground, UiStyle.Number, "", UiStyle.Gold, UiAnchor.MiddleRight)
            .At(UiAnchor.TopRight, -Edge, -24f, 300f, 72f);
        Image track = UiKit.Panel(ground, UiStyle.Ink, name: "Way").At(UiAnchor.TopLeft, Edge, -112f, Width - 2f * Edge, 14f);
        Image fill = UiKit.Shape(track, null, UiStyle.Gold, "Fill").Fill();
        slide._leagueProgressionContainer = track.SceneObject;
        slide._leagueProgressionFiller = fill.UiRect;
        slide._progressBarTip = UiKit.Shape(fill, UiShapes.Disc, UiStyle.Text, "Tip").At(UiAnchor.MiddleRight, 12f, 0f, 24f, 24f).UiRect;

        const float half = (Width - 3f * Edge) * 0.5f;
        const float third = (Width - 4f * Edge) / 3f;
        const float upper = -150f;
        const float lower = -490f;
        (slide._partsPanel, slide._partTemplate) = AddPanel(ground, Edge, upper, half, 150f, "LEAGUE_SLIDE_PARTS");
        slide._partsPanel._defilingDisplay = true;
        slide._partsPanel._maxSlots = 0;
        slide._partTemplate._maxPictureNb = ImagesPerFrame;
        (slide._tracksPanel, slide._trackTemplate) = AddPanel(ground, 2f * Edge + half, upper, half, 360f, "", "LEAGUE_SLIDE_CIRCUITS");
        slide._tracksPanel._maxSlots = 1;
        (slide._rndPanel, slide._rndTemplate) = AddPanel(ground, Edge, lower, third, 180f, "LEAGUE_SLIDE_RESEARCH");
        UiKit
            .Text(slide._rndTemplate, new TypeStyle(UiStyle.Digits, 110f), TextIcon.RESOURCE_POINTS, alignment: UiAnchor.MiddleCenter)
            .Fill();
        slide._rndTemplate._picture.Color = Color.Clear;
        (slide._racesPanel, slide._raceTemplate) = AddPanel(ground, 2f * Edge + third, lower, third, 180f, "", "LEAGUE_SLIDE_RACES");
        slide._raceTemplate.SetImage(MapPictures.Race);
        (slide._custoPanel, slide._custoTemplate) = AddPanel(
            ground,
            3f * Edge + 2f * third,
            lower,
            third,
            220f,
            isRaw: true,
            texts: ["LEAGUE_SLIDE_STICKERS", "LEAGUE_SLIDE_LIVERIES"]
        );
        slide._custoPanel._maxSlots = 2;
        return slide;
    }

    private static (LeagueInfosPanelGeneric Panel, LeagueInfosThumbnail Thumbnail) AddPanel(
        Component slide,
        float x,
        float y,
        float width,
        float thumbnail,
        params string[] texts
    ) => AddPanel(slide, x, y, width, thumbnail, isRaw: false, texts);

    /// <param name="texts">IDs of the localized texts. An empty ID adds a label whose text the game sets.</param>
    private static (LeagueInfosPanelGeneric Panel, LeagueInfosThumbnail Thumbnail) AddPanel(
        Component slide,
        float x,
        float y,
        float width,
        float thumbnail,
        bool isRaw,
        string[] texts
    )
    {
        const float height = 300f;
        float room = height - 48f - texts.Length * TextHeight;
        Image ground = UiKit.Panel(slide, UiStyle.Raised, name: "Panel").At(UiAnchor.TopLeft, x, y, width, height);
        var panel = ground.SceneObject.AddComponent<LeagueInfosPanelGeneric>();
        HorizontalLayout row = UiKit
            .Row(ground, UiStyle.SmallGap, UiAnchor.MiddleCenter)
            .At(UiAnchor.TopLeft, 16f, -16f, width - 32f, room);
        panel._parentContainer = row.UiRect;
        panel._emptyDisplayer = UiKit
            .Text(ground, UiStyle.Plain, "", UiStyle.Muted, UiAnchor.MiddleCenter)
            .At(UiAnchor.TopLeft, 16f, -16f, width - 32f, room)
            .WithText("LEAGUE_SLIDE_NOTHING")
            .AsTemplate()
            .UiRect;
        Label[] labels = texts
            .Select(
                (text, i) =>
                {
                    Label label = UiKit
                        .Fit(UiKit.Text(ground, UiStyle.Plain, "", alignment: UiAnchor.MiddleCenter))
                        .At(UiAnchor.BottomLeft, 16f, 12f + (texts.Length - 1 - i) * TextHeight, width - 32f, TextHeight);
                    return text.Length > 0 ? label.WithText(text) : label;
                }
            )
            .ToArray();
        panel._plainTexts = labels;
        panel._displayLabels = [.. labels.Select((label, i) => texts[i].Length > 0 ? label.Localized() : null)];
        return (panel, MakeThumbnail(row, thumbnail, room, isRaw).AsTemplate());
    }

    private static LeagueInfosThumbnail MakeThumbnail(HorizontalLayout row, float width, float height, bool isRaw)
    {
        UiRect frame = UiKit.Box(row, "Thumbnail").Sized(width, height);
        frame.SceneObject.AddComponent<RectMask>();
        var thumbnail = frame.SceneObject.AddComponent<LeagueInfosThumbnail>();
        thumbnail._canvasGroup = frame.SceneObject.AddComponent<CanvasGroup>();
        Graphic picture = isRaw
            ? UiKit.Box(frame, "Picture").SceneObject.AddComponent<RawImage>()
            : UiKit.Shape(frame, null, Color.White, "Picture");
        if (picture is Image image)
            image.KeepsAspectRatio = true;
        picture.UiRect.Pivot = new Vector2(0f, 1f);
        picture.UiRect.Set(new Vector2(0f, 1f), new Vector2(0f, 1f), Vector2.Zero, new Vector2(width, height));
        thumbnail._picture = picture;
        thumbnail._displayTime = 3f;
        thumbnail._maxDisplayTime = 3f;
        thumbnail._speedDefile = 12f;
        return thumbnail;
    }
}
