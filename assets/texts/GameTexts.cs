using System.Text.RegularExpressions;
using Zorvik.Assets.Series;
using Zorvik.Localization;

namespace Zorvik.Assets.Texts;

/// <summary>A text in all languages of the game.</summary>
internal readonly record struct GameText(string Id, string English, string French, string German, string Spanish, string Italian)
{
    /// <summary>Creates a text that is the same in all languages.</summary>
    public GameText(string id, string text)
        : this(id, text, text, text, text, text) { }

    public string In(int language) =>
        language switch
        {
            0 => English,
            1 => French,
            2 => German,
            3 => Spanish,
            4 => Italian,
            _ => throw new ArgumentOutOfRangeException(nameof(language)),
        };
}

/// <summary>All texts of the game. Words of another language in a text are intentional.</summary>
internal static partial class GameTexts
{
    /// <summary>Code, English name and own name of each language, in the order of the texts.</summary>
    public static readonly (string Code, string Name, string OwnName)[] Languages =
    [
        ("eng", "English", "English"),
        ("fra", "French", "Français"),
        ("ger", "German", "Deutsch"),
        ("spa", "Spanish", "Español"),
        ("ita", "Italian", "Italiano"),
    ];

    private static HashSet<string>? _ids;

    private static IEnumerable<GameText> All =>
        [.. Common, .. Words, .. Errors, .. Screens, .. Options, .. Controls, .. Tooltips, .. Posts, .. Series, .. Names, .. OfScreens()];

    /// <summary>The IDs that screens can use.</summary>
    public static IReadOnlySet<string> Ids =>
        _ids ??= All.Select(static text => text.Id).Concat(LocalizationTools.STATIC_LOCALIZED_STRINGS.Keys).ToHashSet();

    /// <summary>Creates the texts of each language in the game's format.</summary>
    public static IEnumerable<Localization.Localization> Build()
    {
        for (int i = 0; i < Languages.Length; i++)
        {
            (string code, string name, string ownName) = Languages[i];
            var localization = new Localization.Localization(SeriesIds.Texts + i, code)
            {
                LanguageName = name,
                LocalizedName = ownName,
                Contexts = [],
            };

            // Includes the built-in texts. Otherwise, they would appear in the device's language, even if the player has selected another one.
            LocalizationTools.StaticLanguage column = Enum.Parse<LocalizationTools.StaticLanguage>(code);
            foreach ((string id, string[] texts) in LocalizationTools.STATIC_LOCALIZED_STRINGS)
                localization.Strings[id] = texts[(int)column];
            foreach (GameText text in All)
                localization.Strings[text.Id] = BlankBeforeMark().Replace(text.In(i), "\u00A0");
            yield return localization;
        }
    }

    [Gathers(typeof(IScreenTexts))]
    private static IEnumerable<GameText> OfScreens() =>
        new GathersAttribute(typeof(IScreenTexts)).All<GameText[]>(nameof(IScreenTexts.Texts)).SelectMany(static texts => texts);

    /// <summary>Matches the spaces before punctuation in French and German texts. Lines must not break there.</summary>
    [GeneratedRegex(" (?=[!?:;…])")]
    private static partial Regex BlankBeforeMark();
}
