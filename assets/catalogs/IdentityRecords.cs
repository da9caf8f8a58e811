using Zorvik.Assets.Series;
using Zorvik.Kivo.Catalogs.PlayerProfileSettings;
using Zorvik.Network;

namespace Zorvik.Assets.Catalogs;

/// <summary>Rules for players' names and appearances, used by the game and checked by the services.</summary>
internal static class IdentityRecords
{
    /// <summary>Harmless parts of names that contain a forbidden word. The check ignores them.</summary>
    private static readonly string[] _allowedFragments =
    [
        "CUNTHOR",
        "IGNAZIA",
        "IGNAZIO",
        "NAZIA",
        "NAZIF",
        "NAZIH",
        "NAZILLI",
        "NAZIM",
        "NAZIR",
        "NAZIYA",
        "APORN",
        "IPORN",
        "MPORN",
        "SUPORN",
        "PORNANO",
        "PORNCHAI",
        "PORNIC",
        "PORNNA",
        "PORNPAN",
        "PORNPIM",
        "PORNRAT",
        "PORNSAK",
        "PORNSAW",
        "PORNSIR",
        "PORNTEP",
        "PORNTH",
        "PORNTIP",
        "PORNWI",
        "ARAPET",
        "CRAPE",
        "DRAPE",
        "GRAPE",
        "KRAPEK",
        "RAPERO",
        "RAPETIAN",
        "RAPETYAN",
        "SERAPE",
        "TRAPEZ",
        "THERAPEUT",
        "THERAPIST",
        "ASHITA",
        "ESHITA",
        "ISHITA",
        "OSHITA",
        "USHITA",
        "NISHIT",
        "TOSHITS",
        "YOSHIT",
        "AKSHIT",
        "EKSHIT",
        "IKSHIT",
        "KSHITI",
        "DARSHIT",
        "HARSHIT",
        "VARSHIT",
        "SHITAL",
        "SHITOV",
        "SHITRIT",
        "SHITTU",
    ];

    /// <summary>Offensive words that contain one of the allowed fragments.</summary>
    private static readonly string[] _forbiddenFragments =
    [
        "NAZIAL",
        "NAZIAM",
        "NAZIARM",
        "NAZIFAN",
        "NAZIFR",
        "NAZIFU",
        "NAZIHU",
        "NAZIMAN",
        "NAZIMAS",
        "NAZIMOB",
        "NAZIREG",
        "NAZIREI",
        "NAZIRUL",
        "CAMPORN",
        "MEGAPORN",
        "MINIPORN",
        "CHILDRAPE",
        "DOGRAPE",
        "GANGRAPE",
        "KIDRAPE",
        "RAPEROO",
        "SHITALL",
        "SHITTUB",
    ];

    /// <summary>
    /// Replacements in a name before it is checked, in this order. Offensive words become a forbidden word, allowed fragments become a space, and
    /// digits and symbols become the letters that they resemble. The offensive words come first, because they contain allowed fragments.
    /// </summary>
    private static readonly (string Letter, string[] Spellings)[] _spellings =
    [
        ("FUCK", _forbiddenFragments),
        (" ", _allowedFragments),
        ("A", ["4", "@"]),
        ("E", ["3", "€"]),
        ("I", ["1", "!"]),
        ("O", ["0"]),
        ("S", ["5", "$"]),
        ("T", ["7"]),
    ];

    /// <summary>Names that are forbidden because they suggest a member of staff. This list and the next one must be sorted by length.</summary>
    private static readonly List<string> _names = ["KIVO", "ADMIN", "ZORVIK", "SUPPORT", "MODERATOR"];

    private static readonly List<string> _parts =
    [
        "CUNT",
        "FUCK",
        "NAZI",
        "PORN",
        "RAPE",
        "SHIT",
        "BITCH",
        "WHORE",
        "HITLER",
        "RAPIST",
        "NIGGER",
        "FAGGOT",
        "ARSCHLOCH",
    ];

    public static KivoPlayerProfileSettingsDescription Build() =>
        new()
        {
            _defaultHelmetUID = SeriesIds.DefaultHelmet,
            _defaultCarModelDescUID = SeriesIds.GenericCar,
            _defaultGamertagBannerUID = 0,
            _defaultGamertagBadgeUID = 0,
            _forbiddenShortNames = SeriesTeams
                .All.SelectMany(static team => new[] { team.First.ShortName, team.SecondDriver.ShortName })
                .ToList(),
            _forbiddenNumbers = [.. SeriesTeams.All.SelectMany(static team => new[] { team.First.Number, team.SecondDriver.Number })],
            _baseProfanityRules = new ProfanityRules
            {
                _circumventingPreventers = _spellings
                    .Select(static spelling => new CircumventingPreventer
                    {
                        _reference = spelling.Letter,
                        _replacements = [.. spelling.Spellings],
                    })
                    .ToList(),
                _forbiddenCompleteNames = _names,
                _forbiddenNameParts = _parts,
            },
        };

    public static IdentityRules BuildRules()
    {
        KivoPlayerProfileSettingsDescription players = Build();
        return new IdentityRules
        {
            MaxNicknameLength = players.MaxNicknameLength,
            MaxShortNameLength = players.MaxShortNameLength,
            Numbers = [.. players.GetAllowedNumbers()],
            Flags = [.. Countries.All.Select(static country => country.Code)],
            Helmets =
            [
                .. SeasonRecords.Build().Helmets.Values.Where(static helmet => helmet.IsDefault).Select(static helmet => helmet.UniqueID),
            ],
            Banners = [.. Enumerable.Range(0, Gamertags.BannersCount)],
            Badges = [.. Enumerable.Range(0, Gamertags.BadgesCount)],
            TakenShortNames = [.. players.ForbiddenShortNames],
            Spellings = _spellings
                .SelectMany(static spelling => spelling.Spellings, static (spelling, written) => (written, spelling.Letter))
                .ToDictionary(),
            ForbiddenNames = _names,
            ForbiddenParts = _parts,
        };
    }
}
