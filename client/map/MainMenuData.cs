using QuorProfile;
using RaceData;
using Vehicle;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Graphics;
using Zorvik.Inputs;

/// <summary>
/// What the main menu is to open with, and what players on one screen have chosen. Races carry it along and bring a copy back.
/// </summary>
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

    public MainMenuData()
    {
    }

    /// <summary>Each menu has lists of its own, since those of the one before are emptied when it goes. What they hold is shared.</summary>
    public MainMenuData(PlayerInformationsContainer?[]? playerInformations, Class[]? categoriesChosen, PlayerControls?[]? controlsChosen,
        MultiplayerCategoryConfiguration? configurationChosen, RaceSettings? settingsChosen, ChampionshipRanking?[]? championshipRankings,
        QuorVehicleProfile[]? vehiclesAvailable, DefaultPanel defaultPanel)
    {
        (_playerInformations, _controlsChosen) = (playerInformations?.ToArray(), controlsChosen?.ToArray());
        _championshipRankings = championshipRankings?.ToArray();
        (CategoriesChosen, AvailableVehicles) = (categoriesChosen?.ToArray(), vehiclesAvailable?.ToArray());
        (ConfigurationChosen, SettingsChosen, DefaultPanelType) = (configurationChosen, settingsChosen, defaultPanel);
    }

    /// <summary>One for each player, in their order.</summary>
    public PlayerInformationsContainer?[]? PlayerInformations { get => _playerInformations; set => _playerInformations = value; }

    /// <summary>Also those who have gone: whoever comes back finds his car again, and his place in the championship.</summary>
    internal List<PlayerInformationsContainer> AllPlayers { get; init; } = [];

    /// <summary>The classes of which cars may be.</summary>
    public Class[]? CategoriesChosen { get; set; }
    public PlayerControls?[]? ControlsChosen { get => _controlsChosen; set => _controlsChosen = value; }

    /// <summary>The race or the championship.</summary>
    public MultiplayerCategoryConfiguration? ConfigurationChosen { get; set; }
    public RaceSettings? SettingsChosen { get; set; }

    /// <summary>Where the menu for players on one screen opens.</summary>
    public DefaultPanel DefaultPanelType { get; set; }

    /// <summary>One line for each car of the running championship.</summary>
    public ChampionshipRanking?[]? ChampionshipRankings { get => _championshipRankings; set => _championshipRankings = value; }

    /// <summary>How many races of that championship are over.</summary>
    public int ChampionshipRacesDone { get; internal set; }

    /// <summary>The championship that has begun. The players may look at others meanwhile.</summary>
    public ChampionshipConfiguration? RunningChampionship { get; internal set; }

    /// <summary>All its races are driven.</summary>
    public bool IsChampionshipOver => RunningChampionship is { Races.Count: var races } && ChampionshipRacesDone >= races;

    /// <summary>It has races left, and all who play now are in it.</summary>
    public bool CanContinueChampionship => ChampionshipRacesDone > 0 && RunningChampionship is not null && !IsChampionshipOver
        && Array.TrueForAll(_playerInformations ?? [], player => player is not null && GetRanking(player._championshipNumber) is not null);

    /// <summary>The players have gone on to something else, and will ask for their menu themselves.</summary>
    internal bool IsLeft { get; set; }

    /// <summary>What all players were offered. Rivals drive the same models in the same colours.</summary>
    public QuorVehicleProfile[]? AvailableVehicles { get; set; }

    /// <summary>None for a car that isn't in the championship.</summary>
    public ChampionshipRanking? GetRanking(int vehicleId) =>
        Array.Find(_championshipRankings ?? [], line => line?._vehicleProfile is { } car && car.UniqueID == vehicleId);

    /// <param name="position">From 1.</param>
    public ChampionshipRanking? GetRankingAtPosition(int position) =>
        (_championshipRankings ?? []).OfType<ChampionshipRanking>().OrderByDescending(static line => line._points).ElementAtOrDefault(position - 1);

    /// <summary>The next race begins a new championship.</summary>
    public void DropChampionshipRankings()
    {
        foreach (ChampionshipRanking? line in _championshipRankings ?? []) line?.Delete();
        Array.Clear(_championshipRankings ?? []);
        (_championshipRankings, RunningChampionship, ChampionshipRacesDone) = (null, null, 0);
    }

    /// <summary>
    /// Says who plays from now on. Players are known by their devices, also when they have sat out. What is left over goes to those who have gone: first
    /// to whoever has lost his device, and to the last ones before others. Or there are new ones.
    /// </summary>
    internal void AssignPlayers(IEnumerable<InputDevice> devices)
    {
        List<InputDevice> left = [.. devices];
        UpdateDevices(left);
        PlayerInformationsContainer[] known = [.. (_playerInformations ?? []).OfType<PlayerInformationsContainer>().Union(AllPlayers)];
        AllPlayers.AddRange(known.Except(AllPlayers));
        // Who has borrowed a friend's keys gives them back as soon as there is something else for him.
        bool hasOther = left.Exists(device => !Array.Exists(known, player => player._inputdevice == device));
        List<PlayerInformationsContainer> seated = [.. known.OrderByDescending(player => hasOther && player.HasDevice).Where(player => left.Remove(player._inputdevice!))];
        Queue<PlayerInformationsContainer> gone = new(known.Except(seated).OrderBy(static player => player.HasDevice));
        foreach (InputDevice device in left)
        {
            if (!gone.TryDequeue(out PlayerInformationsContainer? player)) AllPlayers.Add(player = new PlayerInformationsContainer());
            player.AssignDevice(device);
            seated.Add(player);
        }
        // Whoever has taken up what a friend had left there keeps it.
        foreach (PlayerInformationsContainer player in gone)
            if (seated.Exists(other => other.HasDevice && other._inputdevice == player._inputdevice)) player._inputdevice = null;
        _playerInformations = [.. AllPlayers.Where(seated.Contains)];
    }

    /// <summary>Whatever players have taken up for a lost device has its number, until numbers are given anew.</summary>
    internal void UpdateDevices(IEnumerable<InputDevice> devices)
    {
        foreach (PlayerInformationsContainer? player in _playerInformations ?? [])
            if (devices.FirstOrDefault(device => device.JoystickId == player?._inputdevice?.JoystickId) is { } device) player!.AssignDevice(device);
    }

    /// <summary>Players sit down anew. While a championship goes on, whoever takes up a guest's gamepad may well be one who has lost his own.</summary>
    internal void RemoveGuests()
    {
        if (_championshipRankings is null) return;
        AllPlayers.RemoveAll(IsGuest);
        _playerInformations = [.. (_playerInformations ?? []).OfType<PlayerInformationsContainer>().Where(player => !IsGuest(player))];

        bool IsGuest(PlayerInformationsContainer player) => GetRanking(player._championshipNumber) is null;
    }

    /// <summary>
    /// For each player: whoever has just lost his device is waited for in the race. He drives a copy of his car whose number nobody else has, as two may
    /// have chosen the same one. In a championship he keeps that number, also in another car.
    /// </summary>
    public PlayerVehicleData[] MakePlayerVehicles()
    {
        List<PlayerInformationsContainer> players =
            [.. (_playerInformations ?? []).OfType<PlayerInformationsContainer>().Where(static player => player is { _inputdevice: not null, _vehicleProfile: not null })];
        if (_championshipRankings is null)
        {
            // Whoever has gone before takes no place in what begins now.
            AllPlayers.Clear();
            AllPlayers.AddRange(players);
            for (int i = 0; i < players.Count; i++) players[i]._championshipNumber = i;
        }
        return [.. players.Select(player => new PlayerVehicleData(
            FindCar(player), player._inputdevice!, player._playerControls ?? new PlayerControls(TouchController.Config.UseVibration, AssistancesProfile.Mode.Novice)))];
    }

    private QuorVehicleProfile FindCar(PlayerInformationsContainer player)
    {
        ChampionshipRanking? line = GetRanking(player._championshipNumber);
        if (line is { _vehicleProfile: { } known } && known.ModelDescUniqueID == player._vehicleProfile!.ModelDescUniqueID) return known;
        var car = new QuorVehicleProfile(player._vehicleProfile!, player._championshipNumber);
        if (line is not null) line._vehicleProfile = car;
        return car;
    }

    public void Delete()
    {
        foreach (Array? list in (ReadOnlySpan<Array?>)[_playerInformations, _controlsChosen, _championshipRankings])
            if (list is not null) Array.Clear(list);
        (_playerInformations, _controlsChosen, _championshipRankings) = (null, null, null);
        (ConfigurationChosen, RunningChampionship, SettingsChosen) = (null, null, null);
    }

    /// <summary>How many players there are; without any, a number that no screen has.</summary>
    public MultiPlayerMode GetMultiPlayerMode() => _playerInformations is { Length: >= 1 and <= (int)MultiPlayerMode.Count } players
        ? (MultiPlayerMode)(players.Length - 1) : MultiPlayerMode.Count;
}
