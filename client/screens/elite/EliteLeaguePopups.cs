/*
 * Gives access to the elite season's reward and leaderboard popups through a single instance,
 * which only holds the references and opens nothing itself.
 */
namespace Zorvik.Kivo.Elite.UI;

/// <summary>The popups of the elite league's seasons.</summary>
public sealed class EliteLeaguePopups : Singleton<EliteLeaguePopups>
{
    [Authored]
    internal EliteLeagueRewardPopup _rewardPopup = null!;

    [Authored]
    internal EliteLeagueLeaderboardPopup _leaderboardPopup = null!;

    public EliteLeagueRewardPopup RewardPopup => _rewardPopup;
    public EliteLeagueLeaderboardPopup LeaderboardPopup => _leaderboardPopup;
}
