namespace Zorvik.Kivo.Tutorial;

/// <summary>A condition that subscribes to events of the main menu each time the menu starts.</summary>
public abstract class MenuCondition(TutorialConditionType conditionType) : TutorialCondition(conditionType)
{
    protected static Kivo.MainMenu.UI.UIMainMenu? Menu => Common.MainMenu.MainMenu.Current?.UIMainMenu;

    /// <summary>Whether the condition only counts as registered once the main menu has started.</summary>
    protected virtual bool NeedsMenu => false;

    public override void RegisterCondition()
    {
        if (TutorialManager.TryGetInstance is { } manager)
            manager.GameModeStartedEvent += OnGameModeStarted;
        if (!NeedsMenu)
            base.RegisterCondition();
        if (GameManager.TryGetInstance?.CurrentGameMode is Common.MainMenu.MainMenu menu)
            OnGameModeStarted(menu);
    }

    public override void Delete()
    {
        if (TutorialManager.TryGetInstance is { } manager)
            manager.GameModeStartedEvent -= OnGameModeStarted;
        Unsubscribe();
    }

    protected abstract void Subscribe(Common.MainMenu.MainMenu menu);
    protected abstract void Unsubscribe();

    private void OnGameModeStarted(IGameMode mode)
    {
        if (mode is not Common.MainMenu.MainMenu menu)
            return;
        _registered = true;
        Subscribe(menu);
    }
}
