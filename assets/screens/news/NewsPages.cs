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
        new("NEWS_ISLAND", "An island full of races", "Une île pleine de courses", "Eine Insel voller Rennen", "Una isla llena de carreras", "Un'isola piena di gare"),
        new("NEWS_ISLAND_TEXT", "The world map has new land, water and signs. Open it under “More races” for championships, daily events and a league of its own.",
            "La carte du monde a de nouvelles terres, de l'eau et des panneaux. « Plus de courses » y mène : championnats, épreuves du jour et une ligue à part.",
            "Die Weltkarte hat neues Land, Wasser und neue Schilder. „Weitere Rennen“ führt dorthin: zu Meisterschaften, Rennen des Tages und einer eigenen Liga.",
            "El mapa del mundo tiene nuevas tierras, agua y señales. «Más carreras» lleva allí: campeonatos, eventos del día y una liga propia.",
            "La mappa del mondo ha nuove terre, acqua e segnali. «Altre gare» porta lì: campionati, eventi del giorno e una lega tutta sua."),
        new("NEWS_BENCH", "Your car in the workshop", "Votre voiture à l'atelier", "Dein Auto in der Werkstatt", "Tu coche en el taller", "La tua auto in officina"),
        new("NEWS_BENCH_TEXT", "Research shows your car next to its parts, and what a part would change before you fit it.",
            "La recherche montre votre voiture à côté de ses pièces, et ce qu'une pièce changerait avant de la monter.",
            "Die Forschung zeigt dein Auto neben seinen Teilen, und was ein Teil ändern würde, bevor du es einbaust.",
            "La investigación muestra tu coche junto a sus piezas, y lo que cambiaría una pieza antes de montarla.",
            "La ricerca mostra la tua auto accanto ai suoi pezzi, e cosa cambierebbe un pezzo prima di montarlo."),
        new("NEWS_PAY", "Duels pay more", "Les duels rapportent plus", "Duelle bringen mehr", "Los duelos dan más", "I duelli rendono di più"),
        new("NEWS_PAY_TEXT", "Every sector you win in a duel earns twice the research points. And when two friends drive to the end, only one of them loses, whatever breaks on the way.",
            "Chaque secteur gagné en duel rapporte le double de points de recherche. Et de deux amis qui vont au bout, un seul perd, quoi qu'il casse en route.",
            "Jeder gewonnene Sektor im Duell bringt doppelt so viele Forschungspunkte. Und von zwei Freunden, die zu Ende fahren, verliert nur einer, was auch unterwegs bricht.",
            "Cada sector ganado en un duelo da el doble de puntos de investigación. Y de dos amigos que llegan al final solo pierde uno, se rompa lo que se rompa.",
            "Ogni settore vinto in duello porta il doppio dei punti ricerca. E di due amici che arrivano in fondo perde uno solo, qualunque cosa si rompa."),
        new("NEWS_TOGETHER", "Nobody is left behind", "Personne ne reste derrière", "Niemand bleibt zurück", "Nadie se queda atrás", "Nessuno resta indietro"),
        new("NEWS_TOGETHER_TEXT", "Split-screen races go on when a gamepad drops out. And when a season has ended, your prize is waiting the next time you start the game.",
            "En écran partagé, la course continue quand une manette décroche. Et quand une saison est finie, son prix vous attend au lancement du jeu.",
            "Im Splitscreen geht das Rennen weiter, wenn ein Gamepad ausfällt. Und ist eine Saison vorbei, wartet ihr Preis beim Start des Spiels auf dich.",
            "En pantalla dividida la carrera sigue cuando falla un mando. Y cuando acaba una temporada, su premio te espera al abrir el juego.",
            "A schermo diviso la gara continua quando un gamepad si scollega. E quando una stagione è finita, il suo premio ti aspetta all'avvio del gioco."),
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
                    Page("NEWS_ISLAND", "NEWS_ISLAND_TEXT", NewsPictures.Island), Page("NEWS_BENCH", "NEWS_BENCH_TEXT", NewsPictures.Parts),
                    Page("NEWS_PAY", "NEWS_PAY_TEXT", SeriesCircuits.All[2].Design.PicturePath), Page("NEWS_TOGETHER", "NEWS_TOGETHER_TEXT", NewsPictures.Cars),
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
