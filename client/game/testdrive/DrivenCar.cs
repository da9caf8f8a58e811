using QuorProfile;
using Vehicle;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Driving;

/// <summary>A car of the catalog that stands on the grid of a circuit, ready to go, a few frames after it was asked for.</summary>
public sealed class DrivenCar
{
    /// <summary>Everyone drives as long as he likes.</summary>
    private const int MostLaps = 1000;

    /// <param name="model">Its number in the catalog.</param>
    /// <param name="racingLines">What the car follows its way on.</param>
    /// <param name="ranking">The place on the grid, from 1.</param>
    public DrivenCar(Actor template, int model, Transform? parent, TrackMeshColliderToMaterial surfaces, RacingLineComponent racingLines,
        Course course, int ranking)
    {
        QuorVehicleProfile profile = DatabaseManager.TryGetInstance?.GetCatalog<Catalog>()?.FindModelDescription(model)?
            .CreateDefaultProfile(randomPaint: false) ?? new QuorVehicleProfile { ModelDescUniqueID = model };
        IAsyncOperation making = Actor.CreateInstanceAsyncOperation(template, profile, out Actor actor, parent, "Car");
        (Actor, Dynamics) = (actor, (CarDynamics)actor.Dynamics);
        actor.CreationCompleted += _ => GetReady(surfaces, racingLines, course, ranking);
        making.Execute();
    }

    public CarDynamics Dynamics { get; }
    public Actor Actor { get; }
    public SceneObject SceneObject => Actor.SceneObject;
    public bool IsReady => Actor.IsCreationComplete;

    /// <summary>Stands there on its wheels, ready to go.</summary>
    public void Place(Vector3 position, Quaternion rotation, bool isStart)
    {
        Dynamics.SetMotion(position, rotation, initializeTransform: true, isRestartTransform: isStart, Vector3.Zero,
            forceRigidBodyTransform: true, initialLongitudinalVelocity: 0f, simulationIterationCount: 50, raceLapIndexBegin: -1);
        Dynamics.TryLockMotion(false);
    }

    /// <summary>Back to where it began.</summary>
    public void Restart()
    {
        Dynamics.Restart();
        Dynamics.TryLockMotion(false);
    }

    private void GetReady(TrackMeshColliderToMaterial surfaces, RacingLineComponent racingLines, Course course, int ranking)
    {
        SeatDriver(ranking);
        Dynamics.MeshColliderToMaterial = surfaces;
        Dynamics.Collider.CollisionValidationEventHandler += static (_, _, _, ref isValid) => isValid = true;
        Dynamics.AreFxEventsRaised = true;
        Dynamics.FxEventHandler += Actor.HandleDynamicsFxEvent;
        Dynamics.PauseSimulation(false);
        Dynamics.Analyzer.CreateRacingLineAnalyzer(racingLines.RacingLine, racingLines.ReversedRacingLine, cloneRacingLines: false,
            noWrongWay: false, stayOnMainItemSeries: false, checkpoints: null, raceLapCount: 1);
        Transform place = course.Grid.GetChild(ranking - 1);
        Place(place.Position, place.Rotation, isStart: true);
        Dynamics.RacingLineAnalyzer!.SetCheckpoints(course.MakeCheckpoints(), MostLaps, out _);
        Dynamics.RacingLineAnalyzer.InitialRaceRanking = ranking;
    }

    /// <summary>The player, also in the ghost of his best lap. Others wear what they like.</summary>
    private void SeatDriver(int number)
    {
        var seat = SceneObject.AddComponent<RacerModelInitializer>();
        seat.Initialize(Actor);
        if (DatabaseManager.TryGetInstance?.GetCatalog<KivoDataCatalog>() is not { } series) return;
        KivoHelmet? helmet = Actor.ActorType == ActorType.RaceAI ? series.GetAllKivoHelmets(currentSeason: true).ElementAtOrDefault(number)
            : GameManager.TryGetInstance?.PlayerProfile is KivoPlayerProfile player ? series.GetKivoHelmet(player.Helmet) : null;
        if (helmet is not null) seat.SetPilotHelmet(helmet);
    }
}
