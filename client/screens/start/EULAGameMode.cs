/// <summary>The terms of use stand between the start of the game and the game itself, until the player has accepted them.</summary>
public sealed class EULAGameMode : IGameMode;
