using Network;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.Tutorial;
using Zorvik.Network;

namespace Zorvik.Common.MainMenu;

/// <summary>The game mode between races. On each return, the loading screen waits for the player's updated profile.</summary>
public sealed class MainMenu : IGameMode
{
    private static bool _firstGameModePreStart = true;

    [Authored]
    internal UIMainMenu? _mainMenu;

    private bool _profileUpdated;
    private Listeners<Action> _playerProfileUpdated;

    static MainMenu() =>
        GameLoop.Ended += static () =>
        {
            Current = null;
            _firstGameModePreStart = true;
        };

    public event Action PlayerProfileUpdated
    {
        add => _playerProfileUpdated.Add(value);
        remove => _playerProfileUpdated.Remove(value);
    }

    /// <summary>The open main menu, otherwise null.</summary>
    public static MainMenu? Current { get; set; }

    public UIMainMenu? UIMainMenu => _mainMenu.Alive;

    /// <summary>Whether the player's profile is up to date.</summary>
    public bool ProfileUpdated => _profileUpdated;

    public MainMenuData? MainMenuData => Data as MainMenuData;

    private bool IsCurrent => ReferenceEquals(GameManager.Instance.CurrentGameMode, this);

    public void ExitMode()
    {
        if (IsCurrent)
            GameManager.Instance.PopCurrentGameMode();
    }

    public void TriggerPlayerProfileUpdatedEvent()
    {
        if (IsCurrent)
            _playerProfileUpdated.Alive?.Invoke();
    }

    public void OnPlayerProfileUpdated(bool success)
    {
        GameManager.TryGetInstance?.RemoveEndTransitionPreventer(this);
        if (!success)
        {
            Logger.LogError(nameof(MainMenu), "Player profile update on main menu pre-start failed.");
            return;
        }
        _profileUpdated = true;
        RnDHelpers.CheckResearchPoints();
        _playerProfileUpdated.Alive?.Invoke();
    }

    protected override void OnGameModePreStart(QueuedAsyncOperations gameModeRequiredOperations)
    {
        base.OnGameModePreStart(gameModeRequiredOperations);
        // A race that was cancelled before its mode was created can't do this itself.
        IKivoRaceMode.ReturnLentCar();
        SingleRaceMode.ClearMission();
        Zorvik.Rendering.RenderSettingsSelector.ResetSelectedRenderSettingsOption();
        ZorvikTime.TryGetInstance?.AllowServerTimeUpdate(true);
        if (TutorialManager.HasInstance && TutorialManager.IsPlayerInTutorialLeague())
            _firstGameModePreStart = false;
        if (!DunvikDebugManager.Instance.DebugSettings.ForceOfflineMode)
            RequestServerState();
        Current = this;
        Data ??= new MainMenuData();
    }

    protected override void OnGameModeStart()
    {
        base.OnGameModeStart();
        if (ZorvikTime.TryGetInstance is { } clock)
            clock.TimeJumpedEvent += UpdatePlayer;
        if (_firstGameModePreStart)
        {
            _firstGameModePreStart = false;
            OnPlayerProfileUpdated(true);
            // A season may have ended since the last session, and logging in doesn't compute its results.
            if (
                KivoPlayerProfile.Current?.SeasonalContentProfiles.OfType<GPEventSeasonProfile>().Any(static season => !season.Closed)
                == true
            )
                UpdatePlayer();
        }
        // The menu no longer contains the map. Don't load the "Map" scene with the menu.
        GameModeRule? rule = GameManager.Instance.GameModeRules.Find(static rule => rule.Mode == GameManager.DunvikGameModes.MainMenu);
        rule?.AttachedScenes.Remove("Map");
        if (_mainMenu != null)
            _mainMenu.ShowInitialPanel();
    }

    protected override void OnFrame() => MenuContextContainer.Instance.MenuContextManager.Update();

    protected override void UndoPreparation()
    {
        base.UndoPreparation();
        if (ZorvikTime.TryGetInstance is { } clock)
            clock.TimeJumpedEvent -= UpdatePlayer;
        GameManager.TryGetInstance?.RemoveEndTransitionPreventer(this);
        Current = null;
    }

    /// <summary>Updates the player's profile. Needed when the game's clock was corrected, because events may have ended.</summary>
    public static void UpdatePlayer()
    {
        if (GameManager.Instance.PlayerProfile is { } player)
            RequestHelper.Instance.PerformUpdatePlayerProfile(player, null);
    }

    private void RequestServerState()
    {
        if (
            GameManager.Instance.ServerSettings is { } servers
            && INetworkManager.HasInstance
            && INetworkManager.Instance is KivoNetworkManager network
        )
            network.GetAndApplyServer(servers, null, startServerConnection: false);
        if (_firstGameModePreStart)
        {
            ZorvikTime.TryGetInstance?.UpdateServerTime();
            return;
        }
        _profileUpdated = false;
        GameManager game = GameManager.Instance;
        if (game.PlayerProfile is not { } player)
            return;
        game.AddEndTransitionPreventer(this);
        RequestHelper.Instance.PerformUpdatePlayerProfile(player, OnPlayerProfileUpdated);
    }
}
