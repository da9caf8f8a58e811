/*
 * Turns values into text for the player. Game terms are mapped to an identifier, which GetText
 * looks up in the current catalog. Ordinal suffixes and speed units come from the LanguageManager
 * instead, with fallbacks for when it is absent. Speeds and distances arrive in metric units and
 * are rounded before they are converted. The switches over game terms throw for a value they don't
 * list, while a text missing from the catalog gives an empty string.
 */
using System.Text;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Inputs;
using Zorvik.Kivo.Race;
using MapRace = Zorvik.Brenik.Catalogs.Race;

namespace Zorvik.Localization;

/// <summary>Formats numbers, times, speeds and the game's own terms in the player's language.</summary>
public static partial class LocalizationTools
{
    public const string KPH = "kph";
    public const string MPH = "mph";

    /// <summary>
    /// GetDailyEventRarityLabel indexes this directly, so a rarity without an entry throws
    /// KeyNotFoundException. Add an entry here along with each new rarity.
    /// </summary>
    public static readonly Dictionary<DailyEventRarity, string> DAILY_EVENT_RARITY_IDS = new()
    {
        [DailyEventRarity.Common] = "DAILYEVENT_RARITYCOMMON",
        [DailyEventRarity.Uncommon] = "DAILYEVENT_RARITYUNCOMMON",
        [DailyEventRarity.Rare] = "DAILYEVENT_RARITYRARE",
        [DailyEventRarity.Epic] = "DAILYEVENT_RARITYEPIC",
        [DailyEventRarity.Legendary] = "DAILYEVENT_RARITYLEGENDARY",
    };

    /// <summary>
    /// Shared by all calls to avoid a new builder each time. Each use must start with Clear, and
    /// two threads must not format at once.
    /// </summary>
    private static readonly StringBuilder _formatBuilder = new();

    public static LocalizationCatalog? Catalog => DatabaseManager.Instance.Database.LocalizationCatalog;

    /// <summary>Formats a number like "3rd".</summary>
    public static string FormatOrdinal(int value) => $"{value}{GetOrdinalSuffix(value)}";

    public static string GetOrdinalSuffix(int value)
    {
        // Without a manager or ordinals the suffix is empty, so FormatOrdinal returns the bare
        // number.
        if (LanguageManager.TryGetInstance is not { } manager || manager.OrdinalNumbers is not { } ordinals)
            return "";
        // Numbers starts at the suffix for 1. With three entries, 3 uses Numbers[2], while 0, 4
        // and 21 use the generic suffix.
        return (value >= 1 && value <= ordinals.Numbers.Length ? ordinals.Numbers[value - 1] : ordinals.Generic).Text;
    }

    /// <summary>The player's choice, or km/h if there is no player.</summary>
    public static SpeedUnit PlayerSpeedUnit =>
        GameManager.TryGetInstance?.PlayerProfile?.PreferencesProfile.SpeedUnitValue ?? SpeedUnit.KMH;

    public static string GetSpeedUnit(SpeedUnit unit)
    {
        UnitsLocalization? units = LanguageManager.TryGetInstance?.Units;
        // Every unit other than MPH gets the km/h text. The constants stand in when the manager,
        // its units or the text itself is null.
        return unit == SpeedUnit.MPH ? GetTextOrDefault(units?.Mph, MPH) : GetTextOrDefault(units?.Kph, KPH);
    }

    /// <summary>Formats a speed, which is given in km/h, in the given unit.</summary>
    public static string GetLocalizedSpeed(int speedVakueKMH, SpeedUnit speedUnit, string separator)
    {
        int speed = speedUnit == SpeedUnit.MPH ? ToMph(speedVakueKMH) : speedVakueKMH;
        return _formatBuilder.Clear().Append(speed).Append(separator).Append(GetSpeedUnit(speedUnit)).ToString();
    }

    // Some screens only have rounded metric values. Rounding here too makes all screens show the same numbers.
    public static int ToMph(float kmh) => (int)MathF.Round(MathF.Round(kmh) * Constants.KmphToMph);

    /// <summary>
    /// Rounds to a tenth of a metre first, so 9.96 m and 10.04 m both count as 10.0 m and give the
    /// same number of feet.
    /// </summary>
    public static int ToFeet(float metres) => (int)MathF.Round(MathF.Round(metres, 1) * Constants.MeterToFeet);

    public static string GetDailyEventRarityLabel(DailyEventRarity rarity) => GetText(DAILY_EVENT_RARITY_IDS[rarity]);

    /// <summary>
    /// Adds just the closing tag, so GetRarityColor has to supply the opening one.
    /// </summary>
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

    /// <summary>
    /// Goes through RaceModeType so that both overloads share one set of identifiers: RaceDerby
    /// becomes Derby, which becomes "GAMEMODE_DERBY". Other kinds of map element throw, even if the
    /// other overload has a text for a similar mode.
    /// </summary>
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

    /// <summary>
    /// The identifiers don't follow the member names: KivoTicket uses the text for credits. A new
    /// consumable needs its own case, or this throws.
    /// </summary>
    public static string GetLocalizedConsumable(Consumable consumable) =>
        GetText(
            consumable switch
            {
                Consumable.ResourcePoint => "CASHSHOP_CONTENT_RESOURCEPOINTS",
                Consumable.KivoTicket => "CASHSHOP_CONTENT_KIVOCREDITS",
                _ => throw new NotImplementedException($"No text for {consumable}"),
            }
        );

    /// <summary>Returns "-", "1 pt" or "2 pts".</summary>
    public static string FormatPoints(float points) =>
        (int)points switch
        {
            < 1 => "-",
            1 => "1 pt",
            int count => $"{count} pts",
        };

    /// <summary>Replaces the names of commands in a text with icons of the device's buttons.</summary>
    public static string ReplaceCommands(string text, InputDevice? inputDevice)
    {
        // Without the icon manager the command names stay in the text as they are.
        if (MultiplatformInputsUIManager.TryGetInstance is not { } icons)
            return text;
        // Each replacement works on the result of the one before. If one token is part of another,
        // the longer one must therefore come first in ALL.
        foreach ((string token, InputActionType action) in StaticInputCommandReservedStrings.ALL)
        {
            // The check saves looking up icons for commands that the text doesn't mention.
            if (text.Contains(token, StringComparison.Ordinal))
                text = text.Replace(token, icons.GetIconFromCommand(action, inputDevice), StringComparison.Ordinal);
        }
        return text;
    }

    /// <summary>Returns a text, or an empty string if the player's language lacks it.</summary>
    public static string GetText(string identifier) => Catalog?.GetString(identifier) ?? "";

    /// <summary>
    /// Falls back for null alone. A text that exists but is empty is returned empty.
    /// </summary>
    private static string GetTextOrDefault(LocalizedString? text, string otherwise) => text is null ? otherwise : text.Text;
}
