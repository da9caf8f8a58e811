using Zorvik.Kivo.Catalogs.Experience;
using Zorvik.Kivo.Missions;
using Zorvik.Kivo.ResearchAndDevelopment;

namespace Zorvik.Kivo.Player;

/// <summary>Provides what the player on this device has achieved so far.</summary>
public static class KivoPlayerStats
{
    public static long TotalDistanceDrivenMeters => Records?.TotalDistanceDrivenMeters ?? 0;
    public static int JoinedGPEventsCount => Records?.JoinedGPEventsCount ?? 0;

    public static int HighestLeagueReached => GetPlayerRanking()?.HighestLeagueReached ?? 0;
    public static int HighestEliteLeagueReached => GetPlayerRanking()?.HighestEliteLeagueReached ?? 0;
    public static int MaxCupsPoints => GetPlayerRanking()?.MaxCupsPoints ?? 0;
    public static int DuelsWon => GetPlayerRanking()?.DuelsWon ?? 0;
    public static int MatchsCount => GetPlayerRanking()?.MatchsCount ?? 0;
    public static float SafetyRating => GetPlayerRanking()?.SafetyRating ?? 0f;

    /// <summary>The performance index of the car with its fitted parts, except legendary ones.</summary>
    public static int PI => GetPlayerRnDProfile()?.ComputeTotalPerformanceStats(-1).VehiclePI ?? 0;

    public static int CompletedMissionsCount => GetPlayerMissionsProfile()?.CompletedMissionsCount ?? 0;

    public static int XP => KivoExperienceHelpers.GetCurrentPlayerXP();
    public static int Level => KivoExperienceHelpers.GetCurrentPlayerLevel();

    /// <summary>The total experience required for the next level; -1 at the last level.</summary>
    public static int NextLevelXP => KivoExperienceHelpers.GetLevelXPFloor(Level + 1);
    public static int RnDPoints => KivoExperienceHelpers.GetRnDPoints(Level);

    private static KivoDrivingRecords? Records => FindPlayer()?.DrivingRecords;

    public static bool ContainsTrackRecords(int trackUID) => Records?.Find(trackUID) is not null;

    public static KivoTrackRecords? GetTrackRecords(int trackUID)
    {
        if (Records?.Find(trackUID) is { } records)
            return records;
        Logger.LogError(nameof(KivoPlayerStats), $"No tracks records found for track with UID : {trackUID}");
        return null;
    }

    public static int GetTopSpeedAllTimeKMH() => Records?.GetTopSpeedAllTimeKMH() ?? 0;

    /// <summary>Adds the result of a drive. The backend decides which parts of it are records.</summary>
    /// <param name="lapTimeMS">0 without a full lap.</param>
    /// <param name="distanceDrivenToAdd">Metres. Negative if the car has mostly driven backwards, which counts as 0.</param>
    public static void UpdateTrackRecords(int trackUID, int lapTimeMS, int topSpeedKMH, long distanceDrivenToAdd) =>
        Records?.Add(new KivoTrackRecords(trackUID, lapTimeMS, topSpeedKMH), Math.Max(distanceDrivenToAdd, 0L));

    public static KivoPlayerRanking? GetPlayerRanking() => FindPlayer()?.Ranking;

    public static KivoMissionsProfile? GetPlayerMissionsProfile() => FindPlayer()?.MissionsProfile;

    /// <summary>Returns the player's research, or null if there is no player.</summary>
    public static IRnDProfile? GetPlayerRnDProfile() => FindPlayer()?.RndProfile;

    private static KivoPlayerProfile? FindPlayer()
    {
        GameManager? game = GameManager.TryGetInstance;
        if (game?.PlayerProfile is KivoPlayerProfile player)
            return player;
        Logger.LogError(
            nameof(KivoPlayerStats),
            game is null ? "No game manager found or its instance is null" : "Player profile cast failed or profile is null"
        );
        return null;
    }
}
