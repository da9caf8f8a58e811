using QuorProfile;
using RaceData;
using Vehicle;
using Zorvik.Catalogs;
using Zorvik.Graphics;
using Zorvik.Kivo.Catalogs;

// Determines which race is run, who takes part, and which racer the player's cameras follow.
public abstract partial class IRaceMode
{
    private static readonly Dictionary<ActorType, int> _mainActorTypePriorities = new()
    {
        [ActorType.RacePlayer] = 500,
        [ActorType.RaceAI] = 200,
        [ActorType.RaceGhost] = 100,
    };

    private static IRacesCatalog? RacesCatalog => DatabaseManager.TryGetInstance?.GetCatalog<KivoRacesCatalog>();

    public IRace? GetRace() =>
        RaceModeData is { } data ? data.Race
        : RaceId == 0 ? null
        : RacesCatalog?.FindRace(RaceId);

    public virtual IRaceEvent? GetEvent() => RaceModeData?.Event ?? FindEvent(EventId);

    public IRaceEvent? FindEvent(int eventId) => eventId == 0 ? null : RacesCatalog?.FindEvent(eventId);

    public virtual void GetEventAndRaceIds(out int eventId, out int raceId, out string instance, out bool isMultiplayer)
    {
        eventId = 0;
        raceId = 0;
        instance = "";
        isMultiplayer = false;
        if (RaceModeData is null && !TryMakeDataFromLevel())
            return;
        RaceModeData data = RaceModeData!;
        raceId = (data.Race as IUnique)?.UniqueID ?? 0;
        if (IsLocalMultiplayer)
            return;
        if (data.Event is IUnique raceEvent)
            eventId = raceEvent.UniqueID;
        else if (HasEvents)
            Logger.LogError(GetType().Name, "No event has been set in the RaceModeData");
    }

    /// <summary>Whether all races of this mode belong to an event.</summary>
    protected virtual bool HasEvents => true;

    /// <summary>Creates the race data if a level was started without a race. Uses the catalog's first race on this level.</summary>
    private bool TryMakeDataFromLevel()
    {
        string level = RuntimeData?.GameModeRawSceneName ?? "";
        if (RacesCatalog is not { } catalog || !catalog.TryGetIdsFromLevelName(level, out int eventId, out int raceId))
        {
            Log.Error($"Track {level} doesn't exist on catalog");
            return false;
        }
        Data = new RaceModeData(catalog.FindEvent(eventId), catalog.FindRace(raceId));
        return true;
    }

    /// <summary>Returns the cars of the players, one for each player on this screen.</summary>
    protected virtual QuorVehicleProfile?[] RetrievePlayersVehicleProfiles()
    {
        if (RaceModeData is not { } data)
            return [];
        if (data.PlayerVehicles.Length == 0)
        {
            Log.Info("[RaceMode] No car is in the race mode Data ! You should not be able to compete, but it's OK for debugging.");
            data.PlayerVehicles = [new PlayerVehicleData(DunvikDebugManager.Instance.CreateDefaultRaceProfile())];
        }
        return [.. data.PlayerVehicles.Select(static player => player.VehicleProfile)];
    }

    protected RacerViewType ComputeViewType(ActorType actorType, int typeIndex) =>
        actorType != ActorType.RacePlayer
            ? RacerViewType.UnRendered
            : Data?.GetMultiPlayerMode() switch
            {
                MultiPlayerMode.TwoPlayers => RacerViewType.Split_2,
                MultiPlayerMode.ThreePlayers => RacerViewType.Split_3,
                MultiPlayerMode.FourPlayers => RacerViewType.Split_4,
                _ => RacerViewType.FullScreen,
            };

    /// <summary>Returns the main racer. Players come before rivals, and rivals before ghosts.</summary>
    protected virtual Racer? SelectMainRacer()
    {
        Racer? best = null;
        int priority = 0;
        int split = int.MaxValue;
        foreach (Racer racer in _racers)
        {
            int own = _mainActorTypePriorities.GetValueOrDefault(racer.Type);
            bool isBetter = own > priority || (own == priority && racer.View?.SplitIndex < split);
            if (best is not null && !isBetter)
                continue;
            best = racer;
            priority = own;
            split = racer.View?.SplitIndex ?? int.MaxValue;
        }
        return best;
    }
}
