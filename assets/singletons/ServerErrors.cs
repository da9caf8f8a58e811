using System.Text;
using Zorvik.Network;

namespace Zorvik.Assets;

/// <summary>Messages for the most common status codes of servers. Other codes are reported as unknown errors.</summary>
internal sealed class ServerErrors : SharedAssets
{
    private static readonly (HttpStatus Code, string Message)[] _messages =
    [
        (HttpStatus.BadRequest, "The server could not be reached or did not understand"),
        (HttpStatus.Unauthorized, "The server wants to know who is asking"),
        (HttpStatus.Forbidden, "The server does not allow this"),
        (HttpStatus.NotFound, "The server does not have this"),
        (HttpStatus.RequestTimeOut, "The server took too long to answer"),
        (HttpStatus.Conflict, "Something else has changed the same data"),
        (HttpStatus.RequestEntityTooLarge, "The server does not take this much at once"),
        (HttpStatus.InternalServerError, "The server has a fault"),
        (HttpStatus.BadGateway, "The server behind the server does not answer"),
        (HttpStatus.ServiceUnavailable, "The server takes no requests at the moment"),
        (HttpStatus.GatewayTimeOut, "The server behind the server took too long"),
        (HttpStatus.ServerParsingError, "The server's answer makes no sense"),
        (HttpStatus.EventTerminated, "The request was still waiting when all were ended"),
        (HttpStatus.ProductNotAvailable, "This can't be bought now"),
        (HttpStatus.ServerIsNotAvailable, "The game's server is closed"),
        (HttpStatus.WrongClientVersion, "The server wants a newer version of the game"),
        (HttpStatus.UserInventoryNotFound, "The server does not know what the player owns"),
        (HttpStatus.UserInventoryAddItemNoPurchaseFound, "The server knows of no such purchase"),
        (HttpStatus.AccountAlreadyInUse, "The account is in use on another device"),
        (HttpStatus.Aborted, "The request was no longer needed"),
        (HttpStatus.CatalogSyncError, "The shop has changed meanwhile"),
    ];

    /// <summary>The table for the network manager. The first line is a heading.</summary>
    public static readonly TextAsset Table = new(
        nameof(ServerErrors),
        Encoding.UTF8.GetBytes(string.Join('\n', ["code;message", .. _messages.Select(static row => $"{row.Code:D};{row.Message}")]))
    );

    protected override IEnumerable<(string Path, EngineObject Asset)> Assets => [(nameof(ServerErrors), Table)];
}
