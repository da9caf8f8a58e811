/*
 * Queues the reward popup for ended events whose results the player hasn't closed yet. From the
 * first frame on, each update of the player's profile runs OnPlayerProfileUpdated, which checks
 * the event profiles and queues one popup per event. The set of queued ids prevents duplicates
 * until a popup's turn comes. The start of a season's results phase requests a profile update
 * through OnAgentStarted, so that new results can reach the same check.
 */
using Network;
using SeasonalContent;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Event.UI;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;

namespace Zorvik.Kivo.Leaderboards;

/// <summary>Shows the rewards of events that have ended, one after the other.</summary>
public sealed class GPEventCheckRewards : Component
{
    [Authored]
    internal GPEventRewardPopup _rewardPopup = null!;

    /// <summary>Events whose rewards are queued.</summary>
    private readonly HashSet<int> _gpEventUIDToGetResults = [];
    /// <summary>
    /// Kept so that OnDestroy unsubscribes from the same profile, even if KivoPlayerProfile.Current
    /// has changed by then.
    /// </summary>
    private KivoPlayerProfile? _player;

    /// <summary>Returns whether the event has results that the player still has to see.</summary>
    public static bool CheckMustAddGPEventToGetRewards(IKivoEventProfile? profile) =>
        profile is { Closed: false, HasResults: true }
        && GPEventHelper.GetEventDescription<IKivoEventDescription>(profile.DescriptionUID) is { } description
        && description.GetUtcDate(SeasonalContentPhase.Results, SeasonalPhaseEvent.Start) <= SeasonalManager.GetSeasonalUTCNow();

    protected override void OnFirstFrame()
    {
        if (SeasonalManager.TryGetInstance is { } seasons)
            seasons.AgentStarted += OnAgentStarted;
        _player = KivoPlayerProfile.Current;
        if (_player is not { } player)
            return;
        player.PlayerProfileUpdatedEvent += OnPlayerProfileUpdated;
        // Results that were already waiting before the subscription would otherwise stay unseen
        // until the next update.
        OnPlayerProfileUpdated(player);
    }

    protected override void OnDestroy()
    {
        if (SeasonalManager.TryGetInstance is { } seasons)
            seasons.AgentStarted -= OnAgentStarted;
        if (_player is { } player)
            player.PlayerProfileUpdatedEvent -= OnPlayerProfileUpdated;
        _gpEventUIDToGetResults.Clear();
    }

    private void OnPlayerProfileUpdated(KivoPlayerProfile user)
    {
        foreach (IKivoEventProfile profile in user.SeasonalContentProfiles.OfType<IKivoEventProfile>())
        {
            int uid = profile.DescriptionUID;
            // Add returns false for an id that is already queued. It runs after the check, so an
            // event without open results never enters the set.
            if (!CheckMustAddGPEventToGetRewards(profile) || !_gpEventUIDToGetResults.Add(uid))
                continue;
            _rewardPopup.ShowQueued(ModalWindowOrder.Season, () =>
            {
                // From here on a later profile update can queue the event again if its profile
                // still isn't closed.
                _gpEventUIDToGetResults.Remove(uid);
                _rewardPopup.Open(uid);
            });
        }
    }

    /// <summary>Updates the player's profile when a season has ended. This makes the services compute the season's results.</summary>
    private void OnAgentStarted(SeasonalContentAgent agent)
    {
        if (
            agent is GPEventSeasonAgent { ContentDescription: GPEventSeasonDescription season }
            && ReferenceEquals(agent, season.AgentResults)
            && GPEventHelper.GetEventSeasonProfile(season.UniqueID) is { Closed: false }
            && KivoPlayerProfile.Current is { } player
        )
            RequestHelper.Instance?.PerformUpdatePlayerProfile(player, null);
    }
}
