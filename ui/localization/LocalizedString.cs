using System.Runtime.CompilerServices;
using Zorvik.Serialization;

namespace Zorvik.Localization;

public delegate void TextLoadedDelegate(string identifier, string text);

/// <summary>A text in the selected language. A built-in text is used until the language's texts are loaded.</summary>
[Storable]
public sealed class LocalizedString
{
    [Authored, DtdSerializeField]
    internal string _identifier = "";

    private string _text = "";

    /// <summary>An unknown identifier that was set. It is used as soon as texts with this identifier are loaded.</summary>
    private string? _pendingIdentifier;

    private bool _initialized;
    private Listeners<TextLoadedDelegate> _textLoadedEvent;

    public LocalizedString() => LocalizedStringsManager.Instance.Register(this);

    internal LocalizedString(string identifier)
        : this() => _identifier = identifier;

    /// <summary>Raised each time the text is loaded, even if it hasn't changed.</summary>
    public event TextLoadedDelegate TextLoadedEvent
    {
        add => _textLoadedEvent.Add(value);
        remove => _textLoadedEvent.Remove(value);
    }

    public string Identifier => _identifier;

    /// <summary>The text in the selected language. Empty if the identifier is unknown.</summary>
    public string Text
    {
        get
        {
            if (!_initialized)
                Init();
            return _text;
        }
    }

    /// <summary>Looks up the text now, or as soon as the texts are loaded.</summary>
    public void Init()
    {
        if (_initialized)
            return;
        if (LocalizationTools.Texts is not null)
            Resolve();
        else if (_text.Length == 0)
            _text = LocalizationTools.RetrieveStaticLocalizedString(_identifier);
    }

    /// <summary>Changes the identifier and the text. Returns false if the identifier is unknown.</summary>
    public bool SetIdentifier(string identifier)
    {
        Init();
        _pendingIdentifier = null;
        if (LocalizationTools.Texts?.HasString(identifier) == true)
        {
            _identifier = identifier;
            ReloadText();
            return true;
        }
        string text = LocalizationTools.RetrieveStaticLocalizedString(identifier);
        if (text.Length > 0)
        {
            _identifier = identifier;
            SetText(text);
            return true;
        }
        _pendingIdentifier = identifier;
        return false;
    }

    public void ReloadText()
    {
        if (LocalizationTools.Texts is { } texts && texts.HasString(_identifier))
        {
            SetText(texts.GetString(_identifier));
            return;
        }
        string text = LocalizationTools.RetrieveStaticLocalizedString(_identifier);
        if (text.Length > 0)
            SetText(text);
    }

    public void Copy(LocalizedString other)
    {
        _identifier = other._identifier;
        _text = other._text;
        _initialized = other._initialized;
        _pendingIdentifier = other._pendingIdentifier;
    }

    public void OnTextsLoaded() => Resolve();

    public void OnLanguageChanged(string languageCode) => ReloadText();

    /// <summary>Compares the identifiers only.</summary>
    public override bool Equals(object? obj) => obj is LocalizedString other && _identifier == other._identifier;

    public override int GetHashCode() => RuntimeHelpers.GetHashCode(this);

    public override string ToString() => _identifier;

    private void Resolve()
    {
        _initialized = true;
        if (_pendingIdentifier is not { } identifier || !SetIdentifier(identifier))
            ReloadText();
    }

    private void SetText(string text)
    {
        _text = text;
        _textLoadedEvent.Alive?.Invoke(_identifier, text);
    }
}
