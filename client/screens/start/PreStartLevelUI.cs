/*
 * Hides its label on the first frame and waits for PreStartLevel to report that the prefetch has
 * finished. It then picks the text for the detected language and reveals the label after a short
 * delay. The subscription lasts only while the component is enabled.
 */
using System.Collections;
using Zorvik.Localization;

namespace Zorvik.GameManagement;

/// <summary>Shows a text while the start level is loading. Only appears on Android, and only if the game has an expansion file.</summary>
public sealed class PreStartLevelUI : Component
{
    /// <summary>The text for one language.</summary>
    [Storable]
    public sealed class Loc
    {
        [Authored]
        internal string _language = "";

        [Authored]
        internal string _text = "";

        /// <summary>Three letters, for example "eng".</summary>
        public string Language => _language;
        public string Text => _text;
    }

    private const float SecondsBeforeText = 1f;
    private const string English = "eng";

    [Authored]
    internal Label _infoText = null!;

    [Authored]
    internal Loc[] _localizations = [];

    protected override void OnEnable() => PreStartLevel.PrefetchFinishedEvent += OnPrefetchFinished;

    protected override void OnDisable() => PreStartLevel.PrefetchFinishedEvent -= OnPrefetchFinished;

    protected override void OnFirstFrame() => _infoText.SceneObject.SetActive(false);

    private void OnPrefetchFinished()
    {
        string detected = StandaloneLocalizedText.DetectLanguage();
        // A code without an entry in the remapping table is used as it is.
        string language = LanguageManager.LANGUAGE_CODE_REMAPPING.GetValueOrDefault(detected, detected);
        Loc? text = Array.Find(_localizations, text => text.Language == language)
            ?? Array.Find(_localizations, static text => text.Language == English);
        // With neither the language nor English in the list, the label keeps the text it has and
        // is still shown.
        if (text is not null)
            _infoText.Text = text.Text;
        StartRoutine(ShowRoutine());
    }

    private IEnumerator ShowRoutine()
    {
        // Counts the current frame too: with frames of 0.25 s, time runs 0.25, 0.5, 0.75, 1, so it
        // waits three times.
        for (float time = Clock.FrameTime; time < SecondsBeforeText; time += Clock.FrameTime)
            yield return null;
        _infoText.SceneObject.SetActive(true);
    }
}
