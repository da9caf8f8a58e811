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
        new("NEWS_SIGHTS", "Circuits worth the journey", "Des circuits qui valent le voyage", "Strecken, die eine Reise wert sind", "Circuitos que merecen el viaje", "Circuiti che valgono il viaggio"),
        new("NEWS_SIGHTS_TEXT", "Look up at the end of the straight: a castle, a waterfall or a snowy mountain. In the evening, the lights come on in the towns.",
            "Levez les yeux au bout de la ligne droite : un château, une cascade ou une montagne enneigée. Le soir, les villes s'illuminent.",
            "Schau auf am Ende der Geraden: eine Burg, ein Wasserfall oder ein verschneiter Berg. Am Abend gehen in den Orten die Lichter an.",
            "Levanta la vista al final de la recta: un castillo, una cascada o una montaña nevada. Al atardecer se encienden las luces de los pueblos.",
            "Alza lo sguardo in fondo al rettilineo: un castello, una cascata o una montagna innevata. La sera nei paesi si accendono le luci."),
        new("NEWS_AIDS", "Help you can feel", "Des aides qui se sentent", "Hilfe, die man spürt", "Ayudas que se notan", "Aiuti che si sentono"),
        new("NEWS_AIDS_TEXT", "The braking aid now keeps even the fastest cars on the road, and the stability setting also works when you drive with keys.",
            "L'aide au freinage garde désormais même les voitures les plus rapides sur la piste, et la stabilité se règle aussi quand vous pilotez au clavier.",
            "Die Bremshilfe hält jetzt auch die schnellsten Autos auf der Strecke, und die Stabilität lässt sich auch einstellen, wenn du mit Tasten fährst.",
            "La ayuda al frenado mantiene en pista hasta los coches más rápidos, y la estabilidad también se ajusta si conduces con teclas.",
            "L'aiuto alla frenata tiene in pista anche le auto più veloci, e la stabilità si regola anche se guidi con i tasti."),
        new("NEWS_REWIND", "A rewind that takes it all back", "Un retour qui efface tout", "Zurückspulen macht alles gut", "Un rebobinado que lo borra todo", "Un riavvolgimento che cancella tutto"),
        new("NEWS_REWIND_TEXT", "When you rewind a race, penalties after that moment are taken back, too.",
            "Quand vous revenez en arrière dans une course, les pénalités reçues après ce moment sont annulées aussi.",
            "Wenn du ein Rennen zurückspulst, verschwinden auch die Strafen, die du nach diesem Moment bekommen hast.",
            "Al rebobinar una carrera también se anulan las penalizaciones posteriores a ese momento.",
            "Quando riavvolgi una gara, si annullano anche le penalità ricevute dopo quel momento."),
        new("NEWS_OWNED", "What you've won stays yours", "Ce que vous gagnez reste à vous", "Was du gewinnst, bleibt dir", "Lo que ganas es tuyo", "Ciò che vinci resta tuo"),
        new("NEWS_OWNED_TEXT", "Rewards that wait on the world map keep their money, however many there are. And a team's pack gives you points for helmets you already own.",
            "Les récompenses en attente sur la carte gardent leur argent, quel que soit leur nombre. Et le pack d'une écurie vous donne des points pour les casques que vous avez déjà.",
            "Belohnungen, die auf der Weltkarte warten, behalten ihr Geld, egal wie viele es sind. Und das Paket eines Teams gibt dir Punkte für Helme, die du schon hast.",
            "Las recompensas que esperan en el mapa conservan su dinero, sean cuantas sean. Y el lote de un equipo te da puntos por los cascos que ya tienes.",
            "Le ricompense in attesa sulla mappa conservano il loro denaro, quante che siano. E il pacchetto di una scuderia ti dà punti per i caschi che hai già."),
        new("NEWS_CIRCUIT_TEXT", "This circuit is now on your computer: race there whenever you like.", "Ce circuit est maintenant sur votre ordinateur : courez-y quand vous voulez.",
            "Diese Strecke ist jetzt auf deinem Rechner: Du kannst dort fahren, wann immer du willst.", "Este circuito ya está en tu equipo: corre allí cuando quieras.",
            "Questo circuito ora è sul tuo computer: corri lì quando vuoi."),
        .. DownloadableCircuits.All.Select(static circuit => new GameText(TitleOf(circuit), circuit.Name)),
    ];

    public static void AddTo(StartParts start)
    {
        start.Managers.AddComponent<WhatsNewManager>()._database = start.Content.Data<WhatsNewDatabase>("News", static news => news.Instance = MakeDatabase());
        start.Managers.AddComponent<AppRatingManager>();
    }

    public static WhatsNewDatabaseParameters MakeDatabase() => new()
    {
        _containers =
        [
            new WhatsNewContainer
            {
                _uniqueId = "Version",
                _pages =
                [
                    Page("NEWS_SIGHTS", "NEWS_SIGHTS_TEXT", SeriesCircuits.All[3].Design.PicturePath), Page("NEWS_AIDS", "NEWS_AIDS_TEXT", NewsPictures.Cars),
                    Page("NEWS_REWIND", "NEWS_REWIND_TEXT", SeriesCircuits.All[2].Design.PicturePath), Page("NEWS_OWNED", "NEWS_OWNED_TEXT", NewsPictures.Island),
                ],
            },
            .. DownloadableCircuits.All.Select(static circuit => new WhatsNewContainer { _uniqueId = circuit.TagName, _versionContainer = false, _pages = [Page(TitleOf(circuit), "NEWS_CIRCUIT_TEXT", circuit.PicturePath)] }),
        ],
    };

    private static string TitleOf(CircuitDesign circuit) => $"NEWS_CIRCUIT_{circuit.LevelName.ToUpperInvariant()}";

    private static WhatsNewPage Page(string title, string text, string picture) => new()
    {
        _title = new LocalizedString(title), _body = new LocalizedString(text), _imageResourcePath = new ResourcePath("", picture),
    };
}
