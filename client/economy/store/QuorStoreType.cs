namespace Store;

/// <summary>Where an item of the store is paid for.</summary>
public enum QuorStoreType
{
    /// <summary>A store outside of the game, which takes real money.</summary>
    Outside = 0,

    /// <summary>The game, in currencies that players earn.</summary>
    InGame = 3,
}
