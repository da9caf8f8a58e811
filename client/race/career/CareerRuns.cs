using Network;
using Rewards;
using Vehicle;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.Defines;
using Zorvik.Kivo.Rewards;

namespace Zorvik.Race;

/// <summary>What follows from each race on the world map: stars for the player, a line on its board, and whatever the services pay for it.</summary>
public sealed class CareerRuns : Singleton<CareerRuns>
{
    private IRaceMode? _race;

    /// <summary>The event of the day that is tried with this race. Who races again does so for fun.</summary>
    private DailyEventSolo? _today;

    private static IPlayerProfile? Player => GameManager.TryGetInstance?.PlayerProfile;

    /// <summary>The first three places of a championship's race bring stars. The best result stays.</summary>
    /// <param name="rank">From 1.</param>
    public static void Count(int championship, int race, int rank)
    {
        int stars = QuorPlayerProgressionHelper.MAX_STARS_PER_RACE + 1 - rank;
        if (rank < 1 || stars < 1 || QuorPlayerProgressionHelper.FindProfile() is not { } career || MapElementCatalog.Current is not { } map
            || !map.IsChampionshipSolo(championship) || !map.FindChampionshipSolo(championship)!.RacesUIDs.Contains(race)) return;
        int before = QuorPlayerProgressionHelper.GetRaceStars(championship, race);
        if (stars <= before) return;
        QuorPlayerProgressionHelper.SetRaceStars(championship, race, stars);
        // The map shows them when it opens next.
        (career.AnimStarRaceID, career.AnimStarRaceStars) = (race, stars - before);
    }

    /// <summary>A run that was recorded goes with its recording, if it was the player's best.</summary>
    internal static void SendRecorded(bool isBest)
    {
        VehicleManager cars = VehicleManager.Instance;
        if (!IsSent(cars.EventId, cars.RaceId) || cars.PlayerVehicles is not [{ } player, ..]) return;
        player.GhostWriter.GhostSavedEventHandler += OnRecordedSent;
        cars.TrySavePlayerGhost(hasRandomFileName: false, includeGhostFile: true, isBest);
    }

    /// <summary>The services know races of the map alone, and only of players whose career is signed in.</summary>
    internal static bool IsSent(int eventId, int raceId) =>
        CareerConnection.Signed is not null && eventId > 0 && MapElementCatalog.Current is { } map && map.ContainsEvent(eventId) && map.ContainsRace(raceId);

    protected override void OnFirstFrame()
    {
        if (GameManager.TryGetInstance is { } game) game.GameModeStarted += OnGameModeStarted;
    }

    protected override void OnDestroy()
    {
        Follow(null);
        if (GameManager.TryGetInstance is { } game) game.GameModeStarted -= OnGameModeStarted;
        base.OnDestroy();
    }

    private static void OnRecordedSent(object? sender, GhostSavedEventArgs sent) => Show(sent.Result, sent.Rewards);

    private void OnGameModeStarted(IGameMode mode)
    {
        Follow(mode as IRaceMode);
        // The map has told the services that it begins.
        _today = _race?.RaceModeData is { Modifier: RaceData.RaceModeModifier.DailyEvent } data ? data.Event as DailyEventSolo : null;
    }

    private void Follow(IRaceMode? race)
    {
        if (_race is { } former) former.RaceFinishedEvent -= OnRaceFinished;
        _race = race;
        if (race is not null) race.RaceFinishedEvent += OnRaceFinished;
    }

    /// <summary>The map shows what it has brought.</summary>
    internal void EndToday(bool isWon)
    {
        if (_today is not { Complete: false } today) return;
        _today = null;
        FlashEventTools.CompleteTry(today, isWon, static (_, rewards) =>
        {
            if (rewards is null || Player is not { } player) return;
            RewardsHelper.Apply(rewards, player);
            rewards.AlreadyConsumed = true;
            RewardMessageManager.TryGetInstance?.EnqueueReward(rewards);
            // He may be back there already.
            Map.Map.Current?.ShowWaitingRewards();
        });
    }

    /// <summary>Players on one screen race for fun, and runs against the clock are recorded.</summary>
    private void OnRaceFinished(FinishState state)
    {
        EndToday(state == FinishState.RaceComplete && _race?.Ranking?.PlayerRank == 1);
        if (_race is not { IsLocalMultiplayer: false, MainRacer.Actor: { } car } race || race is TimeAttackMode || state != FinishState.RaceComplete) return;
        if (race.RaceModeData is RaceData.CarEventRaceData { IsNextRace: true } lent)
        {
            lent.IncrementRaceIndex();
            QuorPlayerProgressionHelper.SaveProfile();
        }
        int rank = race.Ranking?.PlayerRank ?? 0;
        Count(race.EventId, race.RaceId, rank);
        if (!IsSent(race.EventId, race.RaceId)) return;
        RequestHelper.Instance.PerformUploadGhost(Player!, new QuorGhostInfo(Player!.ServerUID, NicknameManager.TryGetInstance?.RetrieveOwnName() ?? "", race.RaceId, race.EventId,
            race.Instance, QuorPlayerProgressionHelper.GetRaceGameMode(race.RaceId, RaceData.RaceModeModifier.None), car.Profile?.ModelDescUniqueID ?? 0,
            car.Statistics?.OverallIP ?? 0f, car.Profile, race.RaceTime, rank, race.OpponentCount, PlatformManager.FindCurrentPlatform(), autoGenerated: false,
            noInstantRewards: MapElementCatalog.Current!.FindMapElementEvent(race.EventId) is DailyEvent, ghostFile: null, customInfo: null), Show, null);
    }

    /// <summary>The services have paid it already. Until they tell the player's money again, his counters show it.</summary>
    private static void Show(QuorGhostUploadResult result, List<RewardListRace>? rewards)
    {
        if (Player is not { } player) return;
        foreach (RewardListRace list in rewards ?? []) RewardsHelper.Apply(list, player);
    }
}
