/*
 * Describes what to load from a league's board, with one class for each kind of request.
 * ToJSONString turns a request into the parameters to send, and LeagueBoard reads the ends of a
 * range request to find out whether it already has those ranks.
 */
using Social;
using Keys = Zorvik.Network.QuorServer.Parameters;

public enum LeagueBoardRequestType
{
    /// <summary>
    /// The requests send the names of these members, not their numbers, so renaming a member
    /// changes what is sent.
    /// </summary>
    Range = 0,
    AroundPlayer = 1,
    Friends = 2,
}

/// <summary>Determines which part of a league's board is requested.</summary>
public abstract class ILeagueBoardRequest
{
    public abstract JSONClass ToJSONString();
}

public sealed class LeagueBoardRangeRequest(int startIndex, int endIndex) : ILeagueBoardRequest
{
    /// <summary>
    /// Sorted only here, not in the setter. LeagueBoard.ContainsRequest needs the start to be the
    /// lower end.
    /// </summary>
    public int StartIndex { get; set; } = Math.Min(startIndex, endIndex);
    public int EndIndex { get; set; } = Math.Max(startIndex, endIndex);

    public override JSONClass ToJSONString() =>
        new()
        {
            [Keys.Start.Value] = JSONNode.Text(StartIndex),
            [Keys.End.Value] = JSONNode.Text(EndIndex),
            [Keys.Type.Value] = nameof(LeagueBoardRequestType.Range),
        };
}

/// <param name="count">Number of entries, with the player in the middle.</param>
public sealed class LeagueBoardAroundPlayerRequest(int count) : ILeagueBoardRequest
{
    public int Count { get; set; } = count;

    public override JSONClass ToJSONString() =>
        new() { [Keys.Count.Value] = JSONNode.Text(Count), [Keys.Type.Value] = nameof(LeagueBoardRequestType.AroundPlayer) };
}

public sealed class LeagueBoardFriendsRequest(Friend[] friends) : ILeagueBoardRequest
{
    public Friend[] Friends { get; set; } = friends;

    public override JSONClass ToJSONString() =>
        new() { [Keys.Friends.Value] = Friend.Serialize(Friends), [Keys.Type.Value] = nameof(LeagueBoardRequestType.Friends) };
}

/// <summary>Requests the final ranking of the last season.</summary>
public sealed class LeagueBoardHistoryRequest(int count) : ILeagueBoardRequest
{
    public int Count { get; set; } = count;

    /// <summary>
    /// Sends no type, unlike the other requests.
    /// </summary>
    public override JSONClass ToJSONString() => new() { [Keys.Count.Value] = JSONNode.Text(Count) };
}
