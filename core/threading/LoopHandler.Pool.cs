namespace Zorvik.Multithreading;

public sealed partial class LoopHandler
{
    /// <summary>Unused containers, by the type of job that they store.</summary>
    public sealed class LoopFuncContainersPool
    {
        private readonly Dictionary<Type, Stack<ILoopFuncContainer>> _pools = [];

        public LoopFuncContainer<T> GetOrCreate<T>()
            where T : struct, ILoopFuncHandle, ILoopFuncBatchHandle
        {
            return PoolOf(typeof(LoopFuncContainer<T>)).TryPop(out ILoopFuncContainer? free)
                ? (LoopFuncContainer<T>)free
                : new LoopFuncContainer<T>();
        }

        public void Release(ILoopFuncContainer funcContainer)
        {
            funcContainer.Clear();
            PoolOf(funcContainer.GetType()).Push(funcContainer);
        }

        private Stack<ILoopFuncContainer> PoolOf(Type type)
        {
            if (!_pools.TryGetValue(type, out Stack<ILoopFuncContainer>? pool))
            {
                pool = [];
                _pools[type] = pool;
            }
            return pool;
        }
    }
}
