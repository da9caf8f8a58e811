/*
 * Stands in for the network in tests of boards and events. Each request stores a function that
 * fills its board and calls its callback, and Answer runs the function stored last, so a test
 * decides when and with what data the response arrives. TestEvents is the network manager that
 * hands this service to the code under test.
 */
using Network;
using Social;
using Zorvik.Network;

namespace Zorvik.Tests.Leaderboards;

/// <summary>A service that responds to its last request when the test calls <see cref="Answer"/>.</summary>
internal sealed class TestEventService : QuorEventService
{
    /// <summary>
    /// Does nothing until the first request. Each later request replaces it, so an earlier one that
    /// is still open can no longer be answered.
    /// </summary>
    private Action<JSONNode?> _respond = static _ => { };

    public List<string> Requests { get; } = [];

    /// <summary>
    /// Accepts JSON with single quotes. Null stands for a response without data.
    /// </summary>
    public void Answer(string? json) => _respond(json is null ? null : JSONNode.Parse(json.Replace('\'', '"')));

    public override void PerformGetEventBoard(
        EventBoard board,
        IBoardAsyncCallback? callback,
        TimeSpan? delay,
        IHttpRequestEmitter? requestEmitter
    )
    {
        Requests.Add($"event {board.EventId} {board.Instance}".TrimEnd());
        // Without data, the board isn't touched and the callback receives false.
        _respond = json => callback!.Call(json is not null && board.SetFromJSON(json), board);
    }

    public override void PerformGetFriendsEventboard(
        Friend[]? friends,
        EventBoard board,
        IBoardAsyncCallback? callback,
        TimeSpan? delay,
        IHttpRequestEmitter? requestEmitter
    )
    {
        Requests.Add($"friends of {friends![0].Name}");
        _respond = json => callback!.Call(json is not null && board.SetFromJSON(json), board);
    }

    public override void PerformGetLeagueBoard(
        LeagueBoard board,
        List<ILeagueBoardRequest> requests,
        LeagueBoardAsyncCallback? callback,
        TimeSpan? delay,
        IHttpRequestEmitter? requestEmitter
    ) => _respond = json => callback!.Call(board.SetFromJSON(json), board);

    public override void PerformGetRankingBoard(
        Dictionary<int, string> instances,
        RankingBoardAsyncCallback? callback,
        TimeSpan? delay,
        IHttpRequestEmitter? requestEmitter
    )
    {
        // Sorting by key makes the text independent of the dictionary's order: 2=b and 1=a give
        // "ranking 1=a 2=b".
        IEnumerable<string> sorted = instances.OrderBy(static each => each.Key).Select(static each => $"{each.Key}={each.Value}");
        Requests.Add($"ranking {string.Join(' ', sorted)}");
        var ranking = new RankingBoard();
        _respond = json =>
        {
            ranking.SetFromJSON(json);
            callback!.Call(true, ranking);
        };
    }
}

/// <summary>The services of the world map's events.</summary>
internal sealed class TestEvents : QuorNetworkManager
{
    public TestEventService Service { get; } = new();

    /// <summary>
    /// Gives null for a service type that the test service doesn't implement.
    /// </summary>
    public override T? GetService<T>()
        where T : class => Service as T;
}
