namespace Network;

public delegate void ListOfIDAsyncDelegate(int[] ids, bool isSuccess, ListOfIDAsyncCallback? callback, object? customData);

/// <summary>Who waits for new ids, and who waits behind them.</summary>
public sealed class ListOfIDAsyncCallback(
    ListOfIDAsyncDelegate? currentDelegate, ListOfIDAsyncCallback? nestedCallback = null, object? customData = null)
{
    private ListOfIDAsyncDelegate? _delegate = currentDelegate;

    /// <summary>Tells nobody whose object is gone.</summary>
    public void Call(int[] ids, bool isSuccess)
    {
        _delegate.Alive?.Invoke(ids, isSuccess, nestedCallback, customData);
    }
}
