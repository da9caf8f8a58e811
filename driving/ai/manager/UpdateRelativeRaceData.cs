/*
 * Updates relative race data for one range of vehicle indices; IAiManager schedules it after the
 * step that moves the vehicles.
 */
using Zorvik.Multithreading;
using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>The work that updates the positions of all vehicles relative to each other.</summary>
public struct UpdateRelativeRaceData(DynamicsManager dynamicsManager) : ILoopFuncHandle, ILoopFuncBatchHandle
{
    private DynamicsManager _dynamicsManager = dynamicsManager;

    public int StartIndex { get; private set; }
    public int EndIndex { get; private set; }

    public void InitializeBatchRange(int startIndex, int endIndex)
    {
        StartIndex = startIndex;
        EndIndex = endIndex;
    }

    public readonly void Execute()
    {
        for (int i = StartIndex; i < EndIndex; i++)
            _dynamicsManager.TryUpdateRelativeRaceData(i);
    }

    /// <summary>
    /// Drops the reference to the manager, so Execute can't process a non-empty range afterwards.
    /// </summary>
    public void Clear() => _dynamicsManager = null!;
}
