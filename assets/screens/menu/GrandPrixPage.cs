using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Event.UI;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.UI;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>The season's calendar, and each grand prix behind it.</summary>
internal sealed class GrandPrixPage : IScreenTexts
{
    private const float Bottom = PageBar.Height + 28f, CardWidth = 230f, CardHeight = 300f, SessionWidth = 560f, SessionHeight = 68f;

    public static GameText[] Texts =>
    [
        new("GP_PAGE", "Grands prix", "Grands prix", "Grands Prix", "Grandes premios", "Gran premi"),
        new("GP_PROGRESS", "%%done%% of %%all%% driven", "%%done%% sur %%all%% courus", "%%done%% von %%all%% gefahren", "%%done%% de %%all%% corridos",
            "%%done%% di %%all%% corsi"),
        new("GP_NEXT", "Next grand prix", "Prochain grand prix", "Nächster Grand Prix", "Próximo gran premio", "Prossimo gran premio"),
        new("GP_NO_SEASON", "The next season will be announced here.", "La prochaine saison sera annoncée ici.", "Die nächste Saison wird hier angekündigt.",
            "Aquí se anunciará la próxima temporada.", "La prossima stagione sarà annunciata qui."),
        new("GP_ENDS", "Ends in %%time%%", "Fin dans %%time%%", "Endet in %%time%%", "Termina en %%time%%", "Finisce tra %%time%%"),
        new("GP_STARTS", "Starts in %%time%%", "Début dans %%time%%", "Beginnt in %%time%%", "Empieza en %%time%%", "Inizia tra %%time%%"),
        new("GP_SEASON_STARTS", "Season in %%time%%", "Saison dans %%time%%", "Saison in %%time%%", "Temporada en %%time%%", "Stagione tra %%time%%"),
    ];

    /// <summary>Answers the rows of controls of both screens.</summary>
    public static (Transform[] Season, Transform[] Series) Add(UIMainMenu menu, ContentOutput content)
    {
        UiRect box = UiKit.Box(menu, "Grands prix").Fill();
        var panel = box.SceneObject.AddComponent<GPEventMainMenuPanel>();
        menu._gpEventPanel = panel;
        DuelPages.ShadeLeft(box);
        Transform[] season = AddSeason(box, out GPEventUISeasonSubPanel calendar), series = AddSeries(box, out GPEventUISeriesSubPanel sessions);
        panel._subPanels = [SeasonsPage.Add(box, content), SeasonsPage.AddWait(box), calendar, sessions];
        box.SceneObject.SetActive(false);
        return (season, series);
    }

    /// <summary>On the page's button: whose track it is, and above it how long that lasts.</summary>
    public static void AddInfos(MainMenuNavigatorButton button)
    {
        var infos = button.SceneObject.AddComponent<KivoEventButtonInfos>();
        (infos._endLocalizedUID, infos._previewLocalizedUID, infos._previewSeasonLocalizedUID) = (new("GP_ENDS"), new("GP_STARTS"), new("GP_SEASON_STARTS"));
        infos._flag = UiKit.Shape(button, null, Color.White.WithAlpha(0f), "Flag").At(UiAnchor.TopRight, -8f, 12f, 36f, 24f);
        Label banner = UiKit.Fit(UiKit.Text(button, UiStyle.Small, "", UiStyle.Gold, UiAnchor.MiddleCenter)).At(UiAnchor.TopCenter, 0f, 30f, 236f, 30f);
        button._bannerHighlightedText = banner.Says("GP_ENDS").Localized();
        banner.SceneObject.SetActive(false);
        UiKit.SaidTexts.Add("GP_STARTS");
        UiKit.SaidTexts.Add("GP_SEASON_STARTS");
    }

    private static Transform[] AddSeason(UiRect box, out GPEventUISeasonSubPanel panel)
    {
        UiRect place = UiKit.Box(box, "Season").Fill();
        panel = place.SceneObject.AddComponent<GPEventUISeasonSubPanel>();
        UiKit.Shape(place, null, UiStyle.Accent, "Mark").At(UiAnchor.TopLeft, UiStyle.Margin + 14f, -MenuHeader.Height - 82f, 14f, 100f).Slant = UiStyle.Slant;
        panel._progress = UiKit.Text(place, UiStyle.Action, "", UiStyle.Gold)
            .At(UiAnchor.TopLeft, UiStyle.Margin + 62f, -MenuHeader.Height - 34f, 800f, 44f).Says("GP_PROGRESS").Localized();
        panel._seasonName = UiKit.Fit(UiKit.Text(place, new TypeStyle(UiStyle.Display, 92f), "")).At(UiAnchor.TopLeft, UiStyle.Margin + 52f, -MenuHeader.Height - 76f, 1200f, 112f);
        panel._noSeason = UiKit.Text(place, UiStyle.Heading, "", UiStyle.Quiet).At(UiAnchor.MiddleLeft, UiStyle.Margin + 30f, 0f, 1100f, 60f).Says("GP_NO_SEASON").SceneObject;

        Button next = panel._nextButton = UiKit.Button(place, "", isMain: true)
            .At(UiAnchor.BottomLeft, UiStyle.Margin, Bottom + CardHeight + 52f, 460f, UiStyle.ButtonHeight).Calls(panel.OpenNextEvent).Says("GP_NEXT");
        panel._defaultSelectable = next.SceneObject;
        UiRect row = UiKit.Box(place, "Calendar");
        row.Pivot = new Vector2(0.5f, 0f);
        row.Set(Vector2.Zero, new Vector2(1f, 0f), new Vector2(0f, Bottom), new Vector2(-2f * UiStyle.Margin, CardHeight + 28f));
        panel._calendar = row.LongRow(out GPEventCalendarItem card, CardWidth, CardHeight + 28f);
        panel._calendar._scrollRect!.Fill();
        Fill(card, panel);
        // The cards find their neighbours themselves, and the button the nearest of them.
        next.Navigation = new Navigation { Mode = NavigationMode.Automatic };
        return [];
    }

    private static void Fill(GPEventCalendarItem card, GPEventUISeasonSubPanel panel)
    {
        card._panel = panel;
        card.Calls(card.OnClick);
        Image picture = UiKit.Shape(card, null, Color.White, "Track").Fill(30f, 112f, 10f, 10f);
        (picture.Covers, picture.Slant) = (true, UiStyle.Slant);
        card._picture = card.SceneObject.AddComponent<AsyncSpriteLoader>();
        (card._picture._image, card._picture._animationSprite) = (picture, UiKit.Spinner(picture, UiStyle.Quiet).At(UiAnchor.MiddleCenter, 0f, 0f, 48f, 48f).SceneObject);
        card._location = card.SceneObject.AddComponent<LocationWidget>();
        card._location._flagImage = UiKit.Shape(card, null, Color.White.WithAlpha(0f), "Flag").At(UiAnchor.TopLeft, 66f, -20f, 36f, 24f);
        card._location._locationText = UiKit.Fit(UiKit.Text(card, UiStyle.Action, "")).At(UiAnchor.BottomLeft, 28f, 64f, CardWidth - 60f, 40f);
        card._points = UiKit.Fit(UiKit.Text(card, UiStyle.Number, "", UiStyle.Gold)).At(UiAnchor.BottomLeft, 18f, 14f, CardWidth - 104f, 44f);
        card._openingDay = UiKit.Fit(UiKit.Text(card, UiStyle.Action, "", UiStyle.Quiet)).At(UiAnchor.BottomLeft, 18f, 14f, CardWidth - 60f, 44f);
        card._sessions = card.SceneObject.AddComponent<DynamicPointProgressBar>();
        card._sessions._pointsParent = UiKit.Row(card, 8f, UiAnchor.MiddleRight).At(UiAnchor.TopRight, -36f, -20f, 120f, 18f).UiRect;
        card._sessions._pointImageTemplate = UiKit.Shape(card, UiShapes.Disc, UiStyle.Text, "Session").Sized(16f, 16f).AsTemplate();
        (card._sessions._currentColor, card._sessions._addedPointsColor, card._sessions._emptyColor) = (UiStyle.Good, UiStyle.Gold, UiStyle.Ink.WithAlpha(0.6f));
        card._completedMark = UiKit.Shape(card, UiShapes.Ticked, UiStyle.Good, "Completed").At(UiAnchor.BottomRight, -34f, 18f, 36f, 36f).SceneObject;
    }

    private static Transform[] AddSeries(UiRect box, out GPEventUISeriesSubPanel panel)
    {
        UiRect place = UiKit.Box(box, "Series").Fill();
        panel = place.SceneObject.AddComponent<GPEventUISeriesSubPanel>();
        panel._trackData = TrackPanel.Add(UiKit.Box(place, "Facts").Fill(bottom: 64f, top: -64f), out _);
        panel._trackData._trackShapeImage.At(UiAnchor.TopRight, -UiStyle.Margin - 40f, -MenuHeader.Height - 104f, 320f, 320f);

        VerticalLayout rows = UiKit.Column(place, 8f).At(UiAnchor.BottomRight, -UiStyle.Margin, Bottom + UiStyle.ButtonHeight + 28f, SessionWidth, 3f * SessionHeight + 16f);
        panel._sessions = [.. new[] { "GPEVENTS_SERIES_TYPE_QUALIF", "GPEVENTS_SERIES_TYPE_RACE_START", "GPEVENTS_SERIES_TYPE_RACE_END" }.Select(name => AddSession(rows, name))];

        Button drive = UiKit.Button(place, "", isMain: true).At(UiAnchor.BottomRight, -UiStyle.Margin, Bottom, SessionWidth, UiStyle.ButtonHeight)
            .Calls(panel.Drive).Says("MENU_GRAND_PRIX");
        panel._entry = drive.SceneObject.AddComponent<GrandPrixEntry>();
        (panel._entry._button, panel._entry._text) = (drive, drive.Localized());
        panel._defaultSelectable = drive.SceneObject;
        return [drive.Transform];
    }

    private static GPEventSessionRow AddSession(VerticalLayout rows, string name)
    {
        Image row = UiKit.Panel(rows, UiStyle.Ink.WithAlpha(0.66f), UiStyle.Slant, name: name).Sized(SessionWidth, SessionHeight);
        var session = row.SceneObject.AddComponent<GPEventSessionRow>();
        Image light = UiKit.Shape(row, null, Color.Clear, "Light").At(UiAnchor.MiddleLeft, 14f, 0f, 10f, SessionHeight - 16f);
        light.Slant = UiStyle.Slant;
        session._light = light.Colors(UiStyle.Accent, Color.Clear);
        UiKit.Fit(UiKit.Text(row, UiStyle.Action, "")).Fill(44f, 0f, 180f).Says(name);
        session._best = UiKit.Text(row, UiStyle.Number, "", UiStyle.Gold, UiAnchor.MiddleRight).At(UiAnchor.MiddleRight, -26f, 0f, 150f, 44f);
        session._lockedMark = UiKit.Shape(row, UiShapes.Lock, UiStyle.Quiet, "Locked").At(UiAnchor.MiddleRight, -28f, 0f, 32f, 32f).SceneObject;
        return session;
    }
}
