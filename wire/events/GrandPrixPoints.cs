namespace Zorvik.Kivo.Event;

/// <summary>What a session of a grand prix is worth. Game and services count alike.</summary>
public static class GrandPrixPoints
{
    /// <param name="points">For the wanted time itself.</param>
    /// <param name="savedMilliseconds">Below the wanted time; slower ones cost as much.</param>
    public static int ForQualifying(int points, long savedMilliseconds, int perMillisecond, int least) =>
        (int)Math.Clamp(points + savedMilliseconds * perMillisecond, least, int.MaxValue);

    /// <summary>Places beyond the table earn nothing. Only what the time adds can't fall below the least.</summary>
    /// <param name="place">From 1.</param>
    public static int ForRace(IReadOnlyList<int> pointsByPlace, int place, long savedMilliseconds, int perMillisecond, int least) =>
        (int)Math.Min((place >= 1 && place <= pointsByPlace.Count ? pointsByPlace[place - 1] : 0L)
            + Math.Clamp(savedMilliseconds * perMillisecond, least, int.MaxValue), int.MaxValue);

    /// <summary>On this board the services rank who has driven a session.</summary>
    /// <param name="serieIndex">Both indexes count from 0, in the order of the grand prix.</param>
    public static string NameBoard(int eventUID, int serieIndex, int sessionIndex) =>
        $"LB_GPEvent_{eventUID}.SUPPLEMENTAL-serieIndex.{serieIndex}.SUPPLEMENTAL-sessionIndex.{sessionIndex}";

    public static long CountMilliseconds(float seconds) => (long)MathF.Round(seconds * 1000f);
}
