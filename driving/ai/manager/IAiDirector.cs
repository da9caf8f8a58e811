/*
 * Passes race events and the per-step and per-frame updates on to a list of directives, in the
 * order in which they were added. One flag gates both update methods: stopping the race sets it,
 * and an initialisation or a retry clears it. Events reach the directives whatever the flag says.
 * IAiManager drives this class from its own update methods and race event handlers.
 */
namespace Zorvik.Ai;

/// <summary>Controls cars by directives, which are inactive while the race is stopped.</summary>
public class IAiDirector : IDeletable
{
    private readonly List<IAiDirective> _directives = [];
    /// <summary>
    /// False from the start, so directives already receive updates before the race is initialised.
    /// </summary>
    private bool _isRaceStopped;

    /// <summary>
    /// Must not be called from within a directive's callback, because changing the list during a
    /// foreach loop throws.
    /// </summary>
    public void AddDirective(IAiDirective directive) => _directives.Add(directive);

    public void Delete() => OnDestroy();

    public virtual void OnDestroy()
    {
        foreach (IAiDirective directive in _directives)
            directive.Delete();
        _directives.Clear();
    }

    public virtual void OnFixedUpdate()
    {
        if (_isRaceStopped)
            return;
        foreach (IAiDirective directive in _directives)
            directive.FixedUpdate(Clock.FixedStep);
    }

    public virtual void OnUpdate()
    {
        if (_isRaceStopped)
            return;
        foreach (IAiDirective directive in _directives)
            directive.Update(Clock.FrameTime);
    }

    public virtual void OnRaceRetry(object? data)
    {
        _isRaceStopped = false;
        foreach (IAiDirective directive in _directives)
            directive.OnRetry();
    }

    public virtual void OnRaceInitialization(object? data)
    {
        _isRaceStopped = false;
        foreach (IAiDirective directive in _directives)
            directive.OnRaceInitialization(data);
    }

    public virtual void OnRaceStopped(object? data)
    {
        _isRaceStopped = true;
        foreach (IAiDirective directive in _directives)
            directive.OnRaceStopped(data);
    }

    public virtual void OnRollingStartBegin(object? data)
    {
        foreach (IAiDirective directive in _directives)
            directive.OnRollingStartBegin();
    }

    public virtual void OnRollingStartEnd(object? data)
    {
        foreach (IAiDirective directive in _directives)
            directive.OnRollingStartEnd();
    }

    /// <summary>
    /// Leaves the stop flag as it is, so beginning a race doesn't resume updates after a stop.
    /// </summary>
    public virtual void OnRaceBegin(object? data)
    {
        foreach (IAiDirective directive in _directives)
            directive.OnRaceBegin();
    }
}
