namespace Zorvik.Ai;

/// <summary>Finding the pair. Moments are physics steps of the car, here and in the other game.</summary>
public sealed partial class AiNetworkSynchronizationData
{
    private int _bestSyncedLocalDataIndex = -1, _bestSyncedMessageDataIndex = -1;

    /// <summary>There is a pair of a message and a sample of the same moment.</summary>
    public bool HasUsableData => _bestSyncedLocalDataIndex >= 0 && _bestSyncedMessageDataIndex >= 0;

    // These may be read only when there is a pair.
    public SynchronizationData BestLocalData => _localSynchronizationData[_bestSyncedLocalDataIndex];
    public SynchronizationData BestMessageData => _messagesSynchronizationData[_bestSyncedMessageDataIndex];

    /// <summary>The newest sample isn't older than the newest message.</summary>
    public bool IsLocalDynamicsInAdvance { get; private set; }

    /// <summary>The newest of the game that lags behind, and what the other one told of that moment.</summary>
    public void FindBestDataIndices()
    {
        if (!TryGetLastDeltaFrameCount(out float deltaFrameCount)) return;
        IsLocalDynamicsInAdvance = deltaFrameCount >= 0f;
        if (IsLocalDynamicsInAdvance)
        {
            _bestSyncedMessageDataIndex = _synchronizationDataIndex;
            _bestSyncedLocalDataIndex = GetClosestFramecountDataIndex(
                _localSynchronizationData, _localDataCount, LastMessageData._frameCount, prioritySign: 1f);
        }
        else
        {
            _bestSyncedLocalDataIndex = _localDataIndex;
            _bestSyncedMessageDataIndex = GetClosestFramecountDataIndex(_messagesSynchronizationData, _synchronizationDataCount,
                _localSynchronizationData[_localDataIndex]._frameCount, prioritySign: -1f);
        }
    }

    /// <param name="prioritySign">Above 0 for the last one before that moment, below 0 for the first one since then, 0 for the nearer.</param>
    public static int GetClosestFramecountDataIndex(SynchronizationData[] data, int arraySize, float referenceFrameCount, float prioritySign)
    {
        int before = -1, after = -1;
        float sinceBefore = float.MaxValue, untilAfter = float.MaxValue;
        for (int i = 0; i < arraySize; i++)
        {
            float age = referenceFrameCount - data[i]._frameCount;
            if (age > 0f && age < sinceBefore) (before, sinceBefore) = (i, age);
            else if (age <= 0f && -age < untilAfter) (after, untilAfter) = (i, -age);
        }
        if (before < 0 || after < 0) return Math.Max(before, after);
        return prioritySign > 0f || (prioritySign == 0f && sinceBefore < untilAfter) ? before : after;
    }

    /// <summary>How many steps the newest sample is ahead of the newest message. False unless there are both.</summary>
    public bool TryGetLastDeltaFrameCount(out float deltaFrameCount)
    {
        bool isKnown = _localDataCount > 0 && _synchronizationDataCount > 0;
        deltaFrameCount = isKnown ? _localSynchronizationData[_localDataIndex]._frameCount - LastMessageData._frameCount : 0f;
        return isKnown;
    }

    /// <summary>The sample nearest to the newest message.</summary>
    public bool TryGetClosestLocalDataIndexToLastMessage(out int localDataIndex)
    {
        localDataIndex = _localDataCount > 0 && _synchronizationDataCount > 0 ? GetClosestFramecountDataIndex(
            _localSynchronizationData, _localDataCount, LastMessageData._frameCount, prioritySign: 0f) : -1;
        return localDataIndex >= 0;
    }

    /// <summary>In metres: how far the car is ahead of where it was by the newest message.</summary>
    public bool TryGetLastDeltaRacingLineDistance(out float deltaRacingLineDistance)
    {
        bool isKnown = _localDataCount > 0 && _synchronizationDataCount > 0;
        deltaRacingLineDistance = isKnown
            ? aiBehaviour.Pathfinder!.Path.CrossedDistance - LastMessageData.GetRacingLineDistance(aiBehaviour.RacingLineAnalyzer!.RaceLapLength)
            : 0f;
        return isKnown;
    }

    /// <summary>How many steps lie between the message and the sample of the pair.</summary>
    public float GetBestDataDeltaFrameCount() => HasUsableData ? BestLocalData._frameCount - BestMessageData._frameCount : 0f;
}
