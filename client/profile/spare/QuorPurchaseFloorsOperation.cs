using Purchase;

namespace QuorPlayer.Operations;

/// <summary>Adds floors to the player's buildings, free of charge.</summary>
/// <param name="floorsCountByUID">The number of floors by building ID.</param>
public sealed class QuorPurchaseFloorsOperation(Dictionary<int, int> floorsCountByUID) : QuorPlayerPurchaseOperation
{
    public Dictionary<int, int> FloorsCountByUID { get; } = floorsCountByUID;

    public override float GetCost(out Consumable currency)
    {
        currency = Consumable.ResourcePoint;
        return 0f;
    }
}
