/*
 * Watches the current duel until its results carry rewards that complete the lesson. Registration
 * subscribes to a duel already running, and each started run sequence tries again, so the
 * condition can also be registered before the race. Only one duel is held at a time, in
 * _duelRaceMode.
 */
using Zorvik.Kivo.Race;
using static Sequencer;

namespace Zorvik.Kivo.Tutorial;

public sealed class FinishLineCheckData : TutorialConditionData
{
    public override TutorialConditionType ConditionType => TutorialConditionType.RaceFinish;

    public override TutorialCondition CreateTutorialCondition() => new FinishLineCheck();
}

/// <summary>Met when a duel is over and the backend has sent its rewards.</summary>
public sealed class FinishLineCheck() : TutorialCondition(TutorialConditionType.RaceFinish)
{
    private DuelRaceMode? _duelRaceMode;

    public override void RegisterCondition()
    {
        Subscribe();
        if (TutorialManager.TryGetInstance is { } manager)
            manager.SequenceChanged += OnSequenceChanged;
        base.RegisterCondition();
    }

    public override void ResetCondition()
    {
        Unsubscribe();
        base.ResetCondition();
    }

    public override void Delete()
    {
        if (TutorialManager.TryGetInstance is { } manager)
            manager.SequenceChanged -= OnSequenceChanged;
        Unsubscribe();
    }

    private void OnSequenceChanged(ISequence sequence, SequenceEventType eventType)
    {
        if (eventType == SequenceEventType.Started && sequence is IRunSequence)
            Subscribe();
    }

    private void Subscribe()
    {
        if (GameManager.TryGetInstance?.CurrentGameMode is not DuelRaceMode duel)
            return;
        // Registration and a sequence start can both find the same duel. Dropping the old
        // subscription first keeps the handler from being added twice.
        Unsubscribe();
        _duelRaceMode = duel;
        duel.DuelResultsUpdated += OnDuelResultsUpdated;
    }

    private void Unsubscribe()
    {
        if (_duelRaceMode is not null)
            _duelRaceMode.DuelResultsUpdated -= OnDuelResultsUpdated;
        _duelRaceMode = null;
    }

    private void OnDuelResultsUpdated()
    {
        // Results can be updated before the rewards are there. The subscription is kept then, and
        // the next update is checked again.
        if (_duelRaceMode?.DuelRewards is not { CompletesLesson: true })
            return;
        Unsubscribe();
        Latch();
    }
}
