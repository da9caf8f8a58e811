using System.Collections;

namespace Engine;

/// <summary>Something for which a routine can wait.</summary>
public interface IWaitable
{
    bool IsDone { get; }
}

/// <summary>Waits some seconds of game time or real time.</summary>
public sealed class WaitSeconds(float seconds, bool real = false) : IWaitable
{
    private readonly double _endTime = (real ? Clock.RealTimeExact : Clock.GameTime) + seconds;

    public bool IsDone => (real ? Clock.RealTimeExact : Clock.GameTime) >= _endTime;
}

/// <summary>Waits until this frame's layout and drawing are done.</summary>
public sealed class WaitEndOfFrame
{
    public static readonly WaitEndOfFrame Instance = new();
}

/// <summary>A coroutine that belongs to a component. Yield null to wait a frame, or yield a wait object or another routine body.</summary>
public sealed class Routine : IWaitable
{
    private readonly Stack<IEnumerator> _bodies = new();
    private object? _waitingFor;

    internal readonly Component Owner;
    internal bool WaitsForEndOfFrame => _waitingFor is WaitEndOfFrame;

    internal Routine(Component owner, IEnumerator body)
    {
        Owner = owner;
        _bodies.Push(body);
    }

    public bool IsDone { get; private set; }

    public void Stop()
    {
        if (IsDone)
            return;
        IsDone = true;
        while (_bodies.TryPop(out IEnumerator? body))
            Release(body);
    }

    internal void Step()
    {
        if (_waitingFor is IWaitable { IsDone: false })
            return;
        _waitingFor = null;
        while (!IsDone && _bodies.TryPeek(out IEnumerator? body))
        {
            bool goesOn;
            try
            {
                goesOn = body.MoveNext();
            }
            catch (Exception error)
            {
                Log.Exception(error, Owner);
                goesOn = false;
            }
            if (IsDone)
                return;
            if (!goesOn)
            {
                _bodies.Pop();
                Release(body);
                continue;
            }
            if (body.Current is IEnumerator nested)
            {
                _bodies.Push(nested);
                continue;
            }
            _waitingFor = body.Current;
            if (_waitingFor is not IWaitable { IsDone: true })
                return;
        }
        IsDone = true;
    }

    /// <summary>Disposes a routine's body, which runs its finally blocks. Logs their exceptions.</summary>
    private void Release(IEnumerator body)
    {
        try
        {
            (body as IDisposable)?.Dispose();
        }
        catch (Exception error)
        {
            Log.Exception(error, Owner);
        }
    }
}

/// <summary>Advances the routines of all components once per frame.</summary>
internal static class ComponentRoutines
{
    private static readonly List<Routine> _routines = [];

    public static Routine Start(Component owner, IEnumerator body)
    {
        var routine = new Routine(owner, body);
        if (!owner.IsActiveAndEnabled)
        {
            Log.Error($"{owner.GetType().Name} can't start a routine while it is inactive", owner);
            routine.Stop();
            return routine;
        }
        routine.Step();
        if (routine.IsDone)
            return routine;
        _routines.Add(routine);
        owner.HasRoutines = true;
        return routine;
    }

    public static void StopAll(Component owner)
    {
        if (!owner.HasRoutines)
            return;
        owner.HasRoutines = false;
        for (int i = 0; i < _routines.Count; i++)
            if (ReferenceEquals(_routines[i].Owner, owner))
                _routines[i].Stop();
    }

    public static void Run(bool atEndOfFrame)
    {
        int count = _routines.Count;
        for (int i = 0; i < count; i++)
        {
            Routine routine = _routines[i];
            if (!routine.IsDone && routine.WaitsForEndOfFrame == atEndOfFrame)
                routine.Step();
        }
        _routines.RemoveAll(static routine => routine.IsDone);
    }

    public static void Clear()
    {
        foreach (Routine routine in _routines)
            routine.Stop();
        _routines.Clear();
    }
}
