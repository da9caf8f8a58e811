using System.Globalization;
using Zorvik.Localization;

namespace Zorvik.UI;

public enum LocalizedTextMode
{
    /// <summary>The component's own text, which isn't localised.</summary>
    None = 0,

    /// <summary>The localised text for the identifier.</summary>
    Indexed = 1,
}

/// <summary>Plain text that is localised automatically, with an optional change of case.</summary>
public sealed class LocalizedText : PlainText
{
    public enum LetterCase
    {
        Unchanged = 0,
        Title = 1,
        Upper = 2,
        Lower = 3,
    }

    /// <summary>Independent of the player's language, because Turkish has different rules for the letter i.</summary>
    private static readonly TextInfo _textInfo = new CultureInfo("en-US", useUserOverride: false).TextInfo;

    [Authored]
    internal LocalizedTextMode _localizationMode;

    [Authored]
    internal LocalizedString _string = new();

    [Authored]
    internal LetterCase _case;

    private readonly Dictionary<string, string> _replacementStrings = [];
    private string _rawText = "";
    private string _lastIdentifier = "";

    public LocalizedTextMode Mode => _localizationMode;
    public LocalizedString LocalizedString => _string;
    public LetterCase Case => _case;

    /// <summary>
    /// Switches to another text. If the ID is unknown, returns false and keeps the current text. While the texts are still loading, the method may
    /// return false and switch later.
    /// </summary>
    public bool SetUniqueId(string uniqueId) => _string.SetIdentifier(uniqueId);

    /// <summary>Sets the replacement for a placeholder.</summary>
    public void AddReplacementString(string reserved, string replacement)
    {
        if (_replacementStrings.TryGetValue(reserved, out string? current) && current == replacement)
            return;
        _replacementStrings[reserved] = replacement;
        FormatString();
    }

    public void FormatString() => Text = ApplyCase(ReplaceAllReservedStrings(_rawText));

    public void TextLoaded(string identifier, string loadedText)
    {
        _rawText = loadedText;
        FormatString();
    }

    public static string ReplaceReservedString(string txt, string reserved, string replacement) =>
        LocalizedRichText.ReplaceReservedString(txt, reserved, replacement);

    public string ReplaceAllReservedStrings(string txt)
    {
        foreach ((string reserved, string replacement) in _replacementStrings)
            txt = ReplaceReservedString(txt, reserved, replacement);
        return txt;
    }

    public string ApplyCase(string txt) =>
        _case switch
        {
            LetterCase.Title => _textInfo.ToTitleCase(txt),
            LetterCase.Upper => _textInfo.ToUpper(txt),
            LetterCase.Lower => _textInfo.ToLower(txt),
            _ => txt,
        };

    protected override void OnEnable()
    {
        base.OnEnable();
        _string.Init();
        if (_localizationMode == LocalizedTextMode.Indexed)
        {
            _string.TextLoadedEvent += TextLoaded;
            // The language may have changed while the text was inactive.
            _string.ReloadText();
            return;
        }
        // Text that was set from outside becomes the new raw text. Formatted text doesn't, because its placeholders are already replaced.
        if (Text != ApplyCase(ReplaceAllReservedStrings(_rawText)))
            _rawText = Text;
        FormatString();
    }

    protected override void OnDisable()
    {
        _string.TextLoadedEvent -= TextLoaded;
        base.OnDisable();
    }

    protected override void OnFrame()
    {
        if (_string.Identifier == _lastIdentifier)
            return;
        _string.ReloadText();
        _lastIdentifier = _string.Identifier;
    }
}
