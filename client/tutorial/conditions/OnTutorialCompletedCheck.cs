namespace Zorvik.Kivo.Tutorial;

public sealed class OnTutorialCompletedCheckData : TutorialConditionData
{
    [Authored]
    internal int _dynamicTutorialUniqueID;

    /// <summary>Whether the tutorial with this condition starts again whenever the main menu opens, until the player completes it.</summary>
    [Authored]
    internal bool _repeatsIfAborted;

    public override TutorialConditionType ConditionType => TutorialConditionType.OnTutorialStepCompleted;

    public override TutorialCondition CreateTutorialCondition() =>
        new OnTutorialCompletedCheck(_dynamicTutorialUniqueID, _repeatsIfAborted);
}

/// <summary>Met when another tutorial is complete. That tutorial must come earlier in the list of tutorials.</summary>
public sealed class OnTutorialCompletedCheck(int dynamicTutorialUniqueID, bool comesBack = false)
    : TutorialCondition(TutorialConditionType.OnTutorialStepCompleted)
{
    private readonly DynamicTutorial? _parentTutorial = TutorialManager.TryGetInstance?.GetDynamicTutorial(dynamicTutorialUniqueID);

    /// <summary>Instance id of the menu in which the condition was last met.</summary>
    private int _menu;

    public override void RegisterCondition()
    {
        if (_parentTutorial is null)
            return;
        if (!comesBack)
            _parentTutorial.TutorialCompletedEvent += Latch;
        base.RegisterCondition();
    }

    public override void CheckCondition()
    {
        if (_parentTutorial is not null && (!comesBack || IsMenuFree()))
        {
            Validated =
                _parentTutorial.State == TutorialState.Validated || TutorialManager.Instance.IsTutorialComplete(dynamicTutorialUniqueID);
        }
        if (comesBack && Validated)
            _menu = Common.MainMenu.MainMenu.Current!.InstanceId;
        base.CheckCondition();
    }

    public override void Delete()
    {
        if (_parentTutorial is not null)
            _parentTutorial.TutorialCompletedEvent -= Latch;
    }

    /// <summary>Returns whether the main menu is ready for the tutorial and hasn't shown it yet.</summary>
    private bool IsMenuFree() =>
        Common.MainMenu.MainMenu.Current is { ProfileUpdated: true, UIMainMenu.ResearchSlots.SceneObject.ActiveInHierarchy: true } menu
        && menu.InstanceId != _menu
        && !TutorialManager.Instance.HasActiveTutorial
        && MenuContext.MenuContextManager.GetLastContext()?.Handler is Kivo.MainMenu.UI.UIMainMenu;
}
