namespace Purchase;

/// <summary>An amount of one of the game's currencies.</summary>
public sealed class ConsumableDescription : ItemDescription
{
    public ConsumableDescription() => _type = PurchaseType.Consumable;
}
