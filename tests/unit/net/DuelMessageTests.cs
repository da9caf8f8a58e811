/*
 * Checks how racers' messages are turned into bytes, handed to the player with the matching id,
 * sent out and cut off when the race ends. A nested wrapper takes the place of the network: tests
 * push bytes and player changes in through its events, and it records what the manager sends as
 * text. Messages only flow once that wrapper is assigned to the shared manager instance. The
 * nested players log the messages they accept, while the handler added in the constructor logs
 * those the manager raises as events, both in the form id:type:time.
 */
using Zorvik.Network;
using Zorvik.Serialization;
using Zorvik.Tests.Serialization;

namespace Zorvik.Tests.Net;

public sealed class DuelMessageTests : GameTest
{
    private static SyncMultiplayerManager Manager => SyncMultiplayerManager.Instance;

    private readonly Transport _transport = new();
    private readonly List<string> _events = [];

    public DuelMessageTests() =>
        Manager.EventHandler += (_, message) => _events.Add($"{message.Id}:{message.ClientPlayerMessageType}:{message.Time}");

    private sealed class Transport : ISyncMultiplayerWrapper
    {
        public event Action<byte[]>? ReceiveMessage;
        public event Action<int>? DisconnectPlayer;
        public event Action<int, int>? ChangePlayerId;

        public bool IsConnected { get; set; } = true;
        /// <summary>
        /// The manager turns this round trip into a one-way lag in seconds: 120 / 2 / 1000 = 0.06.
        /// </summary>
        public int PingInMilliseconds => 120;
        /// <summary>
        /// Holds 3, 5 and 6, the ids that the tests give their players. Id 77 is absent, which
        /// makes a message to it one with a wrong player ID.
        /// </summary>
        public IReadOnlyList<RacerData> RacerDataArray { get; } = [new(3, 0, true, true), new(5, 1, false, false), new(6, 2, false, false)];
        public List<string> Sent { get; } = [];
        /// <summary>
        /// Becomes false when nothing listens for messages any more, which shows that the manager
        /// has let go of the wrapper.
        /// </summary>
        public bool IsUsed => ReceiveMessage is not null;

        public void SendMessage(byte[] message, bool isReliable) => Sent.Add($"{Convert.ToHexString(message)} {isReliable}");

        public void SimulationLocallySetted(int clientId) => Sent.Add($"local {clientId}");

        public void NetworkError(int clientId, int causeId, int dataInMilliseconds) => Sent.Add($"error {clientId} {causeId}");

        /// <summary>
        /// Without a listener the bytes are dropped silently, whereas Disconnect and ChangeId throw
        /// if nothing has subscribed.
        /// </summary>
        public void Receive(byte[] message) => ReceiveMessage?.Invoke(message);

        /// <summary>
        /// Goes through real bytes, so a message delivered this way has also been serialized and
        /// read back.
        /// </summary>
        public void Receive(int id, byte type, float time) =>
            Receive(new ClientPlayerMessage(type, id, true, false, ClientPlayerMessage.DataBufferSize) { Time = time }.ToDataBuffer());

        public void Disconnect(int id) => DisconnectPlayer!(id);

        public void ChangeId(int from, int to) => ChangePlayerId!(from, to);
    }

    private sealed class Player(int id, bool isHero = false) : ClientPlayer(id, isHero, false)
    {
        public List<string> Received { get; } = [];
        public bool IsDisposed { get; private set; }
        public Action? OnMessage { get; set; }

        /// <summary>
        /// Types up to 8 are for the player. Type 9 lies outside this range and shows up in the
        /// manager's event instead, as in "5:9:6".
        /// </summary>
        public override bool IsMessageTypeManaged(byte clientPlayerType) => clientPlayerType <= 8;

        public override bool TryGetAverageLagTimeWithClients(out float averageLagTime)
        {
            // The id doubles as the lag, so players differ and an average can be checked: ids 5
            // and 6 give 5.5.
            averageLagTime = Id;
            return true;
        }

        public override bool TryReceiveMessageFromServer(ClientPlayerMessage message)
        {
            // The base class decides first, so Received holds only accepted messages. OnMessage
            // then runs while the delivery is still in progress.
            if (!base.TryReceiveMessageFromServer(message))
                return false;
            Received.Add($"{message.Id}:{message.ClientPlayerMessageType}:{message.Time}");
            OnMessage?.Invoke();
            return true;
        }

        protected override void Dispose(bool disposing) => IsDisposed = true;
    }

    private sealed class SpeedMessage : ClientPlayerMessage
    {
        public SpeedMessage()
            : base(2, 7, true, false, DataBufferSize + 4) { }

        public float Speed { get; set; }

        protected override void Serialize(SerializationWriter writer)
        {
            base.Serialize(writer);
            writer.Write(Speed);
        }

        protected override void Deserialize(SerializationReader reader)
        {
            base.Deserialize(reader);
            Speed = reader.ReadSingle();
        }
    }

    [Fact]
    public void MessageIsSerializedAndReadBack()
    {
        var message = new ClientPlayerMessage(2, 7, true, false, ClientPlayerMessage.DataBufferSize);
        // The bytes are 01, then the id 7 as a little-endian integer (07000000), the type 02, and
        // three floats of -1 (000080BF). That makes 1 + 4 + 1 + 12 = 18 bytes.
        Assert.Equal("010700000002000080BF000080BF000080BF", Convert.ToHexString(message.ToDataBuffer()));
        message.UnscaledTime = 1.5f;
        message.Time = 2f;
        message.LagTimeWithServer = 0.25f;
        byte[] bytes = message.ToDataBuffer(out int length);
        Assert.Equal("0107000000020000C03F000000400000803E", Convert.ToHexString(bytes));
        Assert.Equal(18, length);
        // A repeated call returns the same array, so whoever keeps it shares it with the message.
        Assert.Same(bytes, message.ToDataBuffer());
        // Assigned negative times are raised to zero. The -1 seen above is only the value before
        // the first assignment.
        message.Time = -3f;
        Assert.Equal(0f, message.Time);

        // A receiver first reads the common fields, and the rest when it knows the kind.
        var sent = new SpeedMessage { Time = 9f, Speed = 80f };
        message.SetFromDataBuffer(sent.ToDataBuffer());
        Assert.Equal((9f, 22), (message.Time, message.Size));
        var received = new SpeedMessage();
        // The copy must carry all 22 bytes, although its own type reads only the common fields.
        // Otherwise the speed would be lost here.
        received.Set(new ClientPlayerMessage(message));
        Assert.Equal((9f, 80f), (received.Time, received.Speed));
        // Ten bytes hold the first six and one float, so the data ends at the second float.
        Assert.Throws<EndOfStreamException>(() => message.SetFromDataBuffer(new byte[10]));
        message.Dispose();
        Assert.Throws<ObjectDisposedException>(message.ToDataBuffer);
    }

    [Fact]
    public void MessagesAreDeliveredToThePlayerWithTheirId()
    {
        Manager.Wrapper = _transport;
        // No player is registered yet, and the message is not kept: hero has received nothing
        // after it is added.
        _transport.Receive(3, 1, 1f);
        Player hero = new(3, isHero: true);
        Player other = new(5);
        Player third = new(6);
        Assert.True(Manager.TryAddClientPlayer(third) && Manager.TryAddClientPlayer(hero) && !Manager.TryAddClientPlayer(new Player(3)));
        Assert.Empty(hero.Received);

        // Player 5 is only added after its first messages. Some of the other messages are invalid or have a wrong player ID.
        _transport.Receive(5, 1, 1f);
        var thread = new Thread(() =>
        {
            _transport.Receive(5, 2, 2f);
            _transport.Receive([1, 2, 3]);
            _transport.Receive(77, 1, 1f);
            _transport.Receive(6, 4, 3f);
            _transport.Receive(3, 0, 3f);
            _transport.Receive(-1, 9, 4f);
            _transport.Receive(5, 10, 5f);
            _transport.Receive([9]);
            _transport.Receive([]);
        });
        thread.Start();
        thread.Join();
        StepFrames(1);
        // Of the thread's messages, only 6:4:3 reaches a player now and only -1:9:4 raises the
        // event. 5:2:2 is held until player 5 is added.
        Assert.Equal(["6:4:3"], third.Received);
        Assert.Empty(hero.Received);
        Assert.Equal(["-1:9:4"], _events);
        Manager.TryAddClientPlayer(other);
        Assert.Equal(["5:1:1", "5:2:2"], other.Received);
        Manager.TryAddClientPlayer(new Player(77));
        Assert.Empty(((Player)Manager.ClientPlayers[3]).Received);

        _transport.Receive(5, 9, 6f);
        Assert.Equal("5:9:6", _events[^1]);
        // Id 3 is taken by hero, so this change is ignored. The change to the free id 8 below
        // moves the player, and id 5 is no longer found.
        _transport.ChangeId(5, 3);
        Assert.Equal((3, 5), (hero.Id, other.Id));
        _transport.ChangeId(5, 8);
        Assert.True(Manager.TryGetClientPlayer(8, out ClientPlayer? moved) && moved == other && !Manager.TryGetClientPlayer(5, out _));
    }

    [Fact]
    public void ValidMessageIsDeliveredAfterDamagedMessages()
    {
        Manager.Wrapper = _transport;
        Player other = new(5);
        Manager.TryAddClientPlayer(new Player(3, isHero: true));
        Manager.TryAddClientPlayer(other);
        byte[] whole = new ClientPlayerMessage(2, 5, true, false, ClientPlayerMessage.DataBufferSize).ToDataBuffer();
        // The fixed seed repeats the same damage in each run.
        var random = new Random(5);
        for (int i = 0; i < 10_000; i++)
        {
            byte[] damaged = Damage.Apply(whole, random);
            // Messages that begin with 0 come from the server itself and end the race.
            if (damaged is not [0, ..])
                _transport.Receive(damaged);
        }
        // A damaged copy may still be readable and reach the player, so only what arrives from
        // here on is compared.
        other.Received.Clear();
        _transport.Receive(whole);
        Assert.Equal(["5:2:-1"], other.Received);
    }

    [Fact]
    public void MessagesAreOnlySentThroughAConnectedWrapper()
    {
        Player hero = new(3, isHero: true);
        var message = new ClientPlayerMessage(1, 3, false, isTemporary: true, ClientPlayerMessage.DataBufferSize);
        hero.SendMessage(message);
        // A temporary message is disposed by sending, even without a wrapper. It is not queued
        // either, since Sent later holds nothing of it.
        Assert.Throws<ObjectDisposedException>(message.ToDataBuffer);
        Assert.Equal(-1f, Manager.LagTimeWithServer);
        Manager.Wrapper = _transport;
        Assert.Equal(0.06f, Manager.LagTimeWithServer, 1e-6f);
        hero.SendMessage(new SpeedMessage());
        Assert.False(hero.TrySetSimulationLocally(true));
        Assert.True(hero.TrySetSimulationLocally(false) && hero.IsControlledRemotely);
        Assert.Equal(["010700000002000080BF000080BF000080BF00000000 True", "local 3"], _transport.Sent);

        // No player is registered, as hero was only constructed. The call then returns false and
        // sets the lag to -1.
        Assert.False(Manager.TryGetAverageLagTime(out float lag) || lag != -1f);
        Manager.TryAddClientPlayer(new Player(5));
        Manager.TryAddClientPlayer(new Player(6));
        Assert.True(Manager.TryGetAverageLagTime(out lag) && lag == 5.5f);
    }

    [Fact]
    public void EndOfTheRaceNotifiesAndDisposesEveryPlayer()
    {
        Manager.Wrapper = _transport;
        Player hero = new(3, isHero: true);
        Player other = new(5);
        Manager.TryAddClientPlayer(hero);
        Manager.TryAddClientPlayer(other);
        _transport.Disconnect(5);
        Assert.Equal(["5:0:-1"], other.Received);

        // The race ends while a message is being handled. Later messages are dropped.
        other.OnMessage = () =>
        {
            // The end of the race sends the player another message, which would run this action
            // again if it were still set.
            other.OnMessage = null;
            _transport.Receive([0]);
            _transport.Receive(5, 2, 2f);
        };
        _transport.Receive(5, 1, 1f);
        // The player sees the disconnection, the message in progress and the end of the race. The
        // type 2 message that follows the end is missing.
        Assert.Equal(["5:0:-1", "5:1:1", "5:0:-1"], other.Received);
        Assert.Equal(["3:0:-1"], hero.Received);
        Assert.True(hero.IsDisposed && other.IsDisposed && !_transport.IsUsed);
        Assert.Equal(0, Manager.ClientPlayerCount);
        Assert.Null(Manager.HeroClientPlayer);
        Assert.Null(Manager.Wrapper);
    }
}
