namespace Zorvik.Kivo.Event;

/// <summary>Computes the points for a session of a grand prix. Game and services share it.</summary>
public static class GrandPrixPoints
{
    /// <param name="points">For the target time itself.</param>
    /// <param name="savedMilliseconds">How much faster than the target time the player was. Negative for slower times, which cost points.</param>
    public static int ForQualifying(int points, long savedMilliseconds, int perMillisecond, int least) =>
        (int)Math.Clamp(points + savedMilliseconds * perMillisecond, least, int.MaxValue);

    /// <summary>Returns the points for a race, which depend on the position and the time.</summary>
    /// <param name="place">Starts at 1. Positions beyond the table only get points for the time.</param>
    /// <param name="least">Minimum for the points that depend on the time.</param>
    public static int ForRace(IReadOnlyList<int> pointsByPlace, int place, long savedMilliseconds, int perMillisecond, int least)
    {
        long forPlace = place >= 1 && place <= pointsByPlace.Count ? pointsByPlace[place - 1] : 0L;
        long forTime = Math.Clamp(savedMilliseconds * perMillisecond, least, int.MaxValue);
        return (int)Math.Min(forPlace + forTime, int.MaxValue);
    }

    /// <summary>Returns the name of a session's leaderboard.</summary>
    /// <param name="serieIndex">Both indexes start at 0, in the order of the grand prix.</param>
    public static string NameBoard(int eventUID, int serieIndex, int sessionIndex) =>
        $"LB_GPEvent_{eventUID}.SUPPLEMENTAL-serieIndex.{serieIndex}.SUPPLEMENTAL-sessionIndex.{sessionIndex}";

    public static long CountMilliseconds(float seconds) => (long)MathF.Round(seconds * 1000f);
}
