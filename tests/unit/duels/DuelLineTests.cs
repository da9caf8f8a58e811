using Zorvik.Assets.Catalogs;
using Zorvik.Network;
using Zorvik.Servers;
using static Zorvik.Network.GSRTServer;

namespace Zorvik.Tests.Duels;

/// <summary>Simulates many duels. In each of them, a connection is lost for some seconds or a player leaves.</summary>
public sealed class DuelLineTests : IDuelOutput
{
    /// <summary>Seconds without a message after which a game disconnects. The services wait up to twice as long.</summary>
    private const float TimeoutSeconds = 5f;

    /// <summary>Seconds that the circuit takes to load. The race begins some seconds later.</summary>
    private const float Loaded = 8f;

    private static readonly DuelRules _rules = DuelRecords.Build();

    private readonly RTPacket _packet = new();
    private readonly List<Game> _games = [];
    private Random _random = new();
    private Duel _duel = null!;
    private float _time;

    /// <summary>Messages in one direction, which arrive in order.</summary>
    private sealed class Way
    {
        private readonly Queue<float> _arrivals = new();
        private float _last;

        public bool IsEmpty => _arrivals.Count == 0;

        public void Send(float arrival)
        {
            _last = MathF.Max(_last, arrival);
            _arrivals.Enqueue(_last);
        }

        public bool HasBrought(float time)
        {
            if (!_arrivals.TryPeek(out float next) || next > time)
                return false;
            _arrivals.Dequeue();
            return true;
        }
    }

    /// <param name="patience">The services' timeout for this game, in seconds.</param>
    private sealed class Game(DuelSeat seat, float patience)
    {
        public DuelSeat Seat => seat;
        public Way Requests { get; } = new();
        public Way Responses { get; } = new();
        public (float From, float To) Outage { get; set; }
        public float TimeoutSeconds => patience;

        /// <summary>When the game last received a message from the services.</summary>
        public float LastReceived { get; set; }

        /// <summary>When the services last received a message from the game.</summary>
        public float LastAcknowledged { get; set; }
        public bool HasLeft { get; set; }
    }

    /// <param name="what">The event. It affects either the first player or the host's machine.</param>
    /// <param name="rival">Another guest, the host, a second game on the host's machine, or none.</param>
    /// <param name="outcome">The first player's outcome if they are out of the duel.</param>
    [Theory]
    [InlineData("the host's line dies", "guest", null)]
    [InlineData("the host's line dies", "host", null)]
    [InlineData("the host's line dies", "nobody", null)]
    [InlineData("the host's line dies", "neighbour", null)]
    [InlineData("the host's system closes the lines", "guest", null)]
    [InlineData("the host's system closes the lines", "host", null)]
    [InlineData("the host's system closes the lines", "neighbour", null)]
    [InlineData("his line dies", "guest", -1)]
    [InlineData("he leaves", "guest", -1)]
    [InlineData("he leaves", "host", -1)]
    [InlineData("he leaves", "neighbour", -1)]
    [InlineData("he leaves", "nobody", -1)]
    public void PlayersOnlyLoseByLeavingOrLosingTheirOwnConnection(string what, string rival, int? outcome)
    {
        int gone = 0;
        for (int seed = 0; seed < 300; seed++)
        {
            _random = new Random(seed);
            Begin(rival);
            Game first = _games[0];
            // Most events happen during the race, because leaving only counts as a defeat some seconds after the start. Only the host's connection
            // may be lost earlier, while the players load.
            float from = (what == "the host's line dies" ? 0f : 25f) + 20f * _random.NextSingle();
            float to = from + 12f * _random.NextSingle();
            foreach (Game game in _games)
            {
                bool isAffected = game == first || what != "his line dies";
                if (what != "he leaves" && !game.Seat.IsLocal && isAffected)
                    game.Outage = (from, to);
            }
            while (_time < 70f)
            {
                if (what == "he leaves" && _time >= from)
                    LeaveDuel(first);
                if (what == "the host's system closes the lines" && _time >= from)
                    CloseConnections();
                Advance();
            }
            IEnumerable<string> outcomes = _games.Select(static game => $"{game.Seat.Finish} {game.Seat.Rewards?.Outcome}");
            string story = $"{seed}, dead for {to - from} s: {string.Join(", ", outcomes)}";
            int? expected = null;
            if (first.Seat.Finish is not null)
            {
                gone++;
                expected = outcome;
            }
            Assert.True(first.Seat.Rewards?.Outcome == expected, story);
            bool hasRivalLost = _games.Exists(game => game != first && game.Seat.Rewards is { Outcome: < 0 });
            Assert.False(hasRivalLost, story);
        }
        Assert.InRange(gone, 100, 300);
    }

    void IDuelOutput.Send(int peerId, ReadOnlySpan<byte> packet, DeliveryIntent intent) { }

    void IDuelOutput.Close(int peerId) { }

    void IDuelOutput.Begin(IReadOnlyList<DuelSeat> players) { }

    void IDuelOutput.Release(DuelSeat player) { }

    void IDuelOutput.SaveResults(IReadOnlyList<DuelSeat> players)
    {
        foreach (DuelSeat player in players)
            player.Rewards = DuelRewards.Compute(_rules, player, 300, 5, _random);
    }

    DuelRewards IDuelOutput.Boost(DuelSeat player) => player.Rewards!;

    private static DateTimeOffset At(float time) => DateTimeOffset.UnixEpoch.AddSeconds(time);

    private void Begin(string rival)
    {
        _time = 0f;
        _games.Clear();
        Add(new DuelSeat(2, "ada", []));
        if (rival != "nobody")
            Add(new DuelSeat(3, "ben", []) { IsOwn = rival == "host", IsLocal = rival is "host" or "neighbour" });
        _duel = new Duel(_rules.DuelConfiguration, [.. _games.Select(static game => game.Seat)], 7, 42, [], this, At(0f));
        foreach (Game game in _games)
            _duel.Connect(game.Seat);
        _duel.Tick(At(0f));

        void Add(DuelSeat seat) => _games.Add(new Game(seat, TimeoutSeconds * (1f + _random.NextSingle())));
    }

    /// <summary>Advances the time by 0.1 s. Once a second, the services send a message to each game, and the game answers it.</summary>
    private void Advance()
    {
        bool isAsked = (int)(_time + 0.1f) > (int)_time;
        _time += 0.1f;
        foreach (Game game in _games)
        {
            if (isAsked)
                game.Requests.Send(FindArrival(game));
            while (game.Requests.HasBrought(_time))
            {
                game.LastReceived = _time;
                if (!game.HasLeft)
                    game.Responses.Send(FindArrival(game));
            }
            if (_time - game.LastReceived > TimeoutSeconds)
                LeaveDuel(game);
            while (game.Responses.HasBrought(_time))
            {
                game.LastAcknowledged = _time;
                if (game.Seat.IsConnected)
                    SendMessage(game, _time < Loaded || game.Seat.IsReady ? OPCodes.RepeatedClockSynchronization : OPCodes.PlayerReady);
            }
            bool isGivenUp = _time - game.LastAcknowledged > game.TimeoutSeconds;
            bool isGone = game.HasLeft && game.Responses.IsEmpty;
            if (game.Seat.IsConnected && (isGivenUp || isGone))
                _duel.Disconnect(game.Seat, At(_time));
        }
        _duel.Tick(At(_time));
    }

    /// <summary>
    /// Closes all connections to other machines, as Windows does when the cable is pulled. The duel checks for a lost network immediately and again
    /// later. Only one of these checks, chosen at random, detects the loss.
    /// </summary>
    private void CloseConnections()
    {
        float closed = _time;
        bool isLate = _random.Next(2) == 0;
        foreach (Game game in _games)
            if (game.Seat is { IsConnected: true, IsLocal: false })
                _duel.Disconnect(game.Seat, At(_time), IsNetworkLost);

        bool IsNetworkLost()
        {
            bool isLaterCheck = _time > closed;
            return isLaterCheck == isLate;
        }
    }

    /// <summary>Closes a game. The services notice this after the usual delay of a message.</summary>
    private void LeaveDuel(Game game)
    {
        if (!game.HasLeft)
            game.Responses.Send(FindArrival(game));
        game.HasLeft = true;
    }

    /// <summary>Returns the arrival time of a message that is sent now. Messages sent during an outage arrive some time after the outage.</summary>
    private float FindArrival(Game game)
    {
        (float from, float to) = game.Outage;
        float delay = 0.01f + 0.2f * _random.NextSingle();
        bool isInOutage = _time >= from && _time < to;
        float departure = isInOutage ? to + (to - from) * _random.NextSingle() : _time;
        return delay + departure;
    }

    private void SendMessage(Game game, int opCode)
    {
        var said = new RTPacket();
        RTData data = new RTData().SetLong(DataKeys.ClientTime, 0);
        byte[] message = _packet.Write(opCode, 0, DeliveryIntent.RELIABLE, [0], data).ToArray();
        said.TryRead(message);
        _duel.Receive(game.Seat, said, At(_time));
    }
}
