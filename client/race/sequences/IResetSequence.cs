public delegate void RetryLoaded();

/// <summary>Puts everyone back on the grid.</summary>
public interface IResetSequence
{
    event RetryLoaded RetryLoadedEvent;
}
