using Zorvik.Ai.Settings;
using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>Gives each car of a race its driver, and lets all of them drive.</summary>
public abstract partial class IAiManager : IDeletable
{
    private readonly List<IStatesAiBehaviour> _aiBehaviours = [];
    private readonly IAiDirector _aiDirector;

    protected IAiManager()
    {
        if (Instance is null) Instance = this;
        else Logger.LogError(nameof(IAiManager), "There should not be multiple IAI Manager instances");
        _aiDirector = CreateAiDirector();
    }

    /// <summary>Of the race that is on.</summary>
    public static IAiManager? Instance { get; private set; }

    /// <summary>Drivers follow the other player's car as his game tells it.</summary>
    public static bool UsePvpBrain { get; set; }

    /// <summary>Drivers keep a record of what they decide.</summary>
    public static bool DebugAI { get; set; }

    public IAiDirector AiDirector => _aiDirector;

    /// <summary>In the order of the race's racers, the player's too.</summary>
    public IReadOnlyList<IStatesAiBehaviour> AiBehaviours => _aiBehaviours;

    /// <summary>Where all cars will be.</summary>
    public AiDataExtrapolationManager? DataExtrapolationManager { get; private set; }

    public virtual void Initialize()
    {
    }

    /// <summary>On each physics step, after the vehicles.</summary>
    public void FixedUpdate() => _aiDirector.OnFixedUpdate();

    /// <summary>Each frame while the game runs.</summary>
    public void Update() => _aiDirector.OnUpdate();

    public void LateUpdate()
    {
    }

    public void AddAiBehaviour(IStatesAiBehaviour aiBehaviour, Dynamics dynamics) => dynamics.AiBehaviour = aiBehaviour;

    public IStatesAiBehaviour? GetFirstPlayerAiBehaviour() => _aiBehaviours.FindLast(static each => each.Dynamics.IsHero);

    public virtual void Delete()
    {
        if (ReferenceEquals(Instance, this)) Instance = null;
    }

    protected abstract IAiDirector CreateAiDirector();

    /// <summary>Gives each car its driver.</summary>
    protected abstract void FetchAiBehaviours();

    protected abstract IAiSettingsProvider? GetAiSettingsContainer();
}
