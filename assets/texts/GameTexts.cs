using System.Text.RegularExpressions;
using Zorvik.Assets.Series;
using Zorvik.Localization;

namespace Zorvik.Assets.Texts;

/// <summary>One text in all languages that the game is written in.</summary>
internal readonly record struct GameText(string Id, string English, string French, string German, string Spanish, string Italian)
{
    /// <summary>A text that reads alike in every language.</summary>
    public GameText(string id, string text) : this(id, text, text, text, text, text)
    {
    }

    public string In(int language) => language switch
    {
        0 => English,
        1 => French,
        2 => German,
        3 => Spanish,
        _ => Italian,
    };
}

/// <summary>Every text of the game. Where a text names another language's word, that is meant.</summary>
internal static partial class GameTexts
{
    /// <summary>Code, name in English and name in the language, in the order of the texts.</summary>
    public static readonly (string Code, string Name, string OwnName)[] Languages =
    [
        ("eng", "English", "English"), ("fra", "French", "Français"), ("ger", "German", "Deutsch"),
        ("spa", "Spanish", "Español"), ("ita", "Italian", "Italiano"),
    ];

    private static HashSet<string>? _ids;

    private static IEnumerable<GameText> All =>
        [.. Common, .. Words, .. Errors, .. Screens, .. Options, .. Controls, .. Tooltips, .. Posts, .. Series, .. Names, .. OfScreens()];

    /// <summary>What screens may ask for.</summary>
    public static IReadOnlySet<string> Ids =>
        _ids ??= All.Select(static text => text.Id).Concat(LocalizationTools.STATIC_LOCALIZED_STRINGS.Keys).ToHashSet();

    /// <summary>The texts of each language, as the game reads them.</summary>
    public static IEnumerable<Localization.Localization> Build()
    {
        for (int i = 0; i < Languages.Length; i++)
        {
            (string code, string name, string ownName) = Languages[i];
            var localization =
                new Localization.Localization(SeriesIds.Texts + i, code) { LanguageName = name, LocalizedName = ownName, Contexts = [] };

            // What the program can say by itself must not sound different later.
            LocalizationTools.StaticLanguage column = Enum.Parse<LocalizationTools.StaticLanguage>(code);
            foreach ((string id, string[] texts) in LocalizationTools.STATIC_LOCALIZED_STRINGS) localization.Strings[id] =
                texts[(int)column];
            foreach (GameText text in All) localization.Strings[text.Id] = BlankBeforeMark().Replace(text.In(i), "\u00A0");
            yield return localization;
        }
    }

    [Gathers(typeof(IScreenTexts))]
    private static IEnumerable<GameText> OfScreens() => new GathersAttribute(typeof(IScreenTexts))
        .All<GameText[]>(nameof(IScreenTexts.Texts)).SelectMany(static texts => texts);

    /// <summary>French and German have such blanks. A line must not break there.</summary>
    [GeneratedRegex(" (?=[!?:;…])")]
    private static partial Regex BlankBeforeMark();
}
