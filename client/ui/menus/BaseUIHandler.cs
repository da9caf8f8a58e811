namespace Zorvik.UI;

/// <summary>A screen or panel that takes input: it passes what the player does on to its menu context.</summary>
public abstract class BaseUIHandler : Component, ICancelHandler
{
    [Authored(Optional = true)] internal SceneObject? _defaultSelectable;
    [Authored] internal bool _contextLess;

    private CanvasGroup? _canvasGroup;

    /// <summary>Shown without a context of its own, it leaves the focus where it is.</summary>
    public bool ContextLess => _contextLess;

    public MenuContext? MenuContext { get; set; }
    public CanvasGroup? CanvasGroup => _canvasGroup != null ? _canvasGroup : null;

    /// <summary>What the player can use first: the one that content chose, else the first that is ready.</summary>
    public virtual SceneObject? GetFirstSelectable()
    {
        if (_defaultSelectable != null && _defaultSelectable!.ActiveSelf
            && _defaultSelectable.GetComponent<Selectable>()?.IsInteractable() != false) return _defaultSelectable;
        Selectable[] all = GetComponentsInChildren<Selectable>();
        Selectable? ready = Array.Find(all, static control => control.IsActiveAndEnabled && control.IsInteractable());
        return (ready ?? all.FirstOrDefault())?.SceneObject;
    }

    public virtual void OnCancel(EventData data)
    {
        if (MenuContext is null) return;
        data.Use();
        MenuContext.OnCancel(data);
    }

    /// <summary>Whoever opened the menu is about to destroy it.</summary>
    public virtual void OnStartDestroying()
    {
    }

    protected override void OnWake() => _canvasGroup = GetComponent<CanvasGroup>();

    protected override void OnDestroy()
    {
        MenuContext?.Remove();
        MenuContext = null;
    }
}
