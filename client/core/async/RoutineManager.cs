using System.Collections;

/// <summary>Steps the game's routines once a frame. They belong to no scene: whoever starts one stops it or lets it end.</summary>
[StaticConstructor]
public static class RoutineManager
{
    private static readonly List<RoutineEx> _routines = [];

    static RoutineManager()
    {
        StaticConstructor();
        GameLoop.Ended += StopAll;
    }

    /// <summary>Passes completed so far.</summary>
    public static int CurrentFrame { get; private set; }

    internal static bool IsUpdating { get; private set; }

    private static void StaticConstructor() => SceneUpdateManager.UpdateEvent += UpdateRoutines;

    /// <summary>
    /// Runs a body that yields what it waits for: nothing for a frame, an int for frames, a float for real seconds,
    /// an operation, an engine load, another routine or body. Its first step runs inside this call.
    /// </summary>
    public static RoutineEx Start(IEnumerator body) => Start(new RoutineEx(body));

    internal static RoutineEx Start(RoutineEx routine)
    {
        _routines.Add(routine);
        routine.Update();
        return routine;
    }

    /// <summary>Ends a routine with all that runs inside it. Who waits for it goes on.</summary>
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
