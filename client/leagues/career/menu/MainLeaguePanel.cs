namespace Zorvik.UI;

/// <summary>The content of a tab in the league menu.</summary>
public abstract class MainLeaguePanel : ILeagueUIBehaviour
{
    /// <summary>Contains the toggle that opens this panel.</summary>
    [Authored]
    internal SceneObject? _panelTab;

    public SceneObject? PanelTab => _panelTab.Alive;

    /// <summary>Whether the panel has been initialized since the menu was opened.</summary>
    public bool IsInitialized { get; private set; }
    public UILeagueMenu? LeagueMenu { get; private set; }

    public void Init(QuorLeagueProfile profile, UILeagueMenu leagueMenu)
    {
        LeagueMenu = leagueMenu;
        Init(profile);
    }

    public override void Init(QuorLeagueProfile? profile) => IsInitialized = true;

    public virtual void ResetPanel() => IsInitialized = false;

    /// <summary>Called when the panel is shown.</summary>
    public virtual void DisplayPanel() { }

    /// <summary>Called when the player goes back. Returns false if the menu should close.</summary>
    public virtual bool OnBack() => false;

    public virtual SceneObject? GetFirstSelectable() => null;
}
