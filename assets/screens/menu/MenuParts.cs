using Zorvik.Assets.Ui;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>The main menu while it is being created. The page bar is added when all pages are known.</summary>
internal sealed class MenuParts(ContentOutput content, SceneObject level, Canvas screen, UIMainMenu menu, UiRect popups)
{
    // Order of the pages on the bar.
    public const int Duel = 10;
    public const int Single = 20;
    public const int GrandsPrix = 30;
    public const int Research = 40;
    public const int Garage = 50;
    public const int Missions = 60;
    public const int Shop = 70;

    private readonly List<MenuPage> _pages = [];

    public ContentOutput Content { get; } = content;
    public SceneObject Level { get; } = level;
    public Canvas Screen { get; } = screen;
    public UIMainMenu Menu { get; } = menu;

    /// <summary>Parent of the popups, above the pages.</summary>
    public UiRect Popups { get; } = popups;

    public IEnumerable<MenuPage> Pages => _pages.OrderBy(static page => page.Place);

    /// <param name="place">One of the constants for the order of the pages.</param>
    /// <param name="rows">
    /// `[[first, second]]` lets keys move between the header, these two rows of controls and the page's button. `[]` leaves the navigation unchanged.
    /// </param>
    /// <param name="then">Called with the button once it exists.</param>
    public void AddPage(
        int place,
        MainMenuPage page,
        string text,
        MainMenuPanel panel,
        Transform[][] rows,
        Action<MainMenuNavigatorButton>? then = null
    ) => _pages.Add(new MenuPage(place, page, text, panel, rows, then));
}

internal sealed record MenuPage(
    int Place,
    MainMenuPage Page,
    string Text,
    MainMenuPanel Panel,
    Transform[][] Rows,
    Action<MainMenuNavigatorButton>? Then
);
