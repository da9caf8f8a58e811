namespace Network;

public delegate void ListOfIDAsyncDelegate(int[] ids, bool isSuccess, ListOfIDAsyncCallback? callback, object? customData);

/// <summary>A callback that receives new file IDs from the server.</summary>
/// <param name="nestedCallback">Passed on to the delegate, which can call it.</param>
public sealed class ListOfIDAsyncCallback(
    ListOfIDAsyncDelegate? currentDelegate,
    ListOfIDAsyncCallback? nestedCallback = null,
    object? customData = null
)
{
    private ListOfIDAsyncDelegate? _delegate = currentDelegate;

    /// <summary>Calls the delegate, unless its object was destroyed.</summary>
    public void Call(int[] ids, bool isSuccess)
    {
        _delegate.Alive?.Invoke(ids, isSuccess, nestedCallback, customData);
    }
}
