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
                "NEWS_IN_TIME",
                "No race against the clock",
                "Le temps ne presse plus",
                "Kein Rennen gegen die Uhr",
                "Sin correr contra el reloj",
                "Senza guardare l'orologio"
            ),
            new(
                "NEWS_IN_TIME_TEXT",
                "Daily missions no longer expire while you race, and a grand prix counts if you start it in time.",
                "Les missions du jour n'expirent plus pendant une course, et un grand prix compte si vous le commencez à temps.",
                "Tägliche Missionen laufen nicht mehr ab, während du fährst, und ein Grand Prix zählt, wenn du ihn rechtzeitig beginnst.",
                "Las misiones diarias ya no caducan mientras corres, y un gran premio cuenta si lo empiezas a tiempo.",
                "Le missioni del giorno non scadono più mentre corri, e un gran premio conta se lo inizi in tempo."
            ),
            new(
                "NEWS_RECORDS",
                "Your records are safe",
                "Vos records sont à l'abri",
                "Deine Rekorde sind sicher",
                "Tus récords están a salvo",
                "I tuoi record sono al sicuro"
            ),
            new(
                "NEWS_RECORDS_TEXT",
                "Your best lap, top speed and distance are kept, even if the game closes or the connection breaks during a race.",
                "Votre meilleur tour, votre vitesse de pointe et votre distance sont conservés, même si le jeu se ferme ou si la connexion est coupée en pleine course.",
                "Deine beste Runde, dein Spitzentempo und deine Kilometer bleiben erhalten, auch wenn das Spiel mitten im Rennen endet oder die Verbindung abbricht.",
                "Tu mejor vuelta, tu velocidad máxima y tu distancia se conservan, aunque el juego se cierre o se corte la conexión en plena carrera.",
                "Il giro migliore, la velocità massima e la distanza restano tuoi, anche se il gioco si chiude o la connessione cade durante una gara."
            ),
            new(
                "NEWS_VIEWS",
                "See where you'll race",
                "Voyez où vous courrez",
                "Sieh, wo du fahren wirst",
                "Mira dónde correrás",
                "Guarda dove correrai"
            ),
            new(
                "NEWS_VIEWS_TEXT",
                "The menus show each circuit as it really looks. And at night, the boards before the corners are lit.",
                "Les menus montrent chaque circuit tel qu'il est. Et la nuit, les panneaux avant les virages sont éclairés.",
                "Die Menüs zeigen jede Strecke so, wie sie wirklich aussieht. Und nachts leuchten die Schilder vor den Kurven.",
                "Los menús muestran cada circuito tal como es. Y de noche se iluminan los carteles antes de las curvas.",
                "I menu mostrano ogni circuito com'è davvero. E di notte i cartelli prima delle curve sono illuminati."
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
                        Page("NEWS_IN_TIME", "NEWS_IN_TIME_TEXT", NewsPictures.Cars),
                        Page("NEWS_RECORDS", "NEWS_RECORDS_TEXT", SeriesCircuits.All[6].Design.PicturePath),
                        Page("NEWS_VIEWS", "NEWS_VIEWS_TEXT", SeriesCircuits.All[3].Design.PicturePath),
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
