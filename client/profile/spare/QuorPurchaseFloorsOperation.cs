using Purchase;

namespace QuorPlayer.Operations;

/// <summary>A purchase of floors for the player's buildings. It costs nothing.</summary>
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
