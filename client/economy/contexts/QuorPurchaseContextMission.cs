using Zorvik.Missions;

namespace Purchase;

/// <summary>The purchase that grants a mission's reward. Each run of a mission is only rewarded once.</summary>
public sealed class QuorPurchaseContextMission(IMission mission, IPurchasable purchasable) : QuorPurchaseContext(purchasable)
{
    public IMission Mission => mission;

    public override string GenerateContext() => mission.IdentifierToken;
}
