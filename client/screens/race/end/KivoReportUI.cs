/*
 * Collects the reasons for a report and sends them to the race service. The handlers bound to the
 * toggles go through ShowChoice, which swaps the checkbox image and enables or disables the button
 * for sending. OnReportPressed reads the toggles again, sends the report, tells the listeners and
 * changes to the page that confirms it. ReportedPlayerID has to be set beforehand, since it
 * decides who is reported and whether IsAvailable can be true.
 */
using Analytics;
using Zorvik.GameManagement;
using Zorvik.UI;

namespace Zorvik.Kivo.Race.UI;

/// <summary>The form for reporting a rival.</summary>
public sealed class KivoReportUI : Component
{
    [Authored]
    internal Toggle _indirectContactToggle = null!;

    [Authored]
    internal Toggle _directContactToggle = null!;

    [Authored]
    internal Toggle _abusiveCornerCuttingToggle = null!;

    [Authored]
    internal Toggle _offensiveNameToggle = null!;

    [Authored]
    internal Button _sendReportButton = null!;

    [Authored]
    internal SceneObject _reportPageRoot = null!;

    [Authored]
    internal SceneObject _reportSentPageRoot = null!;

    [Authored]
    internal Sprite _uncheckedToggleImage = null!;

    [Authored]
    internal Sprite _checkedToggleImage = null!;

    private Listeners<Action> _reportSentEvent;

    public event Action ReportSentEvent
    {
        add => _reportSentEvent.Add(value);
        remove => _reportSentEvent.Remove(value);
    }

    /// <summary>Id of the rival. Empty for an AI rival.</summary>
    public string ReportedPlayerID { get; set; } = "";

    /// <summary>Whether the rival is a player and reports can be sent.</summary>
    public bool IsAvailable => ReportedPlayerID.Length > 0 && Service is not null;

    /// <summary>
    /// Looked up at each access and null without an analytics manager, so OnReportPressed tests it
    /// again even if IsAvailable was true before.
    /// </summary>
    private static RaceService? Service => AnalyticsManager.TryGetInstance?.GetService<RaceService>();

    // Bound to the controls.

    public void OnUnfairBehaviourValueChanged(bool isOn) => ShowChoice(_indirectContactToggle, isOn);

    /// <summary>
    /// Despite its name, this handler belongs to the toggle for direct contact, just as the one
    /// above serves indirect contact.
    /// </summary>
    public void OnCheatingValueChanged(bool isOn) => ShowChoice(_directContactToggle, isOn);

    public void OnAbusiveCornerCuttingValueChanged(bool isOn) => ShowChoice(_abusiveCornerCuttingToggle, isOn);

    public void OnOffensiveNameValueChanged(bool isOn) => ShowChoice(_offensiveNameToggle, isOn);

    public void OnCancelPressed() => SceneObject.SetActive(false);

    public void OnReportPressed()
    {
        // Without a service the form stays open with its choices, and the listeners are not told.
        if (Service is not { } service)
        {
            Logger.LogError(nameof(KivoReportUI), "No service available for reports");
            return;
        }
        service.ReportPlayer(
            IPlayerProfileGameContext.GetAnalyticsPlayerData(),
            new AnalyticsReportParameters
            {
                reportedUserId = ReportedPlayerID,
                rivalType = ReportedPlayerID.Length == 0 ? RivalType.AI : RivalType.Human,
                indirectContact = _indirectContactToggle.IsOn,
                directContact = _directContactToggle.IsOn,
                abusiveCornerCutting = _abusiveCornerCuttingToggle.IsOn,
                offensiveName = _offensiveNameToggle.IsOn,
            }
        );
        _reportSentEvent.Alive?.Invoke();
        _reportPageRoot.SetActive(false);
        _reportSentPageRoot.SetActive(true);
    }

    /// <summary>Enables the button for sending if at least one reason is selected.</summary>
    public void UpdateSendReportButton() =>
        _sendReportButton.Interactable =
            _indirectContactToggle.IsOn || _directContactToggle.IsOn || _abusiveCornerCuttingToggle.IsOn || _offensiveNameToggle.IsOn;

    private void ShowChoice(Toggle toggle, bool isOn)
    {
        if (toggle.TargetGraphic is Image image)
            image.Sprite = isOn ? _checkedToggleImage : _uncheckedToggleImage;
        // The button depends on IsOn of the toggles and not on the isOn argument, so a toggle must
        // already hold its new value when its handler runs.
        UpdateSendReportButton();
    }
}
