namespace Engine;

/// <summary>Collects the clip events of a frame, and calls their methods after the pose was applied.</summary>
internal static class ClipEvents
{
    /// <summary>Limits how many loops of a short clip raise events after a long frame.</summary>
    private const int MaxLoops = 8;

    private static readonly List<(SceneObject Target, ClipEvent Event)> _pending = [];

    /// <summary>Collects the events between two playing times.</summary>
    /// <param name="isFirst">Whether to include events exactly at `from`.</param>
    public static void Collect(SceneObject target, AnimationClip clip, WrapMode mode, double from, double to, bool isFirst)
    {
        if (clip._events.Count == 0 || (from == to && !isFirst))
            return;
        float length = clip.Length;
        if (mode is not (WrapMode.Loop or WrapMode.PingPong) || length <= 0f)
        {
            CollectLoop(target, clip, 0.0, false, from, to, isFirst);
            return;
        }
        long first = (long)Math.Floor(from / length);
        long last = (long)Math.Floor(to / length);
        int step = to >= from ? 1 : -1;
        // Also check the previous loop, because its end has the same time as the start of this loop.
        if (step > 0)
            first--;
        else
            last--;
        if (Math.Abs(last - first) > MaxLoops)
            first = last - step * MaxLoops;
        for (long round = first; round != last + step; round += step)
            if (round >= 0 || from < 0.0 || to < 0.0)
                CollectLoop(target, clip, round * (double)length, mode == WrapMode.PingPong && (round & 1) != 0, from, to, isFirst);
    }

    public static void Call()
    {
        for (int i = 0; i < _pending.Count; i++)
        {
            (SceneObject target, ClipEvent due) = _pending[i];
            if (target.IsDestroyed)
                continue;
            try
            {
                if (due.Method.Length > 0)
                    target.Call(due.Method, due.Argument, required: true);
            }
            catch (Exception error)
            {
                Log.Exception(error, target);
            }
        }
        _pending.Clear();
    }

    public static void Clear() => _pending.Clear();

    private static void CollectLoop(
        SceneObject target,
        AnimationClip clip,
        double start,
        bool isBackwards,
        double from,
        double to,
        bool isFirst
    )
    {
        bool forwards = to >= from;
        int count = clip._events.Count;
        for (int i = 0; i < count; i++)
        {
            ClipEvent candidate = clip._events[forwards != isBackwards ? i : count - 1 - i];
            double time = start + (isBackwards ? clip.Length - candidate.Time : candidate.Time);
            bool isPassed = forwards ? time > from && time <= to : time < from && time >= to;
            if (isPassed || (isFirst && time == from))
                _pending.Add((target, candidate));
        }
    }
}
