using Purchase;

namespace QuorPlayer.Operations;

/// <summary>Builds floors onto the player's buildings. They cost nothing.</summary>
/// <param name="floorsCountByUID">How many, by the numbers of the buildings.</param>
public sealed class QuorPurchaseFloorsOperation(Dictionary<int, int> floorsCountByUID) : QuorPlayerPurchaseOperation
{
    public Dictionary<int, int> FloorsCountByUID { get; } = floorsCountByUID;

    public override float GetCost(out Consumable currency)
    {
        currency = Consumable.ResourcePoint;
        return 0f;
    }
}
