/*
 * Lets the player past the terms of use, either at once or after a press on the accept button. The
 * first frame hands Initialize to the social manager, or calls it directly if there is none.
 * Initialize then shows the two-part text or, for a player who accepted earlier, goes straight to
 * AcceptTermAndConditions. Both ways end there: it stores the acceptance and lets the tutorial or
 * the game manager continue.
 */
using System.Collections;
using Analytics;
using SocialGameplay;
using Support;
using Zorvik.Core;
using Zorvik.GameManagement;
using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.Tools;
using Zorvik.Kivo.Tutorial;
using Zorvik.Localization;

/// <summary>Shows the terms of use if the player hasn't accepted them yet.</summary>
public sealed class EULAPanel : Component
{
    [Authored]
    internal SceneObject _loader = null!;

    [Authored]
    internal SceneObject _panel = null!;

    [Authored]
    internal Camera _cameraRender = null!;

    [Authored]
    internal Label _text = null!;

    [Authored]
    internal LocalizedString _eulaText1 = new();

    [Authored]
    internal LocalizedString _eulaText2 = new();

    /// <summary>Whether the player has accepted the terms. Any stored value counts as accepted.</summary>
    public static bool IsAccepted => Preferences.Has(KivoConstants.EULA_ACCEPTED_KEY);

    private LocalizedString[] TextParts => [_eulaText1, _eulaText2];

    // Bound to the buttons.

    /// <summary>Hides the terms and stores that the player has accepted them. Also called if the player has accepted them before.</summary>
    public void AcceptTermAndConditions()
    {
        HidePanel();
        // Runs on RoutineManager instead of this component, so the routine doesn't depend on the
        // panel staying alive.
        RoutineManager.Start(DestroyCamera());
        // Must come before the key is stored: SetInt makes IsAccepted true, and a first acceptance
        // would then go unreported.
        if (!IsAccepted)
            AnalyticsManager.TryGetInstance?.GetService<UserService>()?.AcceptEULA(IPlayerProfileGameContext.GetAnalyticsPlayerData());
        Preferences.SetInt(KivoConstants.EULA_ACCEPTED_KEY, 1);
        Preferences.Save();
        if (TutorialManager.TryGetInstance is { } tutorial)
            tutorial.AllowMatchMaking();
        else
            GameManager.Instance.PopCurrentGameMode();
    }

    public void OnTermsOfServiceButtonPressed() => OpenHelpSection(HelpDeskSection.TermsOfService);

    public void OnPrivacyPolicyPressed() => OpenHelpSection(HelpDeskSection.PrivacyPolicy);

    protected override void OnFirstFrame()
    {
        _cameraRender.Enabled = true;
        HidePanel();
        if (SocialGameplayManager.TryGetInstance is { } networks)
            networks.AddAutoConnectListener(Initialize);
        else
            Initialize();
    }

    protected override void OnDestroy()
    {
        SocialGameplayManager.TryGetInstance?.RemoveAutoConnectListener(Initialize);
        foreach (LocalizedString half in TextParts)
            half.TextLoadedEvent -= ShowText;
    }

    private void Initialize()
    {
        if (IsAccepted)
        {
            AcceptTermAndConditions();
            return;
        }
        _panel.SetActive(true);
        _loader.SetActive(false);
        foreach (LocalizedString half in TextParts)
            half.TextLoadedEvent += ShowText;
        // Fills the label at once instead of waiting for an event; the arguments don't matter,
        // since ShowText reads both parts itself.
        ShowText("", "");
        AnalyticsManager
            .TryGetInstance?.GetService<KivoOnboardingService>()
            ?.OnboardingStep(IPlayerProfileGameContext.GetAnalyticsPlayerData(), OnboardingStepTracking.DisplayEULA);
    }

    private static void OpenHelpSection(HelpDeskSection section)
    {
        if (SupportManager.TryGetInstance is { } support)
            support.ShowSingleFAQ(section, showInBrowser: true);
        else
            Logger.Log(nameof(EULAPanel), $"No support manager found (section : {section})");
    }

    /// <summary>
    /// Either part's event rebuilds the whole label, so the parts may load in any order.
    /// </summary>
    private void ShowText(string identifier, string text) => _text.Text = $"{_eulaText1.Text}\n\n{_eulaText2.Text}";

    private void HidePanel()
    {
        _panel.SetActive(false);
        _loader.SetActive(true);
    }

    private IEnumerator DestroyCamera()
    {
        yield return null;
        // The camera may have been destroyed during the frame that passed.
        if (_cameraRender != null)
            Destroy(_cameraRender.SceneObject);
    }
}
