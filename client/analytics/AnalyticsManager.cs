using Zorvik.Kivo.Player;
using Zorvik.Network;

namespace Analytics;

/// <summary>Where the game finds the services that count what players do. Without them nothing is counted.</summary>
public sealed class AnalyticsManager : Singleton<AnalyticsManager>
{
    private readonly List<object> _services = [];

    public T? GetService<T>() where T : class => _services.OfType<T>().FirstOrDefault();

    /// <summary>Asks the services to remember it. The profile follows their answer.</summary>
    public void TogglePlayerAnalyticsEnabled(bool denyAnalytics, Action<bool> callback)
    {
        if (GSManager.TryGetInstance is { } backend && KivoPlayerProfile.Current is { } player)
            backend.AddRequest(new GSUpdatePreferences(player, denyAnalytics, callback));
        else callback(false);
    }

    internal void Add(object service) => _services.Add(service);
}

/// <summary>Counts visits to the game.</summary>
public abstract class GameService
{
    public AnalyticsVehicleStatistics VehicleStatistics { get; } = new();

    /// <param name="sessionStartTime">Seconds since the program started.</param>
    public abstract void PlayerSessionOpened(
        PlayerData player, int sessionStartTime, string userId, string notificationToken, string acquisitionChannel,
        bool compatibleHardware);

    /// <summary>All durations in seconds.</summary>
    public abstract void PlayerSessionClosed(
        PlayerData player, int sessionTime, int mapDuration, int dealerDuration, int raceDuration, int perfShopDuration);
}

/// <summary>Counts the errors that players see.</summary>
public abstract class ErrorDataService
{
    public abstract void ErrorRaised(PlayerData player, string type);
}
