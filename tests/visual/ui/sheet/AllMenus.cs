/*
 * Runs the game against services in this process and takes pictures of its main menu. Build
 * redirects the network handler and the duel connector, then loads the first scene. TakePicture
 * steps the game until the menu is open and sends WalkThrough through the pages twice, first to
 * report faults and then to draw the sheet. When the game loop ends, End resets the connections
 * and deletes the data folder.
 */
using SDL;
using Zorvik.Common.Player;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Tools;
using Zorvik.Network;
using Zorvik.Servers;
using Zorvik.UI;
using Zorvik.Visual.World;
using static GameManager;

namespace Zorvik.Visual;

/// <summary>Starts the whole game and visits the pages of its main menu, in several languages and three aspect ratios.</summary>
internal sealed class AllMenus : VisualScene
{
    /// <summary>
    /// Counts game time in steps of 0.05, not real time, so the limit is about 2400 steps.
    /// </summary>
    private const float MaxStartSeconds = 120f;

    private static readonly SettingsMenuCategory[] _settings = Enum.GetValues<SettingsMenuCategory>();

    public override string Shows => "the pages of the main menu on one sheet, and their layout problems";
    public override string Variables => $"{ScreenSheet.Variables}\nLOOK_PAD=PS4: with this type of gamepad";
    public override bool NeedsContent => true;

    public override void Build()
    {
        Learner.SkipTermsAndTutorials();
        string data = Directory.CreateTempSubdirectory("kivo-menus-").FullName;
        ServiceHost host = GameServices.CreateHost(data, GameRules.Read(Device.ReadOnlyFolder));
        var services = new GameServices(host, WebTransfer.CreateNetwork());
        // The handler and the connector are set before the scene loads, so that the game's first
        // requests already reach these services.
        WebTransfer.DefaultHandler = services.Handler;
        BackendRTComponent.DuelConnector = services.Duels;
        GameLoop.Ended += End;
        Scenes.Load(SceneNames.PreStart);

        void End()
        {
            // Removes itself first, then takes the services out of use before disposing them, and
            // deletes the data folder last.
            GameLoop.Ended -= End;
            WebTransfer.DefaultHandler = WebTransfer.CreateNetwork();
            BackendRTComponent.DuelConnector = null;
            services.Dispose();
            Directory.Delete(data, recursive: true);
        }
    }

    public override Texture TakePicture()
    {
        // Drawing the car behind the menu would take most of the time.
        Camera.IsScreenCovered = true;
        for (float time = 0f; !IsMenuOpen(); time += 0.05f)
        {
            if (time > MaxStartSeconds)
                throw new TimeoutException("The main menu doesn't open");
            GameLoop.Step(0.05);
            // Gives work on other threads time to go on between the steps.
            Thread.Sleep(1);
        }
        // An empty variable counts as unset.
        if (Environment.GetEnvironmentVariable("LOOK_PAD") is { Length: > 0 } pad)
            ConnectGamepad(pad);
        // The block disposes the first sheet before the second walk begins.
        using (ScreenSheet faults = WalkThrough(draws: false))
            faults.Report();
        using ScreenSheet sheet = WalkThrough(draws: true);
        Camera.IsScreenCovered = false;
        return sheet.Compose();
    }

    private static void ConnectGamepad(string pad)
    {
        // The name completes an SDL constant, as PS4 gives SDL_GAMEPAD_TYPE_PS4; an unknown one
        // throws.
        InputDriver.PlugIn(1, Enum.Parse<SDL_GamepadType>("SDL_GAMEPAD_TYPE_" + pad));
        ScreenSheet.Wait(2f);
        InputDriver.Press(1, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_UP);
        ScreenSheet.Wait(0.2f);
        InputDriver.Release(1, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_UP);
        ScreenSheet.Wait(1f);
    }

    /// <summary>
    /// Both conditions are needed, as WalkThrough uses the UIMainMenu without a null check.
    /// </summary>
    private static bool IsMenuOpen() =>
        WholeGame.IsOpen<Zorvik.Common.MainMenu.MainMenu>() && Scenes.FindComponent<UIMainMenu>() is not null;

    private static ScreenSheet WalkThrough(bool draws)
    {
        UIMainMenu menu = Scenes.FindComponent<UIMainMenu>()!;
        Canvas canvas = menu.GetComponentInParent<Canvas>()!.Root;
        IPlayerProfile player = GameManager.Instance.PlayerProfile!;
        player.Nickname = GameScreen.NameOf(player.Nickname);
        menu.Header!.UpdateHeader();
        var sheet = new ScreenSheet(draws);
        foreach (MainMenuNavigatorButton page in menu.GetComponentsInChildren<MainMenuNavigatorButton>())
        {
            if (!page.IsInteractable)
                continue;
            menu.OpenPage(page.Page);
            Look($"page {page.Page}");
        }
        // The season pages are visited only if the menu has them. The sub-panel may still be
        // inactive here, so the search includes such objects.
        if (
            menu.GPEventPanel is { } season
            && season.GetComponentInChildren<Zorvik.Kivo.Event.UI.GPEventUISeasonSubPanel>(includeInactive: true) is { } calendar
        )
        {
            menu.OpenPage(MainMenuPage.Event);
            season.OpenSeasonGetProfilesSubPanel(GPEventManager.Instance.ActiveSeasonAgents[0].ContentDescription!.UniqueID);
            ScreenSheet.Wait(0.5f);
            Look("season");
            season.OpenSeriesSubPanel(calendar.Calendar.Items.First().GrandPrix!);
            Look("grand prix");
            menu.Back();
        }
        // Gives the following panels the same page behind them, whichever page came last.
        menu.OpenPage(MainMenuPage.Duel);
        menu.Header!.OnNicknameButtonPressed();
        Look("player");
        Scenes.FindComponent<PlayerProfilePanel>()!.Hide();
        menu.MenuOptionPanel!.OnSettingsButtonPressed();
        SettingsMenuPanel settings = Scenes.FindComponent<SettingsMenuPanel>()!;
        foreach (SettingsMenuCategory category in _settings)
        {
            settings.ShowPanel(category);
            Look($"settings {category}");
        }
        // Closes the settings, since a second walk starts from the same menu.
        settings.OnBackButtonClicked();
        return sheet;

        void Look(string name)
        {
            ScreenSheet.Wait(1f);
            sheet.LookAt(name, canvas);
        }
    }
}
