using Zorvik.Multithreading;
using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>Moves a batch of the vehicles in a physics step. May run on a worker thread.</summary>
public struct FixedUpdateDynamicsBatch(List<Dynamics> dynamics) : ILoopFuncHandle, ILoopFuncBatchHandle
{
    private List<Dynamics> _dynamics = dynamics;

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
            _dynamics[i].UpdateSimulation();
    }

    public void Clear() => _dynamics = null!;
}
