/*
 * Sends challenge requests to the challenge service and spreads the responses to the rest of the
 * game. Each request looks up the player and the service first, and is dropped without a response
 * if either is missing. Responses come back to the private On methods, which show a dialog after a
 * failure, then call the lasting listeners and, for creation and updates, the callbacks waiting
 * for one response. FinishRace drives the exchange of turns by choosing between an update and the
 * end of the challenge. All state is static and is reset when the game loop ends.
 */
using MessageBoard;
using QuorProfile;
using RaceData;
using Zorvik.Catalogs;
using Zorvik.Common.Player;
using Zorvik.Kivo.Race;
using Zorvik.Network;
using static QuorChallengeProfile;

namespace Network;

/// <summary>Lets two players of the world map drive the same races in turn. Does nothing until the player has opened the map.</summary>
public static class ChallengeTools
{
    /// <summary>
    /// Callbacks of several requests are combined here. The next response calls them all and
    /// empties the field, whichever request it answers.
    /// </summary>
    private static Action<CreationStatus, QuorChallengeProfile>? _oneTimeChallengeCreatedEvent;
    private static Action<bool, QuorChallengeProfile>? _oneTimeChallengeUpdatedEvent;
    private static Listeners<Action<bool>> _challengesRefreshedEvent;
    private static Listeners<Action<CreationStatus, QuorChallengeProfile>> _challengeCreatedEvent;
    private static Listeners<Action<bool, RewardList?>> _challengeFinishedEvent;
    private static Listeners<Action<bool, QuorChallengeProfile>> _challengeUpdatedEvent;
    private static Listeners<Action<QuorChallengeProfile>> _challengeRaceStartedEvent;

    /// <summary>
    /// True while the latest refresh has failed.
    /// </summary>
    private static bool _hasReportedFailure;

    /// <summary>
    /// Static fields outlive a game loop, so without this reset old listeners and callbacks would
    /// be called in the next one.
    /// </summary>
    static ChallengeTools() =>
        GameLoop.Ended += static () =>
        {
            _oneTimeChallengeCreatedEvent = null;
            _oneTimeChallengeUpdatedEvent = null;
            _challengesRefreshedEvent = default;
            _hasReportedFailure = false;
            _challengeCreatedEvent = default;
            _challengeFinishedEvent = default;
            _challengeUpdatedEvent = default;
            _challengeRaceStartedEvent = default;
        };

    public static event Action<bool> ChallengesRefreshedEvent
    {
        add => _challengesRefreshedEvent.Add(value);
        remove => _challengesRefreshedEvent.Remove(value);
    }

    public static event Action<CreationStatus, QuorChallengeProfile> ChallengeCreatedEvent
    {
        add => _challengeCreatedEvent.Add(value);
        remove => _challengeCreatedEvent.Remove(value);
    }

    public static event Action<bool, RewardList?> ChallengeFinishedEvent
    {
        add => _challengeFinishedEvent.Add(value);
        remove => _challengeFinishedEvent.Remove(value);
    }

    public static event Action<bool, QuorChallengeProfile> ChallengeUpdatedEvent
    {
        add => _challengeUpdatedEvent.Add(value);
        remove => _challengeUpdatedEvent.Remove(value);
    }

    public static event Action<QuorChallengeProfile> ChallengeRaceStartedEvent
    {
        add => _challengeRaceStartedEvent.Add(value);
        remove => _challengeRaceStartedEvent.Remove(value);
    }

    /// <summary>Whether developers see a button that advances a challenge without the opponent.</summary>
    public static bool isInDebugMode => false;

    /// <summary>
    /// Null if there is no such service; the callers then send nothing.
    /// </summary>
    private static QuorChallengeService? Service => INetworkManager.GetNetworkService<QuorChallengeService>();

    /// <summary>
    /// Raises ChallengesRefreshedEvent only after a response. If no request could be sent,
    /// listeners hear nothing, so they can't rely on an answer to each call.
    /// </summary>
    public static void RefreshChallenges()
    {
        if (FindPlayer() is { } player)
            Service?.PerformGetChallenges(player, OnRefreshed);
    }

    /// <param name="callback">Called once, with the next response, which may belong to another challenge.</param>
    public static void PushChallenge(QuorChallengeProfile challenge, Action<CreationStatus, QuorChallengeProfile>? callback)
    {
        // Registered before the request, so that a response arriving during the call finds it too.
        // A null callback leaves the field unchanged.
        _oneTimeChallengeCreatedEvent += callback;
        if (FindPlayer() is { } player)
            Service?.PerformCreateChallenge(player, challenge, OnCreated);
    }

    /// <inheritdoc cref="PushChallenge"/>
    public static void UpdateChallenge(
        QuorChallengeProfile challenge,
        ChallengeState newStatus,
        Action<bool, QuorChallengeProfile>? callback
    )
    {
        _oneTimeChallengeUpdatedEvent += callback;
        if (FindPlayer() is { } player)
            Service?.PerformUpdateChallenge(player, challenge, newStatus, OnUpdated);
    }

    /// <param name="bestTime">Seconds.</param>
    public static void FinishChallenge(QuorChallengeProfile challenge, float bestTime)
    {
        if (FindPlayer() is { } player)
            Service?.PerformFinishChallenge(player, challenge, bestTime, OnFinished);
    }

    /// <summary>
    /// Unlike the requests to the service, this needs a running GameManager. The game mode is
    /// chosen as for a race without modifiers; the challenge is recognisable only by the data
    /// passed along.
    /// </summary>
    public static void StartRace(QuorChallengeProfile challenge, IRace race, string levelName, QuorVehicleProfile carProfile)
    {
        GameManager.Instance.PushGameMode(
            levelName,
            race.GetGameMode(RaceModeModifier.None),
            new RaceModeData(
                null,
                race,
                RaceModeModifier.Challenge,
                SegmentType.NoSegment,
                parameters: null,
                RaceModeData.NoWearDownPerBlock,
                new PlayerVehicleData(carProfile)
            )
            {
                Challenge = challenge,
            }
        );
        // Raised once the game mode has been pushed, so listeners find the request already made.
        _challengeRaceStartedEvent.Alive?.Invoke(challenge);
    }

    /// <summary>Passes the turn to the other player, or ends the challenge after the sender's last round.</summary>
    /// <param name="bestTime">Seconds.</param>
    public static void FinishRace(QuorChallengeProfile challenge, float bestTime)
    {
        bool isSender = IsChallengeSentByPlayer(challenge);
        // Only the sender's races count down the rounds. With 2 rounds left, the sender's race
        // lowers the count to 1 and gives the turn to the receiver; the receiver's race leaves it
        // at 1 and gives the turn back; the sender's next race finds 1, which is below 2, and ends
        // the challenge. The time is passed on only in that last step.
        if (isSender && challenge.RoundLeft < 2)
        {
            FinishChallenge(challenge, bestTime);
            return;
        }
        // Lowered before the update, so that the challenge handed to the service already has the
        // new count.
        if (isSender)
            challenge.RoundLeft--;
        UpdateChallenge(challenge, isSender ? ChallengeState.ReceiverTurn : ChallengeState.SenderTurn, callback: null);
    }

    /// <summary>
    /// Without a player, null is compared with the sender, so a challenge that has a sender counts
    /// as received.
    /// </summary>
    public static bool IsChallengeSentByPlayer(QuorChallengeProfile challenge) => FindPlayer()?.AuthLogin == challenge.Sender;

    /// <summary>
    /// A sent challenge in SenderTurn gives true, and a received one in the same state gives false.
    /// States other than the two turns give false for both players.
    /// </summary>
    public static bool IsPlayerTurn(QuorChallengeProfile challenge) =>
        challenge.State == (IsChallengeSentByPlayer(challenge) ? ChallengeState.SenderTurn : ChallengeState.ReceiverTurn);

    public static string GetOpponentNickname(QuorChallengeProfile challenge) =>
        IsChallengeSentByPlayer(challenge) ? challenge.ReceiverNickname : challenge.SenderNickname;

    public static int ComputeNumberOfChallengesOnRace(int raceUniqueId) => FindPlayer()?.ComputeNumberOfChallengesOnRace(raceUniqueId) ?? 0;

    public static int ComputeNumberOfPlayableChallengesOnRace(int raceUniqueId) =>
        FindPlayer()?.ComputeNumberOfPlayableChallengesOnRace(raceUniqueId) ?? 0;

    public static bool HasChallengeWithOpponent(string opponentLogin) => FindPlayer()?.HasChallengeWithOpponent(opponentLogin) == true;

    /// <summary>
    /// Null means that there is no player yet, so callers have to tell it apart from an empty
    /// array.
    /// </summary>
    public static QuorChallengeProfile[]? GetAllChallengesByRace(int raceUniqueId) => FindPlayer()?.GetAllChallengesByRace(raceUniqueId);

    private static void OnRefreshed(bool success)
    {
        // The map refreshes the challenges each time it opens, so show only the first of several failures.
        if (!success && !_hasReportedFailure)
            Show("CHALLENGE_COULDNOTREFRESH");
        // A success arms the dialog again: of the results failed, failed, succeeded, failed, the
        // first and the last failure are shown. Listeners are told about each of them.
        _hasReportedFailure = !success;
        _challengesRefreshedEvent.Alive?.Invoke(success);
    }

    /// <param name="profile">May be null after a failure.</param>
    private static void OnCreated(CreationStatus status, QuorChallengeProfile? profile)
    {
        if (status != CreationStatus.Success)
            Show(status == CreationStatus.AlreadyExists ? "CHALLENGE_COULDNOTDUPLICATE" : "CHALLENGE_COULDNOTCREATE");
        // The operator only silences the null warning. Handlers can still get null after a failure
        // and have to check the status before they use the challenge.
        QuorChallengeProfile challenge = profile!;
        Utils.InvokeEach(_challengeCreatedEvent.Alive, handler => handler(status, challenge));
        Action<CreationStatus, QuorChallengeProfile>? waiting = _oneTimeChallengeCreatedEvent;
        // Emptied before the call, so that a callback which creates another challenge can register
        // for the next response without being erased.
        _oneTimeChallengeCreatedEvent = null;
        waiting?.Invoke(status, challenge);
    }

    /// <param name="profile">Null if the challenge was cancelled, and sometimes after a failure.</param>
    private static void OnUpdated(bool success, QuorChallengeProfile? profile)
    {
        if (!success)
            Show("CHALLENGE_COULDNOTUPDATE");
        // Null can come with a success here, after a cancellation, so handlers can't take success
        // as proof that there is a challenge.
        QuorChallengeProfile challenge = profile!;
        Utils.InvokeEach(_challengeUpdatedEvent.Alive, handler => handler(success, challenge));
        Action<bool, QuorChallengeProfile>? waiting = _oneTimeChallengeUpdatedEvent;
        // Emptied first for the same reason as in OnCreated: a callback may start another update.
        _oneTimeChallengeUpdatedEvent = null;
        waiting?.Invoke(success, challenge);
    }

    /// <summary>Adds the rewards to those that the player hasn't collected yet.</summary>
    private static void OnFinished(bool success, RewardList? rewards)
    {
        if (!success)
            Show("CHALLENGE_COULDNOTUPDATE");
        else if (rewards is not null)
        {
            // The rewards are stored and queued before the map is asked to show what is waiting. A
            // success without rewards skips all of this but still reaches the listeners below.
            FindPlayer()?.AddReward(rewards);
            Rewards.RewardMessageManager.TryGetInstance?.EnqueueReward(rewards);
            // The player may be back on the map already.
            Map.Map.Current?.ShowWaitingRewards();
        }
        _challengeFinishedEvent.Alive?.Invoke(success, rewards);
    }

    /// <summary>
    /// Shows nothing if there is no dialog manager, so a failure can pass without a message; the
    /// events are raised regardless.
    /// </summary>
    private static void Show(string dialog) =>
        ConfirmDialogManager.TryGetInstance?.QueueDialog(
            dialog,
            null,
            removeCloseButton: false,
            removeDefaultButton: false,
            shouldCloseMessageBoardAfterClick: true
        );

    /// <summary>
    /// Looked up for each call and never kept, so a profile that appears or changes later is picked
    /// up.
    /// </summary>
    private static QuorPlayerProfile? FindPlayer() => QuorPlayerProgressionHelper.GetProfile();
}
