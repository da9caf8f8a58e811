using Zorvik.Multithreading;

namespace Zorvik.Ai;

/// <summary>A job in which the AI drivers decide how to drive. Can be split into ranges of drivers.</summary>
public struct UpdateAiBatch(List<IStatesAiBehaviour> aiBehaviours, float deltaTime) : ILoopFuncHandle, ILoopFuncBatchHandle
{
    private readonly float _deltaTime = deltaTime;
    private List<IStatesAiBehaviour> _aiBehaviours = aiBehaviours;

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
            _aiBehaviours[i].UpdateAI(_deltaTime, forceUpdate: false);
    }

    public void Clear() => _aiBehaviours = null!;
}
