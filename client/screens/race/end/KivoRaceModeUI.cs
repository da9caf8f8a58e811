using Zorvik.Race.UI;
using Zorvik.UI;
using static Zorvik.UI.UISoundManager;

namespace Zorvik.Kivo.Race.UI;

/// <summary>Shows the result panel after a single race, a duel or a grand prix session. The buttons of the panel restart or leave the race.</summary>
public sealed class KivoRaceModeUI : IRaceModeUI
{
    [Authored]
    internal GenericEndRacePanel _endRacePanel = null!;

    public GenericEndRacePanel EndRacePanel => _endRacePanel;

    public override void Init(IRaceMode raceMode)
    {
        base.Init(raceMode);
        EndRacePanel.Initialize(raceMode as IKivoRaceMode);
    }

    /// <summary>Not supported, because these races always show their result.</summary>
    public override void Hide() => throw new NotImplementedException();

    /// <inheritdoc cref="Hide"/>
    public override void Show() => throw new NotImplementedException();

    // Bound to the panel's buttons.

    public void OnRetryButtonPressed() => RaceMode?.OnRetry();

    public void OnQuitButtonPressed()
    {
        UISoundManager.TryGetInstance?.PlayUIAction(UISoundAction.Confirm);
        QuitRaceMode();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        EndRacePanel.Hide();
    }

    protected override void OnSequenceChanged(ISequence sequence, Sequencer.SequenceEventType eventType)
    {
        base.OnSequenceChanged(sequence, eventType);
        if (eventType != Sequencer.SequenceEventType.Started)
            return;
        if (sequence is IFinishSequence finish)
            EndRacePanel.Show(finish.FinishState);
        else if (sequence is IResetSequence)
        {
            EndRacePanel.Hide();
            EndRacePanel.Reset();
        }
    }

    protected override void OnGameModeStateChanged(IGameMode.State state)
    {
        base.OnGameModeStateChanged(state);
        if (state == IGameMode.State.Stopped)
            EndRacePanel.Hide();
    }

    private void QuitRaceMode()
    {
        RaceMode?.OnQuit();
        Destroy(SceneObject);
    }
}
