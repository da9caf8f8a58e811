namespace Zorvik.UI;

/// <summary>What lies behind a tab of the league's menu.</summary>
public abstract class MainLeaguePanel : ILeagueUIBehaviour
{
    /// <summary>Holds the toggle that leads here.</summary>
    [Authored(Optional = true)] internal SceneObject? _panelTab;

    public SceneObject? PanelTab => _panelTab != null ? _panelTab : null;

    /// <summary>Until the menu opens anew.</summary>
    public bool IsInitialized { get; private set; }
    public UILeagueMenu? LeagueMenu { get; private set; }

    public void Init(QuorLeagueProfile profile, UILeagueMenu leagueMenu)
    {
        LeagueMenu = leagueMenu;
        Init(profile);
    }

    public override void Init(QuorLeagueProfile? profile) => IsInitialized = true;
    public virtual void ResetPanel() => IsInitialized = false;

    /// <summary>It is seen from now on.</summary>
    public virtual void DisplayPanel()
    {
    }

    /// <summary>Whether the panel itself had something to close.</summary>
    public virtual bool OnBack() => false;

    public virtual SceneObject? GetFirstSelectable() => null;
}
