public delegate void RetryLoaded();

/// <summary>Puts all cars back on the grid.</summary>
public interface IResetSequence
{
    event RetryLoaded RetryLoadedEvent;
}
