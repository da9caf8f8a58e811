using System.Collections;

/// <summary>Steps the game's routines once per frame. Routines continue when the scene changes.</summary>
[StaticConstructor]
public static class RoutineManager
{
    private static readonly List<RoutineEx> _routines = [];

    static RoutineManager()
    {
        StaticConstructor();
        GameLoop.Ended += StopAll;
    }

    /// <summary>The number of completed updates.</summary>
    public static int CurrentFrame { get; private set; }

    internal static bool IsUpdating { get; private set; }

    private static void StaticConstructor() => SceneUpdateManager.UpdateEvent += UpdateRoutines;

    /// <summary>
    /// Starts a routine and runs its first step. The routine yields what it waits for: null (one frame), an int (frames), a float (real seconds), an
    /// <see cref="IAsyncOperation"/>, an <see cref="IWaitable"/>, another <see cref="RoutineEx"/>, or an enumerator, which runs as part of the
    /// routine.
    /// </summary>
    public static RoutineEx Start(IEnumerator body) => Start(new RoutineEx(body));

    internal static RoutineEx Start(RoutineEx routine)
    {
        _routines.Add(routine);
        routine.Update();
        return routine;
    }

    /// <summary>Stops a routine and the enumerators that it has yielded. Routines that wait for it continue.</summary>
    public static void Stop(RoutineEx? routine) => routine?.Stop();

    public static void UpdateRoutines()
    {
        IsUpdating = true;
        bool hasEnded = false;
        for (int i = 0; i < _routines.Count; i++)
            hasEnded |= _routines[i].Update();
        if (hasEnded)
            _routines.RemoveAll(static routine => routine.IsDone);
        CurrentFrame++;
        IsUpdating = false;
    }

    private static void StopAll()
    {
        for (int i = 0; i < _routines.Count; i++)
            _routines[i].Stop();
        _routines.Clear();
    }
}
