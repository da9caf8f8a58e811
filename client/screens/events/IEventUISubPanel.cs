using Zorvik.Kivo.MainMenu.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>One screen of the grand prix page.</summary>
public abstract class IEventUISubPanel : Component, IBackButtonUser
{
    /// <summary>Where keys and gamepads begin.</summary>
    [Authored(Optional = true)] internal SceneObject? _defaultSelectable;

    private EventMainMenu? _mainMenuPanel;

    public virtual SceneObject? FirstSelectable => _defaultSelectable != null ? _defaultSelectable : null;

    /// <summary>None on a page of another kind.</summary>
    public GPEventMainMenuPanel? GPEventMainMenuPanel => _mainMenuPanel as GPEventMainMenuPanel;

    public virtual void OnBackButtonClicked() => _mainMenuPanel?.CloseTopSubPanel();

    public virtual void OnParentDestroyed()
    {
    }

    public virtual void Open(EventMainMenu menu)
    {
        _mainMenuPanel = menu;
        SceneObject.SetActive(true);
    }

    public virtual void Close() => SceneObject.SetActive(false);

    protected override void OnDestroy() => _mainMenuPanel = null;
}

/// <summary>Shows a season, or one of its grands prix.</summary>
public abstract class IGPEventUISubPanel : IEventUISubPanel
{
    private KivoEventAgent? _curEventAgent;

    public KivoEventAgent? CurEventAgent => _curEventAgent;

    public virtual void Open(EventMainMenu menu, KivoEventAgent? agent)
    {
        _curEventAgent = agent;
        Open(menu);
    }

    protected override void OnDestroy()
    {
        _curEventAgent = null;
        base.OnDestroy();
    }
}
