namespace Zorvik.Kivo.Tutorial;

/// <summary>Base class for additional behaviour of a tutorial, such as starting a race.</summary>
public class DynamicTutorialRuntime : Component
{
    private DynamicTutorial? _dynamicTutorial;

    protected DynamicTutorial? DynamicTutorial
    {
        get => _dynamicTutorial;
        set => _dynamicTutorial = value;
    }

    public virtual void StartRuntime(DynamicTutorial? tutorial)
    {
        _dynamicTutorial = tutorial;
        if (tutorial is not null)
            tutorial.TutorialValidatedEvent += OnTutorialValidated;
    }

    /// <summary>Called when a step is done, but only for the first one after <see cref="StartRuntime"/>.</summary>
    protected virtual void OnTutorialValidated()
    {
        if (_dynamicTutorial is not null)
            _dynamicTutorial.TutorialValidatedEvent -= OnTutorialValidated;
    }

    protected override void OnDestroy()
    {
        if (_dynamicTutorial is not null)
            _dynamicTutorial.TutorialValidatedEvent -= OnTutorialValidated;
    }
}
