using System.Collections;
using Zorvik.Common.Player;
using Zorvik.Network;
using static QuorChallengeProfile;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Network;

/// <summary>A request about challenges. Each response contains all of the player's open ones.</summary>
public abstract class QuorChallengeRestRequest(QuorHttpRestRequest.ReadState readWriteState, string action)
    : QuorPlayerRestRequest<QuorPlayerProfile>(readWriteState, HttpTimeOut.Short, QuorServer.EndPoints.ChallengeEndPoint, action)
{
    private protected bool Refresh(JSONNode? data)
    {
        if (data?[Keys.Challenges.Value] is { } challenges)
            return PlayerProfile!.SetChallengesFromJSON(challenges.AsArray);
        PlayerProfile!.Challenges.Clear();
        return true;
    }

    private protected static JSONNode WriteChallenge(QuorChallengeProfile challenge, ChallengeState state)
    {
        JSONNode json = challenge.ToJSONString(ignoreDirty: true);
        json[Keys.State.Value] = state.ToString();
        return json;
    }

    /// <summary>Changes the displayed balance by a stake. The services send the real balance later.</summary>
    private protected static void Show(QuorChallengeProfile challenge, int sign) =>
        GameManager.TryGetInstance?.PlayerProfile?.WalletProfile.ApplyAdditiveCurrency(
            challenge.Currency,
            sign * challenge.Amount,
            CurrencyProvider.Challenge,
            silent: false
        );
}

public sealed class QuorGetChallengesRestRequest() : QuorChallengeRestRequest(ReadState.Read, QuorServer.Actions.GetChallengesAction)
{
    protected override bool Read(HttpResponse response) => Refresh(Parse(response));
}

/// <summary>Challenges another player. The sender pays the stake.</summary>
public sealed class QuorCreateChallengeRestRequest() : QuorChallengeRestRequest(ReadState.Write, QuorServer.Actions.CreateChallengeAction)
{
    private const uint AlreadyExists = 10021;

    /// <summary>The challenge that was sent; after the response, the services' version of it.</summary>
    public QuorChallengeProfile? Challenge { get; private set; }

    public CreationStatus Status =>
        Response.ErrorCode == AlreadyExists ? CreationStatus.AlreadyExists
        : Response.IsSuccess() ? CreationStatus.Success
        : CreationStatus.Failure;

    protected override bool IsExpected(uint errorCode) => errorCode == AlreadyExists || base.IsExpected(errorCode);

    public bool Perform(QuorChallengeProfile challenge)
    {
        Challenge = challenge;
        SetParameter(Keys.Challenge.Value, challenge.ToJSONString(ignoreDirty: true));
        return Send();
    }

    protected override bool Read(HttpResponse response)
    {
        if (!Refresh(Parse(response)))
            return false;
        QuorChallengeProfile sent = Challenge!;
        Challenge = PlayerProfile!.GetSimilarChallenge(sent);
        // A receiver from another social network has a different ID in the response, so compare the other values.
        if (Challenge is null && sent.ReceiverSocialApi != Social.SocialType.Dunvik)
        {
            Challenge = PlayerProfile.Challenges.FindLast(received =>
                received.Sender == sent.Sender && received.RacesUIDs.SequenceEqual(sent.RacesUIDs) && received.Amount == sent.Amount
            );
        }
        if (Challenge is null)
            return false;
        Show(Challenge, -1);
        return true;
    }
}

/// <summary>Changes the state of a challenge. A player who accepts the challenge pays the stake.</summary>
public sealed class QuorUpdateChallengeRestRequest() : QuorChallengeRestRequest(ReadState.Write, QuorServer.Actions.UpdateChallengeAction)
{
    private ChallengeState _newState;
    private ChallengeState _oldState;

    /// <summary>The services' version of the challenge; null if it was cancelled.</summary>
    public QuorChallengeProfile? Challenge { get; private set; }
    public bool IsSender => PlayerProfile?.AuthLogin == Challenge?.Sender;
    public bool IsReceiver => !IsSender;

    public bool Perform(QuorChallengeProfile challenge, ChallengeState newState)
    {
        Challenge = challenge;
        _oldState = challenge.State;
        _newState = newState;
        SetParameter(Keys.Challenge.Value, WriteChallenge(challenge, newState));
        return Send();
    }

    /// <summary>Adds both stakes to the displayed balance.</summary>
    public void ApplyChallengeWin()
    {
        if (Challenge is { } won)
            Show(won, 2);
    }

    protected override bool Read(HttpResponse response)
    {
        QuorChallengeProfile challenge = Challenge!;
        bool isSender = IsSender;
        // If the player pressed twice, the first response has already updated the challenge and the balance. Use the updated state, so that the
        // balance doesn't change again.
        if (PlayerProfile!.GetSimilarChallenge(challenge) is { } current)
            _oldState = current.State;
        if (!Refresh(Parse(response)))
            return false;
        if (_newState == ChallengeState.Cancelled)
        {
            if (_oldState == ChallengeState.Pending && isSender)
                Show(challenge, 1);
            Challenge = null;
            return true;
        }
        Challenge = PlayerProfile!.GetSimilarChallenge(challenge);
        if (Challenge is null)
            return false;
        if (_oldState == ChallengeState.Pending && !isSender)
            Show(Challenge, -1);
        Challenge.State = _newState;
        return true;
    }
}

/// <summary>Ends a challenge after its last round. The player with the better time wins both stakes.</summary>
public sealed class QuorFinishChallengeRestRequest() : QuorChallengeRestRequest(ReadState.Write, QuorServer.Actions.UpdateChallengeAction)
{
    /// <summary>The winner's rewards. Empty if the player has lost.</summary>
    public RewardListChallenge? Rewards { get; private set; }

    public bool Perform(QuorChallengeProfile challenge, float bestSenderTime)
    {
        SetParameters(
            new Hashtable
            {
                [Keys.Challenge.Value] = WriteChallenge(challenge, ChallengeState.Finished),
                [Keys.BestSenderTime.Value] = bestSenderTime,
            }
        );
        return Send();
    }

    protected override bool Read(HttpResponse response)
    {
        if (Parse(response) is not { } data)
            return false;
        bool areRead = Refresh(data);
        if (data[Keys.Rewards.Value] is not { } rewards)
        {
            Logger.LogError(GetType().Name, "Challenge rewards are not handled yet by server.");
            return false;
        }
        Rewards = new RewardListChallenge();
        if (!Rewards.SetFromJSON(rewards))
            return false;
        if (GameManager.TryGetInstance?.PlayerProfile is { } player)
            Rewards.ApplyRewardsToProfile(player, silent: false);
        Rewards.AlreadyConsumed = true;
        return areRead;
    }
}
