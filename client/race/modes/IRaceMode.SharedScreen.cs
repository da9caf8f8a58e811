using QuorProfile;
using RaceData;
using Vehicle;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Inputs;
using Zorvik.Network;

// Several players on one screen: what they have chosen, how they stand in a championship, and devices that get lost.
public abstract partial class IRaceMode
{
    /// <summary>Rivals' cars have numbers beyond those of players.</summary>
    private const int FirstRivalId = 100;

    /// <summary>What the players have chosen in the menu; none in races that weren't started by players on one screen.</summary>
    public MainMenuData? SharedScreenData => RaceModeData?.ExtraCustomData as MainMenuData;

    public bool IsLocalChampionship => RaceModeData is { Modifier: RaceModeModifier.LocalMultiplayerChampionship } && SharedScreenData is not null;

    /// <summary>The rivals whom the players have met in this championship before; none in its first race.</summary>
    private List<QuorVehicleProfile>? FindPreviousRivals() => !IsLocalChampionship || SharedScreenData!.ChampionshipRankings is not { } lines ? null
        : [.. lines.Where(static line => line is { _activePlayerRanking: false }).Select(static line => line!._vehicleProfile).OfType<QuorVehicleProfile>()];

    /// <summary>Gives each player a line in the championship, once all cars are there.</summary>
    private void BeginChampionship()
    {
        if (!IsLocalChampionship) return;
        if (SharedScreenData!.ChampionshipRankings is { } lines)
        {
            FollowNames(lines);
            return;
        }
        SharedScreenData.RunningChampionship = SharedScreenData.ConfigurationChosen as ChampionshipConfiguration;
        SharedScreenData.ChampionshipRankings = [.. _racers.Where(static racer => racer.Actor is not null).OrderBy(static racer => racer.Type == ActorType.RacePlayer)
            .Select(static racer => new MainMenuData.ChampionshipRanking(racer.Actor!.Profile, racer.Actor.Nickname, racer.Type == ActorType.RacePlayer))];
    }

    /// <summary>When the others go on without a player, those behind him move up by a number. What is left over is his.</summary>
    private void FollowNames(MainMenuData.ChampionshipRanking?[] lines)
    {
        foreach (Racer racer in RetrieveRacers(ActorType.RacePlayer))
        {
            if (racer.Actor is not { Profile: { } profile, Nickname: var name } || SharedScreenData!.GetRanking(profile.UniqueID) is not { } line) continue;
            if (Array.Find(lines, other => other?._nickname == name) is { } former) former._nickname = line._nickname;
            line._nickname = name;
        }
    }

    /// <summary>A race that was left counts for nothing: it will be driven again.</summary>
    private void CountForChampionship(FinishState state)
    {
        if (!IsLocalChampionship || state != FinishState.RaceComplete) return;
        MainMenuData data = SharedScreenData!;
        foreach (Racer racer in _racers)
            if (racer.Actor is { Profile: { } profile } car) data.GetRanking(profile.UniqueID)?.UpdateRanking(car.RaceRanking);
        data.ChampionshipRacesDone++;
    }

    /// <summary>Three letters have room for a letter and a number.</summary>
    private static string ShortenSeatName(string name, int index) => name.Length == 0 ? "" : $"{char.ToUpperInvariant(name[0])}{index + 1}";

    /// <summary>Back to where the players came from, with all that they have chosen.</summary>
    private protected void ReturnToMainMenu(MainMenuData.DefaultPanel panel)
    {
        // Whoever has raced alone meanwhile leaves the players' championship as it was.
        MainMenuData? data = SharedScreenData is not { } chosen ? null : new MainMenuData(chosen.PlayerInformations, chosen.CategoriesChosen,
            chosen.ControlsChosen, chosen.ConfigurationChosen, chosen.SettingsChosen, chosen.ChampionshipRankings, chosen.AvailableVehicles, panel)
        {
            RunningChampionship = chosen.RunningChampionship, ChampionshipRacesDone = chosen.ChampionshipRacesDone, AllPlayers = chosen.AllPlayers,
        };
        GameManager.Instance.PopToSpecificMode(SceneNames.MainMenu, GameManager.DunvikGameModes.MainMenu, data);
    }

    /// <summary>While a player's own device is gone the others are told, and the race waits for him. It may have gone while the race was loading.</summary>
    private void RequestMissingDevice()
    {
        // Until its level runs nothing could be paused.
        if (!IsLocalMultiplayer
            || GameManager.TryGetInstance is not { CurrentGameLoopState: GameManager.GameLoopState.Running or GameManager.GameLoopState.Paused }) return;
        // Nobody needs a device for the results: those who go on from there are asked in the menu.
        if (InputManager.LostPlayer < 0 || IsFinished) Zorvik.UI.MissingDeviceDialog.Close();
        else Zorvik.UI.MissingDeviceDialog.Show("MENUMULTIPLAYER_MISSINGDEVICE", LeaveWithoutLostPlayer, warning: "GIVE_UP_SHARED");
    }

    /// <summary>One of several players has finished. Whoever then ends the race takes his place from nobody.</summary>
    internal bool HasArrival => IsLocalMultiplayer && _racers.Exists(static racer => racer is { Type: ActorType.RacePlayer, Actor.IsRaceFinished: true });

    private void LeaveWithoutLostPlayer()
    {
        if (HasArrival) Complete();
        else OnGoToMainMenu();
    }

    /// <summary>Whoever has finished holds nobody up who still drives. From the results everybody goes on.</summary>
    internal bool NeedsDevice(int number)
    {
        foreach (Racer racer in _racers)
            if (racer.TouchController is { IsEngineRunning: false } controls && controls.DeviceId == number) return IsFinished;
        return true;
    }
}
