using Purchase;
using Zorvik.Common.Player;
using Zorvik.Kivo.Catalogs.Experience;
using Zorvik.Kivo.Player;
using Zorvik.UI;

/// <summary>Answers questions about the player, or about another one. Levels count from 1 here, as players see them.</summary>
public static class QuorPlayerHelper
{
    private static int LastLevel => KivoExperienceHelpers.Desc?.Levels.Count ?? 1;

    public static uint GetLevel(uint totalXP) => (uint)KivoExperienceHelpers.GetLevelFromXP((int)totalXP) + 1;

    /// <summary>Behind the last level: that of the last one.</summary>
    public static uint GetLevelRequiredXP(uint level) =>
        (uint)KivoExperienceHelpers.GetRequiredExperiencePoints(Math.Clamp((int)level, 1, LastLevel) - 1);

    public static bool IsMaxLevel() => GetCurrentLevel() >= LastLevel;

    public static uint GetCurrentXP(IPlayerProfile? forcedProfile = null) =>
        Find(forcedProfile, "Trying to get player XP, but we have no player profile !") is { } player ? (uint)player.WalletProfile.XP : 0;

    /// <summary>0 while there is no player.</summary>
    public static uint GetCurrentLevel(IPlayerProfile? forcedProfile = null) =>
        Find(forcedProfile, "Trying to get player level, but we have no player profile !") is { } player
            ? GetLevel((uint)player.WalletProfile.XP) : 0;

    public static float GetCurrentLevelProgression(IPlayerProfile? forcedProfile = null) => GetLevelProgression(GetCurrentXP(forcedProfile));

    /// <summary>How much of the way to the next level is done, from 0 to 1. The last level is full.</summary>
    public static float GetLevelProgression(uint totalXp) =>
        GetLevel(totalXp) >= LastLevel ? 1f : KivoExperienceHelpers.GetLevelProgression((int)totalXp);

    /// <summary>What share of the current level so many points are; above 1 for more than one level.</summary>
    public static float GetCurrentLevelProgressionGain(int xp, IPlayerProfile? forcedProfile = null)
    {
        uint level = GetCurrentLevel(forcedProfile);
        float width = GetLevelRequiredXP(level + 1) - GetLevelRequiredXP(level);
        return width == 0f ? 0f : xp / width;
    }

    public static bool IsVehiclePossessed(IPurchasable purchasable) => InventoryHelper.IsAlreadyPossessed(purchasable.GetItemId());
    public static bool IsItemAlreadyPossessed(string item) => InventoryHelper.IsAlreadyPossessed(item);
    public static bool IsContextAlreadyPossessed(string context) => InventoryHelper.IsAlreadyPossessed(context);

    /// <summary>For texts; empty for what has no picture there.</summary>
    public static string GetConsumableIconString(Consumable consumable) => consumable switch
    {
        Consumable.ResourcePoint => TextIcon.RESOURCE_POINTS,
        Consumable.KivoTicket => TextIcon.KIVO_TICKETS,
        Consumable.CupPoint => TextIcon.CUPS_POINTS,
        _ => "",
    };

    /// <summary>A list of its own. Nobody lends cars to players yet.</summary>
    public static List<QuorProfile.QuorVehicleProfile> RetrievePlayerCars(bool includeExtraVehicles, IPlayerProfile? forcedOwnerProfile = null) =>
        Find(forcedOwnerProfile, "Trying to know player cars, but we have no player profile !") is { } owner ? [.. owner.Vehicles] : [];

    private static IPlayerProfile? Find(IPlayerProfile? forced, string complaint)
    {
        if ((forced ?? GameManager.TryGetInstance?.PlayerProfile) is { } player) return player;
        Logger.LogError(nameof(QuorPlayerHelper), complaint);
        return null;
    }
}
