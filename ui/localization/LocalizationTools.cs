using System.Text;
using Zorvik.Inputs;

namespace Zorvik.Localization;

/// <summary>Formats numbers, times and speeds in the player's language.</summary>
public static partial class LocalizationTools
{
    public const string KPH = "kph";
    public const string MPH = "mph";

    private static readonly StringBuilder _formatBuilder = new();

    /// <summary>The texts in the player's language. Null if there are none.</summary>
    public static Localization? Texts => GameProxy.Current.Texts;

    /// <summary>Formats a number like "3rd".</summary>
    public static string FormatOrdinal(int value) => $"{value}{GetOrdinalSuffix(value)}";

    public static string GetOrdinalSuffix(int value)
    {
        if (LanguageManager.TryGetInstance is not { } manager || manager.OrdinalNumbers is not { } ordinals)
            return "";
        return (value >= 1 && value <= ordinals.Numbers.Length ? ordinals.Numbers[value - 1] : ordinals.Generic).Text;
    }

    public static string GetSpeedUnit(SpeedUnit unit)
    {
        UnitsLocalization? units = LanguageManager.TryGetInstance?.Units;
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

    public static int ToFeet(float metres) => (int)MathF.Round(MathF.Round(metres, 1) * Constants.MeterToFeet);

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
        if (MultiplatformInputsUIManager.TryGetInstance is not { } icons)
            return text;
        foreach ((string token, InputActionType action) in StaticInputCommandReservedStrings.ALL)
        {
            if (text.Contains(token, StringComparison.Ordinal))
                text = text.Replace(token, icons.GetIconFromCommand(action, inputDevice), StringComparison.Ordinal);
        }
        return text;
    }

    /// <summary>Returns a text, or an empty string if the player's language lacks it.</summary>
    public static string GetText(string identifier) => Texts?.GetString(identifier) ?? "";

    private static string GetTextOrDefault(LocalizedString? text, string otherwise) => text is null ? otherwise : text.Text;
}
