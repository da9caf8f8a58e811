/// <summary>A service that lives as long as the process. The game manager owns all contexts and calls them in a fixed order.</summary>
public abstract class IGameContext(GameManager gameManager)
{
    public GameManager GameManager { get; set; } = gameManager;

    /// <summary>Called when all contexts exist.</summary>
    public virtual void OnCreate() { }

    /// <summary>Called before the first frame.</summary>
    public virtual void OnStart() { }

    public virtual void OnUpdate() { }

    /// <summary>Displays the context's information for developers. Never called automatically.</summary>
    public virtual void OnDebugGUI() { }

    public virtual void OnAppQuit() { }

    public virtual void OnAppFocus(bool focus) { }

    public virtual void OnAppPause(bool paused) { }
}
