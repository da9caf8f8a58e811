/*
 * Tests the countdown of the race intro against a goal in seconds. Registration only starts
 * listening for sequence changes; the handler stores the intro when it starts, and CheckCondition
 * then reads its countdown on every call. The goal and operator must be set before the first
 * comparison.
 */
using static Sequencer;

namespace Zorvik.Kivo.Tutorial;

public sealed class RaceCountdownCheckData : TutorialConditionData
{
    [Authored]
    internal TutorialOperator _operator = TutorialOperator.EQUALS;

    /// <summary>In seconds.</summary>
    [Authored]
    internal float _goalValue;

    public override TutorialConditionType ConditionType => TutorialConditionType.RaceCountDownCheck;

    protected override string AssetName => nameof(RaceCountdownCheck);

    public override TutorialCondition CreateTutorialCondition()
    {
        var made = new RaceCountdownCheck();
        made.SetGoal(_operator, _goalValue);
        return made;
    }
}

/// <summary>Compares the time left until the start of the race with a goal.</summary>
public sealed class RaceCountdownCheck() : TutorialCondition(TutorialConditionType.RaceCountDownCheck)
{
    private TutorialOperator _operator;
    private float _goal;
    /// <summary>
    /// Null until an intro starts and again after a reset, which suspends the comparison.
    /// </summary>
    private IIntroSequence? _introSequence;

    public void SetGoal(TutorialOperator comparison, float goalValue)
    {
        _operator = comparison;
        _goal = goalValue;
    }

    public override void RegisterCondition()
    {
        if (TutorialManager.TryGetInstance is { } manager)
            manager.SequenceChanged += OnSequenceChanged;
        base.RegisterCondition();
    }

    public override void CheckCondition()
    {
        if (!_registered)
            return;
        // A negative countdown or a missing intro skips the comparison. The time left is the first
        // operand: with 2.5 seconds left and a goal of 3, the operator receives (2.5, 3).
        if (_introSequence is { CurrentCountDownValue: >= 0f and float left })
            Validated = TutorialManager.Instance.Operators[_operator](left, _goal);
        // Runs even when the comparison was skipped, so a result latched earlier is still
        // announced.
        base.CheckCondition();
    }

    public override void ResetCondition()
    {
        // Drops the old intro so that its countdown cannot meet the condition again after the
        // reset; the next intro to start supplies a new one.
        _introSequence = null;
        base.ResetCondition();
    }

    public override void Delete()
    {
        if (TutorialManager.TryGetInstance is { } manager)
            manager.SequenceChanged -= OnSequenceChanged;
    }

    private void OnSequenceChanged(ISequence sequence, SequenceEventType eventType)
    {
        if (eventType == SequenceEventType.Started && sequence is IIntroSequence intro)
            _introSequence = intro;
    }
}
