using Zorvik.Missions;

namespace Purchase;

/// <summary>The reward of a mission. Each run of the mission is paid once.</summary>
public sealed class QuorPurchaseContextMission(IMission mission, IPurchasable purchasable) : QuorPurchaseContext(purchasable)
{
    public IMission Mission => mission;

    public override string GenerateContext() => mission.IdentifierToken;
}
