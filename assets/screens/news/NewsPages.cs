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
    ];

    public static void AddTo(StartParts start)
    {
        start.Managers.AddComponent<WhatsNewManager>()._database = start.Content.Data<WhatsNewDatabase>("News", static news => news.Instance = MakeDatabase());
        start.Managers.AddComponent<AppRatingManager>();
    }

    public static WhatsNewDatabaseParameters MakeDatabase() => new()
    {
        _containers = [new WhatsNewContainer { _uniqueId = "Version", _pages = [Page("NEWS_PARTS", 0), Page("NEWS_LEAGUES", 2)] }],
    };

    private static WhatsNewPage Page(string text, int circuit) => new()
    {
        _title = new LocalizedString(text), _body = new LocalizedString($"{text}_TEXT"),
        _imageResourcePath = new ResourcePath("", SeriesCircuits.All[circuit].Design.PicturePath),
    };
}
