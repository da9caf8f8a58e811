namespace Network;

public delegate void IBoardAsyncDelegate(bool isSuccess, IBoard? board, IBoardAsyncCallback? nestedCallback, object? customData);

/// <summary>A callback that gets a leaderboard. It can carry another callback, which is passed on to the delegate.</summary>
public class IBoardAsyncCallback(IBoardAsyncDelegate? currentDelegate, IBoardAsyncCallback? nestedCallback, object? customData)
{
    private IBoardAsyncDelegate? _delegate = currentDelegate;

    /// <summary>Calls the delegate, unless its object was destroyed.</summary>
    public void Call(bool isSuccess, IBoard? board)
    {
        _delegate.Alive?.Invoke(isSuccess, board, nestedCallback, customData);
    }
}
