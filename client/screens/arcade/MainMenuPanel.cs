using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.MainMenu;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Brenik.UI;

/// <summary>One step in setting up a local multiplayer race. The panels of the main menu are in the folder `menu`.</summary>
public abstract class MainMenuPanel : BaseUIHandler
{
    public static readonly Dictionary<UIMainMenu.MultiplayerCategory, string> LocalizedStringForMultiplayerCategory = new()
    {
        [UIMainMenu.MultiplayerCategory.Arcade] = "MENUMULTIPLAYER_GAMEMODE1TITLE",
        [UIMainMenu.MultiplayerCategory.Championship] = "MENUMULTIPLAYER_GAMEMODE2TITLE",
    };

    [Authored]
    internal HelpBarSettings.HelpBarType _helpbarType;

    /// <summary>Whether a picture of the chosen track is shown behind the panel.</summary>
    [Authored]
    internal bool _isAboutTrack;

    /// <summary>Shows whether a single race or a championship is being set up.</summary>
    [Authored]
    internal Label? _categorySubTitle;

    // Areas of the panel. Those that aren't set are found by name.
    [Authored]
    internal UiRect? _header;

    [Authored]
    internal UiRect? _content;

    [Authored]
    internal UiRect? _footer;

    [Authored]
    internal UIMainMenu _parentMenu = null!;

    public HelpBarSettings.HelpBarType HelpbarType => _helpbarType;

    public UiRect? Header => FindArea(ref _header, nameof(Header));
    public UiRect? Content => FindArea(ref _content, nameof(Content));
    public UiRect? Footer => FindArea(ref _footer, nameof(Footer));

    /// <summary>Whether the panel is left out when the menu reopens after a race.</summary>
    public virtual bool IsPassed => false;

    protected static MainMenuData? Data => MainMenu.Current?.MainMenuData;
    protected UIMainMenu? ParentMenu => _parentMenu.Alive;

    /// <summary>Bound to an event of the previous panel.</summary>
    public virtual void Open() => ParentMenu?.ShowMenuPanel(this);

    /// <summary>Called when a player has left and the others continue.</summary>
    public virtual void OnPlayerCountChanged() { }

    /// <summary>Called each time the panel is shown.</summary>
    public virtual void InitializePanel(UIMainMenu parentMenu)
    {
        _parentMenu = parentMenu;
        if (
            _categorySubTitle == null
            || !LocalizedStringForMultiplayerCategory.TryGetValue(parentMenu.CurrentMultiplayerCategory, out string? name)
        )
            return;
        _categorySubTitle.Text = LocalizationTools.GetText(name) is { Length: > 0 } text ? text : name;
    }

    /// <summary>Called before the panel is hidden.</summary>
    public virtual void TerminatePanel() { }

    public virtual MenuContext CreateMenuContext() => new MenuContextMainMenuPanel(this);

    public void Show() => SceneObject.SetActive(true);

    public void Hide() => SceneObject.SetActive(false);

    public override void OnCancel(EventData? data)
    {
        if (MenuContext is { IsBackable: false })
            return;
        data?.Use();
        ParentMenu?.OnBackPressed();
    }

    /// <summary>Writes the championship's next race into the text. Returns false if no championship is in progress.</summary>
    internal static bool TrySetNextRace(LocalizedRichText text)
    {
        if (Data is not { RunningChampionship.Races: var races, IsChampionshipOver: false, ChampionshipRacesDone: > 0 and var done })
            return false;
        text.AddReplacementString("%%count%%", $"{done + 1}");
        text.AddReplacementString("%%count2%%", $"{races.Count}");
        text.AddReplacementString("%%trackName%%", MapElementCatalog.Current?.GetTrackName(races[done]) ?? "");
        return true;
    }

    private UiRect? FindArea(ref UiRect? area, string name)
    {
        if (area == null)
            area = Transform.Find(name) as UiRect;
        return area;
    }
}
