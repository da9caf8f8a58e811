using Zorvik.Common.MainMenu;
using Zorvik.Inputs;
using Zorvik.UI;
using SeriesMenu = Zorvik.Kivo.MainMenu.UI.UIMainMenu;

namespace Zorvik.Brenik.UI;

/// <summary>The menu for the world map and for local races of two to four players. The game's main menu is in the folder `menu`.</summary>
public sealed class UIMainMenu : BaseUIHandler
{
    public enum MultiplayerCategory
    {
        Unselected = 0,
        Arcade = 1,
        Championship = 2,
    }

    public const int NbMinPlayers = 2;
    public const int NbMaxPlayers = 4;

    [Authored]
    internal SceneObject _background = null!;

    [Authored]
    internal MainMenuPanel _initialPanel = null!;

    [Authored]
    internal MainMenuSelectRacePanel _selectRacePanel = null!;

    /// <summary>Panels that lead to the start of a race, in order.</summary>
    [Authored]
    internal List<MainMenuPanel> _panelFullStack = [];

    [Authored]
    internal ChampionshipPodiumPanel _podiumPanel = null!;

    [Authored]
    internal TrackPictures? _trackPictures;

    [Authored]
    internal SpriteDictionary _raceThumbnails = new();

    [Authored]
    internal SpriteDictionary _championshipThumbnails = new();

    [Authored]
    internal bool _debugMode;

    private readonly Stack<MainMenuPanel> _panelStack = [];
    private MainMenuPanel? _currentPanel;
    private Listeners<Action<MainMenuPanel>> _onPanelChangedEvent;

    /// <summary>Raised when a panel is shown.</summary>
    public event Action<MainMenuPanel> OnPanelChanged
    {
        add => _onPanelChangedEvent.Add(value);
        remove => _onPanelChangedEvent.Remove(value);
    }

    public MainMenuPanel InitialPanel => _initialPanel;
    public MainMenuPanel? CurrentPanel => _currentPanel.Alive;
    public MultiplayerCategory CurrentMultiplayerCategory { get; set; }
    public int PlayerCount { get; set; }
    public SpriteDictionary RaceThumbnails => _raceThumbnails;
    public SpriteDictionary ChampionshipThumbnails => _championshipThumbnails;

    private static MainMenuData? Data => MainMenu.Current?.MainMenuData;

    /// <summary>Opens the menu and disables the car camera of the main menu.</summary>
    public void Open()
    {
        if (SceneObject.ActiveInHierarchy)
            return;
        if (Data is { } data)
            data.IsLeft = false;
        SceneObject.SetActive(true);
        Scenes.FindComponent<SeriesMenu>()?.DisableCarCam();
        ShowInitialPanel();
    }

    /// <summary>Closes the menu and lets the single player use every device again.</summary>
    public void Close()
    {
        if (Data is { } data)
            data.IsLeft = true;
        CurrentPanel?.TerminatePanel();
        CurrentPanel?.Hide();
        SceneObject.SetActive(false);
        ReleaseDevices();
        Scenes.FindComponent<SeriesMenu>()?.EnableCarCam();
    }

    /// <summary>Shows the first panel. After a race, this is the race selection or the championship's podium.</summary>
    public void ShowInitialPanel()
    {
        _background.SetActive(true);
        MainMenuData.DefaultPanel defaultPanel = Data?.DefaultPanelType ?? MainMenuData.DefaultPanel.CampaignChoice;
        if (defaultPanel == MainMenuData.DefaultPanel.CampaignChoice || Data is not { PlayerInformations.Length: >= NbMinPlayers } data)
        {
            ShowMenuPanel(_initialPanel);
            return;
        }
        data.DefaultPanelType = MainMenuData.DefaultPanel.CampaignChoice;
        bool isPodium = defaultPanel == MainMenuData.DefaultPanel.ChampionshipPodium;
        IEnumerable<MainMenuPanel> passedPanels = isPodium
            ? [_initialPanel]
            : _panelFullStack.TakeWhile(panel => !ReferenceEquals(panel, _selectRacePanel));
        foreach (MainMenuPanel panel in passedPanels)
            if (!panel.IsPassed)
                AddPanelToStack(panel);
        CurrentMultiplayerCategory =
            isPodium || data.ConfigurationChosen is Catalogs.MapElement.ChampionshipConfiguration
                ? MultiplayerCategory.Championship
                : MultiplayerCategory.Arcade;
        PlayerCount = data.PlayerInformations.Length;
        InputManager.SetMinMaxActiveDevices(PlayerCount, PlayerCount, false);
        ShowMenuPanel(isPodium ? _podiumPanel : _selectRacePanel);
    }

    /// <summary>Shows a panel. A new one is added to the stack.</summary>
    public void ShowMenuPanel(MainMenuPanel? panel)
    {
        if (panel == null)
        {
            Log("[UIMainMenu] Selected panel is null", error: true);
            return;
        }
        Log($"Show {panel.GetType().Name} panel", error: false);
        CurrentPanel?.TerminatePanel();
        CurrentPanel?.Hide();
        _currentPanel = panel;
        panel.Show();
        AddPanelToStack(panel);
        if (_trackPictures != null)
            _trackPictures.SceneObject.SetActive(panel._isAboutTrack);
        panel.InitializePanel(this);
        if (EventSystem.Current?.Selected is not { ActiveInHierarchy: true })
            panel.RefreshSelection();
        _onPanelChangedEvent.Alive?.Invoke(panel);
    }

    /// <summary>Closes the top panel and shows the one below it.</summary>
    public MainMenuPanel PopPanel()
    {
        MainMenuPanel popped = _panelStack.Pop();
        Logger.Log(nameof(UIMainMenu), $"POP PANEL {popped.GetType().Name}");
        LeaveContext(popped);
        ShowMenuPanel(_panelStack.Peek());
        return popped;
    }

    /// <summary>Returns to an open panel by closing the panels above it.</summary>
    public void PopMenuPanelTo(MainMenuPanel panel)
    {
        if (!_panelStack.Contains(panel))
            return;
        while (!ReferenceEquals(_panelStack.Peek(), panel))
            PopPanel();
    }

    public void PopMenuPanelToInitialPanel() => PopMenuPanelTo(_initialPanel);

    // Bound to the buttons.

    public void OnBackPressed()
    {
        if (_panelStack.Count > 1)
            PopPanel();
    }

    /// <summary>Leaves the menu from its first panel.</summary>
    public void OnMainBackPressed() => Close();

    /// <summary>Assigns the connected devices to the players. Returns false if there are too few devices.</summary>
    public bool UpdateLocalMultiplayerDevices()
    {
        InputManager.SetMinMaxActiveDevices(NbMinPlayers, NbMaxPlayers, true);
        int devices = InputManager.ActiveDevices.Count;
        if (devices < NbMinPlayers)
        {
            ReleaseDevices();
            return false;
        }
        PlayerCount = devices;
        InputManager.SetMinMaxActiveDevices(devices, devices, false);
        Data?.RemoveGuests();
        RefreshPlayerInformationsDevice();
        return true;
    }

    /// <summary>Removes the player whose device is missing. If too few players are left, the menu returns to its first panel.</summary>
    public void ContinueWithoutLostPlayer()
    {
        if (--PlayerCount < NbMinPlayers)
        {
            PopMenuPanelToInitialPanel();
            return;
        }
        InputManager.ClearLostPlayer();
        InputManager.SetMinMaxActiveDevices(PlayerCount, PlayerCount, false);
        RefreshPlayerInformationsDevice();
        CurrentPanel?.OnPlayerCountChanged();
    }

    /// <summary>Updates the players' devices. Does nothing while a device is missing, because its player would lose their place.</summary>
    public void RefreshPlayerInformationsDevice()
    {
        if (Data is not { } data || InputManager.LostPlayer >= 0)
            return;
        data.AssignPlayers(InputManager.ActiveDevices);
        InputManager.ChoosePlayersDevices([.. data.PlayerInformations!.Select(static player => player!._inputdevice!)]);
    }

    public void Log(string message, bool error)
    {
        if (!_debugMode)
            return;
        if (error)
            Logger.LogError(nameof(UIMainMenu), message);
        else
            Logger.Log(nameof(UIMainMenu), message);
    }

    /// <summary>Lets a single player use every connected device.</summary>
    internal static void ReleaseDevices()
    {
        Data?.UpdateDevices(InputManager.PlayersDevices);
        InputManager.SetMinMaxActiveDevices(1, 1, false);
        InputManager.ChoosePlayersDevices();
    }

    protected override void OnWake()
    {
        base.OnWake();
        _background.SetActive(false);
    }

    protected override void OnFrame()
    {
        // The podium doesn't need any devices.
        if (InputManager.LostPlayer < 0 || CurrentPanel is ChampionshipPodiumPanel)
            MissingDeviceDialog.Close();
        // While a race is starting, the race mode shows the dialog instead.
        else if (MainMenu.Current is { CurrentState: IGameMode.State.Active })
            MissingDeviceDialog.Show("MENUMULTIPLAYER_MISSINGPLAYER", ContinueWithoutLostPlayer);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        MissingDeviceDialog.Close();
        foreach (MainMenuPanel panel in _panelStack)
            LeaveContext(panel);
        _panelStack.Clear();
        _currentPanel = null;
    }

    private static void LeaveContext(MainMenuPanel panel)
    {
        panel.MenuContext?.Leave();
        panel.MenuContext = null;
    }

    private void AddPanelToStack(MainMenuPanel panel)
    {
        if (_panelStack.Contains(panel))
            return;
        Log($"PUSH PANEL {panel.GetType().Name}", error: false);
        MenuContextContainer.Instance.MenuContextManager.PushContext(panel.CreateMenuContext());
        _panelStack.Push(panel);
    }
}
