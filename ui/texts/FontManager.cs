/*
 * Holds the current font and tells subscribers when one is selected. A language code, from
 * LanguageManager or a caller, is looked up in the authored bundles by SelectFontFromLanguage, and
 * SelectFont stores the result and raises FontChangedEvent. Both events are static, so code can
 * subscribe before the manager exists.
 */
using Zorvik.Localization;

namespace Zorvik.UI;

/// <summary>Selects the font for the player's language, and raises an event when it changes.</summary>
public sealed class FontManager : Singleton<FontManager>
{
    private const string Chinese = "chi";

    [Authored]
    internal Font _default = null!;

    /// <summary>Fonts for languages that the default font doesn't support.</summary>
    [Authored]
    internal FontBundle[] _fonts = [];

    private static Listeners<Action> _managerInstantiatedEvent;
    private static Listeners<Action<Font>> _fontChangedEvent;

    private Font? _currentFont;

    static FontManager() =>
        GameLoop.Ended += static () =>
        {
            // Static listeners outlive the manager. Without this reset, handlers from an ended
            // game loop would stay registered.
            _managerInstantiatedEvent = default;
            _fontChangedEvent = default;
        };

    public static event Action ManagerInstantiatedEvent
    {
        add => _managerInstantiatedEvent.Add(value);
        remove => _managerInstantiatedEvent.Remove(value);
    }

    public static event Action<Font> FontChangedEvent
    {
        add => _fontChangedEvent.Add(value);
        remove => _fontChangedEvent.Remove(value);
    }

    public Font? CurrentFont => _currentFont;

    public void SelectFont(Font font)
    {
        // Stored before the event is raised, so that handlers that read CurrentFont get the new
        // font. Selecting the same font again raises the event again.
        _currentFont = font;
        _fontChangedEvent.Alive?.Invoke(font);
    }

    public void SwitchToDefaultFont() => SelectFont(_default);

    public void SwitchToChineseFont() => SelectFontFromLanguage(Chinese);

    /// <summary>
    /// The first bundle that lists the code wins, so the order of the bundles matters if two share
    /// a language. A code that no bundle lists, or a bundle whose font is null, gives the default
    /// font.
    /// </summary>
    public void SelectFontFromLanguage(string code) =>
        SelectFont(Array.Find(_fonts, bundle => bundle.Languages.Contains(code))?.Font ?? _default);

    /// <summary>Frees unused memory after the font has changed. The fonts themselves are kept, in case the player switches back.</summary>
    public void UnloadUnusedFonts()
    {
        if (_currentFont is not null)
            Zorvik.Core.GarbageUtility.Garbage();
    }

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
        SelectFont(_default);
        // Comes after SelectFont, so that handlers already find a current font.
        _managerInstantiatedEvent.Alive?.Invoke();
    }

    protected override void OnEnable()
    {
        if (LanguageManager.TryGetInstance is { } languages)
            languages.LanguageChangedEvent += OnLanguageChanged;
    }

    protected override void OnDisable()
    {
        // Looked up again rather than stored, because the language manager may be gone by now.
        if (LanguageManager.TryGetInstance is { } languages)
            languages.LanguageChangedEvent -= OnLanguageChanged;
    }

    private void OnLanguageChanged(string code)
    {
        SelectFontFromLanguage(code);
        UnloadUnusedFonts();
    }

    /// <summary>A font and the languages for which it is used.</summary>
    [Storable]
    public sealed class FontBundle
    {
        [Authored]
        internal Font _font = null!;

        [Authored]
        internal List<string> _languages = [];

        public Font Font => _font;
        public List<string> Languages => _languages;
    }
}
