using Zorvik.Localization;
using MapRace = Zorvik.Brenik.Catalogs.Race;

namespace Zorvik.Brenik.Catalogs.MapElement;

/// <summary>How races of the world map are named and pictured.</summary>
public static class MapElementHelpers
{
    public const string GAMEMODE_SPRITES_PATH = "Sprites/UI/Menus/Map/GameModes/";

    /// <summary>Against the clock on a day's event is against somebody's ghost.</summary>
    public static string GetLocalizedRaceMode(Event? currentEvent, MapRace currentRace) => LocalizationTools.GetText(currentEvent switch
    {
        DailyEvent { Type: MapElementType.DailyEvent, RaceMode: var mode } => mode switch
        {
            RaceModeType.Derby => "GAMEMODE_DERBY",
            RaceModeType.Checkpoint => "GAMEMODE_CHECKPOINT",
            RaceModeType.TimeAttack => "GAMEMODE_DUEL",
            _ => "",
        },
        _ => currentRace.Type switch
        {
            MapElementType.RaceDerby => "GAMEMODE_DERBY",
            MapElementType.RaceCheckpoint => "GAMEMODE_CHECKPOINT",
            MapElementType.RaceTimeAttack => "GAMEMODE_TIMEATTACK",
            _ => "",
        },
    });

    public static Sprite? GetSprite(Event? currentEvent, MapRace currentRace) => Resources.Load<Sprite>(ComputeSpritePath(currentEvent, currentRace));

    public static string ComputeSpritePath(Event? currentEvent, MapRace currentRace) => GAMEMODE_SPRITES_PATH + currentEvent switch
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
}
