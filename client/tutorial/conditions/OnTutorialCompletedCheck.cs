namespace Zorvik.Kivo.Tutorial;

public sealed class OnTutorialCompletedCheckData : TutorialConditionData
{
    [Authored] internal int _dynamicTutorialUniqueID;

    /// <summary>Whoever leaves the lesson that waits for this finds it again when he is next in the menu.</summary>
    [Authored] internal bool _repeatsIfAborted;

    public override TutorialConditionType ConditionType => TutorialConditionType.OnTutorialStepCompleted;
    public override TutorialCondition CreateTutorialCondition() => new OnTutorialCompletedCheck(_dynamicTutorialUniqueID, _repeatsIfAborted);
}

/// <summary>Another lesson is over, now or long ago. It has to stand before this one in the list.</summary>
public sealed class OnTutorialCompletedCheck(int dynamicTutorialUniqueID, bool comesBack = false) : TutorialCondition(TutorialConditionType.OnTutorialStepCompleted)
{
    private readonly DynamicTutorial? _parentTutorial = TutorialManager.TryGetInstance?.GetDynamicTutorial(dynamicTutorialUniqueID);

    /// <summary>The menu in which it was true last.</summary>
    private int _menu;

    public override void RegisterCondition()
    {
        if (_parentTutorial is null) return;
        if (!comesBack) _parentTutorial.TutorialCompletedEvent += Latch;
        base.RegisterCondition();
    }

    public override void CheckCondition()
    {
        if (_parentTutorial is not null && (!comesBack || IsMenuFree()))
            Validated = _parentTutorial.State == TutorialState.Validated || TutorialManager.Instance.IsTutorialComplete(dynamicTutorialUniqueID);
        if (comesBack && Validated) _menu = Common.MainMenu.MainMenu.Current!.InstanceId;
        base.CheckCondition();
    }

    public override void Delete()
    {
        if (_parentTutorial is not null) _parentTutorial.TutorialCompletedEvent -= Latch;
    }

    /// <summary>For the first time since the player came, with all that his last race has brought. Lessons that come back speak of his blueprints: they have to be in sight.</summary>
    private bool IsMenuFree() => Common.MainMenu.MainMenu.Current is { ProfileUpdated: true, UIMainMenu.ResearchSlots.SceneObject.ActiveInHierarchy: true } menu
        && menu.InstanceId != _menu && !TutorialManager.Instance.HasActiveTutorial
        && MenuContext.MenuContextManager.GetLastContext()?.Handler is Kivo.MainMenu.UI.UIMainMenu;
}
