namespace Zorvik.Kivo.Event;

/// <summary>Reasons why the services refuse a request in a season.</summary>
public static class GrandPrixRefusals
{
    public const string UnknownSeason = "UNKNOWN_SEASON", UnknownEvent = "UNKNOWN_EVENT", UnknownSession = "UNKNOWN_SESSION",
        InvalidScore = "INVALID_SCORE", NotOpen = "NOT_OPEN", NotAllowed = "NOT_ALLOWED", NotEnoughMoney = "NOT_ENOUGH_MONEY";

    /// <summary>Refusals that players may see.</summary>
    public static readonly string[] ShownToPlayers = [NotOpen, NotAllowed, NotEnoughMoney];

    public static readonly string[] All = [UnknownSeason, UnknownEvent, UnknownSession, InvalidScore, NotOpen, NotAllowed, NotEnoughMoney];
}
