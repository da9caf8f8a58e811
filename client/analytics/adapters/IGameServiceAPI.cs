namespace Analytics;

/// <summary>Reports new players, and when a session begins or ends.</summary>
public interface IGameServiceAPI : IAnalyticsServiceAPI
{
    void SendNewPlayerEvent(PlayerData playerData) => ThrowNotImplemented();
    void PlayerSessionOpened(PlayerData playerData, string userId) => ThrowNotImplemented();

    /// <summary>Reports the end of a session. All durations are in seconds.</summary>
    void PlayerSessionClosed(
        PlayerData playerData,
        int sessionTime,
        int mapDuration,
        int dealerDuration,
        int raceDuration,
        int perfShopDuration
    ) => ThrowNotImplemented();
}
