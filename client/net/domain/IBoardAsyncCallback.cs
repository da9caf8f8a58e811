namespace Network;

public delegate void IBoardAsyncDelegate(bool isSuccess, IBoard? board, IBoardAsyncCallback? nestedCallback, object? customData);

/// <summary>A callback that receives a leaderboard.</summary>
/// <param name="nestedCallback">Passed on to the delegate, which can call it.</param>
public class IBoardAsyncCallback(IBoardAsyncDelegate? currentDelegate, IBoardAsyncCallback? nestedCallback, object? customData)
{
    private IBoardAsyncDelegate? _delegate = currentDelegate;

    /// <summary>Calls the delegate, unless its object was destroyed.</summary>
    public void Call(bool isSuccess, IBoard? board)
    {
        _delegate.Alive?.Invoke(isSuccess, board, nestedCallback, customData);
    }
}
