using QuorProfile;
using RaceData;
using Vehicle;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Inputs;
using Zorvik.Network;

// Split-screen races: the players' choices, the championship, and lost devices.
public abstract partial class IRaceMode
{
    /// <summary>The ids of rivals' cars start here, above those of the players' cars.</summary>
    private const int FirstRivalId = 100;

    /// <summary>The players' choices in the menu; null in races that weren't started for a split screen.</summary>
    public MainMenuData? SharedScreenData => RaceModeData?.ExtraCustomData as MainMenuData;

    public bool IsLocalChampionship =>
        RaceModeData is { Modifier: RaceModeModifier.LocalMultiplayerChampionship } && SharedScreenData is not null;

    /// <summary>Returns the rivals from the earlier races of this championship, or null if there are none.</summary>
    private List<QuorVehicleProfile>? FindPreviousRivals()
    {
        if (!IsLocalChampionship || SharedScreenData!.ChampionshipRankings is not { } lines)
            return null;
        return lines
            .Where(static line => line is { _activePlayerRanking: false })
            .Select(static line => line!._vehicleProfile)
            .OfType<QuorVehicleProfile>()
            .ToList();
    }

    /// <summary>Creates the ranking in the first race of a championship, and updates its names in the later races.</summary>
    private void BeginChampionship()
    {
        if (!IsLocalChampionship)
            return;
        if (SharedScreenData!.ChampionshipRankings is { } lines)
        {
            UpdateRankingNames(lines);
            return;
        }
        SharedScreenData.RunningChampionship = SharedScreenData.ConfigurationChosen as ChampionshipConfiguration;
        SharedScreenData.ChampionshipRankings =
        [
            .. _racers
                .Where(static racer => racer.Actor is not null)
                .OrderBy(static racer => racer.Type == ActorType.RacePlayer)
                .Select(static racer => new MainMenuData.ChampionshipRanking(
                    racer.Actor!.Profile,
                    racer.Actor.Nickname,
                    racer.Type == ActorType.RacePlayer
                )),
        ];
    }

    /// <summary>Updates the players' names in the ranking. If player 2 leaves, player 3 is called "Player 2" from then on.</summary>
    private void UpdateRankingNames(MainMenuData.ChampionshipRanking?[] lines)
    {
        foreach (Racer racer in RetrieveRacers(ActorType.RacePlayer))
        {
            if (
                racer.Actor is not { Profile: { } profile, Nickname: var name }
                || SharedScreenData!.GetRanking(profile.UniqueID) is not { } line
            )
                continue;
            if (Array.Find(lines, other => other?._nickname == name) is { } former)
                former._nickname = line._nickname;
            line._nickname = name;
        }
    }

    /// <summary>Adds the race's result to the championship. Only completed races count.</summary>
    private void CountForChampionship(FinishState state)
    {
        if (!IsLocalChampionship || state != FinishState.RaceComplete)
            return;
        MainMenuData data = SharedScreenData!;
        foreach (Racer racer in _racers)
            if (racer.Actor is { Profile: { } profile } car)
                data.GetRanking(profile.UniqueID)?.UpdateRanking(car.RaceRanking);
        data.ChampionshipRacesDone++;
    }

    /// <summary>Returns a short name such as "P2". Short names have at most three characters.</summary>
    private static string ShortenSeatName(string name, int index) => name.Length == 0 ? "" : $"{char.ToUpperInvariant(name[0])}{index + 1}";

    /// <summary>Returns to the main menu. After a split-screen race, the menu receives the players' choices.</summary>
    private protected void ReturnToMainMenu(MainMenuData.DefaultPanel panel)
    {
        // After other races, pass null. The menu then keeps its previous choices, so that an unfinished championship can continue.
        MainMenuData? data = SharedScreenData is not { } chosen
            ? null
            : new MainMenuData(
                chosen.PlayerInformations,
                chosen.CategoriesChosen,
                chosen.ControlsChosen,
                chosen.ConfigurationChosen,
                chosen.SettingsChosen,
                chosen.ChampionshipRankings,
                chosen.AvailableVehicles,
                panel
            )
            {
                RunningChampionship = chosen.RunningChampionship,
                ChampionshipRacesDone = chosen.ChampionshipRacesDone,
                AllPlayers = chosen.AllPlayers,
            };
        GameManager.Instance.PopToSpecificMode(SceneNames.MainMenu, GameManager.DunvikGameModes.MainMenu, data);
    }

    /// <summary>Shows a dialog and pauses the race while a player's own device is missing. It may have been lost during loading.</summary>
    private void UpdateMissingDeviceDialog()
    {
        // The game can't be paused before its level runs.
        if (
            !IsLocalMultiplayer
            || GameManager.TryGetInstance
                is not { CurrentGameLoopState: GameManager.GameLoopState.Running or GameManager.GameLoopState.Paused }
        )
            return;
        // The results don't need a device. The menu asks for the devices of the players who continue.
        if (InputManager.LostPlayer < 0 || IsFinished)
            Zorvik.UI.MissingDeviceDialog.Close();
        else
            Zorvik.UI.MissingDeviceDialog.Show("MENUMULTIPLAYER_MISSINGDEVICE", LeaveWithoutLostPlayer, warning: "GIVE_UP_SHARED");
    }

    /// <summary>Whether at least one of several players has finished. Even if the race then ends early, it counts as completed.</summary>
    internal bool HasFinishedPlayer =>
        IsLocalMultiplayer && _racers.Exists(static racer => racer is { Type: ActorType.RacePlayer, Actor.IsRaceFinished: true });

    private void LeaveWithoutLostPlayer()
    {
        if (HasFinishedPlayer)
            Complete();
        else
            OnGoToMainMenu();
    }

    /// <summary>
    /// Returns whether a player needs their device. A player who has finished doesn't need it again until the race has ended for all players.
    /// </summary>
    internal bool NeedsDevice(int number)
    {
        foreach (Racer racer in _racers)
            if (racer.TouchController is { IsEngineRunning: false } controls && controls.DeviceId == number)
                return IsFinished;
        return true;
    }
}
