namespace Network;

public delegate void IBoardAsyncDelegate(bool isSuccess, IBoard? board, IBoardAsyncCallback? nestedCallback, object? customData);

/// <summary>Who waits for a leaderboard, and who waits behind them.</summary>
public class IBoardAsyncCallback(IBoardAsyncDelegate? currentDelegate, IBoardAsyncCallback? nestedCallback, object? customData)
{
    private IBoardAsyncDelegate? _delegate = currentDelegate;

    /// <summary>Tells nobody whose object is gone.</summary>
    public void Call(bool isSuccess, IBoard? board)
    {
        _delegate.Alive?.Invoke(isSuccess, board, nestedCallback, customData);
    }
}
