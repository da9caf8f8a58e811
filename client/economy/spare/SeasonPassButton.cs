/*
 * Writes the icon and the localized text into a label on the first frame, and again when the
 * language manager reports a change. Without a manager the text is written once.
 */
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik;

/// <summary>A button for the season pass. Its text starts with the pass's icon.</summary>
public sealed class SeasonPassButton : Component
{
    [Authored]
    internal Button? _seasonPassButton;

    [Authored]
    internal Label? _seasonPassText;

    [Authored]
    internal LocalizedString _seasonPassString = new();

    public Button? Button => _seasonPassButton;

    protected override void OnFirstFrame()
    {
        if (LanguageManager.TryGetInstance is { } languages)
            languages.LanguageChangedEvent += OnLanguageChanged;
        Write();
    }

    protected override void OnDestroy()
    {
        _seasonPassButton?.Clicked.RemoveAllListeners();
        // The manager's event would otherwise keep a reference to this destroyed button and go on
        // calling it.
        if (LanguageManager.TryGetInstance is { } languages)
            languages.LanguageChangedEvent -= OnLanguageChanged;
        _seasonPassButton = null;
        _seasonPassText = null;
    }

    private void OnLanguageChanged(string language) => Write();

    private void Write()
    {
        if (_seasonPassText != null)
            _seasonPassText.Text = $"{TextIcon.SEASON_PASS} {_seasonPassString.Text}";
    }
}
