namespace Zorvik.Ai;

/// <summary>
/// Finds a message from the other player's game and a sample from this game that describe the car at about the same time. Time is counted in steps of
/// the car's simulation.
/// </summary>
public sealed partial class AiNetworkSynchronizationData
{
    private int _bestSyncedLocalDataIndex = -1;
    private int _bestSyncedMessageDataIndex = -1;

    /// <summary>Whether there is a pair of a message and a sample.</summary>
    public bool HasUsableData => _bestSyncedLocalDataIndex >= 0 && _bestSyncedMessageDataIndex >= 0;

    // Only valid if there is a pair.
    public SynchronizationData BestLocalData => _localSynchronizationData[_bestSyncedLocalDataIndex];
    public SynchronizationData BestMessageData => _messagesSynchronizationData[_bestSyncedMessageDataIndex];

    /// <summary>Whether the newest sample is at least as new as the newest message.</summary>
    public bool IsLocalDynamicsInAdvance { get; private set; }

    /// <summary>Finds the newest pair of a message and a sample of about the same time.</summary>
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
}
