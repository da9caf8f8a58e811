using Zorvik.UI;

/// <summary>While a race menu has the focus it follows the pauses of the game.</summary>
public abstract class IRaceMenuContext(BaseUIHandler? handler, MenuContext? ownerContext) : MenuContext(handler, ownerContext)
{
    public override void OnMenuHasFocus()
    {
        base.OnMenuHasFocus();
        if (GameManager.TryGetInstance is { } game) game.GamePausedEvent += OnGamePaused;
    }

    public override void OnMenuLostFocus()
    {
        Unsubscribe();
        base.OnMenuLostFocus();
    }

    public override void OnRemove()
    {
        Unsubscribe();
        base.OnRemove();
    }

    protected virtual void OnGamePaused(bool paused)
    {
    }

    private void Unsubscribe()
    {
        if (GameManager.TryGetInstance is { } game) game.GamePausedEvent -= OnGamePaused;
    }
}
