using Network;
using Social;
using Zorvik.Network;

namespace Zorvik.Tests.Leaderboards;

/// <summary>Remembers what it was asked, and answers the last.</summary>
internal sealed class TestEventService : QuorEventService
{
    private Action<JSONNode?> _answer = static _ => { };

    public List<string> Asked { get; } = [];

    public void Answer(string? json) => _answer(json is null ? null : JSONNode.Parse(json.Replace('\'', '"')));

    public override void PerformGetEventBoard(EventBoard board, IBoardAsyncCallback? callback, TimeSpan? delay, IHttpRequestEmitter? requestEmitter)
    {
        Asked.Add($"event {board.EventId} {board.Instance}".TrimEnd());
        _answer = json => callback!.Call(json is not null && board.SetFromJSON(json), board);
    }

    public override void PerformGetFriendsEventboard(
        Friend[]? friends, EventBoard board, IBoardAsyncCallback? callback, TimeSpan? delay, IHttpRequestEmitter? requestEmitter)
    {
        Asked.Add($"friends of {friends![0].Name}");
        _answer = json => callback!.Call(json is not null && board.SetFromJSON(json), board);
    }

    public override void PerformGetLeagueBoard(LeagueBoard board, List<ILeagueBoardRequest> requests, LeagueBoardAsyncCallback? callback,
        TimeSpan? delay, IHttpRequestEmitter? requestEmitter) =>
        _answer = json => callback!.Call(board.SetFromJSON(json), board);

    public override void PerformGetRankingBoard(
        Dictionary<int, string> instances, RankingBoardAsyncCallback? callback, TimeSpan? delay, IHttpRequestEmitter? requestEmitter)
    {
        Asked.Add($"ranking {string.Join(' ', instances.OrderBy(static each => each.Key).Select(static each => $"{each.Key}={each.Value}"))}");
        var ranking = new RankingBoard();
        _answer = json =>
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

    public override T? GetService<T>() where T : class => Service as T;
}
