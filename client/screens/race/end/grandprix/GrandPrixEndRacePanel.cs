using Zorvik.Kivo.Event;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.Race.UI;

/// <summary>The result of a grand prix session. Qualifying and races have separate panels.</summary>
public sealed class GrandPrixEndRacePanel : GenericEndRacePanel
{
    /// <summary>Seconds until the result is shown, so that the player sees the car cross the line.</summary>
    private const float Delay = 2.5f;

    [Authored]
    internal GrandPrixEndRaceResultPanel _grandPrixEndRaceResultPanel = null!;

    [Authored]
    internal GrandPrixEndRaceResultPanel _qualificationResultPanel = null!;

    /// <summary>Always hidden, because the points are part of the results.</summary>
    [Authored]
    internal GrandPrixEndRaceRewardPanel? _grandPrixEndRaceRewardPanel;

    [Authored]
    internal LocalizedString _attemptQualificationSucceedLocalizedString = new();

    [Authored]
    internal LocalizedString _attemptRaceSucceedLocalizedString = new();

    [Authored]
    internal LocalizedString _attemptQualificationFailedLocalizedString = new();

    [Authored]
    internal LocalizedString _attemptRaceFailedLocalizedString = new();

    private float _wait;

    public FinishState FinishState { get; private set; }

    private GrandPrixRaceMode? Session => RaceMode as GrandPrixRaceMode;

    public override void Show(FinishState state)
    {
        Reset();
        base.Show(state);
        FinishState = state;
        if (state == FinishState.RaceComplete)
            _wait = Delay;
        else
            OpenResultPanel();
    }

    public override void Hide()
    {
        Reset();
        base.Hide();
    }

    public void OpenResultPanel()
    {
        if (Session is not { } session)
            return;
        GrandPrixEndRaceResultPanel panel =
            session.RaceModeData?.SegmentType == SegmentType.Qualifying ? _qualificationResultPanel : _grandPrixEndRaceResultPanel;
        panel.SceneObject.SetActive(true);
        panel.Initialize(this, session);
    }

    public override void Reset()
    {
        _wait = 0f;
        foreach (GrandPrixEndRaceResultPanel panel in new[] { _grandPrixEndRaceResultPanel, _qualificationResultPanel })
        {
            panel.Reset();
            panel.SceneObject.SetActive(false);
        }
        if (_grandPrixEndRaceRewardPanel is not { } rewards)
            return;
        rewards.Reset();
        rewards.SceneObject.SetActive(false);
    }

    /// <summary>Shows whether the player has finished the session.</summary>
    public void SetSessionResultText(LocalizedRichText? sessionTextLocalized)
    {
        if (sessionTextLocalized is null)
        {
            Logger.LogError(nameof(GrandPrixEndRacePanel), "session text localized is null");
            return;
        }
        bool hasFinished = Session is { HasCrossedEndLine: true };
        GPEventSerieType? type = Session?.GetGPEventSerie()?.SerieType;
        LocalizedString? text = type switch
        {
            GPEventSerieType.Race => hasFinished ? _attemptRaceSucceedLocalizedString : _attemptRaceFailedLocalizedString,
            GPEventSerieType.Qualification => hasFinished
                ? _attemptQualificationSucceedLocalizedString
                : _attemptQualificationFailedLocalizedString,
            _ => null,
        };
        if (text is null)
        {
            Logger.LogError(nameof(GrandPrixEndRacePanel), $"Unknown serie type {type}");
            return;
        }
        sessionTextLocalized.SetUniqueId(text.Identifier);
        sessionTextLocalized.AddReplacementString("%%count%%", "");
    }

    protected override void OnFrame()
    {
        if (_wait <= 0f || GameManager.TryGetInstance?.IsPaused() == true)
            return;
        _wait -= Clock.FrameTime;
        if (_wait <= 0f)
            OpenResultPanel();
    }
}
