using Zorvik.Ai;
using Zorvik.Ai.Settings;
using Zorvik.Catalogs.AiSettings;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.Race.AI;

/// <summary>A driver of the series.</summary>
public sealed class KivoAiBehaviour(Dynamics dynamics) : IStatesAiBehaviour(dynamics)
{
    private DrivingSettings? _drivingSettings;

    public KivoAiDRS? AiDRS { get; private set; }

    public void OnDRSAvailable() => AiDRS?.OnDRSAvailable();
    public void OnDRSZoneEnd() => AiDRS?.OnDRSZoneEnd();

    public bool IsInRollingStartState() => CurrentFsmState is KivoRollingStartState;

    public override bool TryGetStandingStartStateId(out int stateId) => TryGetStateId<KivoStandingStartState>(out stateId);
    public override bool TryGetRollingStartStateId(out int stateId) => TryGetStateId<KivoRollingStartState>(out stateId);

    public override void Destroy()
    {
        base.Destroy();
        AiDRS = null;
    }

    protected override AiBehaviourData CreateAiBehaviourData(AiBehaviourDescription description) =>
        new KivoAiBehaviourData(Dynamics.MaxVelocity);

    protected override FiniteStateMachine? BuildFSM(AiBehaviourDescription description)
    {
        AiDRS ??= new KivoAiDRS(this);
        AiDRS.Initialize();
        if (description.StateMachineDescription is not { } states) return null;
        FiniteStateMachine? machine = GetAiFSMBuilder()?.BuildFSM(states, this);
        _drivingSettings = states.GetFirstStateSettingsOfType<DrivingStateSettings>()?.DrivingSettings;
        machine?.Init();
        return machine;
    }

    protected override IAiSettingsProvider? GetAiSettingsContainer() => GetDescription();
    protected override IAiFSMBuilder? GetAiFSMBuilder() => GetDescription();

    protected override void CheckRollingStartState() => IsInRollingStart = IsRollingStartRace =
        GameManager.TryGetInstance?.CurrentGameMode is IRaceMode { RollingStartEnabled: true };

    private bool TryGetStateId<T>(out int stateId) where T : FSMState
    {
        stateId = 0;
        return FSM is { } machine && machine.TryGetFirstStateId<T>(out stateId);
    }

    private static AiSettingsDescription? GetDescription()
    {
        if (DatabaseManager.TryGetInstance?.GetCatalog<AiSettingsCatalog>()?.Description is { } description) return description;
        Logger.LogError(typeof(KivoAiBehaviour).FullName, "No Ai Settings Catalog found");
        return null;
    }
}
