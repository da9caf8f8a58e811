using Zorvik.Localization;

namespace Zorvik.UI;

/// <summary>Displays a text in the player's language on the object's label.</summary>
public sealed class LocalizedRichText : Component
{
    [Authored]
    internal LocalizedString _string = new();

    /// <summary>Applied in order after the placeholders were replaced.</summary>
    [Authored]
    internal List<TextReplacer?> _textReplacerList = [];

    [Authored]
    internal StringDictionary _replacementStrings = new();

    private Label? _label;
    private string _lastId = "";
    private string _rawText = "";

    /// <summary>A placeholder for text that changes often. The text is kept in buffers, so that no strings are created.</summary>
    private string _textPlaceholder = "";
    private char[] _textBuffer = [];
    private char[] _line = [];
    private int _textLength;
    private int _lineLength;

    /// <summary>The placeholder for a number, whose format depends on the language.</summary>
    private string _numberPlaceholder = "";
    private int _number;

    public LocalizedString String => _string;
    public string Identifier => _string.Identifier;
    public List<TextReplacer?> TextReplacerList => _textReplacerList;
    public Label? Label => GetLabel();

    public Label? GetLabel()
    {
        if (_label == null)
            _label = GetComponent<Label>();
        return _label;
    }

    /// <summary>Switches to another text. If the id is unknown, returns false and keeps the current text.</summary>
    public bool SetUniqueId(string uniqueId) => _string.SetIdentifier(uniqueId);

    /// <summary>Sets the replacement for a placeholder.</summary>
    public void AddReplacementString(string reserved, string replacement)
    {
        if (reserved == _numberPlaceholder)
            _numberPlaceholder = "";
        if (_replacementStrings.TryGetValue(reserved, out string? current) && current == replacement)
            return;
        if (reserved == _textPlaceholder)
            _textPlaceholder = "";
        _replacementStrings[reserved] = replacement;
        FormatString();
    }

    /// <summary>Sets a replacement that changes often, such as a number or time. Avoids creating strings if possible.</summary>
    public void AddReplacementString(string reserved, ReadOnlySpan<char> replacement)
    {
        if (reserved == _numberPlaceholder)
            _numberPlaceholder = "";
        bool isKnown = reserved == _textPlaceholder;
        bool hasOtherPlaceholder = _textPlaceholder.Length > 0 && !isKnown;
        if (reserved.Length == 0 || _textReplacerList.Count > 0 || hasOtherPlaceholder)
        {
            AddReplacementString(reserved, replacement.ToString());
            return;
        }
        if (isKnown && replacement.SequenceEqual(_textBuffer.AsSpan(0, _textLength)))
            return;
        _replacementStrings.Remove(reserved);
        _textPlaceholder = reserved;
        if (_textBuffer.Length < replacement.Length)
            _textBuffer = new char[replacement.Length * 2];
        replacement.CopyTo(_textBuffer);
        _textLength = replacement.Length;
        FormatString();
    }

    /// <summary>Sets a number as the replacement. The number gets the thousands separators of the player's language.</summary>
    public void AddReplacementNumber(string reserved, int number)
    {
        AddReplacementString(reserved, StringFormattingTools.DotThousandSeparator(number, stackalloc char[32]));
        _numberPlaceholder = reserved;
        _number = number;
    }

    public void ClearReplacementStrings()
    {
        _replacementStrings.Clear();
        _textPlaceholder = "";
        _numberPlaceholder = "";
        FormatString();
    }

    public void FormatString()
    {
        string text = ReplaceAllReservedStrings(_rawText);
        if (_label == null)
            return;
        if (_textPlaceholder.Length == 0)
            _label.Text = text;
        else
            _label.SetText(ReplaceTextPlaceholder(text));
    }

    /// <summary>Updates the label. If there is no id, the label keeps its text.</summary>
    public void UpdateText()
    {
        _lastId = _string.Identifier;
        if (_lastId.Length == 0)
            return;
        _string.ReloadText();
        _rawText = _string.Text;
        FormatString();
    }

    public void OnTextChanged(string identifier, string newText)
    {
        _rawText = newText;
        if (_numberPlaceholder.Length > 0)
            AddReplacementNumber(_numberPlaceholder, _number);
        FormatString();
    }

    public static string ReplaceReservedString(string txt, string reserved, string replacement) =>
        string.IsNullOrWhiteSpace(txt) || reserved.Length == 0 ? txt : txt.Replace(reserved, replacement);

    public string ReplaceAllReservedStrings(string txt)
    {
        if (string.IsNullOrWhiteSpace(txt))
            return txt;
        foreach ((string reserved, string replacement) in _replacementStrings)
            txt = ReplaceReservedString(txt, reserved, replacement);
        foreach (TextReplacer? replacer in _textReplacerList)
            if (replacer != null)
                txt = replacer.ReplaceText(txt);
        return txt;
    }

    private ReadOnlySpan<char> ReplaceTextPlaceholder(ReadOnlySpan<char> text)
    {
        _lineLength = 0;
        for (int place; (place = text.IndexOf(_textPlaceholder.AsSpan())) >= 0; text = text[(place + _textPlaceholder.Length)..])
        {
            Append(text[..place]);
            Append(_textBuffer.AsSpan(0, _textLength));
        }
        Append(text);
        return _line.AsSpan(0, _lineLength);
    }

    private void Append(ReadOnlySpan<char> part)
    {
        if (_line.Length < _lineLength + part.Length)
            Array.Resize(ref _line, (_lineLength + part.Length) * 2);
        part.CopyTo(_line.AsSpan(_lineLength));
        _lineLength += part.Length;
    }

    protected override void OnEnable()
    {
        _label = GetComponent<Label>();
        _string.TextLoadedEvent += OnTextChanged;
        _string.Init();
        UpdateText();
    }

    protected override void OnDisable() => _string.TextLoadedEvent -= OnTextChanged;

    protected override void OnFrame()
    {
        if (_string.Identifier != _lastId)
            UpdateText();
    }
}
