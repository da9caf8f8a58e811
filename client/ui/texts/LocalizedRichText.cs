using Zorvik.Localization;

namespace Zorvik.UI;

/// <summary>Keeps the label on its object in the player's language.</summary>
public sealed class LocalizedRichText : Component
{
    [Authored] internal LocalizedString _string = new();

    /// <summary>Each has its turn once the placeholders are filled.</summary>
    [Authored(Optional = true)] internal List<TextReplacer?> _textReplacerList = [];
    [Authored] internal StringDictionary _replacementStrings = new();

    private Label? _label;
    private string _lastId = "", _rawText = "", _text = "";

    public LocalizedString String => _string;
    public string Identifier => _string.Identifier;
    public List<TextReplacer?> TextReplacerList => _textReplacerList;
    public Label? Label => GetLabel();

    public Label? GetLabel()
    {
        if (_label == null) _label = GetComponent<Label>();
        return _label;
    }

    /// <summary>Goes over to another text. Answers false, and keeps the present one, when nobody knows it.</summary>
    public bool SetUniqueId(string uniqueId) => _string.SetIdentifier(uniqueId);

    /// <summary>Puts a text in the place of a placeholder, from now on.</summary>
    public void AddReplacementString(string reserved, string replacement)
    {
        if (_replacementStrings.TryGetValue(reserved, out string? known) && known == replacement) return;
        _replacementStrings[reserved] = replacement;
        FormatString();
    }

    public void ClearReplacementStrings()
    {
        _replacementStrings.Clear();
        FormatString();
    }

    public void FormatString()
    {
        _text = ReplaceAllReservedStrings(_rawText);
        if (_label != null) _label!.Text = _text;
    }

    /// <summary>Without an id the label keeps what others have written.</summary>
    public void UpdateText()
    {
        _lastId = _string.Identifier;
        if (_lastId.Length == 0) return;
        _string.ReloadText();
        _rawText = _string.Text;
        FormatString();
    }

    public void OnTextChanged(string identifier, string newText)
    {
        _rawText = newText;
        FormatString();
    }

    public static string ReplaceReservedString(string txt, string reserved, string replacement) =>
        string.IsNullOrWhiteSpace(txt) || reserved.Length == 0 ? txt : txt.Replace(reserved, replacement);

    public string ReplaceAllReservedStrings(string txt)
    {
        if (string.IsNullOrWhiteSpace(txt)) return txt;
        foreach ((string reserved, string replacement) in _replacementStrings) txt = ReplaceReservedString(txt, reserved, replacement);
        foreach (TextReplacer? replacer in _textReplacerList)
            if (replacer != null) txt = replacer!.ReplaceText(txt);
        return txt;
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
        if (_string.Identifier != _lastId) UpdateText();
    }
}
