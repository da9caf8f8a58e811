using Zorvik.UI;

/// <summary>The pause menu has the focus: going back means driving on.</summary>
public sealed class PauseUIMenuContext(UIPauseMenu pauseMenu, MenuContext? ownerContext) : MenuContext(pauseMenu, ownerContext)
{
    protected override void _OnCancel(EventData data) => (Handler as UIPauseMenu)?.ResumeGame();
}
