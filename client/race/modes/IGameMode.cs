/// <summary>What the player is doing: a race, the main menu, a shop. Each mode is a component in a scene of its own.</summary>
public abstract class IGameMode : Component;
