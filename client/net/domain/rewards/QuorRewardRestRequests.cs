/*
 * Defines the requests that fetch, collect and apply stored rewards. They share a gate in the base
 * class: Perform sends only if a response event, a player profile and any data the subclass
 * demands are present. Each Read then changes the profile, relying on that gate for a profile that
 * isn't null.
 */
using Zorvik.Common.Player;
using Zorvik.Network;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Network;

/// <summary>A request about rewards that the player hasn't collected yet.</summary>
public abstract class QuorRewardRestRequest<TPlayer>(QuorHttpRestRequest.ReadState readWriteState, HttpTimeOut httpTimeOut, string action)
    : QuorPlayerRestRequest<TPlayer>(readWriteState, httpTimeOut, QuorServer.EndPoints.RewardsEndPoint, action)
    where TPlayer : class
{
    /// <summary>
    /// Lets a subclass add its own condition to the gate in Perform.
    /// </summary>
    private protected virtual bool HasRequiredData => true;

    public override bool Perform(QuorHttpRestRequestPool? requestPool) =>
        ResponseEvent is not null && PlayerProfile is not null && HasRequiredData
            ? base.Perform(requestPool)
            : Fail("Cannot perform request with null OnRewardsEvent or player profile.");
}

public sealed class QuorGetRewardsRestRequest()
    : QuorRewardRestRequest<IPlayerProfile>(ReadState.Read, HttpTimeOut.Normal, QuorServer.Actions.GetRewardsAction)
{
    /// <summary>
    /// Reads the profile's current list rather than a copy of the reply, so it can hold rewards
    /// even when the fetch failed.
    /// </summary>
    public List<RewardList>? Rewards => PlayerProfile?.Rewards;

    protected override bool Read(HttpResponse response) =>
        Parse(response) is { } data && PlayerProfile!.SetRewardsFromJSON(data[Keys.Rewards.Value], additive: false);
}

public sealed class QuorConsumeRewardsRestRequest()
    : QuorRewardRestRequest<IPlayerProfile>(ReadState.Write, HttpTimeOut.Normal, QuorServer.Actions.ConsumeRewardAction)
{
    public RewardList? Rewards { get; private set; }

    /// <summary>
    /// Makes the inherited one-argument Perform fail until a list has been set.
    /// </summary>
    private protected override bool HasRequiredData => Rewards is not null;

    public bool Perform(RewardList? rewards, QuorHttpRestRequestPool? requestPool)
    {
        // Has to be set before the gate runs, and Read needs it later to find what to remove.
        Rewards = rewards;
        // A null list skips the parameter and is then refused by the gate.
        if (rewards is not null)
            SetParameter(Keys.UID.Value, JSONNode.Text(rewards.UniqueId));
        return Perform(requestPool);
    }

    /// <summary>Removes the collected rewards. Rewards that exist only on this device may have the same ID and are kept.</summary>
    protected override bool Read(HttpResponse response)
    {
        // If a stored list and a local list both have ID A, collecting A removes the stored one
        // only.
        PlayerProfile!.Rewards.RemoveAll(list => list.UniqueId == Rewards!.UniqueId && !list.IsLocal);
        return true;
    }
}

public sealed class QuorApplyTutorialRewardsRestRequest()
    : QuorRewardRestRequest<QuorPlayerProfile>(ReadState.Write, HttpTimeOut.Short, QuorServer.Actions.ApplyTutorialRewards)
{
    /// <summary>
    /// Stays null until a reply has passed the checks in Read.
    /// </summary>
    public RewardListTutorial? Rewards { get; private set; }

    protected override bool Read(HttpResponse response)
    {
        var rewards = new RewardListTutorial();
        if (
            Parse(response)?[Keys.Reward.Value] is not { } reward
            || !RewardListTutorial.CanParseJSON(reward)
            || !rewards.SetFromJSON(reward)
        )
            return false;
        Rewards = rewards;
        // Applied to the profile right here, so whoever gets the callback must not add these
        // rewards again.
        rewards.ApplyRewardsToProfile(PlayerProfile!, silent: false);
        return true;
    }
}
