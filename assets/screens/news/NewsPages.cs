using WhatsNew;
using Zorvik.Assets.Series;
using Zorvik.Assets.Startup;
using Zorvik.Assets.Texts;
using Zorvik.AsyncResources;
using Zorvik.Kivo.Social;
using Zorvik.Localization;

namespace Zorvik.Assets.Screens;

/// <summary>What this version has brought, and who tells it. The pages are written anew for each version.</summary>
internal sealed class NewsPages : IStartManagers, IScreenTexts
{
    public static GameText[] Texts =>
    [
        new("NEWS_PARTS", "Parts of your own", "Vos propres pièces", "Eigene Teile", "Tus propias piezas", "Pezzi tutti tuoi"),
        new("NEWS_PARTS_TEXT", "Victories in duels now bring blueprints. Research turns them into parts, and parts into seconds.",
            "Les victoires en duel rapportent désormais des plans. La recherche en fait des pièces, et les pièces font gagner des secondes.",
            "Siege in Duellen bringen jetzt Baupläne. Die Forschung macht daraus Teile, und Teile machen dich schneller.",
            "Las victorias en duelo ahora traen planos. La investigación los convierte en piezas, y las piezas en segundos.",
            "Le vittorie nei duelli ora portano progetti. La ricerca li trasforma in pezzi, e i pezzi in secondi."),
        new("NEWS_LEAGUES", "Every league pays", "Chaque ligue rapporte", "Jede Liga lohnt sich", "Cada liga tiene premio", "Ogni lega ha il suo premio"),
        new("NEWS_LEAGUES_TEXT", "Rewards now wait all along the way from the beginners' league to the elite.",
            "Des récompenses jalonnent désormais tout le chemin, de la ligue des débutants à l'élite.",
            "Auf dem ganzen Weg von der Anfängerliga bis zur Elite warten jetzt Belohnungen.",
            "Ahora hay recompensas en todo el camino, desde la liga de principiantes hasta la élite.",
            "Ora ci sono ricompense lungo tutto il cammino, dalla lega dei principianti all'élite."),
        new("NEWS_CIRCUIT_TEXT", "This circuit is on your machine now: you can race there whenever you like.", "Ce circuit est maintenant sur votre machine : courez-y quand vous voulez.",
            "Diese Strecke ist jetzt auf deinem Rechner: Du kannst dort fahren, wann immer du willst.", "Este circuito ya está en tu equipo: corre allí cuando quieras.",
            "Questo circuito ora è sul tuo computer: corri lì quando vuoi."),
        .. LaterCircuits.All.Select(static circuit => new GameText(TitleOf(circuit), circuit.Name)),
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
            new WhatsNewContainer { _uniqueId = "Version", _pages = [Page("NEWS_PARTS", "NEWS_PARTS_TEXT", NewsPictures.Parts), Page("NEWS_LEAGUES", "NEWS_LEAGUES_TEXT", SeriesCircuits.All[2].Design.PicturePath)] },
            .. LaterCircuits.All.Select(static circuit => new WhatsNewContainer { _uniqueId = circuit.TagName, _versionContainer = false, _pages = [Page(TitleOf(circuit), "NEWS_CIRCUIT_TEXT", circuit.PicturePath)] }),
        ],
    };

    private static string TitleOf(CircuitDesign circuit) => $"NEWS_CIRCUIT_{circuit.LevelName.ToUpperInvariant()}";

    private static WhatsNewPage Page(string title, string text, string picture) => new()
    {
        _title = new LocalizedString(title), _body = new LocalizedString(text), _imageResourcePath = new ResourcePath("", picture),
    };
}
