/*
 * Keeps the callback given to DisplayToSMenu until the accept button is pressed, which records the
 * acceptance and then runs it.
 */
using Zorvik.Kivo.MainMenu.UI;

namespace Zorvik.UI;

/// <summary>Asks the player to accept the terms of use.</summary>
public sealed class UIToSMenu : IMenu
{
    private Action? _acceptedCallback;

    public void DisplayToSMenu(Action? acceptedCallback)
    {
        _acceptedCallback = acceptedCallback;
        Show();
    }

    // Bound to the buttons.

    public void OnAcceptButtonPressed()
    {
        // Without a game manager, player or preferences nothing is recorded, but the step below
        // still runs.
        if (GameManager.TryGetInstance?.PlayerProfile?.PreferencesProfile is { } preferences)
            preferences.HasAcceptedTermsOfUse = true;
        _acceptedCallback.Alive?.Invoke();
    }

    public void OnCGUButtonPressed() => Device.OpenPage(ExternalLinksHelper.GetTosUrl());

    public void OnPersonalDataButtonPressed() => Device.OpenPage(ExternalLinksHelper.GetPrivacyPolicyUrl());
}
