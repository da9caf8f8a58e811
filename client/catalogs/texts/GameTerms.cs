using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Kivo.Race;
using static Zorvik.Localization.LocalizationTools;
using MapRace = Zorvik.Brenik.Catalogs.Race;

namespace Zorvik.Localization;

/// <summary>Names of race modes, difficulties and currencies in the player's language, and the player's unit of speed.</summary>
public static class GameTerms
{
    public static readonly Dictionary<DailyEventRarity, string> DAILY_EVENT_RARITY_IDS = new()
    {
        [DailyEventRarity.Common] = "DAILYEVENT_RARITYCOMMON",
        [DailyEventRarity.Uncommon] = "DAILYEVENT_RARITYUNCOMMON",
        [DailyEventRarity.Rare] = "DAILYEVENT_RARITYRARE",
        [DailyEventRarity.Epic] = "DAILYEVENT_RARITYEPIC",
        [DailyEventRarity.Legendary] = "DAILYEVENT_RARITYLEGENDARY",
    };

    /// <summary>The player's choice, or km/h if there is no player.</summary>
    public static SpeedUnit PlayerSpeedUnit =>
        GameManager.TryGetInstance?.PlayerProfile?.PreferencesProfile.SpeedUnitValue ?? SpeedUnit.KMH;

    public static string GetDailyEventRarityLabel(DailyEventRarity rarity) => GetText(DAILY_EVENT_RARITY_IDS[rarity]);

    public static string GetColoredDailyEventRarityLabel(DailyEventRarity rarity) =>
        $"{FlashEventTools.GetRarityColor(rarity)}{GetDailyEventRarityLabel(rarity)}</color>";

    public static string GetLocalizedRaceModeType(RaceModeType type) =>
        GetText(
            type switch
            {
                RaceModeType.TimeAttack => "GAMEMODE_TIMEATTACK",
                RaceModeType.Checkpoint => "GAMEMODE_CHECKPOINT",
                RaceModeType.Derby => "GAMEMODE_DERBY",
                RaceModeType.Duel => "COMMON_GAME_MODE_DUEL",
                RaceModeType.GrandPrix => "MENU_GRAND_PRIX",
                RaceModeType.Single => "COMMON_GAME_MODE_SINGLE",
                _ => throw new NotImplementedException($"No text for {type}"),
            }
        );

    public static string GetLocalizedRaceModeType(MapRace race) =>
        GetLocalizedRaceModeType(
            race.Type switch
            {
                MapElementType.RaceTimeAttack => RaceModeType.TimeAttack,
                MapElementType.RaceCheckpoint => RaceModeType.Checkpoint,
                MapElementType.RaceDerby => RaceModeType.Derby,
                _ => throw new NotImplementedException($"No text for {race.Type}"),
            }
        );

    public static string GetLocalizedSegmentType(SegmentType type) =>
        GetText(
            type switch
            {
                SegmentType.Qualifying => "COMMON_GAME_MODE_QUALIFYING",
                SegmentType.RaceStart => "COMMON_GAME_MODE_RACESTART",
                SegmentType.Overtaking => "COMMON_GAME_MODE_OVERTAKING",
                _ => throw new NotImplementedException($"No text for {type}"),
            }
        );

    public static string GetLocalizedDifficulty(GameDifficulty difficulty) =>
        GetText(
            difficulty switch
            {
                GameDifficulty.Easy => "COMMON_EASY_DIFFICULTY",
                GameDifficulty.Medium => "COMMON_MEDIUM_DIFFICULTY",
                GameDifficulty.Hard => "COMMON_HARD_DIFFICULTY",
                _ => throw new NotImplementedException($"No text for {difficulty}"),
            }
        );

    public static string GetLocalizedConsumable(Consumable consumable) =>
        GetText(
            consumable switch
            {
                Consumable.ResourcePoint => "CASHSHOP_CONTENT_RESOURCEPOINTS",
                Consumable.KivoTicket => "CASHSHOP_CONTENT_KIVOCREDITS",
                _ => throw new NotImplementedException($"No text for {consumable}"),
            }
        );
}
