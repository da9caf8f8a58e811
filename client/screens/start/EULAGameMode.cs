/// <summary>The game mode that shows the terms of use until the player has accepted them.</summary>
public sealed class EULAGameMode : IGameMode;
