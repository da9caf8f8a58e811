namespace Zorvik.Kivo.Event;

/// <summary>Reasons why the services refuse a request in a season.</summary>
public static class GrandPrixRefusals
{
    public const string UnknownSeason = "UNKNOWN_SEASON";
    public const string UnknownEvent = "UNKNOWN_EVENT";
    public const string UnknownSession = "UNKNOWN_SESSION";
    public const string InvalidScore = "INVALID_SCORE";
    public const string NotOpen = "NOT_OPEN";
    public const string NotAllowed = "NOT_ALLOWED";
    public const string NotEnoughMoney = "NOT_ENOUGH_MONEY";

    /// <summary>Refusals that players may see.</summary>
    public static readonly string[] ShownToPlayers = [NotOpen, NotAllowed, NotEnoughMoney];

    public static readonly string[] All = [UnknownSeason, UnknownEvent, UnknownSession, InvalidScore, NotOpen, NotAllowed, NotEnoughMoney];
}
