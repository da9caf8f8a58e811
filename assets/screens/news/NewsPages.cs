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
            new("NEWS_SELECTION", "Always in sight", "Toujours sous vos yeux", "Immer im Blick", "Siempre a la vista", "Sempre in vista"),
            new(
                "NEWS_SELECTION_TEXT",
                "When you choose with a gamepad or the arrow keys, lists now scroll along.",
                "Quand vous choisissez à la manette ou avec les flèches, les listes défilent désormais avec vous.",
                "Wenn du mit dem Gamepad oder den Pfeiltasten auswählst, laufen die Listen jetzt mit.",
                "Cuando eliges con el mando o las flechas, las listas ahora se mueven contigo.",
                "Quando scegli con il gamepad o con le frecce, ora gli elenchi scorrono con te."
            ),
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
                "If closing the game would cost you a race, it asks first. In split screen, everyone can now answer.",
                "Si fermer le jeu vous coûte une course, il vous demande d'abord confirmation. En écran partagé, chacun peut désormais répondre.",
                "Kostet dich das Schließen ein Rennen, fragt das Spiel erst nach. Im Splitscreen kann jetzt jeder antworten.",
                "Si cerrar el juego te cuesta una carrera, antes te pregunta. En pantalla dividida, ahora puede responder cualquiera.",
                "Se chiudere il gioco ti costa una gara, prima te lo chiede. A schermo diviso, ora può rispondere chiunque."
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
                        Page("NEWS_SELECTION", "NEWS_SELECTION_TEXT", NewsPictures.Cars),
                        Page("NEWS_CLOSING", "NEWS_CLOSING_TEXT", SeriesCircuits.All[3].Design.PicturePath),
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
