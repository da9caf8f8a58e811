/*
 * Lets each label find its own size, then sets all of them to the smallest. ForceRelink starts the
 * Relink routine, which turns automatic sizing on, waits for the end of the frame and calls Link.
 * On an inactive object it only sets a flag, and OnEnable starts the routine later.
 */
using System.Collections;
using Zorvik.Localization;

namespace Zorvik.UI;

/// <summary>Gives several texts the same size, so that all of them fit. Updates the size when the language changes.</summary>
public sealed class TextSizeLinker : Component
{
    [Authored]
    internal List<Label?> _linkedTexts = [];

    private bool _needRelink;
    private Routine? _relink;

    public void ForceRelink()
    {
        // Ends a run that is still waiting, so that two language changes in one frame lead to a
        // single measurement.
        StopRoutine(_relink);
        _needRelink = !SceneObject.ActiveInHierarchy;
        if (!_needRelink)
            _relink = StartRoutine(Relink());
    }

    protected override void OnEnable()
    {
        if (_needRelink)
            ForceRelink();
    }

    protected override void OnFirstFrame()
    {
        if (LanguageManager.TryGetInstance is { } languages)
            languages.LanguageChangedEvent += OnLanguageChanged;
        // The automatic sizes are only known after the texts were drawn.
        ForceRelink();
    }

    protected override void OnDestroy()
    {
        if (LanguageManager.TryGetInstance is { } languages)
            languages.LanguageChangedEvent -= OnLanguageChanged;
        _linkedTexts.Clear();
    }

    private void OnLanguageChanged(string language) => ForceRelink();

    private IEnumerator Relink()
    {
        foreach (Label? text in _linkedTexts)
            if (text != null)
                text.IsAutoSized = true;
        yield return WaitEndOfFrame.Instance;
        Link();
    }

    private void Link()
    {
        if (_linkedTexts.Count < 2)
        {
            string parent = Transform.Parent != null ? Transform.Parent.Name : "";
            Logger.LogWarning(nameof(TextSizeLinker), $"Found text size linker without texts to link {parent} > {Name}");
            return;
        }
        // These start values make the first label replace both. Sizes of 30, 24 and 28 give 24 and
        // 30, and all labels get 24.
        float smallest = float.MaxValue;
        float largest = 0f;
        foreach (Label? text in _linkedTexts)
            if (text != null)
            {
                smallest = MathF.Min(smallest, text.FontSize);
                largest = MathF.Max(largest, text.FontSize);
            }
        // Equal sizes need no change, so automatic sizing stays on. This also covers a list with
        // only null entries, where 0 is below the start value.
        if (largest <= smallest)
            return;
        foreach (Label? text in _linkedTexts)
            if (text != null)
            {
                // Turned off first, or the label would go on choosing its own size.
                text.IsAutoSized = false;
                text.FontSize = smallest;
            }
    }
}
