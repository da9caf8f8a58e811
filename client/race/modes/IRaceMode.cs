/// <summary>A mode in which cars are raced.</summary>
public abstract class IRaceMode : IGameMode
{
    /// <summary>The player has reached the end; the results are shown.</summary>
    public virtual bool IsFinished => false;

    /// <summary>The player's car. None before the cars are on the track.</summary>
    public Racer? MainRacer { get; protected internal set; }
}
