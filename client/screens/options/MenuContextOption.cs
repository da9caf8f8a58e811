using Zorvik.Inputs;
using Zorvik.UI;

/// <summary>The context of the options menu. Two keys switch between its tabs.</summary>
public sealed class MenuContextOption(UIOptionMenu? handler, UIOptionMenu.DisplayMode displayMode, MenuContext? ownerContext)
    : PopUpMenuContext(handler, ownerContext)
{
    private FlagsPanel? _flagsPanel;

    private UIOptionMenu? Menu => Handler as UIOptionMenu;

    public override void OnContextPushed()
    {
        ListenToPanels(true);
        base.OnContextPushed();
        Menu?.DisplayOptionMenu(displayMode);
    }

    public override void OnMenuHasFocus(MenuContextFocusInfos focusInfos)
    {
        ListenToPanels(true);
        base.OnMenuHasFocus(focusInfos);
    }

    public override void OnMenuLostFocus(MenuContextFocusInfos focusInfos)
    {
        ListenToPanels(false);
        base.OnMenuLostFocus(focusInfos);
    }

    public override void OnRemove()
    {
        ListenToPanels(false);
        base.OnRemove();
    }

    public override void Destroy()
    {
        ListenToPanels(false);
        FollowFlags(null);
        base.Destroy();
    }

    public override void SetupHelpBar() => GameInputModule.SetHelpBarType(HelpBarSettings.HelpBarType.DefaultMenuNoBackground);

    protected override void _OnCancel(EventData? data)
    {
        UIHeaderFinder.TryGetInstance?.Header?.UnloadOptionMenu();
        base._OnCancel(data);
    }

    protected override void _OnAlternativeAxisRight(EventData? data) => Menu?.GoToNextTab();

    protected override void _OnAlternativeAxisLeft(EventData? data) => Menu?.GoToPreviousTab();

    private void ListenToPanels(bool listens)
    {
        if (Menu is not { } menu)
            return;
        if (listens)
            menu.OnDisplayPanel += _OnOptionPanelChange;
        else
            menu.OnDisplayPanel -= _OnOptionPanelChange;
    }

    private void _OnOptionPanelChange(OptionPanel panel) =>
        FollowFlags(panel.Category == UIOptionMenu.OptionCategory.Flags ? panel as FlagsPanel : null);

    private void FollowFlags(FlagsPanel? panel)
    {
        if (_flagsPanel != null)
            _flagsPanel.FlagsContinentChanged -= _OnFlagPanelContinentChange;
        _flagsPanel = panel;
        if (panel != null)
            panel.FlagsContinentChanged += _OnFlagPanelContinentChange;
    }

    private void _OnFlagPanelContinentChange(FlagsContinentPanel continentPanel)
    {
        Logger.Log(nameof(MenuContextOption), nameof(_OnFlagPanelContinentChange));
        SelectFirstFlagItem();
    }

    private void SelectFirstFlagItem()
    {
        if (_flagsPanel == null || Menu is not { } menu || !InputManager.HasMainDevice())
            return;
        _flagsPanel.GridLayout.CenterToItem(0);
        menu.FocusFirstFlagItemNextFrame = true;
    }
}
