/*
 * Connects the achievement menu to the stack of menu contexts: pushing this context shows the
 * menu, and cancelling closes it before the base class handles the cancel.
 */
using Zorvik.Inputs;
using Zorvik.UI;

public sealed class MenuContextAchievement(UIAchievementMenu? handler, MenuContext? ownerContext) : PopUpMenuContext(handler, ownerContext)
{
    public override void OnContextPushed()
    {
        base.OnContextPushed();
        (Handler as UIAchievementMenu)?.Show();
    }

    public override void SetupHelpBar() => GameInputModule.SetHelpBarType(HelpBarSettings.HelpBarType.DefaultMenuNoBackground);

    protected override void _OnCancel(EventData? data)
    {
        (Handler as UIAchievementMenu)?.Close();
        base._OnCancel(data);
    }
}
