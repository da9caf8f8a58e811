/// <summary>Who drives against the player.</summary>
public enum OpponentsMode
{
    AI = 0,
    Ghosts = 1,
    None = 2,
}
