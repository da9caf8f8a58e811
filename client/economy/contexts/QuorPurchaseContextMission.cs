using Zorvik.Missions;

namespace Purchase;

/// <summary>The purchase that gives the player the reward of a mission, once per run of the mission.</summary>
public sealed class QuorPurchaseContextMission(IMission mission, IPurchasable purchasable) : QuorPurchaseContext(purchasable)
{
    public IMission Mission => mission;

    public override string GenerateContext() => mission.IdentifierToken;
}
