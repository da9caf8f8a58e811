using Zorvik.Kivo.Event;

namespace Zorvik.Network;

/// <summary>
/// Requests the leaderboard of a grand prix session. The rows in the response aren't used: the callback only receives whether the request succeeded.
/// </summary>
/// <param name="entryCount">Number of rows around the player.</param>
/// <param name="includeFirst">Number of rows at the top of the board.</param>
/// <param name="includeLast">Number of rows at the bottom of the board.</param>
public sealed class GSFetchLeaderboardResultsRequest(
    int eventID,
    int serieIndex,
    int sessionIndex,
    int entryCount,
    int includeFirst,
    int includeLast,
    Action<bool>? callback
) : IGSRequest
{
    private readonly int _eventID = eventID;
    private readonly int _serieIndex = serieIndex;
    private readonly int _sessionIndex = sessionIndex;
    private readonly int _entryCount = entryCount;
    private readonly int _includeFirst = includeFirst;
    private readonly int _includeLast = includeLast;
    private readonly Action<bool>? _callback = callback;

    private string ShortCode => GrandPrixPoints.NameBoard(_eventID, _serieIndex, _sessionIndex);

    public override HttpTimeOut Timeout => HttpTimeOut.Long;

    protected override void SendRequest() =>
        CustomSend(
            new JSONClass
            {
                [BackendProtocol.Kind] = BackendProtocol.Leaderboard,
                [BackendProtocol.Attributes] = new JSONClass
                {
                    [BackendProtocol.ShortCode] = ShortCode,
                    [BackendProtocol.EntryCount] = _entryCount,
                    [BackendProtocol.IncludeFirst] = _includeFirst,
                    [BackendProtocol.IncludeLast] = _includeLast,
                },
            },
            OnResponse
        );

    protected override void OnSuccess(JSONNode response) => _callback.Alive?.Invoke(true);

    protected override void OnFailure(JSONNode? response)
    {
        if (response?[BackendProtocol.Errors] is { } errors)
            Logger.LogError(GetType().Name, $"Error when Fetching Leaderboard Results for Scoreboard {ShortCode}\n{errors}");
        _callback.Alive?.Invoke(false);
    }
}
