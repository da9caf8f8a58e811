using System.Globalization;
using System.Net;
using System.Net.NetworkInformation;
using System.Net.WebSockets;
using Microsoft.AspNetCore.Http;
using Zorvik.Network;

namespace Zorvik.Servers;

/// <summary>Connects players to their duels over WebSockets.</summary>
internal static class DuelEndpoint
{
    public static async Task Open(DuelService? duels, HttpContext context)
    {
        IHeaderDictionary requestHeaders = context.Request.Headers;
        IHeaderDictionary responseHeaders = context.Response.Headers;
        // Applies unless the player is admitted.
        context.Response.StatusCode = StatusCodes.Status403Forbidden;
        if (duels is null || context.Request.Path != PacketSocket.Path)
            return;
        string token = requestHeaders[PacketSocket.TokenHeader].ToString();
        var connection = new Connection(duels, token, context.Connection);
        // Older games don't send this header. They count as having received nothing.
        _ = int.TryParse(requestHeaders[PacketSocket.ReceivedHeader], CultureInfo.InvariantCulture, out int received);
        if (duels.Join(token, connection, received) is not { } heard)
            return;
        bool isBroken = true;
        try
        {
            responseHeaders[PacketSocket.ReceivedHeader] = heard.ToString(CultureInfo.InvariantCulture);
            using WebSocket socket = await context.WebSockets.AcceptWebSocketAsync();
            await connection.Run(socket, context.RequestAborted);
            isBroken = socket.CloseStatus is null;
        }
        finally
        {
            duels.Leave(token, connection, isBroken);
        }
    }

    private sealed class Connection : IDuelConnection
    {
        private readonly PacketSocket _socket;
        private readonly IPAddress? _ownAddress;

        public Connection(DuelService duels, string token, ConnectionInfo ends)
        {
            _socket = new PacketSocket(packet => duels.Receive(token, this, packet));
            _ownAddress = ends.LocalIpAddress is { IsIPv4MappedToIPv6: true } mapped ? mapped.MapToIPv4() : ends.LocalIpAddress;
            IsLocal = Equals(ends.LocalIpAddress, ends.RemoteIpAddress);
        }

        public bool IsLocal { get; }

        public bool IsCutOff
        {
            get
            {
                if (_ownAddress is null || IPAddress.IsLoopback(_ownAddress))
                    return false;
                try
                {
                    return !NetworkInterface
                        .GetAllNetworkInterfaces()
                        .Any(card =>
                            card.OperationalStatus is OperationalStatus.Up or OperationalStatus.Unknown
                            && card.GetIPProperties().UnicastAddresses.Any(address => address.Address.Equals(_ownAddress))
                        );
                }
                catch (NetworkInformationException)
                {
                    return false;
                }
            }
        }

        public Task Run(WebSocket socket, CancellationToken abort) => _socket.Run(socket, abort);

        public void Send(ReadOnlySpan<byte> packet, DeliveryIntent intent) => _socket.Send(packet, intent);

        public void Close() => _socket.Close();
    }
}
