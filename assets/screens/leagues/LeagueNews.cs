using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>The popup for a change of league.</summary>
internal sealed class LeagueNews : IScreenTexts
{
    private const float EmblemSize = 190f;

    public static GameText[] Texts =>
        [
            new(
                "LEAGUE_NEWS_TITLE",
                "Welcome to league %%leagueTier%%",
                "Bienvenue en ligue %%leagueTier%%",
                "Willkommen in Liga %%leagueTier%%",
                "Te damos la bienvenida a la liga %%leagueTier%%",
                "Benvenuto nella lega %%leagueTier%%"
            ),
            new(
                "LEAGUE_NEWS_UP",
                "You've earned your promotion. League %%leagueTier%% pays more, and its drivers know it.",
                "Vous avez gagné votre place. La ligue %%leagueTier%% rapporte plus, et ses pilotes le savent.",
                "Du hast dich hochgefahren. Liga %%leagueTier%% zahlt besser, und ihre Fahrer wissen das.",
                "Te has ganado el ascenso. La liga %%leagueTier%% paga más, y sus pilotos lo saben.",
                "Ti sei guadagnato la promozione. La lega %%leagueTier%% paga di più, e i suoi piloti lo sanno."
            ),
            new(
                "LEAGUE_NEWS_ELITE",
                "Welcome to the elite",
                "Bienvenue dans l'élite",
                "Willkommen in der Elite",
                "Te damos la bienvenida a la élite",
                "Benvenuto nell'élite"
            ),
            new(
                "LEAGUE_NEWS_ELITE_UP",
                "This is the top league. Every month brings a new season, and the best drivers take its prizes.",
                "C'est la plus haute ligue. Chaque mois, une nouvelle saison commence, et les meilleurs gagnent ses prix.",
                "Eine höhere Liga gibt es nicht. Jeden Monat beginnt eine neue Saison, und die Besten holen ihre Preise.",
                "No hay liga más alta. Cada mes empieza una nueva temporada, y los mejores se llevan sus premios.",
                "Non esiste lega più alta. Ogni mese inizia una nuova stagione, e i migliori ne vincono i premi."
            ),
            new(
                "LEAGUE_NEWS_DOWN",
                "A few races didn't go your way. Win some in league %%leagueTier%%, and you'll be back.",
                "Quelques courses ont mal tourné. Gagnez en ligue %%leagueTier%% et vous remonterez vite.",
                "Ein paar Rennen liefen schief. Mit einigen Siegen in Liga %%leagueTier%% bist du wieder oben.",
                "Algunas carreras salieron mal. Con unas victorias en la liga %%leagueTier%% estarás de vuelta.",
                "Qualche gara è andata storta. Con qualche vittoria nella lega %%leagueTier%% tornerai su."
            ),
            new(
                "LEAGUE_NEWS_SLOTS",
                "Your setups have new slots for parts.",
                "De nouveaux emplacements de pièces sont ouverts.",
                "In deinen Setups ist Platz für neue Teile.",
                "Hay nuevos huecos para piezas.",
                "Ci sono nuovi spazi per i pezzi."
            ),
        ];

    public static LeagueChangeWidget Add(Component popups)
    {
        UiRect root = UiKit.Box(popups, "League").Fill();
        root.SceneObject.AddComponent<CanvasGroup>();
        var popup = root.SceneObject.AddComponent<LeagueChangeWidget>();
        UiRect window = UiKit.Box(root, "Window").Fill();
        popup._modalPanel = window.SceneObject;
        popup._modalPanel.SetActive(false);
        var dialog = new DialogFrame(window, 900f);
        popup._title = dialog.Title.WithText("LEAGUE_NEWS_TITLE").Localized();
        popup._leagueTitleString = new LocalizedString("LEAGUE_NEWS_TITLE");
        popup._leagueUpString = new LocalizedString("LEAGUE_NEWS_UP");
        popup._eliteTitleString = new LocalizedString("LEAGUE_NEWS_ELITE");
        popup._eliteUpString = new LocalizedString("LEAGUE_NEWS_ELITE_UP");
        UiKit.UsedTextIds.UnionWith(["LEAGUE_NEWS_ELITE", "LEAGUE_NEWS_ELITE_UP"]);
        (popup._leagueUpPanel, popup._iconNumberUp, popup._leagueUpText) = AddPanel(dialog.Content, isUp: true);
        (popup._leagueDownPanel, popup._iconNumberDown, popup._leagueDownText) = AddPanel(dialog.Content, isUp: false);
        Label slots = UiKit
            .Text(dialog.Content, UiStyle.Small, "", UiStyle.Good, UiAnchor.MiddleCenter)
            .Sized(height: 40f)
            .WithText("LEAGUE_NEWS_SLOTS");
        popup._slotsUnlockedObject = slots.SceneObject;
        popup._slotsUnlockedObject.SetActive(false);
        dialog.AddAnswer(popup.OnOkButtonClicked, isMain: true).WithText("GP_CONTINUE");
        return popup;
    }

    private static (SceneObject Panel, Label Number, LocalizedRichText Text) AddPanel(VerticalLayout content, bool isUp)
    {
        Color color = isUp ? UiStyle.Gold : UiStyle.Muted;
        VerticalLayout panel = UiKit.Column(content, UiStyle.Gap);
        UiRect room = UiKit.Box(panel, "Emblem").Sized(height: EmblemSize + 20f);
        Label number = LeagueMarkers.AddEmblem(room, color, EmblemSize);
        Label text = UiKit
            .Paragraph(panel, UiStyle.Plain, alignment: UiAnchor.TopCenter)
            .WithText(isUp ? "LEAGUE_NEWS_UP" : "LEAGUE_NEWS_DOWN");
        panel.SceneObject.SetActive(false);
        return (panel.SceneObject, number, text.Localized());
    }
}
