using System.Diagnostics;
using Zorvik.MemoryProfiler;

namespace Zorvik.Benchmarks;

/// <summary>Finds objects of a closed race that are still in memory, and what references them.</summary>
internal sealed class HeldObjects
{
    private const int MaxHolders = 20;

    private SnapShot? _before;
    private SnapShot? _during;

    private static MemoryProfiler.MemoryProfiler Profiler => MemoryProfiler.MemoryProfiler.Instance;

    /// <summary>Duration of a snapshot in seconds.</summary>
    public double Duration { get; private set; }

    /// <summary>Takes a snapshot before the race, to tell older objects from those of the race.</summary>
    public void TakeSnapshotBeforeRace()
    {
        Profiler.Options.ParseFieldsBaseTypes = true;
        Profiler.TakeSnapShot(null);
        _before = Profiler.SnapShot;
    }

    /// <summary>Takes a snapshot during the race. Only the first call has an effect.</summary>
    public void TakeSnapshotDuringRace()
    {
        if (_during is not null)
            return;
        long start = Stopwatch.GetTimestamp();
        Profiler.TakeSnapShot(null);
        Duration = Stopwatch.GetElapsedTime(start).TotalSeconds;
        _during = Profiler.SnapShot;
    }

    /// <summary>Prints what still references destroyed objects and objects of the race. Returns the number of these objects.</summary>
    public int PrintHolders()
    {
        if (_before is null || _during is null)
            return 0;
        _during.FindLeaks();
        var left = new HashSet<object?>(
            _during.Items.Where(IsOfClosed).Select(static item => item.WeakInstance!.Target),
            ReferenceEqualityComparer.Instance
        );
        left.ExceptWith(_before.Items.Select(static item => item.WeakInstance!.Target));
        Profiler.TakeSnapShot(null);
        HashSet<Item> leaked =
        [
            .. Profiler.SnapShot!.Items.Where(item =>
                item.WeakInstance!.Target is { } instance && (left.Contains(instance) || IsDestroyed(instance))
            ),
        ];
        int count = leaked.Count;
        for (int i = 0; i < MaxHolders && leaked.Count > 0; i++)
        {
            Item[] way = FindHolders(leaked.First());
            // The last object of the race on this path keeps all objects before it in memory.
            Item holder = way.Last(leaked.Contains);
            Console.WriteLine(
                $"  held: {RemoveReachable(holder, leaked)} objects through {string.Join(" < ", way.SkipWhile(item => item != holder).Select(static (item, at) => item.Name))}"
            );
        }
        return count;
    }

    /// <summary>Returns whether the object was destroyed. Destroyed objects shouldn't be referenced any more.</summary>
    private static bool IsDestroyed(object instance) => instance is Engine.EngineObject engineObject && !engineObject;

    private static bool IsOfClosed(Item item) => item.Contexts.Count > 0 && item.Contexts.TrueForAll(static context => context.Closed);

    private static int RemoveReachable(Item holder, HashSet<Item> leaked)
    {
        int count = 0;
        var waiting = new Stack<Item>([holder]);
        leaked.Remove(holder);
        for (; waiting.TryPop(out Item? next); count++)
        {
            foreach (ItemRef each in next.OutRefs)
                if (leaked.Remove(each.Item))
                    waiting.Push(each.Item);
        }
        return count;
    }

    /// <summary>Returns the shortest chain of references that keeps the object in memory. The chain begins with the object.</summary>
    private static Item[] FindHolders(Item item)
    {
        var cameFrom = new Dictionary<Item, Item?> { [item] = null };
        var waiting = new Queue<Item>([item]);
        while (waiting.TryDequeue(out Item? next))
        {
            if (next != item && next.InRefs.Count == 0)
                return [.. Way(next).Reverse()];
            foreach (ItemRef holder in next.InRefs)
                if (cameFrom.TryAdd(holder.Item, next))
                    waiting.Enqueue(holder.Item);
        }
        return [item];

        IEnumerable<Item> Way(Item? at)
        {
            for (; at is not null; at = cameFrom[at])
                yield return at;
        }
    }
}
