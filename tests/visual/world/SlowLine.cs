/*
 * Wraps a connector so that its links delay packets in both directions, with loss turned into
 * extra delay. Each link keeps one queue per direction: sent packets wait in the first before they
 * go to the inner link, and received packets wait in the second before the caller gets them. No
 * timer drives the queues, so packets move on only while the caller keeps calling Send or
 * TryReceive.
 */
using System.Diagnostics;
using Zorvik.Network;

namespace Zorvik.Visual.World;

/// <summary>A connection to duels with latency and packet loss. Lost packets arrive late and hold up the packets behind them.</summary>
/// <param name="delay">Latency in each direction, in seconds.</param>
/// <param name="loss">The share of lost packets.</param>
internal sealed class SlowLine(IDuelConnector gate, double delay, double loss) : IDuelConnector
{
    /// <summary>Delay of a lost packet in seconds, until it is detected and sent again.</summary>
    private const double ResendDelaySeconds = 0.15;

    public IDuelLink Open() => new Link(gate.Open(), delay, loss);

    public void Step(double seconds) => gate.Step(seconds);

    private sealed class Link(IDuelLink link, double delay, double loss) : IDuelLink
    {
        private readonly Way<DeliveryIntent> _out = new(delay, loss);
        private readonly Way<object?> _in = new(delay, loss);

        public DuelLinkState State => link.State;

        public void Connect(string host, int port, string accessToken) => link.Connect(host, port, accessToken);

        public void Send(ReadOnlySpan<byte> packet, DeliveryIntent intent)
        {
            _out.EnqueuePacket(packet.ToArray(), intent, 0.0);
            Pass();
        }

        public bool TryReceive(out ReadOnlyMemory<byte> packet, out double secondsWaited)
        {
            Pass();
            // Empties the inner link completely, because a packet's delay is set when it is queued
            // here. Time it has already waited counts towards that delay: with a delay of 0.1 and
            // a wait of 0.02, it is due in 0.08 seconds.
            while (link.TryReceive(out ReadOnlyMemory<byte> next, out double waited))
                _in.EnqueuePacket(next.ToArray(), null, waited);
            bool hasCome = _in.TryTakePacket(out byte[] come, out _, out secondsWaited);
            packet = come;
            return hasCome;
        }

        public void Disconnect()
        {
            // Sends packets that are not due yet as well, and does so before the inner link
            // closes, so that a last message still goes out.
            while (_out.TryTakePacket(out byte[] packet, out DeliveryIntent intent, out _, atOnce: true))
                link.Send(packet, intent);
            link.Disconnect();
        }

        private void Pass()
        {
            while (_out.TryTakePacket(out byte[] packet, out DeliveryIntent intent, out _))
                link.Send(packet, intent);
        }
    }

    /// <summary>One direction of the connection. Packets keep their order.</summary>
    private sealed class Way<T>(double delay, double loss)
    {
        private readonly Queue<(byte[] Packet, T About, double Due)> _packets = [];
        /// <summary>
        /// The fixed seed makes the same packets of a direction get lost in each run, counted by
        /// their order.
        /// </summary>
        private readonly Random _luck = new(7);
        private double _lastDelivery;

        private static double Now => Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency;

        public void EnqueuePacket(byte[] packet, T about, double secondsAgo)
        {
            double due = Now - secondsAgo + delay + (_luck.NextDouble() < loss ? ResendDelaySeconds : 0.0);
            // A packet is never due before the one ahead of it. With a delay of 0.05, a lost
            // packet queued at 0 is due at 0.20, and one queued at 0.01 moves from 0.06 to 0.20
            // too.
            _packets.Enqueue((packet, about, _lastDelivery = Math.Max(due, _lastDelivery)));
        }

        public bool TryTakePacket(out byte[] packet, out T about, out double secondsLate, bool atOnce = false)
        {
            packet = [];
            about = default!;
            secondsLate = 0.0;
            // Looking at the first packet is enough, since due times never fall along the queue.
            if (!_packets.TryPeek(out (byte[] Packet, T About, double Due) next) || (!atOnce && next.Due > Now))
                return false;
            _packets.Dequeue();
            packet = next.Packet;
            about = next.About;
            // A packet taken at once may not be due yet, which counts as zero lateness.
            secondsLate = Math.Max(0.0, Now - next.Due);
            return true;
        }
    }
}
