/*
 * Picks the board type for a map event and sends the request for its leaderboard.
 * GetEventBoardAsync uses the type that its caller passes and consults the catalog only to choose
 * between the multiplayer and the ordinary request.
 */
using Network;
using Zorvik.Brenik.Catalogs.MapElement;

/// <summary>Fetches the leaderboards of events on the world map.</summary>
public sealed class LeaderBoardManager : Singleton<LeaderBoardManager>
{
    /// <summary>
    /// Falls back to EventClassic while no catalog is loaded or when it lacks the event.
    /// ContainsEvent has to be asked first, since the lookup result is used without a null check.
    /// </summary>
    public static IBoard.BoardType GetEventBoardTypeFromEvent(int eventId) =>
        MapElementCatalog.Current is { } map && map.ContainsEvent(eventId)
            ? map.FindMapElementEvent(eventId)!.Type switch
            {
                MapElementType.EventRanked => IBoard.BoardType.EventLeague,
                MapElementType.ESportsEvent => IBoard.BoardType.EventESports,
                _ => IBoard.BoardType.EventClassic,
            }
            : IBoard.BoardType.EventClassic;

    /// <summary>Players who race each other have servers of their own.</summary>
    public void GetEventBoardAsync(int eventId, string gameMode, IBoardAsyncCallback callback, IBoard.BoardType type)
    {
        var board = new EventBoard { EventId = eventId, GameMode = gameMode, Type = type };
        if (MapElementCatalog.Current is { } map && map.ContainsEvent(eventId) && map.FindMapElementEvent(eventId) is EventPvP)
            RequestHelper.Instance.PerformGetEventBoardMultiplayer(board, callback);
        else RequestHelper.Instance.PerformGetEventBoard(board, callback);
    }
}
