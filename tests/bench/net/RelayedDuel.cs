using System.Text.Json.Nodes;
using Zorvik.Assets.Catalogs;
using Zorvik.Network;
using Zorvik.Servers;

namespace Zorvik.Benchmarks;

/// <summary>Measures the processor time that the services need for one second of a duel.</summary>
public sealed class RelayedDuel : IMeasurement
{
    private const int MessagesPerSecond = 10;
    private const int MessageBytes = 121;
    private const int TicksPerSecond = 50;

    /// <summary>The benchmark starts a new race after this time in seconds. The services would end a race after half an hour.</summary>
    private const int SecondsOfARace = 1000;

    private DateTimeOffset _time = DateTimeOffset.UnixEpoch;

    public IEnumerable<Figure> Measure()
    {
        DuelConfiguration rules = DuelRecords.Build().DuelConfiguration;
        DuelSeat[] seats = [];
        DuelRoom room = null!;
        int seconds = 0;
        var writer = new RTPacket();
        byte[] ready = writer.Write(GSRTServer.OPCodes.PlayerReady, 0, DeliveryIntent.RELIABLE, [0], new RTData()).ToArray();
        byte[] message = writer
            .Write(GSRTServer.OPCodes.MultiplayerData, 0, DeliveryIntent.UNRELIABLE, [], Enumerable.Repeat((byte)1, MessageBytes).ToArray())
            .ToArray();
        Player[] players = [new(), new()];
        Begin();
        int heard = players[0].Packets;
        PlaySecond();
        if (players[0].Packets < heard + MessagesPerSecond)
            throw new InvalidOperationException("The duel doesn't relay messages");
        yield return new Figure("duel relayed for a second", Measuring.ProcessorMilliseconds(PlaySecond, 20_000) * 1000.0, "µs");
        yield return new Figure("duel relayed for a second: allocated", Measuring.AllocatedBytes(PlaySecond), "bytes");

        void Begin()
        {
            seats = [new DuelSeat(2, "first", []), new DuelSeat(3, "second", [])];
            room = new DuelRoom(
                outlet => new Duel(rules, seats, 0, 0, new JsonObject(), outlet, _time),
                static _ => { },
                static _ => { },
                static _ => throw new InvalidOperationException("The race has ended"),
                static _ => throw new InvalidOperationException()
            );
            for (int i = 0; i < players.Length; i++)
                room.Join(seats[i].PeerId, players[i]);
            room.Tick(_time);
            Send(ready);
            seconds = 0;
            while (seconds < 8)
                PlaySecond();
        }

        void PlaySecond()
        {
            if (++seconds == SecondsOfARace)
                Begin();
            for (int i = 0; i < MessagesPerSecond; i++)
                Send(message);
            for (int i = 0; i < TicksPerSecond; i++)
                room.Tick(_time = _time.AddSeconds(1.0 / TicksPerSecond));
        }

        void Send(byte[] packet)
        {
            for (int i = 0; i < players.Length; i++)
                room.Receive(seats[i].PeerId, players[i], packet, _time);
        }
    }

    private sealed class Player : IDuelConnection
    {
        public int Packets { get; private set; }

        public void Send(ReadOnlySpan<byte> packet, DeliveryIntent intent) => Packets++;

        public void Close() { }
    }
}
