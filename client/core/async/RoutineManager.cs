using System.Collections;

/// <summary>Steps the game's routines once per frame. They are independent of scenes and run until they end or are stopped.</summary>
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
    /// Starts a routine. Its body yields what it waits for: null for one frame, an int for frames, a float for real seconds, an operation, an engine
    /// load, another routine or body. The first step runs within this call.
    /// </summary>
    public static RoutineEx Start(IEnumerator body) => Start(new RoutineEx(body));

    internal static RoutineEx Start(RoutineEx routine)
    {
        _routines.Add(routine);
        routine.Update();
        return routine;
    }

    /// <summary>Stops a routine with all its nested bodies. Routines that wait for it continue.</summary>
    public static void Stop(RoutineEx? routine) => routine?.Stop();

    public static void UpdateRoutines()
    {
        IsUpdating = true;
        bool hasEnded = false;
        for (int i = 0; i < _routines.Count; i++) hasEnded |= _routines[i].Update();
        if (hasEnded) _routines.RemoveAll(static routine => routine.IsDone);
        CurrentFrame++;
        IsUpdating = false;
    }

    private static void StopAll()
    {
        for (int i = 0; i < _routines.Count; i++) _routines[i].Stop();
        _routines.Clear();
    }
}
