namespace Engine;

/// <summary>Lists the components that run in each stage of a frame. A component is only listed for the hooks that its type overrides.</summary>
internal static class FrameLists
{
    private static readonly HookList _steps = new(static component => ref component.StepSlot, Component.Step);
    private static readonly HookList _frames = new(static component => ref component.FrameSlot, Component.Frame);
    private static readonly HookList _lateFrames = new(static component => ref component.LateSlot, Component.LateFrame);
    private static List<Component> _newComponents = [];
    private static List<Component> _starting = [];

    public static void AwaitFirstFrame(Component component) => _newComponents.Add(component);

    public static void Add(Component component)
    {
        ComponentType type = component.Class;
        if (type.HasStep)
            _steps.Add(component, type.Order);
        if (type.HasFrame)
            _frames.Add(component, type.Order);
        if (type.HasLateFrame)
            _lateFrames.Add(component, type.Order);
    }

    public static void Remove(Component component)
    {
        ComponentType type = component.Class;
        if (type.HasStep)
            _steps.Remove(component, type.Order);
        if (type.HasFrame)
            _frames.Remove(component, type.Order);
        if (type.HasLateFrame)
            _lateFrames.Remove(component, type.Order);
    }

    /// <summary>Calls the first-frame hook of all newly enabled components. If a hook enables further components, they are included.</summary>
    public static void RunFirstFrames()
    {
        while (_newComponents.Count > 0)
        {
            (_newComponents, _starting) = (_starting, _newComponents);
            foreach (Component component in _starting)
                if (component.RunFirstFrame())
                    Add(component);
            _starting.Clear();
        }
    }

    public static void RunSteps() => _steps.Run();

    public static void RunFrames() => _frames.Run();

    public static void RunLateFrames() => _lateFrames.Run();

    public static void Clear()
    {
        _steps.Clear();
        _frames.Clear();
        _lateFrames.Clear();
        _newComponents.Clear();
    }
}

/// <summary>Components sorted by their type's order, then by when they were added. Components can be added and removed during a run.</summary>
internal sealed class HookList(HookList.SlotOf slotOf, Action<Component> hook)
{
    public delegate ref int SlotOf(Component component);

    private sealed class Rank(int order)
    {
        public readonly int Order = order;
        public Component?[] Members = new Component?[16];
        public int Count;
        public int Gaps;
    }

    private readonly List<Rank> _ranks = [];
    private bool _isRunning;

    public void Add(Component component, int order)
    {
        ref int slot = ref slotOf(component);
        if (slot >= 0)
            return;
        Rank rank = RankOf(order);
        if (rank.Count == rank.Members.Length)
            Array.Resize(ref rank.Members, rank.Count * 2);
        slot = rank.Count;
        rank.Members[rank.Count++] = component;
    }

    public void Remove(Component component, int order)
    {
        ref int slot = ref slotOf(component);
        if (slot < 0)
            return;
        Rank rank = RankOf(order);
        rank.Members[slot] = null;
        rank.Gaps++;
        slot = -1;
    }

    /// <summary>Calls the hook of all components. Components that are added during the run may have to wait for the next one.</summary>
    public void Run()
    {
        if (_isRunning)
            return;
        _isRunning = true;
        for (int r = 0; r < _ranks.Count; r++)
        {
            Rank rank = _ranks[r];
            if (rank.Gaps > 0)
                Close(rank);
            int count = rank.Count;
            for (int i = 0; i < count; i++)
            {
                if (rank.Members[i] is not { } component)
                    continue;
                try
                {
                    hook(component);
                }
                catch (Exception error)
                {
                    Log.Exception(error, component);
                }
            }
        }
        _isRunning = false;
    }

    public void Clear()
    {
        foreach (Rank rank in _ranks)
        {
            for (int i = 0; i < rank.Count; i++)
                if (rank.Members[i] is { } component)
                    slotOf(component) = -1;
        }
        _ranks.Clear();
    }

    private Rank RankOf(int order)
    {
        int place = 0;
        while (place < _ranks.Count && _ranks[place].Order < order)
            place++;
        if (place == _ranks.Count || _ranks[place].Order != order)
            _ranks.Insert(place, new Rank(order));
        return _ranks[place];
    }

    private void Close(Rank rank)
    {
        int count = 0;
        for (int i = 0; i < rank.Count; i++)
        {
            if (rank.Members[i] is not { } component)
                continue;
            slotOf(component) = count;
            rank.Members[count++] = component;
        }
        Array.Clear(rank.Members, count, rank.Count - count);
        rank.Count = count;
        rank.Gaps = 0;
    }
}
