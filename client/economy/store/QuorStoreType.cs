namespace Store;

/// <summary>Who takes the money for something of the store.</summary>
public enum QuorStoreType
{
    /// <summary>A store outside of the game, in its own currency.</summary>
    Outside = 0,

    /// <summary>The game, in what players earn.</summary>
    InGame = 3,
}
