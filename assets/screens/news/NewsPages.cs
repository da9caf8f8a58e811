using WhatsNew;
using Zorvik.Assets.Series;
using Zorvik.Assets.Startup;
using Zorvik.Assets.Texts;
using Zorvik.AsyncResources;
using Zorvik.Kivo.Social;
using Zorvik.Localization;

namespace Zorvik.Assets.Screens;

/// <summary>The news of this version, rewritten for each release.</summary>
internal sealed class NewsPages : IStartManagers, IScreenTexts
{
    public static GameText[] Texts =>
        [
            new(
                "NEWS_CLOSING",
                "Closed by accident?",
                "Fermé par erreur ?",
                "Aus Versehen beendet?",
                "¿Cerrado sin querer?",
                "Chiuso per sbaglio?"
            ),
            new(
                "NEWS_CLOSING_TEXT",
                "If you close the game during an unfinished race, it now always asks you first.",
                "Si vous fermez le jeu avant la fin d'une course, il vous demande désormais toujours confirmation.",
                "Wenn du das Spiel vor dem Ende eines Rennens schließt, fragt es jetzt immer erst nach.",
                "Si cierras el juego antes de acabar una carrera, ahora siempre te pregunta primero.",
                "Se chiudi il gioco prima della fine di una gara, ora ti chiede sempre conferma."
            ),
            new(
                "NEWS_RENEWED",
                "Skarfjall stays with you",
                "Skarfjall reste chez vous",
                "Skarfjall bleibt bei dir",
                "Skarfjall se queda contigo",
                "Skarfjall resta con te"
            ),
            new(
                "NEWS_RENEWED_TEXT",
                "Once you have downloaded this circuit, updates of the game renew it by themselves.",
                "Une fois ce circuit téléchargé, les mises à jour du jeu le renouvellent d'elles-mêmes.",
                "Hast du diese Strecke einmal heruntergeladen, wird sie bei jedem Update des Spiels von selbst erneuert.",
                "Una vez descargado este circuito, se renueva solo con cada actualización del juego.",
                "Una volta scaricato, questo circuito si rinnova da solo a ogni aggiornamento del gioco."
            ),
            new("NEWS_COLLECTED", "A fresh start", "Un nouveau départ", "Ein neuer Anlauf", "Un nuevo comienzo", "Un nuovo inizio"),
            new(
                "NEWS_COLLECTED_TEXT",
                "If you start a grand prix over, it still shows which prizes you have already collected.",
                "Si vous recommencez un grand prix, il montre toujours les prix que vous avez déjà récupérés.",
                "Wenn du einen Grand Prix neu beginnst, siehst du weiterhin, welche Preise du schon abgeholt hast.",
                "Si empiezas de nuevo un gran premio, sigues viendo qué premios ya has recogido.",
                "Se ricominci un gran premio, vedi ancora quali premi hai già ritirato."
            ),
            new(
                "NEWS_CIRCUIT_TEXT",
                "This circuit is now on your computer: race there whenever you like.",
                "Ce circuit est maintenant sur votre ordinateur : courez-y quand vous voulez.",
                "Diese Strecke ist jetzt auf deinem Rechner: Du kannst dort fahren, wann immer du willst.",
                "Este circuito ya está en tu equipo: corre allí cuando quieras.",
                "Questo circuito ora è sul tuo computer: corri lì quando vuoi."
            ),
            .. DownloadableCircuits.All.Select(static circuit => new GameText(TitleOf(circuit), circuit.Name)),
        ];

    public static void AddTo(StartParts start)
    {
        start.Managers.AddComponent<WhatsNewManager>()._database = start.Content.Data<WhatsNewDatabase>("News", static news =>
            news.Instance = MakeDatabase()
        );
        start.Managers.AddComponent<AppRatingManager>();
    }

    public static WhatsNewDatabaseParameters MakeDatabase() =>
        new()
        {
            _containers =
            [
                new WhatsNewContainer
                {
                    _uniqueId = "Version",
                    _pages =
                    [
                        Page("NEWS_CLOSING", "NEWS_CLOSING_TEXT", SeriesCircuits.All[3].Design.PicturePath),
                        Page("NEWS_RENEWED", "NEWS_RENEWED_TEXT", SeriesCircuits.All[6].Design.PicturePath),
                        Page("NEWS_COLLECTED", "NEWS_COLLECTED_TEXT", NewsPictures.Cars),
                    ],
                },
                .. DownloadableCircuits.All.Select(static circuit => new WhatsNewContainer
                {
                    _uniqueId = circuit.TagName,
                    _versionContainer = false,
                    _pages = [Page(TitleOf(circuit), "NEWS_CIRCUIT_TEXT", circuit.PicturePath)],
                }),
            ],
        };

    private static string TitleOf(CircuitDesign circuit) => $"NEWS_CIRCUIT_{circuit.LevelName.ToUpperInvariant()}";

    private static WhatsNewPage Page(string title, string text, string picture) =>
        new()
        {
            _title = new LocalizedString(title),
            _body = new LocalizedString(text),
            _imageResourcePath = new ResourcePath("", picture),
        };
}
