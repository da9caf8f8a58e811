/*
 * Runs the settings as a slide show that remembers its page between openings and closes itself
 * when the run it was opened in stops. Show returns to the remembered page and subscribes to the
 * sequencer of the current race mode, if there is one; Hide and OnDestroy drop that subscription
 * through Follow. The help buttons go to SupportManager and only log an error when it is absent.
 */
using Support;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Settings that can also be opened during a race. Shows the page that was open last.</summary>
public sealed class SettingsWidget : SlideShowPrefilled
{
    [Authored]
    internal KivoUIAssistanceMenu? _assistancesMenu;

    private int _lastPage;
    private Sequencer? _race;

    public KivoUIAssistanceMenu? AssistPanel => _assistancesMenu.Alive;

    public override void InitSlide(int index)
    {
        base.InitSlide(index);
        // Reads the index back from CurrentSlide after the base call, so the remembered page is
        // the one the slide show holds.
        _lastPage = CurrentSlide;
    }

    public override void Show()
    {
        InitSlide(_lastPage);
        Follow((GameManager.TryGetInstance?.CurrentGameMode as IRaceMode)?.Sequencer);
        base.Show();
    }

    public override void Hide()
    {
        Follow(null);
        base.Hide();
    }

    // Bound to the buttons.

    public void OnBackButtonClicked() => Hide();

    public void ShowHelpShift()
    {
        if (SupportManager.TryGetInstance is { } support)
            support.ShowFAQ(showInBrowser: false);
        else
            Logger.LogError(nameof(SettingsWidget), "No support manager found.");
    }

    public void ShowTermsOfService() => OpenHelpSection(HelpDeskSection.TermsOfService, showInExternalBrowser: true);

    public void ShowPrivacyPolicy() => OpenHelpSection(HelpDeskSection.PrivacyPolicy, showInExternalBrowser: true);

    public void ShowCredits() => OpenHelpSection(HelpDeskSection.Credits, showInExternalBrowser: false);

    public void OpenHelpSection(HelpDeskSection section, bool showInExternalBrowser)
    {
        if (SupportManager.TryGetInstance is { } support)
            support.ShowSingleFAQ(section, showInExternalBrowser);
        else
            Logger.LogError(nameof(SettingsWidget), $"No support manager found (section : {section})");
    }

    protected override void OnDestroy()
    {
        Follow(null);
        base.OnDestroy();
    }

    /// <summary>
    /// Leaves the former sequencer before joining the new one, so repeated calls with the same race
    /// keep a single subscription; null only leaves.
    /// </summary>
    private void Follow(Sequencer? race)
    {
        if (_race is { } former && former != null)
            former.SequenceChanged -= OnSequenceChanged;
        _race = race;
        if (race is not null)
            race.SequenceChanged += OnSequenceChanged;
    }

    private void OnSequenceChanged(ISequence sequence, Sequencer.SequenceEventType eventType)
    {
        // Other events of the run, and the stop of another kind of sequence, leave the settings
        // open.
        if (sequence is IRunSequence && eventType == Sequencer.SequenceEventType.Stopped)
            Hide();
    }
}
