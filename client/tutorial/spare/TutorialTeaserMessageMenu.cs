using Zorvik.Localization;

namespace Zorvik.UI;

/// <summary>Says what comes next, and waits for the player to go on.</summary>
public sealed class TutorialTeaserMessageMenu : Component
{
    [Authored] internal LocalizedRichText _message = null!;

    private Listeners<Action> _continueButtonPressedEvent;

    public event Action ContinueButtonPressedEvent { add => _continueButtonPressedEvent.Add(value); remove => _continueButtonPressedEvent.Remove(value); }

    /// <summary>In this order.</summary>
    public void ProcessStringReplacement(List<(string Placeholder, string Replacement)>? replacementStrings)
    {
        foreach ((string placeholder, string replacement) in replacementStrings ?? []) _message.AddReplacementString(placeholder, replacement);
    }

    // Bound to the button.
    public void OnContinueButtonPressed() => _continueButtonPressedEvent.Alive?.Invoke();
}
