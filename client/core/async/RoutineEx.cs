using System.Collections;

/// <summary>The handle of a running routine, with the bodies that run inside each other and what the innermost waits for.</summary>
public sealed class RoutineEx
{
    /// <summary>A body, or something waited for, and when that wait began.</summary>
    private record struct Entry(object? Data, int Frame, double Time);

    // The innermost entry stands last.
    private Entry[] _routines = new Entry[4];
    private int _count;
    private bool _isStepping;
    private bool _isStopped;

    internal RoutineEx(IEnumerator body) => Push(body);

    public bool IsDone => _count == 0 || _isStopped;

    /// <summary>Goes on until something must be waited for. Answers whether the routine is done.</summary>
    internal bool Update()
    {
        if (IsDone) return true;
        if (_isStepping) return false;
        _isStepping = true;
        while (!IsDone)
        {
            try
            {
                if (_routines[_count - 1].Data is IEnumerator body)
                {
                    if (!Advance(body)) break;
                }
                else if (IsOver(_routines[_count - 1])) _count--;
                else break;
            }
            catch (Exception error)
            {
                Drop(error);
            }
        }
        _isStepping = false;
        if (_isStopped) Unwind();
        return IsDone;
    }

    internal void Stop()
    {
        if (IsDone) return;
        _isStopped = true;
        // A body can't be disposed of while it runs; its step does it then.
        if (!_isStepping) Unwind();
    }

    /// <summary>Answers false when the body waits. What it yields is looked at in a later step, unless it is a body too.</summary>
    private bool Advance(IEnumerator body)
    {
        if (!body.MoveNext())
        {
            _routines[--_count] = default;
            return true;
        }
        object? wait = body.Current;
        if (wait is IAsyncOperation { IsRunning: false } operation) wait = AsyncOperationManager.Instance.ExecuteOperationRoutine(operation);
        Push(wait);
        return wait is IEnumerator;
    }

    private void Push(object? data)
    {
        if (_count == _routines.Length) Array.Resize(ref _routines, _count * 2);
        // Between two passes, the one before counts: a wait of one frame ends in the next pass wherever it begins.
        int frame = RoutineManager.IsUpdating ? RoutineManager.CurrentFrame : RoutineManager.CurrentFrame - 1;
        _routines[_count++] = new Entry(data, frame, Clock.RealTimeExact);
    }

    private static bool IsOver(in Entry wait)
    {
        switch (wait.Data)
        {
            case null:
                return true;
            case int frames:
                return RoutineManager.CurrentFrame - wait.Frame >= frames;
            case float seconds:
                return (float)(Clock.RealTimeExact - wait.Time) >= seconds;
            case IAsyncOperation operation:
                return operation.IsDone;
            case RoutineEx routine:
                return routine.IsDone;
            case Routine:
                Log.Error("Routines of components are not supported here, use RoutineEx");
                return true;
            case IWaitable engineWork:
                return engineWork.IsDone;
            default:
                Log.Warning("Unknown yield operation");
                return true;
        }
    }

    /// <summary>A body that failed counts as ended; the one around it goes on. The operation that it worked for has failed.</summary>
    private void Drop(Exception error)
    {
        Log.Exception(error);
        for (int i = _count - 1; i >= 0; i--)
        {
            if (_routines[i].Data is not OperationRoutine operation) continue;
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
        if (data is not IEnumerator or not IDisposable) return;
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
