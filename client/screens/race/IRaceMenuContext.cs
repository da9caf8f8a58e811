using Zorvik.UI;

/// <summary>The context of a race menu. Handles the game's pauses while it has the focus.</summary>
public abstract class IRaceMenuContext(BaseUIHandler? handler, MenuContext? ownerContext) : MenuContext(handler, ownerContext)
{
    public override void OnContextPushed()
    {
        base.OnContextPushed();
        Subscribe();
    }

    public override void OnMenuHasFocus(MenuContextFocusInfos focusInfos)
    {
        base.OnMenuHasFocus(focusInfos);
        Subscribe();
    }

    public override void OnMenuLostFocus(MenuContextFocusInfos focusInfos)
    {
        Unsubscribe();
        base.OnMenuLostFocus(focusInfos);
    }

    public override void OnRemove()
    {
        Unsubscribe();
        base.OnRemove();
    }

    protected virtual void OnGamePaused(bool paused) { }

    private void Subscribe()
    {
        if (GameManager.TryGetInstance is { } game)
            game.GamePausedEvent += OnGamePaused;
    }

    private void Unsubscribe()
    {
        if (GameManager.TryGetInstance is { } game)
            game.GamePausedEvent -= OnGamePaused;
    }
}
