using Jitter2;

namespace Engine;

/// <summary>Simulates the bodies, reports contacts and casts rays.</summary>
public static partial class Physics
{
    private static readonly List<RigidBody> _bodies = [];
    private static readonly int[] _ignoredLayers = new int[32];

    private static World? _world;

    /// <summary>The acceleration of bodies that use gravity, in m/s².</summary>
    public static Vector3 Gravity { get; set; } = new(0f, -9.81f, 0f);

    internal static World World => _world ??= CreateWorld();

    /// <summary>Disables or enables collisions between two layers.</summary>
    public static void IgnoreLayers(int a, int b, bool ignore = true)
    {
        if (AreLayersIgnored(a, b) == ignore)
            return;
        _ignoredLayers[a] ^= 1 << b;
        if (a != b)
            _ignoredLayers[b] ^= 1 << a;
        foreach (RigidBody body in _bodies)
            body.ClearContacts();
    }

    public static bool AreLayersIgnored(int a, int b) => (_ignoredLayers[a] & (1 << b)) != 0;

    internal static void Add(RigidBody body)
    {
        body.Slot = _bodies.Count;
        _bodies.Add(body);
    }

    internal static void Remove(RigidBody body)
    {
        RigidBody last = _bodies[^1];
        _bodies[body.Slot] = last;
        last.Slot = body.Slot;
        _bodies.RemoveAt(_bodies.Count - 1);
        body.Slot = -1;
    }

    internal static void ClearContacts(Collider collider)
    {
        if (collider.Body is not null)
            collider.Body.ClearContacts();
        else if (collider.IsActiveAndEnabled)
            ClearStaticContacts(collider);
    }

    /// <summary>Simulates one step, then reports the contacts.</summary>
    internal static void Step(float seconds)
    {
        Sync();
        if (_bodies.Count == 0 || seconds <= 0f)
            return;
        _step++;
        _stepSeconds = seconds;
        for (int i = 0; i < _bodies.Count; i++)
            _bodies[i].BeforeStep(seconds);
        FindMeshContacts();
        World.Step(seconds, multiThread: false);
        for (int i = 0; i < _bodies.Count; i++)
            _bodies[i].AfterStep();
        NotifyListeners();
        UpdateVolumes();
    }

    /// <summary>The time from the last step to this frame, in seconds and as a fraction of a step.</summary>
    internal static (float Seconds, float Share) SinceStep { get; private set; }

    /// <summary>Updates the transforms of all bodies for this frame. The parameters are the values of <see cref="SinceStep"/>.</summary>
    internal static void Show(float seconds, float share)
    {
        SinceStep = (seconds, share);
        for (int i = 0; i < _bodies.Count; i++)
            _bodies[i].Show(seconds, share);
    }

    internal static void Reset()
    {
        _world?.Dispose();
        _world = null;
        _ground = null;
        _bodies.Clear();
        _staticColliders.Clear();
        _volumes.Clear();
        _scene = StaticScene.None;
        _isSceneStale = false;
        _reports.Clear();
        _pendingReports.Clear();
        Array.Clear(_ignoredLayers);
        Gravity = new Vector3(0f, -9.81f, 0f);
    }

    private static World CreateWorld()
    {
        WarmUp();
        return new World
        {
            Gravity = default,
            BroadPhaseFilter = new PairFilter(),
            SolverIterations = (8, 4),
            // Deterministic, because the same race must give the same results each time.
            SolveMode = SolveMode.Deterministic,
        };
    }
}
