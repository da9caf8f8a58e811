using Zorvik.Missions;

namespace Purchase;

/// <summary>The reward of a mission, which is paid once per run of the mission.</summary>
public sealed class QuorPurchaseContextMission(IMission mission, IPurchasable purchasable) : QuorPurchaseContext(purchasable)
{
    public IMission Mission => mission;

    public override string GenerateContext() => mission.IdentifierToken;
}
