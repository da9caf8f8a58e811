using Zorvik.UI;

/// <summary>The context of the pause menu, which may still be loading. Going back resumes the race.</summary>
public sealed class PauseUIMenuContext : IRaceMenuContext
{
    private RaceUIFlowManager? _uiFlowManager;

    public PauseUIMenuContext(UIPauseMenu? pauseMenu, MenuContext? ownerContext)
        : base(pauseMenu, ownerContext) => _uiFlowManager = Scenes.FindComponent<RaceUIFlowManager>();

    public override void SetupHelpBar() =>
        Zorvik.Inputs.GameInputModule.SetHelpBarType(HelpBarSettings.HelpBarType.DefaultMenuNoBackground);

    public override void OnContextPushed()
    {
        base.OnContextPushed();
        Begin();
    }

    public override void OnMenuHasFocus(MenuContextFocusInfos focusInfos)
    {
        base.OnMenuHasFocus(focusInfos);
        Begin();
    }

    public override void OnMenuLostFocus(MenuContextFocusInfos focusInfos)
    {
        UIResumeLogic.ResumeLogicStartedEvent -= OnResumeLogicStarted;
        base.OnMenuLostFocus(focusInfos);
    }

    /// <summary>Selects the resume button at the start of each pause, because some other buttons end the race without a confirmation.</summary>
    public override void SetupSelectionState()
    {
        if (Handler is UIPauseMenu { HasRaceContinued: true } menu)
        {
            LastSelectable = null;
            menu.HasRaceContinued = false;
        }
        base.SetupSelectionState();
    }

    /// <summary>Does nothing, because the menu is recreated with the next pause.</summary>
    public override void OnHandlerDestroyed(BaseUIHandler handler) { }

    /// <summary>Removes the menu. The context waits for the next one.</summary>
    public void ClearMenu()
    {
        if (Handler is { } menu && ReferenceEquals(menu.MenuContext, this))
            menu.MenuContext = null;
        SetUpHandler(null);
    }

    public override void OnRemove()
    {
        UIResumeLogic.ResumeLogicStartedEvent -= OnResumeLogicStarted;
        if (_uiFlowManager?.PauseMenuUIContainer is { } container)
            container.ContainedMenuLoaded -= OnPauseMenuInstantiated;
        _uiFlowManager = null;
        base.OnRemove();
    }

    protected override void _OnCancel(EventData? data) => (Handler as UIPauseMenu)?.ResumeGame(useResumeLogic: true);

    protected override void _OnMenu(EventData? data)
    {
        data?.Use();
        _OnCancel(data);
    }

    protected override void OnGamePaused(bool paused)
    {
        base.OnGamePaused(paused);
        if (!paused)
            MenuContextManager.SwitchContextBranch(ignoreModal: true);
    }

    private void Begin()
    {
        UIResumeLogic.ResumeLogicStartedEvent += OnResumeLogicStarted;
        // After the race, another branch of contexts gets the focus, if there is one.
        if (GameManager.TryGetInstance?.CurrentGameMode is IRaceMode { IsFinished: true } && MenuContextManager.ContextTree.ChildCount > 1)
            MenuContextManager.SwitchContextBranch(ignoreModal: true);
        else if (Handler is null)
            CheckHandler();
    }

    private void CheckHandler()
    {
        if (_uiFlowManager?.PauseMenuUIContainer is not { } container)
            return;
        if (container.ContainedMenu is { } menu)
            OnPauseMenuInstantiated(menu);
        else
            container.ContainedMenuLoaded += OnPauseMenuInstantiated;
    }

    private void OnPauseMenuInstantiated(UIPauseMenu menu)
    {
        if (Handler is null)
            OnHandlerLoaded(menu);
    }

    /// <summary>Blocks all input during the countdown.</summary>
    private void OnResumeLogicStarted(bool started)
    {
        if (!started || GameManager.Instance.CurrentGameMode is not IRaceMode { MainRacer.View.RaceHud: { } hud })
            return;
        if (Handler is UIPauseMenu { ResumeLogic: { } countdown })
            MenuContextManager.PushContext(new ResumeUIMenuContext(countdown, hud.MenuContext));
    }
}
