using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Event.UI;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.UI;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>The page of the grands prix with all its screens.</summary>
internal sealed class GrandPrixPage : IScreenTexts
{
    public static GameText[] Texts =>
        [
            new("GP_PAGE", "Grands prix", "Grands prix", "Grands Prix", "Grandes premios", "Gran premi"),
            new(
                "GP_PROGRESS",
                "%%done%% of %%all%% completed",
                "%%done%% sur %%all%% courus",
                "%%done%% von %%all%% gefahren",
                "%%done%% de %%all%% corridos",
                "%%done%% di %%all%% corsi"
            ),
            new(
                "GP_NO_SEASON",
                "The next season will be announced here.",
                "La prochaine saison sera annoncée ici.",
                "Die nächste Saison wird hier angekündigt.",
                "Aquí se anunciará la próxima temporada.",
                "La prossima stagione sarà annunciata qui."
            ),
            new("GP_ENDS", "Ends in %%time%%", "Fin dans %%time%%", "Endet in %%time%%", "Termina en %%time%%", "Finisce tra %%time%%"),
            new(
                "GP_STARTS",
                "Starts in %%time%%",
                "Début dans %%time%%",
                "Beginnt in %%time%%",
                "Empieza en %%time%%",
                "Inizia tra %%time%%"
            ),
            new(
                "GP_SEASON_STARTS",
                "Season in %%time%%",
                "Saison dans %%time%%",
                "Saison in %%time%%",
                "Temporada en %%time%%",
                "Stagione tra %%time%%"
            ),
        ];

    /// <summary>Adds the page. On all of its screens, arrow keys select the nearest control.</summary>
    public static void Add(UIMainMenu menu, ContentOutput content)
    {
        UiRect box = UiKit.Box(menu, "Grands prix").Fill();
        var panel = box.SceneObject.AddComponent<GPEventMainMenuPanel>();
        menu._gpEventPanel = panel;
        DuelPages.ShadeLeft(box);
        GPEventUISeasonOverviewSubPanel seasons = SeasonsPage.Add(box, content);
        GPEventUISeasonSubPanel season = SeasonPage.Add(box, seasons._seasonOverviewItemTemplate._eventColorPalette, content);
        panel._subPanels =
        [
            seasons,
            SeasonsPage.AddWait(box),
            season,
            SeriesPage.Add(box),
            RanksPage.Add(box, content),
            RewardBand.AddPage(box, content),
        ];
        box.SceneObject.SetActive(false);
    }

    /// <summary>Shows a countdown and the track's flag above the page's button.</summary>
    public static void AddInfos(MainMenuNavigatorButton button)
    {
        var infos = button.SceneObject.AddComponent<KivoEventButtonInfos>();
        infos._endLocalizedUID = new("GP_ENDS");
        infos._previewLocalizedUID = new("GP_STARTS");
        infos._previewSeasonLocalizedUID = new("GP_SEASON_STARTS");
        infos._flag = UiKit.Shape(button, null, Color.White.WithAlpha(0f), "Flag").At(UiAnchor.TopRight, -2f, 27f, 36f, 24f);
        Label banner = UiKit
            .Fit(UiKit.Text(button, UiStyle.Small, "", UiStyle.Gold, UiAnchor.MiddleCenter))
            .At(UiAnchor.TopLeft, 24f, 30f, 160f, 30f);
        button._bannerHighlightedText = banner.WithText("GP_ENDS").Localized();
        banner.SceneObject.SetActive(false);
        UiKit.UsedTextIds.Add("GP_STARTS");
        UiKit.UsedTextIds.Add("GP_SEASON_STARTS");
    }
}
