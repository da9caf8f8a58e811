/*
 * Computes predictions for one range of vehicle indices, so that several threads can share the
 * work; IAiManager prepares the parameters before scheduling it.
 */
using Zorvik.Multithreading;

namespace Zorvik.Ai;

/// <summary>The work that predicts the positions of the cars.</summary>
public struct UpdateExtrapolationData(AiDataExtrapolationManager extrapolationDataManager) : ILoopFuncHandle, ILoopFuncBatchHandle
{
    private AiDataExtrapolationManager _extrapolationDataManager = extrapolationDataManager;

    public int StartIndex { get; private set; }
    public int EndIndex { get; private set; }

    public void InitializeBatchRange(int startIndex, int endIndex)
    {
        StartIndex = startIndex;
        EndIndex = endIndex;
    }

    public readonly void Execute()
    {
        // The end index is exclusive, and without a call to InitializeBatchRange the range is
        // empty.
        for (int i = StartIndex; i < EndIndex; i++)
            _extrapolationDataManager.ComputeExtrapolationData(i);
    }

    public void Clear() => _extrapolationDataManager = null!;
}
