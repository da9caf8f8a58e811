/*
 * Shows whether the player's profile allows analytics and sends a request to change it when the
 * button is clicked. The click handler disables the button and hands OnPreferenceUpdated over as
 * the callback, which enables the button again and redraws the label. The panel keeps no copy of
 * the choice: each redraw reads the profile, also when the panel is enabled and when the
 * application's focus changes. The haptics controls are optional and skipped if they aren't
 * assigned.
 */
using Analytics;
using Zorvik.Common.Player;
using Zorvik.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Lets the player allow or forbid analytics. The button for vibration is always disabled.</summary>
public sealed class KivoOtherSettingsPanel : Component
{
    private const string LABEL_ON_IDENTIFIER = "COMMON_OPTION_ON";
    private const string LABEL_OFF_IDENTIFIER = "COMMON_OPTION_OFF";

    /// <summary>Switches analytics on or off.</summary>
    [Authored]
    internal Button _analyticsEnabler = null!;

    [Authored]
    internal LocalizedRichText _analyticsEnablerValue = null!;

    [Authored]
    internal Button? _hapticsEnabler;

    [Authored]
    internal LocalizedRichText? _hapticsEnablerValue;

    private static IPlayerProfile? Player => GameManager.TryGetInstance?.PlayerProfile;
    /// <summary>
    /// A missing game manager or profile counts as not allowed, so the label then shows the text
    /// for off.
    /// </summary>
    private static bool AreAnalyticsAllowed => Player is { AnalyticsEnabled: true };

    /// <summary>Switches analytics on or off. The button is disabled until the services have responded.</summary>
    public void AskForToggleAnalytics()
    {
        // This check comes before the button is disabled, because without a manager no callback
        // would enable it again.
        if (AnalyticsManager.TryGetInstance is not { } analytics)
            return;
        _analyticsEnabler.Interactable = false;
        // The current state is the argument: if analytics are allowed now, the request is to deny
        // them, and the other way round.
        analytics.TogglePlayerAnalyticsEnabled(denyAnalytics: AreAnalyticsAllowed, OnPreferenceUpdated);
    }

    public void OnPreferenceUpdated(bool isSuccess)
    {
        // The response comes later, so the button may be gone by then.
        if (_analyticsEnabler == null)
            return;
        // Done after a failure too, so that the player can try again. The label is then left as it
        // is.
        _analyticsEnabler.Interactable = true;
        if (isSuccess)
            ShowAnalytics();
    }

    public void AskForToggleHaptics()
    {
        if (_hapticsEnabler != null)
            _hapticsEnabler.Interactable = false;
    }

    public void OnHapticsUpdated()
    {
        if (_hapticsEnabler == null || _hapticsEnablerValue == null)
            return;
        _hapticsEnabler.Interactable = false;
        Show(_hapticsEnablerValue, Player?.PreferencesProfile.UseHapticFeedbacks == true);
    }

    protected override void OnEnable()
    {
        // OnEnable can run many times and nothing is removed on disabling, so clearing first keeps
        // a single registration. Listeners that other code added are lost too.
        _analyticsEnabler.Clicked.RemoveAllListeners();
        _analyticsEnabler.Clicked.AddListener(AskForToggleAnalytics);
        ShowAnalytics();
        if (_hapticsEnabler == null || _hapticsEnablerValue == null)
            return;
        _hapticsEnabler.Interactable = false;
        Show(_hapticsEnablerValue, false);
    }

    protected override void OnAppFocus(bool focused)
    {
        ShowAnalytics();
        OnHapticsUpdated();
    }

    private static void Show(LocalizedRichText label, bool isOn) => label.SetUniqueId(isOn ? LABEL_ON_IDENTIFIER : LABEL_OFF_IDENTIFIER);

    private void ShowAnalytics() => Show(_analyticsEnablerValue, AreAnalyticsAllowed);
}
