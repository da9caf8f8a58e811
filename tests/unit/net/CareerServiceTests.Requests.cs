/*
 * Turns the callback requests of the career services into calls that return a value, so that a
 * test reads as a sequence of steps. Most helpers hand a lambda to GetResponse, which sends the
 * request, steps the game until the callback answers and fails on a second answer. The instance
 * helpers that send a request act for the player in _career, while those with a career parameter
 * can also act for a guest. A few others prepare data instead: they build challenges and
 * recordings or change the host's accounts through Service.
 */
using Network;
using Purchase;
using Social;
using Zorvik.Assets.Catalogs;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.Kivo.Player;
using Zorvik.Network;
using Zorvik.Servers;
using static QuorChallengeProfile;

namespace Zorvik.Tests.Net;

// Requests of the player, and the data that they need.
public sealed partial class CareerServiceTests
{
    /// <summary>
    /// Tests multiply this time by a pace, so 1 gives a run at the best time and 1.32 one that is
    /// 32 percent slower.
    /// </summary>
    private static float BestSecondsOf(int race) => ((CareerRules)CareerServiceRules.BuildRules()).Races[race].BestSeconds;

    /// <summary>With all stars, all events on the map are open.</summary>
    private void SignInWithAllStars()
    {
        // The stars are given before the sign-in, and the wait lasts until they are sent.
        // Otherwise a test could ask for events while the host still counts too few stars.
        QuorPlayerProgressionHelper.GiveAllStars();
        Assert.True(SignIn());
        StepUntil(() => !_career.HasUnsentProgress);
    }

    /// <summary>
    /// Replaces the balance instead of adding to it, so later checks count from a known number: 100
    /// points less a stake of 50 leave 50.
    /// </summary>
    private void SetPoints(int points, params string[] accounts)
    {
        foreach (string account in accounts)
            Service.Change([account], players => players[0].Data["wallet"]!["resourcePoints"] = points);
    }

    /// <summary>Adds a purchase that the player hasn't used yet.</summary>
    private void AddBought(string id, int count) =>
        Service.Change([Player.ServerUID], players => Shop.AddBought(players[0].Data, id, count));

    /// <summary>
    /// The name is the same for all recordings, so tests tell them apart by their bytes.
    /// </summary>
    private static IFile MakeRecording(params byte[] content) =>
        new()
        {
            Name = "Ghosts/1/2/x",
            Category = IFileCategory.CarGhost,
            BytesContent = content,
        };

    private bool FetchEvents() => GetResponse<bool>(heard => RequestHelper.Instance.PerformGetAvailableEvents(_career, heard));

    /// <summary>
    /// The answer only tells whether the request succeeded. The rows are in the board that the
    /// caller passed in.
    /// </summary>
    private static bool FetchBoard(EventBoard board) =>
        GetResponse<bool>(heard =>
            Find<QuorEventService>().PerformGetEventBoard(board, new IBoardAsyncCallback((success, _, _, _) => heard(success), null, null))
        );

    private List<RewardList> FetchRewards() =>
        GetResponse<List<RewardList>>(heard => RequestHelper.Instance.PerformGetRewards(_career, (_, lists) => heard([.. lists!])));

    private bool ActivateLeague() => GetResponse<bool>(heard => Find<QuorEventService>().PerformActivateLeague(_career, heard));

    private bool StartEvent(DailyEventSolo daily) =>
        GetResponse<bool>(heard => Find<QuorEventService>().PerformStartDailyEvent(daily, _career, heard));

    private bool RetryEvent(DailyEventSolo daily) =>
        GetResponse<bool>(heard => Find<QuorEventService>().PerformRetryDailyEvent(daily, _career, heard));

    /// <summary>
    /// Reports a win in each call, so a false Success means that the services refused it.
    /// </summary>
    private (bool Success, RewardListEvent? Rewards) CompleteEvent(DailyEventSolo daily) =>
        GetResponse<(bool, RewardListEvent?)>(heard =>
            Find<QuorEventService>()
                .PerformCompleteDailyEvent(daily, succeeded: true, _career, (success, rewards) => heard((success, rewards)))
        );

    /// <summary>
    /// The player is the sender and the guest the receiver. The stake isn't checked here, so tests
    /// can also pass one that is negative or too high.
    /// </summary>
    private QuorChallengeProfile MakeChallenge(KivoPlayerProfile guest, int stake, int race = FirstRace) =>
        new(Player.ServerUID, "Ada", guest.ServerUID, "Ben", SocialType.Dunvik, [race], 1, stake) { Currency = Consumable.ResourcePoint };

    /// <summary>In a challenge, the game uploads the run without an event.</summary>
    private static QuorGhostInfo ChallengeTurn(string account, float seconds) =>
        new(
            account,
            "",
            FirstRace,
            0,
            "",
            GameManager.DunvikGameModes.Derby,
            7,
            1.5f,
            null,
            seconds,
            1,
            7,
            Platform.PC,
            false,
            noInstantRewards: true,
            null,
            null
        );

    private CreationStatus Create(QuorChallengeProfile challenge) =>
        GetResponse<CreationStatus>(heard =>
            Find<QuorChallengeService>().PerformCreateChallenge(_career, challenge, (status, _) => heard(status))
        );

    /// <summary>
    /// The challenges themselves arrive in career.Challenges, which callers read afterwards.
    /// </summary>
    private static bool FetchChallenges(QuorPlayerProfile career) =>
        GetResponse<bool>(heard => Find<QuorChallengeService>().PerformGetChallenges(career, heard));

    private (bool Success, RewardList? Rewards) FinishChallenge(QuorChallengeProfile challenge, float seconds) =>
        GetResponse<(bool, RewardList?)>(heard =>
            Find<QuorChallengeService>()
                .PerformFinishChallenge(_career, challenge, seconds, (success, rewards) => heard((success, rewards)))
        );

    private static bool ConsumeRewards(QuorPlayerProfile career, RewardList list) =>
        GetResponse<bool>(heard => Find<QuorRewardService>().PerformConsumeRewards(list, career, (isDone, _) => heard(isDone)));

    /// <summary>
    /// ReceiverTurn accepts a challenge and takes the receiver's stake. SenderTurn passes it back
    /// after the receiver's run.
    /// </summary>
    private static bool UpdateChallenge(QuorPlayerProfile career, QuorChallengeProfile challenge, ChallengeState state) =>
        GetResponse<bool>(heard =>
            Find<QuorChallengeService>().PerformUpdateChallenge(career, challenge, state, (success, _) => heard(success))
        );
}
