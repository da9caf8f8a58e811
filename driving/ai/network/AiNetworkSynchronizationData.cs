using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>
/// The latest messages about an AI car that the other player's game controls, and samples of the same car in this game. Comparing them shows how far
/// the car is from its position in the other game.
/// </summary>
public sealed class AiNetworkSynchronizationData(IStatesAiBehaviour aiBehaviour)
{
    private const int MAX_SAVED_DATA = 50;

    /// <summary>Seconds between two local samples.</summary>
    private const float LOCAL_DATA_SAVE_FREQ = 0.1f;

    // Ring buffers. The index points to the newest entry.
    private readonly SynchronizationData[] _localSynchronizationData = new SynchronizationData[MAX_SAVED_DATA];
    private readonly SynchronizationData[] _messagesSynchronizationData = new SynchronizationData[MAX_SAVED_DATA];
    private int _localDataIndex = -1;
    private int _localDataCount;
    private int _synchronizationDataIndex = -1;
    private int _synchronizationDataCount;
    private float _lastLocalDataTime = float.MinValue;

    // The newest pair of a message and a sample that describe the car at about the same time, or -1.
    private int _bestSyncedLocalDataIndex = -1;
    private int _bestSyncedMessageDataIndex = -1;

    public bool HasReceivedMessage => _synchronizationDataIndex >= 0;
    public int SynchronizationDataIndex => _synchronizationDataIndex;

    /// <summary>The newest message. Only valid if there is one.</summary>
    public SynchronizationData LastMessageData => _messagesSynchronizationData[_synchronizationDataIndex];

    /// <summary>When the newest message was received, in seconds on the car's own clock.</summary>
    public float LastMessageReceivedTime { get; private set; }

    // To follow the other game, the AI changes the car's intended speed. These are the factor, and the speeds before and after the change in m/s.
    public float VelocityCoef { get; set; } = 1f;
    public float BaseVelocity { get; set; }
    public float OverridenVelocity { get; set; }

    /// <summary>From -1 to 1. Positive values speed the car up towards its position in the other game, negative values slow it down.</summary>
    public float VelocityModifier { get; set; }

    /// <summary>How many metres the car is ahead of its position in the other game.</summary>
    public float LastDeltaDistance { get; set; }

    // The next two properties are only set with IAiManager.DebugAI.

    /// <summary>How closely the car follows its lateral position in the other game: from 0 to 1, or -1 while it returns to the racing line.</summary>
    public float LateralDeviationDistanceCoef { get; set; }
    public float DeltaDistanceFromBestMessage { get; set; }

    /// <summary>Whether there is a pair of a message and a sample.</summary>
    public bool HasUsableData => _bestSyncedLocalDataIndex >= 0 && _bestSyncedMessageDataIndex >= 0;

    // Only valid if there is a pair.
    public SynchronizationData BestLocalData => _localSynchronizationData[_bestSyncedLocalDataIndex];
    public SynchronizationData BestMessageData => _messagesSynchronizationData[_bestSyncedMessageDataIndex];

    /// <summary>Whether the newest sample is at least as new as the newest message.</summary>
    public bool IsLocalDynamicsInAdvance { get; private set; }

    /// <summary>
    /// Reads a message. Returns false without <see cref="IAiManager.UsePvpBrain"/>, because the AI then doesn't follow the car's position in the
    /// other game.
    /// </summary>
    public bool TryCreateSynchronizationData(NetworkClientPlayerTargetCommandMessage message, out SynchronizationData data)
    {
        data = IAiManager.UsePvpBrain ? new SynchronizationData(message) : default;
        return IAiManager.UsePvpBrain;
    }

    public bool OnTargetCommandMessageReceived(NetworkClientPlayerTargetCommandMessage message, float time, out SynchronizationData data)
    {
        if (!TryCreateSynchronizationData(message, out data))
            return false;
        LastMessageReceivedTime = time;
        return true;
    }

    public void AddSynchronizationData(in SynchronizationData data) =>
        Add(_messagesSynchronizationData, in data, ref _synchronizationDataIndex, ref _synchronizationDataCount);

    /// <summary>
    /// Completes the newest message with the nearest item of the racing line, and with where the car's target lies relative to that line.
    /// </summary>
    /// <param name="lateralDeviationDistance">Metres to the right of the racing line.</param>
    public void UpdateLastMessageData(RacingLineItem closestItem, float lateralDeviationDistance, bool isOffRoad)
    {
        ref SynchronizationData last = ref _messagesSynchronizationData[_synchronizationDataIndex];
        last._racingLineItem = closestItem;
        last._lateralDeviationDistance = lateralDeviationDistance;
        last._isOffRoad = isOffRoad;
    }

    /// <summary>Returns the racing line item of the message before the newest, or null.</summary>
    public RacingLineItem? GetPreviousMessageRacingLineItem()
    {
        if (_synchronizationDataCount < 2)
            return null;
        int previous = (_synchronizationDataCount + _synchronizationDataIndex - 1) % _synchronizationDataCount;
        return _messagesSynchronizationData[previous]._racingLineItem;
    }

    /// <param name="force">Saves even if the last sample is recent.</param>
    public void TrySaveLocalData(float time, bool force)
    {
        bool isTooEarly = !force && time - _lastLocalDataTime < LOCAL_DATA_SAVE_FREQ;
        if (isTooEarly || !aiBehaviour.RacingLineAnalyzer!.HasNearestItem)
            return;
        AddLocalData(new SynchronizationData(aiBehaviour));
        _lastLocalDataTime = time;
        FindBestDataIndices();
    }

    internal void AddLocalData(in SynchronizationData data) =>
        Add(_localSynchronizationData, in data, ref _localDataIndex, ref _localDataCount);

    /// <summary>Finds the newest pair of a message and a sample of about the same time, which is counted in steps of the car's simulation.</summary>
    public void FindBestDataIndices()
    {
        if (!TryGetLastDeltaFrameCount(out float deltaFrameCount))
            return;
        IsLocalDynamicsInAdvance = deltaFrameCount >= 0f;
        if (IsLocalDynamicsInAdvance)
        {
            _bestSyncedMessageDataIndex = _synchronizationDataIndex;
            _bestSyncedLocalDataIndex = GetClosestFramecountDataIndex(
                _localSynchronizationData,
                _localDataCount,
                LastMessageData._frameCount,
                prioritySign: 1f
            );
        }
        else
        {
            _bestSyncedLocalDataIndex = _localDataIndex;
            _bestSyncedMessageDataIndex = GetClosestFramecountDataIndex(
                _messagesSynchronizationData,
                _synchronizationDataCount,
                _localSynchronizationData[_localDataIndex]._frameCount,
                prioritySign: -1f
            );
        }
    }

    /// <param name="prioritySign">
    /// Which entry to find: positive for the last entry before the reference time, negative for the next entry, 0 for the closest.
    /// </param>
    public static int GetClosestFramecountDataIndex(
        SynchronizationData[] data,
        int arraySize,
        float referenceFrameCount,
        float prioritySign
    )
    {
        int before = -1;
        int after = -1;
        float sinceBefore = float.MaxValue;
        float untilAfter = float.MaxValue;
        for (int i = 0; i < arraySize; i++)
        {
            float age = referenceFrameCount - data[i]._frameCount;
            if (age > 0f && age < sinceBefore)
            {
                before = i;
                sinceBefore = age;
            }
            else if (age <= 0f && -age < untilAfter)
            {
                after = i;
                untilAfter = -age;
            }
        }
        if (before < 0 || after < 0)
            return Math.Max(before, after);
        return prioritySign > 0f || (prioritySign == 0f && sinceBefore < untilAfter) ? before : after;
    }

    /// <summary>Determines how many steps the newest sample is ahead of the newest message.</summary>
    public bool TryGetLastDeltaFrameCount(out float deltaFrameCount)
    {
        bool isKnown = _localDataCount > 0 && _synchronizationDataCount > 0;
        deltaFrameCount = isKnown ? _localSynchronizationData[_localDataIndex]._frameCount - LastMessageData._frameCount : 0f;
        return isKnown;
    }

    /// <summary>Finds the sample that is closest to the newest message.</summary>
    public bool TryGetClosestLocalDataIndexToLastMessage(out int localDataIndex)
    {
        localDataIndex =
            _localDataCount > 0 && _synchronizationDataCount > 0
                ? GetClosestFramecountDataIndex(_localSynchronizationData, _localDataCount, LastMessageData._frameCount, prioritySign: 0f)
                : -1;
        return localDataIndex >= 0;
    }

    /// <summary>Determines how many metres the car is ahead of its position in the newest message.</summary>
    public bool TryGetLastDeltaRacingLineDistance(out float deltaRacingLineDistance)
    {
        bool isKnown = _localDataCount > 0 && _synchronizationDataCount > 0;
        deltaRacingLineDistance = isKnown
            ? aiBehaviour.Pathfinder!.Path.CrossedDistance
                - LastMessageData.GetRacingLineDistance(aiBehaviour.RacingLineAnalyzer!.RaceLapLength)
            : 0f;
        return isKnown;
    }

    /// <summary>Returns the number of steps from the pair's message to its sample.</summary>
    public float GetBestDataDeltaFrameCount() => HasUsableData ? BestLocalData._frameCount - BestMessageData._frameCount : 0f;

    public void Reset()
    {
        _localDataIndex = -1;
        _synchronizationDataIndex = -1;
        _localDataCount = 0;
        _synchronizationDataCount = 0;
        _lastLocalDataTime = float.MinValue;
        _bestSyncedLocalDataIndex = -1;
        _bestSyncedMessageDataIndex = -1;
        VelocityModifier = 0f;
    }

    private static void Add(SynchronizationData[] ring, in SynchronizationData data, ref int index, ref int count)
    {
        index = (index + 1) % ring.Length;
        count = Math.Min(count + 1, ring.Length);
        ring[index] = data;
    }
}
