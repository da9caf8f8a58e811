/*
 * Builds the list of active achievements from the catalog, joins each with the player's record and
 * decides which ones are displayed. RefreshAchievements drives this in a fixed order: records
 * first, then sorting, visibility, inherited progress and finally the agents. The later steps look
 * up records and neighbours in `_achievements`, so they need the earlier ones. Visibility is
 * computed again after a synchronisation and after a refused claim.
 */
namespace Zorvik.Achievements;

// Achievements form chains. In each chain, the player sees the first achievement with an unclaimed reward. If all are claimed, the player sees the
// last achievement.
public sealed partial class AchievementManager
{
    private readonly List<Achievement> _achievements = [];

    /// <summary>
    /// Returns the live list, which the next refresh clears and refills.
    /// </summary>
    public List<Achievement> GetAchievements() => _achievements;

    public List<Achievement> GetDisplayableAchievements() =>
        _achievements.FindAll(achievement => GetAchievementProfile(achievement) is { ShouldBeDisplayed: true });

    public int CountWaitingRewards() =>
        GetDisplayableAchievements().Count(achievement => GetAchievementState(achievement) == AchievementState.Complete);

    /// <summary>
    /// Searches active achievements only, so a chain ends early if its next achievement is
    /// inactive.
    /// </summary>
    public Achievement? RetrieveChildAchievement(Achievement achievement) =>
        achievement.ChildAchievement.Length == 0 ? null : _achievements.Find(other => other.CommonId == achievement.ChildAchievement);

    public Achievement? GetAchievementParent(Achievement achievement) =>
        _achievements.Find(other => other.ChildAchievement == achievement.CommonId);

    /// <summary>Rebuilds all achievements from the catalog.</summary>
    public void RefreshAchievements()
    {
        // Without a player or a catalog, the existing list and agents stay untouched.
        if (
            _playerProfile is not { } player
            || DatabaseManager.TryGetInstance?.GetCatalog<AchievementCatalog>()?.Description is not { } catalog
        )
            return;
        // FindAll creates a new list, so SortAchievements can empty it without changing the
        // catalog.
        List<Achievement> active = catalog.Achievements.FindAll(static achievement => achievement.IsActive);
        foreach (Achievement achievement in active)
        {
            QuorAchievementProfile? record = player.GetAchievement(achievement.CommonId);
            if (record is null)
            {
                record = new QuorAchievementProfile(achievement.CommonId);
                player.Achievements.Add(record);
            }
            // The owner is part of the key on the device, so it must be set before the restore.
            record.Owner = player.ServerUID;
            // Sets the catalog's default, which a stored value may then override. The Hidden
            // setter would save all three values and could overwrite the stored progress before it
            // is read.
            if (!record.Completed && !record.Unlocked)
                record._CleanHidden(achievement.Hidden);
            record.RestoreFromStoredPrefs();
            // If the backend has paid the reward, the achievement was completed, perhaps on another device.
            if (record.Unlocked || IsAchievementComplete(achievement, record))
                record.Completed = true;
        }
        _achievements.Clear();
        SortAchievements(active);
        ComputeAchievementsVisibility();
        ComputeAchievementsRelatedProgression();
        CreateAchievementAgents();
    }

    /// <summary>Adds the achievements in the order of the catalog, but keeps each chain together.</summary>
    private void SortAchievements(List<Achievement> open)
    {
        // Takes the first remaining achievement and follows its children: A with child C, then B,
        // then C becomes A, C, B. Each step removes an entry, so a circular chain also ends.
        while (open.Count > 0)
        {
            Achievement? next = open[0];
            while (next is not null)
            {
                _achievements.Add(next);
                open.Remove(next);
                next = open.Find(other => other.CommonId == _achievements[^1].ChildAchievement);
            }
        }
    }

    private void ComputeAchievementsVisibility()
    {
        foreach (Achievement achievement in _achievements)
        {
            if (GetAchievementProfile(achievement) is not { } record)
                continue;
            record.ShouldBeDisplayed = !record.Hidden && IsShownInChain(achievement, record.Unlocked);
        }
    }

    private bool IsShownInChain(Achievement achievement, bool isUnlocked)
    {
        // In a chain A, B, C with only A claimed, A is hidden because it has a child, B is shown
        // because its parent is claimed, and C waits for B. A parent without a record counts as
        // claimed.
        if (isUnlocked)
            return RetrieveChildAchievement(achievement) is null;
        return GetAchievementParent(achievement) is not { } parent || GetAchievementProfile(parent)?.Unlocked != false;
    }

    /// <summary>Copies the progress within a chain, because it also counts for the following achievements.</summary>
    private void ComputeAchievementsRelatedProgression()
    {
        // One pass is enough where parents precede their children: progress of 7, 3 and 0 becomes
        // 7, 7 and 7. Higher progress is never lowered.
        foreach (Achievement achievement in _achievements)
            if (
                GetAchievementProfile(achievement) is { } record
                && GetAchievementProfile(GetAchievementParent(achievement)) is { } before
                && record.CurrentProgression < before.CurrentProgression
            )
                record.CurrentProgression = before.CurrentProgression;
    }

    private void CreateAchievementAgents()
    {
        // The agents belong to the achievements and may be initialised again below, so the old
        // ones are stopped and unsubscribed first.
        foreach (AchievementAgent agent in _currentAgents)
            StopAchievementAgent(agent);
        _currentAgents.Clear();
        foreach (Achievement achievement in _achievements)
        {
            if (GetAchievementProfile(achievement) is not { Completed: false, Unlocked: false } record)
                continue;
            if (achievement.AchievementAgent is { } agent)
            {
                // Only prepares the agent. StartAchievementAgents starts it when a game mode
                // begins.
                agent.InitializeAgent(achievement, record);
                _currentAgents.Add(agent);
            }
            else
            {
                Logger.LogWarning(
                    nameof(AchievementManager),
                    $"Achievement \"{achievement.CommonId}\" doesn't have an agent class specified in the dictionary."
                );
            }
        }
    }
}
