namespace Zorvik.Kivo.Event;

/// <summary>
/// Converts scores between the game and the services. A score is a time or a rank. The sub-score of a rank is the race time. The services use ticks
/// for times, and the game uses seconds.
/// </summary>
public static class KivoEventObjectiveTypeHelper
{
    public static float ConvertScoreFromServer(KivoEventObjectiveType type, long value) =>
        type switch
        {
            KivoEventObjectiveType.Time => value / (float)TimeSpan.TicksPerSecond,
            KivoEventObjectiveType.Rank => value,
            _ => LogInvalidType(type),
        };

    public static float ConvertSubScoreFromServer(KivoEventObjectiveType type, long value) =>
        type switch
        {
            KivoEventObjectiveType.Time => value,
            KivoEventObjectiveType.Rank => value / (float)TimeSpan.TicksPerSecond,
            _ => LogInvalidType(type),
        };

    public static long ConvertScoreToServer(KivoEventObjectiveType type, float value) =>
        type switch
        {
            KivoEventObjectiveType.Time => (long)(value * TimeSpan.TicksPerSecond),
            KivoEventObjectiveType.Rank => (long)value,
            _ => LogInvalidType(type),
        };

    public static long ConvertSubScoreToServer(KivoEventObjectiveType type, float value) =>
        type switch
        {
            KivoEventObjectiveType.Time => (long)value,
            KivoEventObjectiveType.Rank => (long)(value * TimeSpan.TicksPerSecond),
            _ => LogInvalidType(type),
        };

    private static int LogInvalidType(KivoEventObjectiveType type)
    {
        Logger.LogError("GPEventSessionProfile", $"Unknown objective type{type}");
        return 0;
    }
}
