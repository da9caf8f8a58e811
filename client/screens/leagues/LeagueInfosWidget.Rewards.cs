/*
 * Requests a reward from the backend and updates the league path according to the reply. On
 * success the rewards are displayed, and then the profile is fetched again, which refreshes the
 * cups, the header and the home page.
 */
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Rewards;
using Zorvik.Network;

namespace Zorvik.Kivo.MainMenu.UI;

// Collects the rewards of the league path.
public sealed partial class LeagueInfosWidget
{
    /// <param name="rewardIndex">Index in the catalog's list.</param>
    public void ConsumeReward(int rewardIndex)
    {
        Logger.Log(nameof(LeagueInfosWidget), $"Try to consume reward at index: {rewardIndex}");
        if (KivoPlayerProfile.Current is { } player && GSManager.TryGetInstance is { } backend)
        {
            backend.AddRequest(
                new GSConsumeLeagueProgressionRewardsRequest(player, rewardIndex, (success, _, rewards) =>
                    OnConsumed(rewardIndex, success, rewards)
                )
            );
        }
        else
        {
            // A missing profile or backend takes the same way as a refused request, so the reward
            // can be clicked again.
            OnConsumed(rewardIndex, success: false, null);
        }
    }

    private void OnConsumed(int rewardIndex, bool success, List<RewardList>? rewardLists)
    {
        if (!success)
        {
            Logger.LogWarning(nameof(LeagueInfosWidget), "Unable to collect rewards");
            if (this != null)
                _leaguePath.MakeCollectable(rewardIndex);
            return;
        }
        // Only the path needs the widget. The rewards are displayed even if it has been destroyed
        // during the request, and OnPlayerProfileUpdated makes its own test.
        if (this != null)
            _leaguePath.SelectNextReward(rewardIndex);
        // Animate the counters first, then update the player's profile from the services.
        RewardsHelper.DisplayRewardsFromRewardFeedbackManager(rewardLists ?? [], () => FetchPlayer(OnPlayerProfileUpdated));
    }
}
