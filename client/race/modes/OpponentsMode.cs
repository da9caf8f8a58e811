/// <summary>The kind of opponents in a race.</summary>
public enum OpponentsMode
{
    AI = 0,
    Ghosts = 1,
    None = 2,
}
