namespace Engine;

public sealed partial class ParticleSystem
{
    private enum State
    {
        Stopped,
        Playing,
        Paused,
    }

    private State _state;

    /// <summary>Index among the active systems; -1 while inactive.</summary>
    internal int Slot = -1;

    /// <summary>Whether the system is running, neither paused nor stopped. Without looping, it runs until its last particle is gone.</summary>
    public bool IsPlaying => _state is State.Playing;
    public bool IsPaused => _state is State.Paused;

    /// <summary>
    /// Whether the system was never started, was stopped or has finished. If it was stopped, its last particles may still be alive.
    /// </summary>
    public bool IsStopped => _state is State.Stopped;

    /// <summary>Seconds since the start of the current loop.</summary>
    public float Time { get; set; }

    public int ParticleCount { get; private set; }

    public bool IsEmitting => _state is State.Playing && (_loops || Time < _duration);

    /// <summary>Returns whether particles exist or will be emitted, here or in a child system.</summary>
    public bool IsAlive(bool withChildren = true)
    {
        bool hasTimeLeft = _loops || Time < _duration;
        if (ParticleCount > 0 || (_state is not State.Stopped && hasTimeLeft))
            return true;
        return withChildren && IsAnyAlive(Transform);
    }

    /// <summary>Starts the system or resumes it after a pause.</summary>
    public void Play(bool withChildren = true)
    {
        if (_state is State.Stopped || (_state is State.Playing && !IsEmitting))
            Begin();
        _state = State.Playing;
        Register();
        if (withChildren)
            ForEachBelow(Transform, static system => system.Play(withChildren: false));
    }

    public new void Pause(bool withChildren = true)
    {
        _state = State.Paused;
        ParticleStage.Systems.Remove(this, 0);
        if (withChildren)
            ForEachBelow(Transform, static system => system.Pause(withChildren: false));
    }

    /// <summary>Stops emitting. Existing particles live on unless they are cleared.</summary>
    public void Stop(bool withChildren = true, bool clear = false)
    {
        _state = State.Stopped;
        Time = 0f;
        if (clear)
            Clear(withChildren: false);
        // Let the particles of a paused system move again.
        if (ParticleCount > 0)
            Register();
        if (!withChildren)
            return;
        if (clear)
            ForEachBelow(Transform, static system => system.Stop(withChildren: false, clear: true));
        else
            ForEachBelow(Transform, static system => system.Stop(withChildren: false));
    }

    /// <summary>Removes all particles. A playing system continues with new ones.</summary>
    public void Clear(bool withChildren = true)
    {
        SetCount(0);
        if (withChildren)
            ForEachBelow(Transform, static system => system.Clear(withChildren: false));
    }

    /// <summary>Copies the particles, up to the length of the span, and returns their number.</summary>
    public int GetParticles(Span<Particle> into)
    {
        int count = Math.Min(into.Length, ParticleCount);
        _particles.AsSpan(0, count).CopyTo(into);
        return count;
    }

    /// <summary>Replaces the system's particles.</summary>
    public void SetParticles(ReadOnlySpan<Particle> particles)
    {
        int count = Math.Min(particles.Length, _maxParticles);
        Reserve(count);
        particles[..count].CopyTo(_particles);
        SetCount(count);
        MeasureBounds();
        if (_state is not State.Paused && count > 0)
            Register();
    }

    protected override void OnEnable()
    {
        if (ParticleCount > 0)
            base.OnEnable();
        if (_state is State.Stopped && _playsOnActivation)
            Play(withChildren: false);
        else if (_state is State.Playing || (_state is State.Stopped && ParticleCount > 0))
            Register();
    }

    /// <summary>Removes the particles if the object was deactivated, not just this component.</summary>
    protected override void OnDisable()
    {
        ParticleStage.Systems.Remove(this, 0);
        base.OnDisable();
        if (SceneObject.ActiveInHierarchy)
            return;
        ParticleCount = 0;
        _state = State.Stopped;
    }

    private void Register()
    {
        if (!IsActiveAndEnabled || Slot >= 0)
            return;
        _isNew = true;
        ParticleStage.Systems.Add(this, 0);
    }

    /// <summary>Sets the number of particles. The renderer is only registered while there are any.</summary>
    private void SetCount(int count)
    {
        bool wasSeen = ParticleCount > 0;
        ParticleCount = count;
        if (wasSeen == (count > 0) || !IsActiveAndEnabled)
            return;
        if (count > 0)
            base.OnEnable();
        else
            base.OnDisable();
    }

    private static void ForEachBelow(Transform above, Action<ParticleSystem> order)
    {
        for (int i = 0; i < above.ChildCount; i++)
        {
            Transform child = above.GetChild(i);
            if (child.SceneObject.GetComponent<ParticleSystem>() is { } system)
                order(system);
            ForEachBelow(child, order);
        }
    }

    private static bool IsAnyAlive(Transform above)
    {
        for (int i = 0; i < above.ChildCount; i++)
        {
            Transform child = above.GetChild(i);
            if (child.SceneObject.GetComponent<ParticleSystem>() is { } system && system.IsAlive(withChildren: false))
                return true;
            if (IsAnyAlive(child))
                return true;
        }
        return false;
    }
}
