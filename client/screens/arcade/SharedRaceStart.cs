using MessageBoard;
using RaceData;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Catalogs;
using Zorvik.Common.MainMenu;
using Zorvik.DownloadableData;
using Zorvik.Inputs;
using MapRace = Zorvik.Brenik.Catalogs.Race;

namespace Zorvik.Brenik.UI;

/// <summary>Starts a race from the players' choices.</summary>
internal static class SharedRaceStart
{
    private const string CantStart = "MENUMULTIPLAYER_CANTSTART";

    /// <summary>Whether a race is already starting, its track is being downloaded, or a player's device is missing.</summary>
    private static bool IsStarting =>
        GameManager.TryGetInstance?.CurrentGameMode is not MainMenu
        || DownloadableDataProgressionManager.TryGetInstance is { IsBusy: true }
        || InputManager.LostPlayer >= 0;

    /// <param name="isNew">Whether to return the first race of a championship instead of the next one.</param>
    public static MapRace? FindRace(MainMenuData? data, bool isNew)
    {
        if (MapElementCatalog.Current is not { } map)
            return null;
        int id = data?.ConfigurationChosen switch
        {
            ArcadeConfiguration race => data.SettingsChosen is { _reverse: true } && race.ReverseRaceUID != Element.NoId
                ? race.ReverseRaceUID
                : race.RegularRaceUID,
            ChampionshipConfiguration { Races: var races } => races.ElementAtOrDefault(isNew ? 0 : data.ChampionshipRacesDone),
            _ => Element.NoId,
        };
        return map.ContainsRace(id) ? map.FindMapElementRace(id) : null;
    }

    /// <summary>Starts the race, or shows a message if that isn't possible. Does nothing while <see cref="IsStarting"/> is true.</summary>
    /// <param name="isNew">Whether to abandon the championship in progress instead of continuing it.</param>
    public static void Start(UIMainMenu menu, bool isNew)
    {
        if (IsStarting)
            return;
        menu.RefreshPlayerInformationsDevice();
        MainMenuData? data = MainMenu.Current?.MainMenuData;
        if (
            data is { PlayerInformations.Length: >= UIMainMenu.NbMinPlayers }
            && FindRace(data, isNew) is { } race
            && MapElementCatalog.Current?.FindTrack(race.TrackUID) is { } track
        )
        {
            RaceModeModifier modifier = menu.CurrentMultiplayerCategory switch
            {
                UIMainMenu.MultiplayerCategory.Arcade => RaceModeModifier.LocalMultiplayerArcade,
                UIMainMenu.MultiplayerCategory.Championship => RaceModeModifier.LocalMultiplayerChampionship,
                _ => RaceModeModifier.None,
            };
            GameManager.DunvikGameModes mode = race.GetGameMode(modifier);
            if (GameManager.GameModesTypes.ContainsKey(mode))
            {
                DownloadableDataProgressionManager.DownloadDataTagsFromIRaceHelper(
                    race,
                    track.LevelName,
                    null!,
                    (isCancelled, _, level, _) =>
                    {
                        // The other players may have left during the download.
                        if (isCancelled || InputManager.HasOnePlayer)
                            return;
                        if (isNew)
                            data.DropChampionshipRankings();
                        GameManager.Instance.PushGameMode(level, mode, MakeRaceData(data, race, modifier));
                    }
                );
                return;
            }
        }
        ConfirmDialogManager.TryGetInstance?.QueueDialog(
            CantStart,
            null,
            removeCloseButton: false,
            removeDefaultButton: false,
            shouldCloseMessageBoardAfterClick: true
        );
        if (data?.PlayerInformations is not { Length: >= UIMainMenu.NbMinPlayers })
            menu.PopMenuPanelToInitialPanel();
    }

    private static RaceModeData MakeRaceData(MainMenuData data, MapRace race, RaceModeModifier modifier)
    {
        MainMenuData.RaceSettings settings = data.SettingsChosen ??= new MainMenuData.RaceSettings();
        // In a championship each race has its own lap count.
        int laps = data.ConfigurationChosen is ChampionshipConfiguration ? race.LapCount : settings._lapCountSettings + 1;
        return new RaceModeData(
            null,
            race,
            modifier,
            race.CurrentRaceModeParameters | RaceModeDataParameters.NoWear | RaceModeDataParameters.NoRewind,
            RaceModeData.NoWearDownPerBlock,
            new RaceSettingsOverride(laps, settings._collisions, settings._racingLine, GetAiDifficulty(data, settings)),
            data,
            data.MakePlayerVehicles()
        );
    }

    /// <summary>Returns the difficulty of the AI rivals, or null if there are none. Four players never have AI rivals.</summary>
    private static GameDifficulty? GetAiDifficulty(MainMenuData data, MainMenuData.RaceSettings settings) =>
        settings._aiSettings == 0 || data.PlayerInformations is { Length: UIMainMenu.NbMaxPlayers }
            ? null
            : (GameDifficulty)(settings._aiSettings - 1);
}
