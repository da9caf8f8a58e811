namespace Analytics;

/// <summary>Visits to the game.</summary>
public interface IGameServiceAPI : IAnalyticsServiceAPI
{
    void SendNewPlayerEvent(PlayerData playerData) => ThrowNotImplemented();
    void PlayerSessionOpened(PlayerData playerData, string userId) => ThrowNotImplemented();

    /// <summary>All durations in seconds.</summary>
    void PlayerSessionClosed(PlayerData playerData, int sessionTime, int mapDuration, int dealerDuration, int raceDuration, int perfShopDuration) => ThrowNotImplemented();
}
