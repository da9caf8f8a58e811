using System.Globalization;

namespace Zorvik.Localization;

/// <summary>Knows the language that the game speaks.</summary>
public sealed class LanguageManager : Singleton<LanguageManager>
{
    private static readonly CultureInfo DEFAULT_CULTURE = CultureInfo.CurrentCulture;

    /// <summary>One culture for each of the game's codes and their other spellings, whatever order the platform lists its own in.</summary>
    private static readonly Dictionary<string, string> _cultures = new()
    {
        ["eng"] = "en-US", ["fra"] = "fr-FR", ["fre"] = "fr-FR", ["ger"] = "de-DE", ["deu"] = "de-DE", ["spa"] = "es-ES", ["ita"] = "it-IT",
        ["rus"] = "ru-RU", ["jpn"] = "ja-JP", ["tur"] = "tr-TR", ["kor"] = "ko-KR", ["prt"] = "pt-PT", ["por"] = "pt-PT", ["bra"] = "pt-BR",
        ["cze"] = "cs-CZ", ["ces"] = "cs-CZ", ["gre"] = "el-GR", ["ell"] = "el-GR", ["nld"] = "nl-NL", ["dut"] = "nl-NL",
        ["zhs"] = "zh-CN", ["zht"] = "zh-TW",
    };

    [Authored(Optional = true)] internal DateTimeLocalization? _dateTimeLocHelper;

    /// <summary>Three letters.</summary>
    public string SelectedLanguageCode { get; internal set; } = "eng";

    public DateTimeLocalization? DateTimeLocHelper => _dateTimeLocHelper;

    /// <summary>How a language writes numbers and dates. The answer is shared: change only a copy.</summary>
    public static CultureInfo FindSpecificCulture(string threeLetterISOCode) =>
        _cultures.TryGetValue(threeLetterISOCode, out string? name) ? CultureInfo.GetCultureInfo(name) : DEFAULT_CULTURE;
}
