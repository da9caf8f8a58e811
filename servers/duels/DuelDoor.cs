using System.Net.WebSockets;
using Microsoft.AspNetCore.Http;
using Zorvik.Network;

namespace Zorvik.Servers;

/// <summary>Lets players of other machines into their duels.</summary>
internal static class DuelDoor
{
    public static async Task Open(DuelService? duels, HttpContext context)
    {
        string token = context.Request.Headers[PacketSocket.TokenHeader].ToString();
        if (duels is null || context.Request.Path != PacketSocket.Path || !duels.Knows(token))
        {
            context.Response.StatusCode = StatusCodes.Status403Forbidden;
            return;
        }
        using WebSocket socket = await context.WebSockets.AcceptWebSocketAsync();
        var connection = new Connection(duels, token, socket);
        if (!duels.Join(token, connection)) connection.Close();
        try
        {
            await connection.Run(context.RequestAborted);
        }
        finally
        {
            duels.Leave(token, connection);
        }
    }

    private sealed class Connection : IDuelConnection
    {
        private readonly PacketSocket _socket;

        public Connection(DuelService duels, string token, WebSocket socket) =>
            _socket = new PacketSocket(socket, packet => duels.Receive(token, this, packet));

        public Task Run(CancellationToken abort) => _socket.Run(abort);
        public void Send(ReadOnlySpan<byte> packet, DeliveryIntent intent) => _socket.Send(packet, intent);
        public void Close() => _socket.Close();
    }
}
