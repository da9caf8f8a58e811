using Analytics;
using Zorvik.Common.Player;
using Zorvik.Graphics;
using Zorvik.Kivo.Catalogs.Experience;
using Zorvik.Kivo.Player;

namespace Zorvik.GameManagement;

// A visit to the game begins with the sign-in or the return to the program, and ends when the program is left.
public partial class IPlayerProfileGameContext
{
    private int _sessionStartedTime;

    private static int Seconds => (int)ZorvikTime.RealtimeSinceStartup;

    /// <summary>A player of whom nothing can be told has not agreed to be counted.</summary>
    public static PlayerData GetAnalyticsPlayerData()
    {
        try
        {
            IPlayerProfile? player = GameManager.TryGetInstance?.PlayerProfile;
            if (player is not null) return Describe(player);
        }
        catch (Exception error)
        {
            Logger.LogError(nameof(IPlayerProfileGameContext), "Exception occurred when trying to retrieve player analytics data :"
                + $"\n-Type : {error.GetType()}\n-Stack :\n{error.StackTrace}");
        }
        return new PlayerData(AnalyticsEnabled: false, CurrentLevel: 0, XP: 0, InTutorial: true);
    }

    private void SendAnalyticsSessionOpened()
    {
        Database.DatabaseManager.Instance.LoadedEvent -= SendAnalyticsSessionOpened;
        if (!PlayerProfile.IsSigned()) return;
        IGameMode.GameModeSessionDurations.Clear();
        _sessionStartedTime = Seconds;
        AnalyticsManager.TryGetInstance?.GetService<GameService>()?.PlayerSessionOpened(GetAnalyticsPlayerData(), _sessionStartedTime,
            PlayerProfile.ServerUID, PlayerProfile.NotificationToken, "", !GraphicsQualityManager.IsObsolete);
    }

    private void SendAnalyticsSessionClosed()
    {
        float raceTime = 0f;
        foreach ((GameManager.DunvikGameModes mode, float duration) in IGameMode.GameModeSessionDurations)
            if (mode is GameManager.DunvikGameModes.Duel or GameManager.DunvikGameModes.GrandPrix or GameManager.DunvikGameModes.Single)
                raceTime += duration;
        AnalyticsManager.TryGetInstance?.GetService<GameService>()?.PlayerSessionClosed(
            GetAnalyticsPlayerData(), Seconds - _sessionStartedTime, 0, 0, (int)raceTime, 0);
    }

    private static PlayerData Describe(IPlayerProfile player)
    {
        // Players count levels from 1.
        int level = player is KivoPlayerProfile ? KivoExperienceHelpers.GetCurrentPlayerLevel() + 1 : 0;
        var data = new PlayerData(player.AnalyticsEnabled, level, (int)player.WalletProfile.XP, InTutorial: false)
        {
            UserId = player.ServerUID,
            CreationDate = player._CreationDate,
            LastLoginDate = player._LastLoginDate,
            DaySinceCreation = player._CreationDate == DateTime.MinValue ? 0 : (int)(ZorvikTime.UtcNow - player._CreationDate).TotalDays,
            KivoTickets = (int)player.WalletProfile.KivoTickets,
            ResourcePoints = (int)player.WalletProfile.ResourcePoints,
            Language = player.Language,
            Nickname = player.Nickname,
            NotificationsEnabled = StoredPrefsHelper.TryGetBool("NotificationsAgreed", out bool agreed) && agreed,
        };
        return player is not KivoPlayerProfile driver ? data : data with
        {
            Shortname = driver.ShortName,
            CurrentLeagueTier = driver.Ranking.LeagueTier,
            CurrentEliteLeagueTier = driver.Ranking.EliteLeagueTier,
            HighestLeagueTier = driver.Ranking.HighestLeagueReached,
            HighestEliteLeagueTier = driver.Ranking.HighestEliteLeagueReached,
            CupsPoints = driver.Ranking.CupsPoints,
            CarCount = driver.GetCarCount(),
            SafetyRating = driver.Ranking.SafetyRating,
        };
    }
}
