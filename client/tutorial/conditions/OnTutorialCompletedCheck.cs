namespace Zorvik.Kivo.Tutorial;

public sealed class OnTutorialCompletedCheckData : TutorialConditionData
{
    [Authored] internal int _dynamicTutorialUniqueID;

    public override TutorialConditionType ConditionType => TutorialConditionType.OnTutorialStepCompleted;
    public override TutorialCondition CreateTutorialCondition() => new OnTutorialCompletedCheck(_dynamicTutorialUniqueID);
}

/// <summary>Another lesson is over, now or long ago. It has to stand before this one in the list.</summary>
public sealed class OnTutorialCompletedCheck(int dynamicTutorialUniqueID) : TutorialCondition(TutorialConditionType.OnTutorialStepCompleted)
{
    private readonly DynamicTutorial? _parentTutorial = TutorialManager.TryGetInstance?.GetDynamicTutorial(dynamicTutorialUniqueID);

    public override void RegisterCondition()
    {
        if (_parentTutorial is null) return;
        _parentTutorial.TutorialCompletedEvent += Latch;
        base.RegisterCondition();
    }

    public override void CheckCondition()
    {
        if (_parentTutorial is not null)
            Validated = _parentTutorial.State == TutorialState.Validated || TutorialManager.Instance.IsTutorialComplete(dynamicTutorialUniqueID);
        base.CheckCondition();
    }

    public override void Delete()
    {
        if (_parentTutorial is not null) _parentTutorial.TutorialCompletedEvent -= Latch;
    }
}
