using Zorvik.Kivo.Player;
using Zorvik.Kivo.Tools;
using Zorvik.Localization;

namespace Zorvik.UI;

/// <summary>Shows the player's best lap and top speed on a track, or a white placeholder for a missing record.</summary>
public static class PersonalBest
{
    public static void Show(int trackUID, Label? lap, Label? speed)
    {
        KivoTrackRecords? best = KivoPlayerStats.ContainsTrackRecords(trackUID) ? KivoPlayerStats.GetTrackRecords(trackUID) : null;
        Write(lap, best is { LapTimeMS: >= 1 } ? FormatLap(best.LapTimeMS) : null, KivoConstants.NO_TIME_STRING);
        Write(speed, best is { TopSpeedKMH: > 0 } ? FormatSpeed(best.TopSpeedKMH) : null, KivoConstants.NO_SPEED_STRING);
    }

    private static string FormatLap(int milliseconds)
    {
        int minutes = milliseconds / 60_000;
        return StringFormattingTools.FormatLapTime(minutes, (milliseconds - minutes * 60_000) / 1000f);
    }

    private static string FormatSpeed(int speedKMH) => LocalizationTools.GetLocalizedSpeed(speedKMH, GameTerms.PlayerSpeedUnit, " ");

    private static void Write(Label? label, string? value, string none)
    {
        if (label == null)
            return;
        label.Text = value ?? none;
        if (value is null)
            label.Color = Color.White;
    }
}
