using Vehicle;
using Zorvik.Ai;
using Zorvik.Ai.Settings;
using Zorvik.Catalogs.AiSettings;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Race.AI;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.Ai;

/// <summary>Manages the drivers of a race, their use of DRS, and their target times in qualifying.</summary>
public class KivoAiManager : IAiManager
{
    static KivoAiManager() => UsePvpBrain = true;

    private static IRaceMode? RaceMode => GameManager.TryGetInstance?.CurrentGameMode as IRaceMode;

    /// <summary>Makes this manager simulate all vehicles, instead of each vehicle simulating itself.</summary>
    public override void Initialize()
    {
        base.Initialize();
        UseLoopsManager = true;
    }

    public override void Delete()
    {
        UnregisterToDrsEvents();
        base.Delete();
    }

    protected override IAiDirector CreateAiDirector() => new KivoAiDirector();

    protected override IAiSettingsProvider? GetAiSettingsContainer() => FindSettings(typeof(KivoAiManager));

    /// <summary>Returns the settings of all drivers.</summary>
    /// <param name="asker">The type to name in the log if there are none.</param>
    internal static AiSettingsDescription? FindSettings(Type asker)
    {
        DatabaseManager? database = DatabaseManager.TryGetInstance;
        if (database?.GetCatalog<AiSettingsCatalog>()?.Description is { } description)
            return description;
        Logger.LogError(asker.FullName, database == null ? "No Database Manager" : "No Ai Settings Catalog found");
        return null;
    }

    protected override void FetchAiBehaviours(List<IStatesAiBehaviour> aiBehaviours)
    {
        if (RaceMode is not { } raceMode)
            return;
        foreach (Racer racer in raceMode.Racers)
            if (racer.Actor is { HasDynamics: true } actor)
                aiBehaviours.Add(GetOrAddAiBehaviour(actor.Dynamics));
    }

    /// <summary>Returns the car's driver, or creates one.</summary>
    protected IStatesAiBehaviour GetOrAddAiBehaviour(Dynamics dynamics)
    {
        if (dynamics.AiBehaviour is IStatesAiBehaviour present)
            return present;
        var behaviour = new KivoAiBehaviour(dynamics);
        AddAiBehaviour(behaviour, dynamics);
        return behaviour;
    }

    protected override void OnRaceInitialization(object? data)
    {
        base.OnRaceInitialization(data);
        if (RaceMode is not IKivoRaceMode raceMode)
            return;
        if (raceMode is DuelRaceMode { IsRivalHuman: true })
            EnableAvoidanceInFakedPhysics();
        AddGrandPrixQualifDirectives(raceMode);
        RegisterToDrsEvents();
    }

    protected override void OnRaceStopped(object? data)
    {
        base.OnRaceStopped(data);
        UnregisterToDrsEvents();
    }

    /// <summary>
    /// Makes all AI drivers avoid other cars even in the simplest simulation. In a duel between two players, both games simulate the same AI cars,
    /// and a car that is far from one player can be near the other.
    /// </summary>
    private void EnableAvoidanceInFakedPhysics()
    {
        foreach (IStatesAiBehaviour behaviour in AiBehaviours)
            behaviour.UseFullAiInFakedPhysics = true;
    }

    private void AddGrandPrixQualifDirectives(IKivoRaceMode raceMode)
    {
        if (raceMode is GrandPrixRaceMode { RaceModeData.SegmentType: SegmentType.Qualifying } session)
            ((KivoAiDirector)AiDirector).AddFinishWithTimeDirectives(session, session.GetObjectiveValue());
    }

    private void RegisterToDrsEvents()
    {
        KivoRacerProgression.EnableDRSEvent += OnEnableDRS;
        KivoRacerProgression.DisableDRSEvent += OnDisableDRS;
    }

    private void UnregisterToDrsEvents()
    {
        KivoRacerProgression.EnableDRSEvent -= OnEnableDRS;
        KivoRacerProgression.DisableDRSEvent -= OnDisableDRS;
    }

    private static void OnEnableDRS(Actor actor)
    {
        if (actor.Dynamics.AiBehaviour is KivoAiBehaviour { IsControlledByAi: true } behaviour)
            behaviour.OnDRSAvailable();
    }

    private static void OnDisableDRS(Actor actor)
    {
        if (actor.Dynamics.AiBehaviour is KivoAiBehaviour { IsControlledByAi: true } behaviour)
            behaviour.OnDRSZoneEnd();
    }
}
