using Zorvik.Common.Player;
using Zorvik.Kivo.Catalogs.Experience;

/// <summary>Answers questions about the player, or about another one.</summary>
public static class QuorPlayerHelper
{
    /// <summary>0 while there is no player.</summary>
    public static uint GetCurrentLevel(IPlayerProfile? forcedProfile = null)
    {
        if ((forcedProfile ?? GameManager.TryGetInstance?.PlayerProfile) is { } player)
            return (uint)KivoExperienceHelpers.GetLevelFromXP((int)player.WalletProfile.XP);
        Logger.LogError(nameof(QuorPlayerHelper), "There is no player profile");
        return 0;
    }

    /// <summary>A list of its own. Nobody lends cars to players yet.</summary>
    public static List<QuorProfile.QuorVehicleProfile> RetrievePlayerCars(bool includeExtraVehicles, IPlayerProfile? forcedOwnerProfile = null)
    {
        if ((forcedOwnerProfile ?? GameManager.TryGetInstance?.PlayerProfile) is { } owner) return [.. owner.Vehicles];
        Logger.LogError(nameof(QuorPlayerHelper), "Trying to know player cars, but we have no player profile !");
        return [];
    }
}
