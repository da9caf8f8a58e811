/*
 * Fetches event boards, league boards and the player's ranking from the ranking endpoint. For the
 * boards, the caller first attaches an object, which also sets the parameters, and then calls
 * Perform; Read fills that same object in place. QuorBoardRestRequest holds the attached board and
 * refuses to send without one. The ranking request works differently: it takes event instances,
 * needs a ResponseEvent before it sends, and creates its own board when the response arrives.
 */
using System.Collections;
using System.Globalization;
using Social;
using Zorvik.Network;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Network;

/// <summary>A request for a board of results. The board reads the response.</summary>
public abstract class QuorBoardRestRequest<TBoard>(HttpTimeOut httpTimeOut, string action)
    : QuorPlayerRestRequest<QuorPlayerProfile>(
        QuorHttpRestRequest.ReadState.Read,
        httpTimeOut,
        QuorServer.EndPoints.RankingEndPoint,
        action
    )
    where TBoard : class
{
    /// <summary>
    /// Only TryAttach sets this, so a subclass can't swap the board while its parameters still
    /// describe another one.
    /// </summary>
    private protected TBoard? Board { get; private set; }

    /// <summary>
    /// This check is what lets the subclasses use Board! in Read: a request that was sent through
    /// here has a board.
    /// </summary>
    public override bool Perform() => Board is not null ? Send() : Fail("Cannot perform request with no leader boards attached.");

    /// <summary>Sets the board that the response fills. If there is one already, it is kept.</summary>
    private protected bool TryAttach(TBoard? board, string complaint)
    {
        // The first board wins. A second call logs the complaint and returns false, so the caller
        // skips SetParameters and the parameters keep matching the first board. A null board with
        // none attached returns false without a log entry, and Perform then fails.
        if (Board is not null)
            Logger.LogWarning(GetType().Name, complaint);
        else if (board is not null)
        {
            Board = board;
            return true;
        }
        return false;
    }
}

/// <summary>Requests the times in each race of an event.</summary>
public sealed class QuorGetEventBoardRestRequest()
    : QuorBoardRestRequest<EventBoard>(HttpTimeOut.Long, QuorServer.Actions.GetLeaderBoardAction)
{
    public EventBoard? EventBoard => Board;

    public void AttachEventBoard(EventBoard? eventBoard)
    {
        if (!TryAttach(eventBoard, "An event board is already attached."))
            return;
        var parameters = new Hashtable();
        // The board isn't null here, because TryAttach returns true only after storing a non-null
        // one. The board itself adds the parameters that identify it.
        eventBoard!.AddParameters(parameters);
        SetParameters(parameters);
    }

    /// <summary>
    /// The result is false if the response can't be parsed, and the board is then left untouched.
    /// </summary>
    protected override bool Read(HttpResponse response) => Parse(response) is { } data && Board!.SetFromJSON(data);
}

/// <summary>Requests an event's board that contains only the player and their friends.</summary>
public sealed class QuorGetFriendsEventBoardRestRequest()
    : QuorBoardRestRequest<EventBoard>(HttpTimeOut.Normal, QuorServer.Actions.GetFriendsEventBoardAction)
{
    public EventBoard? EventBoard => Board;

    public void AttachInfo(Friend[] friends, EventBoard eventBoard)
    {
        if (!TryAttach(eventBoard, "An event board is already attached."))
            return;
        // The values are taken from the board now, so they must be set on it before it is
        // attached. Later changes to its CacheID, EventId or GameMode don't reach these
        // parameters.
        SetParameters(
            new Hashtable
            {
                [Keys.CacheID.Value] = eventBoard.CacheID,
                [Keys.Event.Value] = eventBoard.EventId,
                [Keys.GameMode.Value] = eventBoard.GameMode,
                [Keys.Friends.Value] = Friend.Serialize(friends),
            }
        );
    }

    protected override bool Read(HttpResponse response) => Parse(response) is { } data && Board!.SetFromJSON(data);
}

/// <summary>Requests parts of a league's board, or the results of the last season.</summary>
public sealed class QuorGetLeagueBoardRestRequest()
    : QuorBoardRestRequest<LeagueBoard>(HttpTimeOut.Long, QuorServer.Actions.GetLeagueTopRanked)
{
    public LeagueBoard? LeagueBoard => Board;

    /// <summary>
    /// Worked out from the attached board at each access, so the one class serves two actions. With
    /// no board the pattern doesn't match and the action is GetLeagueTopRanked, the same as the one
    /// given to the constructor.
    /// </summary>
    protected override string Action =>
        Board is { IsSeasonHistory: true } ? QuorServer.Actions.GetLeaderBoardSeasonHistory : QuorServer.Actions.GetLeagueTopRanked;

    public void AttachBoard(LeagueBoard? leagueBoard, List<ILeagueBoardRequest> requests)
    {
        // The list of requests is converted only if the board was accepted; a refused call leaves
        // the earlier parameters as they are.
        if (TryAttach(leagueBoard, "An board is already attached."))
            SetParameters(GetParameters(leagueBoard!, new JSONArray(requests.Select(static request => request.ToJSONString()))));
    }

    public Hashtable GetParameters(LeagueBoard leagueBoard, JSONArray rangesArrayJson)
    {
        var parameters = new Hashtable { [Keys.Groups.Value] = rangesArrayJson };
        // The league level is sent only for a board within a league. Otherwise the key is left out
        // altogether, not sent as zero or null.
        if (leagueBoard.IsWithinLeague)
            parameters[Keys.League.Value] = leagueBoard.LeagueLevel;
        return parameters;
    }

    protected override bool Read(HttpResponse response) => Parse(response) is { } data && Board!.SetFromJSON(data);
}

/// <summary>Requests the player's ranking in several events.</summary>
public sealed class QuorGetRankingBoardRestRequest()
    : QuorPlayerRestRequest<QuorPlayerProfile>(
        ReadState.Read,
        HttpTimeOut.Normal,
        QuorServer.EndPoints.RankingEndPoint,
        QuorServer.Actions.GetRankingBoardAction
    )
{
    /// <summary>The player's ranking; null until it has arrived.</summary>
    public RankingBoard? RankingBoard { get; private set; }

    /// <param name="instances">The IDs of the events, and which occurrence of each one is requested, because events are repeated.</param>
    public void AttachInstances(Dictionary<int, string> instances) =>
        SetParameters(
            new Hashtable
            {
                [Keys.Events.Value] = new JSONArray(
                    instances.Select(static each => new JSONClass
                    {
                        [Keys.Event.Value] = each.Key.ToString(CultureInfo.InvariantCulture),
                        [Keys.Instance.Value] = each.Value,
                    })
                ),
                [Keys.Platform.Value] = (int)Device.Platform,
            }
        );

    public override bool Perform()
    {
        // No board is required at this point, unlike in QuorBoardRestRequest, because Read creates
        // it.
        if (ResponseEvent is not null)
            return Send();
        Logger.LogError(GetType().Name, "Cannot perform request with null OnRankingEvent or ranking board.");
        return false;
    }

    public bool ReadRankingData(JSONNode rankingData, RankingBoard rankingBoard)
    {
        // The key is only tested here; SetFromJSON gets the whole node, not the part under the
        // key. The method uses no response or board of this request, so it can also fill a board
        // that the caller owns.
        if (rankingData.HasKey(Keys.RankingBoard.Value))
            return rankingBoard.SetFromJSON(rankingData);
        Logger.LogError(GetType().Name, "Cannot update ranking board as there are missing informations in JSON response.");
        return false;
    }

    protected override bool Read(HttpResponse response)
    {
        if (Parse(response) is not { } data)
            return false;
        // Assigned before it is filled, so after a failed read the property isn't null but may be
        // incomplete. The returned value tells whether the data was usable.
        RankingBoard = new RankingBoard();
        return ReadRankingData(data, RankingBoard);
    }
}
