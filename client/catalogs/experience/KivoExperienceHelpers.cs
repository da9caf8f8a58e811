using Zorvik.Kivo.Player;
using Zorvik.Network;

namespace Zorvik.Kivo.Catalogs.Experience;

/// <summary>Converts experience points to levels. Without a table all players are at level 0.</summary>
public static class KivoExperienceHelpers
{
    private const int Unknown = -1;

    private static readonly KivoExperienceLevel _noLevel = new();
    private static readonly List<KivoExperienceLevel> _noLevels = [];

    public static KivoExperienceDescription? Desc => DatabaseManager.TryGetInstance?.GetCatalog<KivoExperienceCatalog>()?.Description;

    private static List<KivoExperienceLevel> Levels => Desc?.Levels ?? _noLevels;

    /// <summary>Returns the player's experience points; -1 if there is no player.</summary>
    public static int GetCurrentPlayerXP()
    {
        if (!GameManager.HasInstance)
            return Fail("Try to reach player level while no GameManager");
        return KivoPlayerProfile.Current is { } player ? (int)player.WalletProfile.XP : Fail("Player profile cast failed");
    }

    public static int GetCurrentPlayerLevel() => GetCurrentPlayerXP() is >= 0 and int points ? GetLevelFromXP(points) : Unknown;

    /// <summary>Returns the highest level that these points reach.</summary>
    public static int GetLevelFromXP(int totalXP)
    {
        List<KivoExperienceLevel> levels = Levels;
        for (int i = levels.Count - 1; i > 0; i--)
            if (levels[i].ExperiencePoints <= totalXP)
                return i;
        return 0;
    }

    public static KivoExperienceLevel? GetLevel(int level)
    {
        if ((uint)level < (uint)Levels.Count)
            return Levels[level];
        Logger.LogError(nameof(KivoExperienceHelpers), $"Unable to retrieve level {level}");
        return null;
    }

    /// <summary>Returns the points required for a level; -1 if it is above the last one.</summary>
    public static int GetLevelXPFloor(int index) => index < Levels.Count ? Find(index).ExperiencePoints : Unknown;

    public static int GetRequiredExperiencePoints(int level) => Find(level).ExperiencePoints;

    public static int GetRnDPoints(int level) => Find(level).RndPoints;

    public static int GetDeckCount(int playerLevel) => Find(playerLevel).DeckCount;

    public static int GetCurrentDeckCount() => GetDeckCount(GetCurrentPlayerLevel());

    /// <summary>Returns the first level with at least this number of sets of parts; -1 if there is none.</summary>
    public static int GetRequiredLevelForDeckCount(int deckCount) => Levels.FindIndex(level => level.DeckCount >= deckCount);

    /// <summary>Returns the progress to the next level, from 0 to 1. It is always 0 at the last level.</summary>
    public static float GetLevelProgression(int totalXp) => GetProgressionInsideLevel(totalXp, GetLevelFromXP(totalXp));

    public static float GetProgressionInsideLevel(int totalXP, int currentLevel)
    {
        if (currentLevel >= Levels.Count)
            return Levels.Count > 0 ? 1f : 0f;
        int floor = Find(currentLevel).ExperiencePoints;
        int ceiling = Find(Math.Min(currentLevel + 1, Levels.Count - 1)).ExperiencePoints;
        return ceiling == floor ? 0f : Maths.Clamp01((totalXP - floor) / (float)(ceiling - floor));
    }

    /// <summary>Reports to the backend that the player has finished a single race.</summary>
    public static void PerformSingleRaceEndedRequest(Action<bool>? callback)
    {
        if (GSManager.HasInstance)
        {
            UnconfirmedRaces.Add(callback);
            return;
        }
        Logger.LogError(nameof(KivoExperienceHelpers), "No GSManager instance found !");
        callback.Alive?.Invoke(false);
    }

    /// <summary>Returns a level, or level 0 if the level is unknown. Without a table, returns an empty level.</summary>
    private static KivoExperienceLevel Find(int level) =>
        (uint)level < (uint)Levels.Count ? Levels[level]
        : Levels.Count > 0 ? Levels[0]
        : _noLevel;

    private static int Fail(string reason)
    {
        Logger.LogError(nameof(KivoExperienceHelpers), reason);
        return Unknown;
    }
}
