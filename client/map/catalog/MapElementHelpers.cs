/*
 * Turns race modes into localized names, sprite paths and element types. An event of class
 * DailyEvent whose Type is exactly DailyEvent supplies the mode itself; otherwise, also without an
 * event, the type of the race decides. The two sources differ for a time attack, which has its own
 * text and picture as a duel. Modes without a case give an empty text key, but make the sprite and
 * type methods throw.
 */
using Zorvik.Localization;
using MapRace = Zorvik.Brenik.Catalogs.Race;

namespace Zorvik.Brenik.Catalogs.MapElement;

/// <summary>Names and images of race modes for the world map.</summary>
public static class MapElementHelpers
{
    /// <summary>
    /// Relative to a Resources folder, as Resources.Load expects. The trailing slash is needed
    /// because ComputeSpritePath appends the bare name.
    /// </summary>
    public const string GAMEMODE_SPRITES_PATH = "Sprites/UI/Menus/Map/GameModes/";

    /// <summary>Returns the mode of the race at a place, or an empty string without a race.</summary>
    public static string GetLocalizedRaceMode(global::Map.MapInfo mapInfo) =>
        mapInfo.UsedRace is { } race ? GetLocalizedRaceMode(mapInfo.UsedEvent, race) : "";

    /// <summary>
    /// A null event doesn't match the pattern, so the race's type picks the key: a RaceDerby race
    /// gives GAMEMODE_DERBY.
    /// </summary>
    public static string GetLocalizedRaceMode(Event? currentEvent, MapRace currentRace) =>
        currentEvent is DailyEvent { Type: MapElementType.DailyEvent, RaceMode: var mode }
            ? GetLocalizedDailyEventRaceMode(mode)
            : LocalizationTools.GetText(
                currentRace.Type switch
                {
                    MapElementType.RaceDerby => "GAMEMODE_DERBY",
                    MapElementType.RaceCheckpoint => "GAMEMODE_CHECKPOINT",
                    MapElementType.RaceTimeAttack => "GAMEMODE_TIMEATTACK",
                    _ => "",
                }
            );

    public static string GetLocalizedDailyEventRaceMode(DailyEventProfile profile) => GetLocalizedDailyEventRaceMode(profile.RaceMode);

    /// <summary>
    /// Throws for a mode without a case, so a new RaceModeType needs one here as well as in
    /// ComputeSpritePath.
    /// </summary>
    public static MapElementType GetMapElementTypeFromGameMode(RaceModeType mode) =>
        mode switch
        {
            RaceModeType.TimeAttack => MapElementType.RaceTimeAttack,
            RaceModeType.Checkpoint => MapElementType.RaceCheckpoint,
            RaceModeType.Radar => MapElementType.RaceRadar,
            RaceModeType.Derby => MapElementType.RaceDerby,
            _ => throw new NotImplementedException($"No race type for {mode}"),
        };

    /// <summary>
    /// Returns null if there is no sprite at the path, but an unknown mode or race type throws
    /// before anything is loaded.
    /// </summary>
    public static Sprite? GetSprite(Event? currentEvent, MapRace currentRace) =>
        Resources.Load<Sprite>(ComputeSpritePath(currentEvent, currentRace));

    public static string ComputeSpritePath(Event? currentEvent, MapRace currentRace)
    {
        // A time attack gives IconRaceMode_Duel through the event's mode, but
        // IconRaceMode_TimeAttack through the race's type.
        string name = currentEvent switch
        {
            DailyEvent { Type: MapElementType.DailyEvent, RaceMode: var mode } => mode switch
            {
                RaceModeType.TimeAttack => "IconRaceMode_Duel",
                RaceModeType.Checkpoint => "IconRaceMode_Checkpoint",
                RaceModeType.Radar => "IconRaceMode_Radar",
                RaceModeType.Derby => "IconRaceMode_Derby",
                _ => throw new NotImplementedException($"No picture for {mode}"),
            },
            _ => currentRace.Type switch
            {
                MapElementType.RaceTimeAttack => "IconRaceMode_TimeAttack",
                MapElementType.RaceCheckpoint => "IconRaceMode_Checkpoint",
                MapElementType.RaceRadar => "IconRaceMode_Radar",
                MapElementType.RaceDerby => "IconRaceMode_Derby",
                _ => throw new NotImplementedException($"No picture for {currentRace.Type}"),
            },
        };
        // A derby gives Sprites/UI/Menus/Map/GameModes/IconRaceMode_Derby, without a file
        // extension.
        return GAMEMODE_SPRITES_PATH + name;
    }

    /// <summary>Returns the name of a daily event's mode. A time attack is called a duel.</summary>
    private static string GetLocalizedDailyEventRaceMode(RaceModeType mode) =>
        LocalizationTools.GetText(
            mode switch
            {
                RaceModeType.Derby => "GAMEMODE_DERBY",
                RaceModeType.Checkpoint => "GAMEMODE_CHECKPOINT",
                RaceModeType.TimeAttack => "GAMEMODE_DUEL",
                _ => "",
            }
        );
}
