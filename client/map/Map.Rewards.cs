using Network;
using Purchase;
using Rewards;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.UI;

namespace Map;

// Rewards that the player won while the map was closed, and the icons of challenges.
public sealed partial class Map
{
    private void StartRewards()
    {
        if (RewardMessageManager.TryGetInstance is { } rewards)
            rewards.RewardClosedEvent += OnRewardCompleteClosed;
        if (QuorPurchaseManager.TryGetInstance is { } purchases)
            purchases.PurchaseActionsOccured += OnPurchaseDone;
    }

    private void StopRewards()
    {
        if (RewardMessageManager.TryGetInstance is { } rewards)
            rewards.RewardClosedEvent -= OnRewardCompleteClosed;
        if (QuorPurchaseManager.TryGetInstance is { } purchases)
            purchases.PurchaseActionsOccured -= OnPurchaseDone;
    }

    /// <summary>Queues the rewards that the map shows. A championship isn't complete until its reward has been shown.</summary>
    private void CheckReward()
    {
        foreach (RewardList list in QuorPlayerProgressionHelper.GetProfile()?.Rewards.ToArray() ?? [])
        {
            // Rewards of challenges and contests are shown here. The league's menu shows the rewards of the league's own contests.
            bool isForContest = list.DeliveryType == RewardDeliveryType.Final && !LeagueManager.IsRewardFromLeague(list);
            if (isForContest || list.DeliveryType == RewardDeliveryType.Challenge)
            {
                if (RewardMessageManager.TryGetInstance is { } messages && !messages.HasReward(list.UniqueId))
                    messages.EnqueueReward(list);
            }
            else if (list is RewardListEvent { DeliveryType: RewardDeliveryType.Complete } won)
            {
                if (MapInfoList.Find(place => place.UniqueID == won.Event) is { } championship)
                    championship.IsComplete = false;
                else
                    Logger.LogError(nameof(CheckReward), $"cant find event {won.Event} mapInfo for complete reward");
            }
        }
        CheckFakeValidatedRewards();
        RewardMessageManager.TryGetInstance?.ShowRewards();
    }

    /// <summary>Shows the queued rewards. A map that is still opening shows them by itself.</summary>
    public void ShowWaitingRewards()
    {
        if (_canUpdate)
            RewardMessageManager.TryGetInstance?.ShowRewards();
    }

    /// <summary>If the last race has unlocked championships, draws trails to them from the completed championship.</summary>
    private void CheckFakeValidatedRewards()
    {
        if (QuorPlayerProgressionHelper.GetProfile() is not { AnimStarRaceID: >= 1 and var raceId } player)
            return;
        MapUtils.GetChampionshipAndRaceMapInfoFromRaceID(MapInfoList, raceId, out MapInfo? championship, out MapInfo? race);
        if (
            championship is not { IsValidated: true }
            || race is null
            || MapUtils.IsChampionshipWasValidated(championship, raceId, player.AnimStarRaceStars)
            || MapUtils.GetUnlockedChampListWhenChampJustValidated(championship, _allChampSoloList) is not { Count: > 0 } opened
        )
            return;
        if (championship.DaridIcon is UIMapDaridIconChampionship icon)
            icon.EnableGlow(true);
        else
            championship.HaveGlow = true;
        championship.IsComplete = false;
        _showingPaths = StartRoutine(ShowPaths(championship, opened));
    }

    private void OnRewardCompleteClosed(RewardList rewardList)
    {
        if (
            rewardList is not RewardListEvent { Event: > 0 and var id, DeliveryType: RewardDeliveryType.Complete }
            || MapElementCatalog.Current is not { } catalog
            || !catalog.IsChampionshipSolo(id)
            || MapInfoList.Find(place => place.UniqueID == id) is not { } championship
        )
            return;
        if (championship.RewardIcon is { } reward && reward != null)
        {
            MapInfoList.Remove(reward);
            reward.DestroyDaridIcon();
            Destroy(reward.SceneObject);
        }
        championship.IsComplete = true;
        championship.RewardIcon = null;
        if (championship.DaridIcon is not UIMapDaridIconChampionship icon)
            return;
        icon.SetButtonComplete();
        icon.DisableSoloCompleteFader();
    }

    /// <summary>Opens each zone that was bought.</summary>
    private void OnPurchaseDone(List<IPurchaseAction> actions)
    {
        foreach (IPurchaseAction action in actions)
        {
            if (action is not PurchaseActionUnlockZone { UnlockedZoneId: > 0 and var zone })
                continue;
            QuorPlayerProgressionHelper.AddEmptyZoneIfNeeded(zone);
            MapUtils.RefreshUnlockedZone(this);
        }
        DiscoverZones();
    }

    private void StartChallenges()
    {
        ChallengeTools.ChallengeCreatedEvent += OnChallengeCreated;
        ChallengeTools.ChallengeUpdatedEvent += OnChallengeUpdated;
        ChallengeTools.ChallengeFinishedEvent += OnChallengeFinished;
        ChallengeTools.ChallengesRefreshedEvent += OnChallengesLoaded;
        if (QuorPlayerProgressionHelper.GetProfile() is { } player)
            player.ChallengesUpdatedEvent += OnAllChallengesUpdated;
        // Load new challenges and results since the last visit.
        if (GameManager.Instance.PlayerProfile?.IsSigned() == true)
            UIChallengesMenu.Refresh();
    }

    private void StopChallenges()
    {
        if (QuorPlayerProgressionHelper.GetProfile() is { } player)
            player.ChallengesUpdatedEvent -= OnAllChallengesUpdated;
        ChallengeTools.ChallengesRefreshedEvent -= OnChallengesLoaded;
        ChallengeTools.ChallengeFinishedEvent -= OnChallengeFinished;
        ChallengeTools.ChallengeUpdatedEvent -= OnChallengeUpdated;
        ChallengeTools.ChallengeCreatedEvent -= OnChallengeCreated;
    }

    private void OnChallengeCreated(QuorChallengeProfile.CreationStatus status, QuorChallengeProfile challenge)
    {
        if (status != QuorChallengeProfile.CreationStatus.Success)
            return;
        AddChallenge(challenge);
        CloseCurrentMenu();
    }

    /// <summary>Adds one icon per race, even if there are several challenges for it.</summary>
    private void AddChallenge(QuorChallengeProfile challenge)
    {
        if (
            challenge.RacesUIDs is [var raceId, ..]
            && !_challengeMapInfoList.Exists(place => place.UsedRace?.UniqueID == raceId)
            && MapBuilder.AddChallenge(_challengeMapInfoList, challenge, Transform, this) is { } added
        )
            _daridIconMenu.CreateDaridIcon(added, this);
    }

    private void OnChallengeUpdated(bool success, QuorChallengeProfile? challenge)
    {
        if (success && challenge is null)
            UpdateChallengeDaridIcons();
    }

    private void OnChallengeFinished(bool success, RewardList? rewards) => OnAllChallengesUpdated(success);

    private void OnAllChallengesUpdated(bool success)
    {
        if (success)
            UpdateChallengeDaridIcons();
    }

    private void OnChallengesLoaded(bool success)
    {
        if (!success)
            Logger.LogWarning(nameof(Map), "Error while loading challenges.");
        else
            foreach (QuorChallengeProfile challenge in QuorPlayerProgressionHelper.GetProfile()?.Challenges ?? [])
                AddChallenge(challenge);
    }

    /// <summary>Removes the icons of challenges that are over.</summary>
    private void UpdateChallengeDaridIcons()
    {
        while (FindOldChallenge() is { } old)
            DestroyChallenge(old);
    }

    private MapInfo? FindOldChallenge()
    {
        if (QuorPlayerProgressionHelper.GetProfile() is not { } player)
            return null;
        return _challengeMapInfoList.Find(place => !player.Challenges.Exists(challenge => IsAt(challenge, place)));

        static bool IsAt(QuorChallengeProfile challenge, MapInfo place) =>
            challenge.RacesUIDs is [var raceId, ..] && raceId == place.UsedRace?.UniqueID;
    }

    private void DestroyChallenge(MapInfo place)
    {
        _challengeMapInfoList.Remove(place);
        place.DestroyDaridIcon();
        Destroy(place.SceneObject);
    }
}
