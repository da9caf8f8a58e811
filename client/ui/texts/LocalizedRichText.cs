using Zorvik.Localization;

namespace Zorvik.UI;

/// <summary>Keeps the label on its object in the player's language.</summary>
public sealed class LocalizedRichText : Component
{
    [Authored] internal LocalizedString _localizedString = new();

    // In the order in which they were added.
    private readonly List<(string Placeholder, string Text)> _replacements = [];
    private Label? _label;
    private bool _isBlank;

    public string Identifier => _localizedString.Identifier;

    /// <summary>Goes over to another text; an empty identifier shows none.</summary>
    public void SetUniqueId(string identifier)
    {
        _isBlank = identifier.Length == 0;
        if (!_isBlank) _localizedString.SetIdentifier(identifier);
        Show();
    }

    /// <summary>Puts a text in the place of each placeholder, from now on.</summary>
    public void AddReplacementString(string placeholder, string text)
    {
        int place = _replacements.FindIndex(replacement => replacement.Placeholder == placeholder);
        if (place < 0) _replacements.Add((placeholder, text));
        else if (_replacements[place].Text == text) return;
        else _replacements[place] = (placeholder, text);
        Show();
    }

    public void ClearReplacementStrings()
    {
        _replacements.Clear();
        Show();
    }

    protected override void OnEnable()
    {
        _localizedString.TextLoadedEvent += OnTextLoaded;
        Show();
    }

    protected override void OnDisable() => _localizedString.TextLoadedEvent -= OnTextLoaded;

    private void OnTextLoaded(string identifier, string text) => Show();

    private void Show()
    {
        if (_label == null) _label = GetComponent<Label>();
        if (_label == null) return;
        string text = _isBlank ? "" : _localizedString.Text;
        foreach ((string placeholder, string replacement) in _replacements) text = text.Replace(placeholder, replacement);
        if (GetComponent<TextReplacer>() is { } replacer) text = replacer.ReplaceText(text);
        _label!.Text = text;
    }
}
