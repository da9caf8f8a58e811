using System.Collections;

/// <summary>A running routine, as a stack of nested bodies. The last entry may be a wait.</summary>
public sealed class RoutineEx
{
    private enum Kind : byte
    {
        Body,
        Nothing,
        Frames,
        Seconds,
        Operation,
        Routine,
        Engine,
        EngineRoutine,
        Unknown,
    }

    /// <summary>A routine body or a wait. `Mark` is the frame in which the wait ends. For waits in seconds, `Mark` is the start time.</summary>
    private record struct Entry(Kind Kind, object? Data = null, double Mark = 0.0, float Seconds = 0f);

    // A stack, with the innermost entry last.
    private Entry[] _routines = new Entry[4];
    private int _count;
    private bool _isStepping;
    private bool _isStopped;

    internal RoutineEx(IEnumerator body) => Push(body);

    public bool IsDone => _count == 0 || _isStopped;

    /// <summary>Runs until the routine has to wait. Returns whether it is done.</summary>
    internal bool Update()
    {
        if (IsDone)
            return true;
        if (_isStepping)
            return false;
        _isStepping = true;
        while (!IsDone)
        {
            try
            {
                ref readonly Entry innermost = ref _routines[_count - 1];
                if (innermost.Kind == Kind.Body)
                {
                    if (!Advance((IEnumerator)innermost.Data!))
                        break;
                }
                else if (IsOver(innermost))
                    _routines[--_count] = default;
                else
                    break;
            }
            catch (Exception error)
            {
                Drop(error);
            }
        }
        _isStepping = false;
        if (_isStopped)
            Unwind();
        return IsDone;
    }

    internal void Stop()
    {
        if (IsDone)
            return;
        _isStopped = true;
        // A body can't be disposed of while it runs: Update does it after the step.
        if (!_isStepping)
            Unwind();
    }

    /// <summary>Runs one step of the body. Returns false if the body now waits until a later update.</summary>
    private bool Advance(IEnumerator body)
    {
        if (!body.MoveNext())
        {
            _routines[--_count] = default;
            return true;
        }
        object? wait = body.Current;
        if (wait is IAsyncOperation { IsRunning: false } operation)
            wait = AsyncOperationManager.Instance.ExecuteOperationRoutine(operation);
        Push(wait);
        return wait is IEnumerator;
    }

    private void Push(object? data)
    {
        if (_count == _routines.Length)
            Array.Resize(ref _routines, _count * 2);
        // Between updates, `CurrentFrame` is already the number of the next update.
        int frame = RoutineManager.IsUpdating ? RoutineManager.CurrentFrame : RoutineManager.CurrentFrame - 1;
        _routines[_count++] = data switch
        {
            null => new Entry(Kind.Nothing),
            int frames => new Entry(Kind.Frames, Mark: (double)frame + frames),
            float seconds => new Entry(Kind.Seconds, Mark: Clock.RealTimeExact, Seconds: seconds),
            _ => new Entry(KindOf(data), data),
        };
    }

    private static Kind KindOf(object data) =>
        data switch
        {
            IEnumerator => Kind.Body,
            IAsyncOperation => Kind.Operation,
            RoutineEx => Kind.Routine,
            Routine => Kind.EngineRoutine,
            IWaitable => Kind.Engine,
            _ => Kind.Unknown,
        };

    private static bool IsOver(in Entry wait)
    {
        switch (wait.Kind)
        {
            case Kind.Frames:
                return RoutineManager.CurrentFrame >= wait.Mark;
            case Kind.Seconds:
                return (float)(Clock.RealTimeExact - wait.Mark) >= wait.Seconds;
            case Kind.Operation:
                return ((IAsyncOperation)wait.Data!).IsDone;
            case Kind.Routine:
                return ((RoutineEx)wait.Data!).IsDone;
            case Kind.Engine:
                return ((IWaitable)wait.Data!).IsDone;
            case Kind.EngineRoutine:
                Log.Error("Routines of components are not supported here, use RoutineEx");
                return true;
            case Kind.Unknown:
                Log.Warning("Unknown yield operation");
                return true;
            default:
                return true;
        }
    }

    /// <summary>Ends a body that threw an exception, and marks its operation as failed. The enclosing body continues.</summary>
    private void Drop(Exception error)
    {
        Log.Exception(error);
        for (int i = _count - 1; i >= 0; i--)
        {
            if (_routines[i].Data is not OperationRoutine operation)
                continue;
            operation.Fail(error);
            break;
        }
        Dispose(_routines[--_count].Data);
        _routines[_count] = default;
    }

    private void Unwind()
    {
        while (_count > 0)
        {
            object? data = _routines[--_count].Data;
            _routines[_count] = default;
            Dispose(data);
        }
    }

    private static void Dispose(object? data)
    {
        if (data is not IEnumerator or not IDisposable)
            return;
        try
        {
            ((IDisposable)data).Dispose();
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
    }
}
