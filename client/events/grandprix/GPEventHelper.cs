using SeasonalContent;
using Zorvik.Common.Player;
using Zorvik.Kivo.Player;

namespace Zorvik.Kivo.Event;

/// <summary>Finds the descriptions of grands prix and the player's progress in them.</summary>
public static partial class GPEventHelper
{
    private static readonly List<IKivoEventProfile> _tmpList = [];

    /// <summary>What the player can do with a grand prix now.</summary>
    public enum EventStatus
    {
        NotAvailable = 0,
        NotAvailablePreview = 1,
        ToJoin = 2,
        ToResume = 3,
        ToRetry = 4,
    }

    private static GPEventManager? Events => GPEventManager.TryGetInstance;

    public static T? GetEventDescription<T>(int eventUniqueID)
        where T : ISeasonalContentDescription
    {
        return DatabaseManager.TryGetInstance?.GetCatalog<SeasonalContentCatalog>()?.FindSeasonalContent(eventUniqueID) as T;
    }

    /// <summary>Returns the player's profile of an event, or null. For a grand prix, this is the newest profile.</summary>
    /// <param name="profiles">The player's profiles. Profiles of other events are removed from the list.</param>
    public static T? GetKivoEventProfile<T>(List<T> profiles, int uid)
        where T : IKivoEventProfile
    {
        profiles.RemoveAll(profile => profile?.DescriptionUID != uid);
        return profiles.FindLast(static profile => profile is GPEventProfile) ?? profiles.FirstOrDefault();
    }

    public static IKivoEventProfile? GetKivoEventProfile(IPlayerProfile playerProfile, int uid)
    {
        playerProfile.FindSeasonalContentProfiles(uid, _tmpList);
        return GetKivoEventProfile(_tmpList, uid);
    }

    public static GPEventSeasonProfile? GetEventSeasonProfile(int eventUniqueID) => Events?.GetEventSeasonProfile(eventUniqueID);

    public static GPEventSerieProfile? GetProfileSerie(int gpEventUID, int serieID) =>
        Events?.GetCurrentGPEventProfile(gpEventUID)?.GetSerieProfile(serieID);

    public static List<GPEventSeasonDescription> GetOnGoingGPEventSeasonDescriptions() =>
        [.. (Events?.ActiveSeasonAgents ?? []).Select(static agent => agent.ContentDescription).OfType<GPEventSeasonDescription>()];

    /// <summary>Returns the player's league pool in a season. Once players have entered the season, they stay in their pool.</summary>
    public static int GetLeaguePool(GPEventSeasonDescription season) =>
        GetEventSeasonProfile(season.UniqueID) is { } profile
            ? profile.PoolId
            : season.GetLeaguePoolIdFromLeague(KivoPlayerProfile.Current?.Ranking.LeagueTier ?? 0);

    /// <summary>Returns the price of a grand prix in tickets. Players with the season's pass pay nothing.</summary>
    public static int GetEntryCost(GPEventSeasonDescription season) =>
        GetEventSeasonProfile(season.UniqueID) is { SeasonPassAcquired: true }
            ? 0
            : season.PoolMappingsData.Find(pool => pool.ID == GetLeaguePool(season))?.EntryCost ?? 0;

    /// <summary>Returns the pool of each league in the current season, or null without a season.</summary>
    public static List<LeagueIdLeaguePoolId>? GetCurrentSeasonLeaguePool() =>
        Events?.GetCurSeasonDescription()?.GPEventLeagueIdToLeaguePoolID.LeagueIdToLeaguePoolIds;

    public static bool AreAllCurrentSeasonLeaguesIDInTheSameLeaguePool() =>
        GetCurrentSeasonLeaguePool() is { } leagues && leagues.TrueForAll(league => league.leaguePoolId == leagues[0].leaguePoolId);

    /// <summary>Selects the agent that a screen shows. Results come first, then open events, then future events.</summary>
    /// <param name="filteredAgents">A list for temporary use.</param>
    public static T? GetPrioritaryAgent<T>(List<T> filteredAgents, List<T> currentAgents, out SeasonalContentPhase phase)
        where T : SeasonalContentAgent
    {
        ReadOnlySpan<SeasonalContentPhase> phases =
        [
            SeasonalContentPhase.Results,
            SeasonalContentPhase.Ongoing,
            SeasonalContentPhase.Preview,
        ];
        foreach (SeasonalContentPhase candidate in phases)
        {
            phase = candidate;
            SeasonalContentHelper.GetSeasonalContentAgentsFromPhase(ref filteredAgents, currentAgents, candidate);
            if (filteredAgents.MinBy(static agent => agent.UtcStart) is { } first)
                return first;
        }
        phase = SeasonalContentPhase.Unknown;
        return null;
    }

    public static EventStatus CompteEventStatus(IKivoEventDescription eventDescription, IKivoEventProfile? profile)
    {
        DateTime now = SeasonalManager.GetSeasonalUTCNow();
        DateTime start = eventDescription.GetUtcDate(SeasonalContentPhase.Ongoing, SeasonalPhaseEvent.Start);
        DateTime end = eventDescription.GetUtcDate(SeasonalContentPhase.Ongoing, SeasonalPhaseEvent.End);
        if (profile is not null)
            return now < end ? EventStatus.ToResume : EventStatus.ToRetry;
        if (start < now)
            return end > now ? EventStatus.ToJoin : EventStatus.ToRetry;
        bool isPreview =
            eventDescription.GetUtcDate(SeasonalContentPhase.Preview, SeasonalPhaseEvent.Start) <= now
            && now <= eventDescription.GetUtcDate(SeasonalContentPhase.Preview, SeasonalPhaseEvent.End);
        return isPreview ? EventStatus.NotAvailablePreview : EventStatus.NotAvailable;
    }

    /// <summary>
    /// Returns the received rewards that required more points than <see cref="GPEventProfile.PreviousPoints"/>. Some may be from an earlier attempt.
    /// </summary>
    public static List<RewardList> GetNewProgressiveReward(GPEventProfile profile) => FindRewardsAbove(profile, profile.PreviousPoints);

    /// <summary>Returns the rewards that the player has reached for the first time, with their total tickets and resource points.</summary>
    public static List<RewardList> GetNewProgressiveRewardAndCurrencies(
        GPEventProfile profile,
        out float kivoCredits,
        out float resourcePoints
    )
    {
        List<RewardList> rewards = FindRewardsAbove(profile, Math.Max(profile.PreviousPoints, profile.BestPoints));
        kivoCredits = Sum(rewards, Consumable.KivoTicket);
        resourcePoints = Sum(rewards, Consumable.ResourcePoint);
        return rewards;
    }

    /// <summary>Counts the tickets and resource points in the rewards that <see cref="GetNewProgressiveReward"/> returns.</summary>
    public static void GetNewProgressiveRewardCurrenciesOnly(GPEventProfile profile, out float kivoCredits, out float resourcePoints)
    {
        List<RewardList> rewards = FindRewardsAbove(profile, profile.PreviousPoints);
        kivoCredits = Sum(rewards, Consumable.KivoTicket);
        resourcePoints = Sum(rewards, Consumable.ResourcePoint);
    }

    private static List<RewardList> FindRewardsAbove(GPEventProfile profile, int points) =>
        [.. profile.ProgressiveReward.Where(reward => reward.Key > points).SelectMany(static reward => reward.Value.RewardLists)];

    private static float Sum(List<RewardList> rewards, Consumable currency) =>
        rewards.Sum(list => list.GetRewardsByType(currency).Sum(static reward => (float)reward.Value));

    /// <summary>Sorts by the date on which the event opens.</summary>
    public sealed class KivoEventDescriptionComparer : IComparer<IKivoEventDescription>
    {
        public int Compare(IKivoEventDescription? x, IKivoEventDescription? y) => Nullable.Compare(Begin(x), Begin(y));

        private static DateTime? Begin(IKivoEventDescription? description) =>
            description?.GetCatalogUTCdate(SeasonalContentPhase.Ongoing, SeasonalPhaseEvent.Start);
    }
}
