using MessageBoard;
using RaceData;
using MapRace = Zorvik.Brenik.Catalogs.Race;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Catalogs;
using Zorvik.Common.MainMenu;
using Zorvik.DownloadableData;

namespace Zorvik.Brenik.UI;

/// <summary>Turns what the players have chosen into a race.</summary>
internal static class SharedRaceStart
{
    private const string CantStart = "MENUMULTIPLAYER_CANTSTART";

    /// <summary>The race is on its way, or the players are asked whether to download its circuit.</summary>
    private static bool IsStarting =>
        GameManager.TryGetInstance?.CurrentGameMode is not MainMenu || DownloadableDataProgressionManager.TryGetInstance is { IsBusy: true };

    /// <summary>In a championship the one that comes next.</summary>
    public static MapRace? FindRace(MainMenuData? data)
    {
        if (MapElementCatalog.Current is not { } map) return null;
        int id = data?.ConfigurationChosen switch
        {
            ArcadeConfiguration race => data.SettingsChosen is { _reverse: true } && race.ReverseRaceUID != Element.NoId ? race.ReverseRaceUID : race.RegularRaceUID,
            ChampionshipConfiguration { Races: var races } => races.ElementAtOrDefault(data.ChampionshipRacesDone),
            _ => Element.NoId,
        };
        return map.ContainsRace(id) ? map.FindMapElementRace(id) : null;
    }

    /// <summary>Tells the players if it can't be.</summary>
    public static void Start(UIMainMenu menu)
    {
        if (IsStarting) return;
        menu.RefreshPlayerInformationsDevice();
        MainMenuData? data = MainMenu.Current?.MainMenuData;
        if (data is not null && FindRace(data) is { } race && MapElementCatalog.Current?.FindTrack(race.TrackUID) is { } track
            && data.MakePlayerVehicles() is { Length: >= UIMainMenu.NbMinPlayers } cars)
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
                MainMenuData.RaceSettings settings = data.SettingsChosen ??= new MainMenuData.RaceSettings();
                // Each circuit of a championship has a length of its own.
                int laps = data.ConfigurationChosen is ChampionshipConfiguration ? race.LapCount : settings._lapCountSettings + 1;
                DownloadableDataProgressionManager.DownloadDataTagsFromIRaceHelper(race, track.LevelName, new RaceModeData(null, race, modifier,
                    race.CurrentRaceModeParameters | RaceModeDataParameters.NoWear | RaceModeDataParameters.NoRewind, RaceModeData.NoWearDownPerBlock,
                    new RaceSettingsOverride(laps, settings._collisions, settings._racingLine, GetAiDifficulty(settings)), data, cars), Push);
                return;

                void Push(bool isCancelled, IRace race, string level, IGameModeData chosen)
                {
                    if (!isCancelled) GameManager.Instance.PushGameMode(level, mode, chosen);
                }
            }
        }
        ConfirmDialogManager.TryGetInstance?.QueueDialog(
            CantStart, null, removeCloseButton: false, removeDefaultButton: false, shouldCloseMessageBoardAfterClick: true);
        if (data?.PlayerInformations is not { Length: >= UIMainMenu.NbMinPlayers }) menu.PopMenuPanelToInitialPanel();
    }

    private static GameDifficulty? GetAiDifficulty(MainMenuData.RaceSettings settings) =>
        settings._aiSettings == 0 ? null : (GameDifficulty)(settings._aiSettings - 1);
}
