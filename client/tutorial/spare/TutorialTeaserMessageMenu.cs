using Zorvik.Localization;

namespace Zorvik.UI;

/// <summary>Announces what comes next, and waits until the player continues.</summary>
public sealed class TutorialTeaserMessageMenu : Component
{
    [Authored]
    internal LocalizedRichText _message = null!;

    private Listeners<Action> _continueButtonPressedEvent;

    public event Action ContinueButtonPressedEvent
    {
        add => _continueButtonPressedEvent.Add(value);
        remove => _continueButtonPressedEvent.Remove(value);
    }

    /// <summary>Applies the replacements in the given order.</summary>
    public void ProcessStringReplacement(List<(string Placeholder, string Replacement)>? replacementStrings)
    {
        foreach ((string placeholder, string replacement) in replacementStrings ?? [])
            _message.AddReplacementString(placeholder, replacement);
    }

    // Bound to the button.
    public void OnContinueButtonPressed() => _continueButtonPressedEvent.Alive?.Invoke();
}
