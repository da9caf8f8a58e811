using Zorvik.TrackNetwork;

namespace Zorvik.Ai;

/// <summary>What another game has told of a driver lately, and what he did here meanwhile.</summary>
public sealed class AiNetworkSynchronizationData
{
    private const int MAX_SAVED_DATA = 50;

    /// <summary>Seconds between two local samples.</summary>
    private const float LOCAL_DATA_SAVE_FREQ = 0.1f;

    // Rings. The index is that of the newest entry.
    private readonly SynchronizationData[] _localSynchronizationData = new SynchronizationData[MAX_SAVED_DATA];
    private readonly SynchronizationData[] _messagesSynchronizationData = new SynchronizationData[MAX_SAVED_DATA];
    private int _localDataIndex = -1, _localDataCount;
    private int _synchronizationDataIndex = -1, _synchronizationDataCount;
    private float _lastLocalDataTime = float.MinValue;

    public bool HasReceivedMessage => _synchronizationDataIndex >= 0;

    /// <summary>There has to be one.</summary>
    public SynchronizationData LastMessageData => _messagesSynchronizationData[_synchronizationDataIndex];

    /// <summary>In seconds of the driver's clock.</summary>
    public float LastMessageReceivedTime { get; private set; }

    /// <summary>From 0 to 1 the car hurries to be where the other game has it, down to -1 it waits.</summary>
    public float VelocityModifier { get; set; }

    public void AddSynchronizationData(in SynchronizationData data, float time)
    {
        Add(_messagesSynchronizationData, in data, ref _synchronizationDataIndex, ref _synchronizationDataCount);
        LastMessageReceivedTime = time;
    }

    /// <param name="force">Also if the last sample is fresh.</param>
    public void TrySaveLocalData(IStatesAiBehaviour aiBehaviour, float time, bool force)
    {
        if (!force && time - _lastLocalDataTime < LOCAL_DATA_SAVE_FREQ) return;
        Add(_localSynchronizationData, new SynchronizationData(aiBehaviour), ref _localDataIndex, ref _localDataCount);
        _lastLocalDataTime = time;
    }

    public void Reset()
    {
        _localDataIndex = _synchronizationDataIndex = -1;
        _localDataCount = _synchronizationDataCount = 0;
        _lastLocalDataTime = float.MinValue;
        VelocityModifier = 0f;
    }

    private static void Add(SynchronizationData[] ring, in SynchronizationData data, ref int index, ref int count)
    {
        index = (index + 1) % ring.Length;
        count = Math.Min(count + 1, ring.Length);
        ring[index] = data;
    }
}
