using QuorProfile;
using RaceData;
using Vehicle;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Graphics;
using Zorvik.Inputs;

/// <summary>The choices of players who share a screen. Races receive this data and return a copy.</summary>
public sealed partial class MainMenuData : IGameModeData
{
    public enum DefaultPanel
    {
        CampaignChoice = 0,
        RaceSelection = 1,
        ChampionshipPodium = 2,
    }

    private PlayerInformationsContainer?[]? _playerInformations;
    private PlayerControls?[]? _controlsChosen;
    private ChampionshipRanking?[]? _championshipRankings;

    public MainMenuData() { }

    /// <summary>Copies the arrays, because the previous menu clears its arrays when it is destroyed.</summary>
    public MainMenuData(
        PlayerInformationsContainer?[]? playerInformations,
        Class[]? categoriesChosen,
        PlayerControls?[]? controlsChosen,
        MultiplayerCategoryConfiguration? configurationChosen,
        RaceSettings? settingsChosen,
        ChampionshipRanking?[]? championshipRankings,
        QuorVehicleProfile[]? vehiclesAvailable,
        DefaultPanel defaultPanel
    )
    {
        _playerInformations = playerInformations?.ToArray();
        _controlsChosen = controlsChosen?.ToArray();
        _championshipRankings = championshipRankings?.ToArray();
        CategoriesChosen = categoriesChosen?.ToArray();
        AvailableVehicles = vehiclesAvailable?.ToArray();
        ConfigurationChosen = configurationChosen;
        SettingsChosen = settingsChosen;
        DefaultPanelType = defaultPanel;
    }

    /// <summary>The active players, in the order in which they joined.</summary>
    public PlayerInformationsContainer?[]? PlayerInformations
    {
        get => _playerInformations;
        set => _playerInformations = value;
    }

    /// <summary>All players, including players who have left. Returning players get their car and championship position back.</summary>
    internal List<PlayerInformationsContainer> AllPlayers { get; init; } = [];

    /// <summary>The car classes from which players may choose.</summary>
    public Class[]? CategoriesChosen { get; set; }
    public PlayerControls?[]? ControlsChosen
    {
        get => _controlsChosen;
        set => _controlsChosen = value;
    }

    /// <summary>The chosen race or championship.</summary>
    public MultiplayerCategoryConfiguration? ConfigurationChosen { get; set; }
    public RaceSettings? SettingsChosen { get; set; }

    /// <summary>The panel with which the local multiplayer menu opens.</summary>
    public DefaultPanel DefaultPanelType { get; set; }

    /// <summary>One entry for each car of the running championship.</summary>
    public ChampionshipRanking?[]? ChampionshipRankings
    {
        get => _championshipRankings;
        set => _championshipRankings = value;
    }

    /// <summary>Number of finished races in the running championship.</summary>
    public int ChampionshipRacesDone { get; internal set; }

    /// <summary>The championship in progress, even while the players look at another one in the menu.</summary>
    public ChampionshipConfiguration? RunningChampionship { get; internal set; }

    /// <summary>Whether all races of the running championship are finished.</summary>
    public bool IsChampionshipOver => RunningChampionship is { Races.Count: var races } && ChampionshipRacesDone >= races;

    /// <summary>Whether a championship is in progress and all active players take part in it.</summary>
    public bool CanContinueChampionship =>
        ChampionshipRacesDone > 0
        && RunningChampionship is not null
        && !IsChampionshipOver
        && Array.TrueForAll(_playerInformations ?? [], player => player is not null && GetRanking(player._championshipNumber) is not null);

    /// <summary>Whether the players have left the local multiplayer menu, which then doesn't reopen by itself.</summary>
    internal bool IsLeft { get; set; }

    /// <summary>The cars that were offered to all players. Rivals drive the same models in the same colours.</summary>
    public QuorVehicleProfile[]? AvailableVehicles { get; set; }

    /// <summary>Returns a car's standing, or null if the car isn't in the championship.</summary>
    public ChampionshipRanking? GetRanking(int vehicleId) =>
        Array.Find(_championshipRankings ?? [], line => line?._vehicleProfile is { } car && car.UniqueID == vehicleId);

    /// <param name="position">From 1.</param>
    public ChampionshipRanking? GetRankingAtPosition(int position) =>
        (_championshipRankings ?? [])
            .OfType<ChampionshipRanking>()
            .OrderByDescending(static line => line._points)
            .ElementAtOrDefault(position - 1);

    /// <summary>Clears the standings, so that the next race starts a new championship.</summary>
    public void DropChampionshipRankings()
    {
        foreach (ChampionshipRanking? line in _championshipRankings ?? [])
            line?.Delete();
        Array.Clear(_championshipRankings ?? []);
        _championshipRankings = null;
        RunningChampionship = null;
        ChampionshipRacesDone = 0;
    }

    /// <summary>
    /// Sets the active players. Known devices return to their players. Other devices go to the remaining known players, then to new players.
    /// </summary>
    internal void AssignPlayers(IEnumerable<InputDevice> devices)
    {
        List<InputDevice> left = [.. devices];
        UpdateDevices(left);
        PlayerInformationsContainer[] players = [.. (_playerInformations ?? []).OfType<PlayerInformationsContainer>().Union(AllPlayers)];
        AllPlayers.AddRange(players.Except(AllPlayers));
        // Two players may have the same keyboard: its owner, and a player whose gamepad is lost. If another device is free, the owner gets the
        // keyboard.
        bool hasOther = left.Exists(device => !Array.Exists(players, player => player._inputdevice == device));
        List<PlayerInformationsContainer> seated = players
            .OrderByDescending(player => hasOther && player.HasDevice)
            .Where(player => left.Remove(player._inputdevice!))
            .ToList();
        Queue<PlayerInformationsContainer> gone = new(players.Except(seated).OrderBy(static player => player.HasDevice));
        foreach (InputDevice device in left)
        {
            if (!gone.TryDequeue(out PlayerInformationsContainer? player))
            {
                player = new PlayerInformationsContainer();
                AllPlayers.Add(player);
            }
            player.AssignDevice(device);
            seated.Add(player);
        }
        // A device that another player has taken over belongs to that player now.
        foreach (PlayerInformationsContainer player in gone)
            if (seated.Exists(other => other.HasDevice && other._inputdevice == player._inputdevice))
                player._inputdevice = null;
        _playerInformations = [.. AllPlayers.Where(seated.Contains)];
    }

    /// <summary>Updates the device of each active player. A replacement has the same ID as the lost device.</summary>
    internal void UpdateDevices(IEnumerable<InputDevice> devices)
    {
        foreach (PlayerInformationsContainer? player in _playerInformations ?? [])
            if (devices.FirstOrDefault(device => device.JoystickId == player?._inputdevice?.JoystickId) is { } device)
                player!.AssignDevice(device);
    }

    /// <summary>Removes players who aren't in the running championship. This frees their gamepads for the championship's players.</summary>
    internal void RemoveGuests()
    {
        if (_championshipRankings is null)
            return;
        AllPlayers.RemoveAll(IsGuest);
        _playerInformations = [.. (_playerInformations ?? []).OfType<PlayerInformationsContainer>().Where(player => !IsGuest(player))];

        bool IsGuest(PlayerInformationsContainer player) => GetRanking(player._championshipNumber) is null;
    }

    /// <summary>Returns a copy of each player's car. Each copy has a unique number, because two players may have chosen the same car.</summary>
    public PlayerVehicleData[] MakePlayerVehicles()
    {
        List<PlayerInformationsContainer> players = (_playerInformations ?? [])
            .OfType<PlayerInformationsContainer>()
            .Where(static player => player is { _inputdevice: not null, _vehicleProfile: not null })
            .ToList();
        if (_championshipRankings is null)
        {
            // Players who left earlier aren't part of the new race or championship.
            AllPlayers.Clear();
            AllPlayers.AddRange(players);
            for (int i = 0; i < players.Count; i++)
                players[i]._championshipNumber = i;
        }
        return players
            .Select(player => new PlayerVehicleData(
                FindCar(player),
                player._inputdevice!,
                player._playerControls ?? new PlayerControls(TouchController.Config.UseVibration, AssistancesProfile.Mode.Novice)
            ))
            .ToArray();
    }

    private QuorVehicleProfile FindCar(PlayerInformationsContainer player)
    {
        ChampionshipRanking? line = GetRanking(player._championshipNumber);
        if (line is { _vehicleProfile: { } existing } && existing.ModelDescUniqueID == player._vehicleProfile!.ModelDescUniqueID)
            return existing;
        var car = new QuorVehicleProfile(player._vehicleProfile!, player._championshipNumber);
        if (line is not null)
            line._vehicleProfile = car;
        return car;
    }

    public void Delete()
    {
        ReadOnlySpan<Array?> lists = [_playerInformations, _controlsChosen, _championshipRankings];
        foreach (Array? list in lists)
            if (list is not null)
                Array.Clear(list);
        _playerInformations = null;
        _controlsChosen = null;
        _championshipRankings = null;
        ConfigurationChosen = null;
        RunningChampionship = null;
        SettingsChosen = null;
    }

    /// <summary>Returns the mode for the number of active players, or Count if there are none.</summary>
    public MultiPlayerMode GetMultiPlayerMode() =>
        _playerInformations is { Length: >= 1 and <= (int)MultiPlayerMode.Count } players
            ? (MultiPlayerMode)(players.Length - 1)
            : MultiPlayerMode.Count;
}
