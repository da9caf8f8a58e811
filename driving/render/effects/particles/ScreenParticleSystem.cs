/*
 * Simulates a fixed pool of particles and writes them to one mesh. Initialize creates the pool and
 * the mesh, Start sets the clock running, and Update then emits, moves and retires particles
 * before it commits the mesh. Alive particles fill the front of the array, and the dead ones
 * behind them wait to be emitted again. Stop and Clear drop the pool, so Initialize has to run
 * again before anything is emitted. The debugger component drives this cycle with a default
 * emitter and updater.
 */
namespace Zorvik.Graphics;

/// <summary>Emits a limited number of flat particles and moves them over the screen. The owner draws <see cref="ParticleMesh"/>.</summary>
public class ScreenParticleSystem
{
    private ScreenParticle[]? _particles;
    private ScreenParticleRuntimeContext _context = new();
    /// <summary>
    /// Is -1 while no particle is alive. Emission and removal both rely on the alive particles
    /// filling the array up to this index without gaps.
    /// </summary>
    private int _lastAliveParticleIndex = -1;
    private bool _running;
    private float _time = float.MinValue;

    /// <summary>Time since the last particle was emitted, in seconds.</summary>
    private float _birthTime;

    /// <summary>Whether editors show the system's content. Nothing reads it.</summary>
    public bool Unfolded { get; set; }

    /// <summary>Whether the particles have been created, active or not.</summary>
    public bool IsAlive => _particles is not null;
    public ScreenParticleUpdatableMesh? ParticleMesh { get; set; }
    public ScreenParticleEmitter? Emitter { get; set; }
    public ScreenParticleUpdater? Updater { get; set; }

    public void Initialize(int maxParticlesCount, ScreenParticleEmitter emitter, ScreenParticleUpdater updater)
    {
        // Destroys the previous mesh before its reference is overwritten, and leaves the system
        // stopped until Start is called.
        Clear();
        Emitter = emitter;
        Updater = updater;
        _particles = new ScreenParticle[maxParticlesCount];
        for (int i = 0; i < maxParticlesCount; i++)
            _particles[i] = new ScreenParticle(i);
        ParticleMesh = new ScreenParticleUpdatableMesh(maxParticlesCount);
        _context = new ScreenParticleRuntimeContext();
    }

    public void Start()
    {
        _running = true;
        _time = 0f;
    }

    /// <summary>
    /// Keeps the particles and the clock, unlike Stop, so that the simulation resumes where it was.
    /// </summary>
    public void Pause(bool pause) => _running = !pause;

    public void Stop()
    {
        _running = false;
        Clear();
    }

    public void Clear()
    {
        ParticleMesh?.Destroy();
        _particles = null;
        ParticleMesh = null;
        _running = false;
        _time = float.MinValue;
        _birthTime = 0f;
        _lastAliveParticleIndex = -1;
    }

    /// <summary>Emits, moves and removes particles. Called once per frame; does nothing while the game is paused.</summary>
    public virtual void Update(Camera? camera)
    {
        if (!_running || _particles is null || Clock.FrameTime <= 0f)
            return;
        _time += Clock.FrameTime;
        _context.SetContext(camera, _time, Clock.FrameTime);
        GiveBirth(_context);
        UpdateParticles(_context);
    }

    /// <summary>Logs a line for each particle.</summary>
    public void LogState()
    {
        var text = new System.Text.StringBuilder();
        foreach (ScreenParticle particle in _particles ?? [])
        {
            text.AppendLine(
                $"[{particle.Index}] {particle.BornTime} -> {particle.DeathTime} : "
                    + (particle.isAlive ? $"{particle.GetLifeRatio(_time)}" : "dead")
            );
        }
        Logger.Log(nameof(ScreenParticleSystem), text.ToString());
    }

    private void GiveBirth(ScreenParticleRuntimeContext context)
    {
        // Without a positive rate no time is collected, but particles that already exist live on.
        if (Emitter is not { ParticlesEmittedBySeconds: > 0f } emitter)
            return;
        _birthTime += context.DeltaTime;
        float interval = 1f / emitter.ParticlesEmittedBySeconds;
        // With 10 particles per second and 0.25 s collected, two are emitted and 0.05 s is carried
        // over to the next frame. The remainder keeps the average rate independent of the frame
        // rate.
        while (interval < _birthTime)
        {
            _birthTime -= interval;
            // If the pool is full, the interval is still used up, so missed particles aren't made
            // up for later.
            if (_lastAliveParticleIndex < _particles!.Length - 1)
                emitter.Emit(context, _particles[++_lastAliveParticleIndex], _time);
            else
                Logger.LogWarning(nameof(ScreenParticleSystem), "Cannot emit a particle as array is full!");
        }
    }

    private void UpdateParticles(ScreenParticleRuntimeContext context)
    {
        int i = 0;
        while (i <= _lastAliveParticleIndex)
        {
            ScreenParticle particle = _particles![i];
            if (particle.GetLifeRatio(_time) < 1f)
            {
                Updater!.Update(particle, context);
                particle.UpdateMesh(ParticleMesh!, context);
                i++;
                continue;
            }
            particle.Kill();
            // The mesh is written once more after Kill, because this loop doesn't reach the
            // particle again until it is emitted anew.
            particle.UpdateMesh(ParticleMesh!, context);
            // Swaps the dead particle with the last alive one, which keeps the object for reuse.
            // The index doesn't advance, because the particle that lands here hasn't been updated
            // yet: if particle 1 of 0 to 4 dies, the one from slot 4 moves to slot 1 and is
            // handled next.
            _particles[i] = _particles[_lastAliveParticleIndex];
            _particles[_lastAliveParticleIndex] = particle;
            _lastAliveParticleIndex--;
        }
        ParticleMesh!.CommitArraysToMesh();
    }
}

/// <summary>Runs some particles and logs their state.</summary>
public sealed class ScreenParticleSystemDebugger : Component
{
    [Authored]
    public int MaxParticles = 10;

    private readonly ScreenParticleSystem _system = new();

    protected override void OnFirstFrame() => Begin();

    protected override void OnFrame()
    {
        // MaxParticles is read only when the system is created, so changing it has no effect on a
        // running one.
        if (!_system.IsAlive)
            Begin();
        _system.Update(Camera.Current);
        _system.LogState();
    }

    protected override void OnDestroy() => _system.Clear();

    private void Begin()
    {
        _system.Initialize(MaxParticles, new ScreenParticleEmitter(), new ScreenParticleUpdater());
        _system.Start();
    }
}
