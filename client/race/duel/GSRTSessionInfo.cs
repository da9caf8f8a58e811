using Zorvik.Kivo.Player;

namespace Zorvik.Network;

/// <summary>The state of a duel session: its server, its players and the measured latencies.</summary>
public sealed class GSRTSessionInfo
{
    private readonly string _hostURL;
    private readonly string _accessToken;
    private readonly string _matchId;
    private readonly int _portId;
    private int _peerId;
    private int[] _opponentsPeerIds;
    private bool _switchedFromHumanToAI;
    private readonly ImprovedIntRingBuffer _initialSyncRttBuffer;
    private readonly ImprovedIntRingBuffer _pingBuffer;
    private readonly ImprovedIntRingBuffer _latencyBuffer;
    private Dictionary<int, int>? _changedPeerIds;

    public GSRTSessionInfo(
        MatchFoundMessage message,
        string localPlayerId,
        int initialSynchronizationRTTBufferSize,
        int pingBufferSize,
        int latencyBufferSize
    )
    {
        _hostURL = message.Host;
        _portId = message.Port;
        _accessToken = message.AccessToken;
        _matchId = message.MatchId;
        _initialSyncRttBuffer = new ImprovedIntRingBuffer(initialSynchronizationRTTBufferSize);
        _pingBuffer = new ImprovedIntRingBuffer(pingBufferSize);
        _latencyBuffer = new ImprovedIntRingBuffer(latencyBufferSize);
        var opponents = new List<int>();
        foreach ((string playerId, int peerId) in message.Participants)
        {
            if (playerId == localPlayerId)
                _peerId = peerId;
            else
                opponents.Add(peerId);
        }
        _opponentsPeerIds = [.. opponents];
    }

    public string HostURL => _hostURL;
    public int PortId => _portId;
    public string AccessToken => _accessToken;
    public string MatchId => _matchId;

    /// <summary>This player's id; 0 until it is known.</summary>
    public int PeerId => _peerId;

    public int[] OpponentsPeerIds => _opponentsPeerIds;

    /// <summary>Whether this game has taken over the car of a human rival who left.</summary>
    public bool SwitchedFromHumanToAI => _switchedFromHumanToAI;

    /// <summary>Whether the server has reported that the rival left, so that this player can't lose.</summary>
    public bool CannotLose { get; set; }

    /// <summary>Maps old player ids to new ones. Null until an id changes.</summary>
    public IReadOnlyDictionary<int, int>? ChangedPeerIds => _changedPeerIds;

    /// <summary>Whether this game drives the rival's car, because the rival is an AI driver or has left.</summary>
    public bool IsPlayingAlone { get; set; }
    public bool HasBadConnectionBeenSent { get; set; }

    /// <summary>Whether the server has sent this player the result of the duel.</summary>
    public bool IsDecided { get; set; }

    /// <summary>Index of the tutorial's race; -1 for a normal duel.</summary>
    public int OnBoardingRaceIndex { get; set; } = -1;
    public KivoPublicPlayerProfile? OpponentProfile { get; set; }
    public int RandomSeed { get; set; } = -1;

    /// <summary>Ids of the players in grid order, without the cars that fill the grid.</summary>
    public int[]? SortedPhysicalPlayersPeerIds { get; set; }

    public int InitialSyncRttMS => _initialSyncRttBuffer.InstantMean;
    public int InstantPingMS => _pingBuffer.InstantMean;
    public int MinPingMS => _pingBuffer.MinValue;
    public int MaxPingMS => _pingBuffer.MaxValue;
    public int GlobalPingMS => _pingBuffer.GlobalMean;

    /// <summary>Adds a player to the session.</summary>
    public void PlayerConnected(int newPeerId)
    {
        if (_changedPeerIds?.TryGetValue(newPeerId, out int changed) == true)
            newPeerId = changed;
        if (newPeerId > 0 && _peerId == 0)
            _peerId = newPeerId;
        if (newPeerId != _peerId && !_opponentsPeerIds.Contains(newPeerId))
            AddOpponentPeerId(newPeerId);
    }

    public void AddOpponentPeerId(int newPeerId)
    {
        if (_opponentsPeerIds.Contains(newPeerId))
        {
            Logger.LogWarning(nameof(GSRTSessionInfo), $"Opponents peer IDs array already contains peer ID value : {newPeerId}");
            return;
        }
        _opponentsPeerIds = [.. _opponentsPeerIds, newPeerId];
    }

    public void ChangePeerId(int oldPeerId, int newPeerId)
    {
        _changedPeerIds ??= [];
        if (_changedPeerIds.ContainsKey(oldPeerId))
        {
            Logger.LogWarning(nameof(GSRTSessionInfo), $"Peer ID {oldPeerId} has already been changed to {newPeerId}");
            return;
        }
        PlayerConnected(oldPeerId);
        Replace(_opponentsPeerIds, oldPeerId, newPeerId);
        if (_peerId == oldPeerId)
            _peerId = newPeerId;
        if (SortedPhysicalPlayersPeerIds is { } sorted)
            Replace(sorted, oldPeerId, newPeerId);
        if (newPeerId < 0)
        {
            _switchedFromHumanToAI |= !IsPlayingAlone;
            IsPlayingAlone = true;
        }
        _changedPeerIds[oldPeerId] = newPeerId;
    }

    public void NewInitialSynchronizationRTTValue(int valueMS) => _initialSyncRttBuffer.NewValue(valueMS, null);

    public void NewPingValue(int valueMS, Action<int>? pingUpdatedEvent) => _pingBuffer.NewValue(valueMS, pingUpdatedEvent);

    public void NewLatencyValue(int valueMS, Action<int>? latencyUpdatedEvent) => _latencyBuffer.NewValue(valueMS, latencyUpdatedEvent);

    private static void Replace(int[] ids, int oldId, int newId)
    {
        int index = Array.IndexOf(ids, oldId);
        if (index >= 0)
            ids[index] = newId;
    }

    /// <summary>Statistics of values in milliseconds. <see cref="InstantMean"/> covers only the last values.</summary>
    public sealed class ImprovedIntRingBuffer(int size)
    {
        private readonly IntRingBuffer _buffer = new(Math.Max(1, size));
        private int _valuesCount;
        private float _globalMean;

        public int InstantMean => (int)MathF.Round(_buffer.Mean);
        public int MinValue { get; private set; } = int.MaxValue;
        public int MaxValue { get; private set; }
        public int GlobalMean => (int)MathF.Round(_globalMean);

        /// <param name="valueChangedEvent">Invoked with the mean of the last values when it changes.</param>
        public void NewValue(int value, Action<int>? valueChangedEvent)
        {
            if (value < 1)
                return;
            int previousMean = InstantMean;
            _buffer.Add(value);
            if (InstantMean != previousMean)
                valueChangedEvent.Alive?.Invoke(InstantMean);
            MinValue = Math.Min(MinValue, value);
            MaxValue = Math.Max(MaxValue, value);
            _globalMean = (value + _globalMean * _valuesCount) / (_valuesCount + 1);
            _valuesCount++;
        }
    }
}
