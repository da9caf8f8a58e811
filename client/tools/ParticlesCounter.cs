/*
 * Adds up the particles of the playing systems below this object in each frame and shows the sum
 * in a developer overlay. The systems are gathered when the component is enabled and again by the
 * "Initialize" button, so systems added in between aren't counted until then. The overlay lives
 * from OnEnable to OnDisable.
 */
namespace Zorvik.Common.Particles;

/// <summary>Displays an object's number of particles to developers, and can stop the particles.</summary>
public sealed class ParticlesCounter : Component
{
    private const float Left = 20f;
    private const float CountHeight = 150f;
    private const float InitializeHeight = 100f;
    private const float StopHeight = 50f;

    [Authored]
    internal bool _showParticlesCount = true;

    [Authored]
    internal bool _enableParticles = true;

    private ParticleSystem[] _particleSystems = [];
    /// <summary>
    /// No real count is -1, so the very first frame writes the text even if there are no particles.
    /// </summary>
    private int _particlesCount = -1;
    private SceneObject? _screen;
    private Label _count = null!;
    private Label _toggle = null!;

    public bool ShowParticlesCount
    {
        get => _showParticlesCount;
        set => _showParticlesCount = value;
    }

    protected override void OnEnable()
    {
        Initialize();
        _screen = DeveloperOverlay.Open(nameof(ParticlesCounter));
        _count = DeveloperOverlay.AddText(_screen, "", Vector2.Zero, new Vector2(Left, CountHeight));
        DeveloperOverlay.AddButton(_screen, "Initialize", Vector2.Zero, new Vector2(Left, InitializeHeight), Initialize);
        _toggle = DeveloperOverlay.AddButton(_screen, "", Vector2.Zero, new Vector2(Left, StopHeight), Toggle);
    }

    protected override void OnFrame()
    {
        int count = 0;
        foreach (ParticleSystem system in _particleSystems)
        {
            // A system may have been destroyed since the list was gathered.
            if (system == null || !system.IsPlaying)
                continue;
            if (_enableParticles)
                count += system.ParticleCount;
            else
                system.Stop();
        }
        _toggle.Text = _enableParticles ? "Stop Particles" : "Start Particles";
        // Hides the label's parent, and so the whole box rather than just its text.
        _count.Transform.Parent!.SceneObject.SetActive(_showParticlesCount);
        if (count == _particlesCount)
            return;
        _particlesCount = count;
        _count.Text = $"Particles Count: {count}";
    }

    protected override void OnDisable() => DestroyNow(_screen);

    private void Toggle() => _enableParticles = !_enableParticles;

    /// <summary>
    /// Includes inactive systems, so they count as soon as they are activated and play.
    /// </summary>
    private void Initialize() => _particleSystems = GetComponentsInChildren<ParticleSystem>(includeInactive: true);
}
