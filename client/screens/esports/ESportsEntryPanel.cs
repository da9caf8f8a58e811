using SeasonalContent;

namespace Zorvik.UI;

/// <summary>Shows an e-sports event: its name, the remaining time of the phase, and whether its results are available.</summary>
public sealed class ESportsEntryPanel : IMenu
{
    [Authored]
    internal Label?[] _eventDescriptionTexts = [];

    // One for each phase, and one while the results are being computed.
    [Authored]
    internal SceneObject? _previewGroup;

    [Authored]
    internal SceneObject? _ongoingGroup;

    [Authored]
    internal SceneObject? _resultsGroup;

    [Authored]
    internal SceneObject? _processingResultsGroup;

    [Authored]
    internal Label? _previewRemainingTimeText;

    [Authored]
    internal Label? _ongoingRemainingTimeText;

    private ESportsEventAgent? _agent;

    public void Init(ESportsEventAgent agent)
    {
        _agent = agent;
        foreach (Label? text in _eventDescriptionTexts)
            if (text != null)
                text.Text = ESportsEventTexts.Describe(agent);
        bool isKnown = agent is ESportsEventAgentResults results && results.CanCheckRewards();
        Show(_previewGroup, agent is ESportsEventAgentPreview);
        Show(_ongoingGroup, agent is ESportsEventAgentOngoing && !agent.HasEnded());
        Show(_resultsGroup, isKnown);
        Show(_processingResultsGroup, agent.HasEnded() && !isKnown);
        StopAllRoutines();
        StartRoutine(ESportsEventTexts.CountDown(agent, _previewRemainingTimeText, _ongoingRemainingTimeText));

        static void Show(SceneObject? group, bool isShown)
        {
            if (group != null)
                group.SetActive(isShown);
        }
    }

    /// <summary>Bound to the panel's button.</summary>
    public void OnPanelButtonPressed() => _agent?.AccessEvent();
}

/// <summary>Describes an e-sports event and shows the remaining time of the phase.</summary>
public sealed class ESportsEventDescriptionPanel : Component
{
    [Authored]
    internal Label? _descriptionText;

    [Authored]
    internal Label? _previewRemainingTimeText;

    [Authored]
    internal Label? _ongoingRemainingTimeText;

    public void Init(ESportsEventAgent agent)
    {
        if (_descriptionText != null)
            _descriptionText.Text = ESportsEventTexts.Describe(agent);
        StopAllRoutines();
        StartRoutine(ESportsEventTexts.CountDown(agent, _previewRemainingTimeText, _ongoingRemainingTimeText));
    }

    /// <summary>Bound to the button for the event's terms.</summary>
    public void GoSeeEULA() => Device.OpenLink(Kivo.MainMenu.UI.ExternalLinksHelper.GetESportsEULAUrl());
}
