using Zorvik.UI;
using static GameManager;

namespace Zorvik.Brenik.UI;

/// <summary>
/// The first page of the menu behind “More races”. Leads to the world map or to local multiplayer. The game's home page has its own class of this
/// name, in the folder `menu`.
/// </summary>
public sealed class MainMenuMainPanel : MainMenuPanel
{
    /// <summary>Active if the game has a map.</summary>
    [Authored]
    internal ButtonClassic _campaign = null!;

    [Authored]
    internal ButtonClassic _multiplayer = null!;

    /// <summary>Mentions the next race if a championship is in progress.</summary>
    [Authored]
    internal LocalizedRichText _multiplayerText = null!;

    [Authored]
    internal MainMenuPanel _firstMultiplayerMenuPanel = null!;

    public ButtonClassic Campaign => _campaign;
    public ButtonClassic Multiplayer => _multiplayer;
    public MainMenuPanel FirstMultiplayerMenuPanel => _firstMultiplayerMenuPanel;

    public override void InitializePanel(UIMainMenu parentMenu)
    {
        base.InitializePanel(parentMenu);
        _campaign.SceneObject.SetActive(GameModesTypes.ContainsKey(DunvikGameModes.Map));
        _multiplayerText.SetUniqueId(TrySetNextRace(_multiplayerText) ? "MENUMULTIPLAYER_NEXTRACE_WHERE" : "MENUMULTIPLAYER_ABOUT");
        UIMainMenu.ReleaseDevices();
    }

    public override MenuContext CreateMenuContext() => new MenuContextMainMenuPanelMain(this);

    // Bound to the buttons.

    public void OnCampaignButtonPressed()
    {
        if (GameManager.TryGetInstance is not { CurrentGameMode: Zorvik.Common.MainMenu.MainMenu } game)
            return;
        if (Data is { } data)
            data.IsLeft = true;
        game.PushGameMode(SceneNames.Map, DunvikGameModes.Map, null);
    }

    public void OnLocalMultiplayerButtonPressed() => ParentMenu?.ShowMenuPanel(_firstMultiplayerMenuPanel);
}
