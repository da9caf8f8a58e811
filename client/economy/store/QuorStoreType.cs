namespace Store;

/// <summary>What receives the payment for an item of the store.</summary>
public enum QuorStoreType
{
    /// <summary>A store outside of the game, in its own currency.</summary>
    Outside = 0,

    /// <summary>The game, in currencies that players earn.</summary>
    InGame = 3,
}
