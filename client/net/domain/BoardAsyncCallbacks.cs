namespace Network;

public delegate void LeaderBoardAsyncDelegate(
    bool isSuccess,
    LeaderBoard? board,
    LeaderBoardAsyncCallback? nestedCallback,
    object? customData
);
public delegate void LeagueBoardAsyncDelegate(
    bool isSuccess,
    LeagueBoard? board,
    LeagueBoardAsyncCallback? nestedCallback,
    object? customData
);

public delegate void RankingBoardLoadedAsyncDelegate(
    bool isSuccess,
    RankingBoard? board,
    RankingBoardAsyncCallback? nestedCallback,
    object? customData
);

/// <summary>A callback that receives a leaderboard.</summary>
/// <param name="nestedCallback">Passed on to the delegate, which can call it.</param>
public sealed class LeaderBoardAsyncCallback(
    LeaderBoardAsyncDelegate? currentDelegate,
    LeaderBoardAsyncCallback? nestedCallback = null,
    object? customData = null
)
{
    private LeaderBoardAsyncDelegate? _delegate = currentDelegate;

    /// <summary>Calls the delegate, unless its object was destroyed.</summary>
    public void Call(bool isSuccess, LeaderBoard? board) => _delegate.Alive?.Invoke(isSuccess, board, nestedCallback, customData);
}

/// <summary>A callback that receives the board of a league.</summary>
/// <param name="nestedCallback">Passed on to the delegate, which can call it.</param>
public sealed class LeagueBoardAsyncCallback(
    LeagueBoardAsyncDelegate? currentDelegate,
    LeagueBoardAsyncCallback? nestedCallback = null,
    object? customData = null
)
{
    private LeagueBoardAsyncDelegate? _delegate = currentDelegate;

    /// <inheritdoc cref="LeaderBoardAsyncCallback.Call"/>
    public void Call(bool isSuccess, LeagueBoard? board) => _delegate.Alive?.Invoke(isSuccess, board, nestedCallback, customData);
}

/// <summary>A callback that receives a player's ranking.</summary>
/// <param name="nestedCallback">Passed on to the delegate, which can call it.</param>
public sealed class RankingBoardAsyncCallback(
    RankingBoardLoadedAsyncDelegate? currentDelegate,
    RankingBoardAsyncCallback? nestedCallback = null,
    object? customData = null
)
{
    private RankingBoardLoadedAsyncDelegate? _delegate = currentDelegate;

    /// <inheritdoc cref="LeaderBoardAsyncCallback.Call"/>
    public void Call(bool isSuccess) => _delegate.Alive?.Invoke(isSuccess, null, nestedCallback, customData);

    /// <summary>Calls the delegate, even if its object was destroyed.</summary>
    public void Call(bool isSuccess, RankingBoard? board) => _delegate?.Invoke(isSuccess, board, nestedCallback, customData);
}
