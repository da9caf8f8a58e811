using Analytics;
using RaceData;
using Vehicle;
using Zorvik.AI;
using Zorvik.Common.Player;
using Zorvik.Kivo.Catalogs.Experience;
using Zorvik.Kivo.Race.UI;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Vehicle;
using static Zorvik.Kivo.Race.PlayerStartRank;

namespace Zorvik.Kivo.Race;

/// <summary>A race against drivers of the season, without other players.</summary>
public sealed partial class SingleRaceMode : IKivoRaceMode
{
    private const int NoCap = int.MaxValue;
    private const int MaxQualifyingRivals = 3;
    private const int Unset = -1;

    [Authored]
    internal PlayerPosition _startingPosition = PlayerPosition.Last;

    [Authored]
    internal int _manualStartingPosition = Unset;

    /// <summary>Whether the event's id is the random seed for the rivals' cars.</summary>
    [Authored]
    internal bool _useEventIdAsSeed;

    private static int _maxPi = NoCap;

    private readonly SingleRaceModeAiDifficultyComputer _aiDifficultyComputer = new();
    internal int _deckIndex = Unset;

    /// <summary>Whether this race, or the next one, belongs to a mission.</summary>
    public static bool StartedFromESportMission { get; set; }
    public override RaceModeType RaceType => RaceModeType.Single;
    public override RaceSegment Mission => RaceSegment.Overtaking;

    /// <summary>Always false, because a single race may have no event.</summary>
    protected override bool HasEvents => false;

    /// <summary>The difficulty that the player has chosen together with the race.</summary>
    protected override GameDifficulty? Difficulty => base.Difficulty ?? RaceModeData?.RaceDifficulty;

    private bool IsQualifying => RaceModeData?.SegmentType == SegmentType.Qualifying;

    /// <summary>Limits the player's performance index, for the next race only.</summary>
    public static void CapPi(int maxPi) => _maxPi = maxPi;

    /// <summary>Resets what a mission has set for the next race.</summary>
    internal static void ClearMission()
    {
        _maxPi = NoCap;
        StartedFromESportMission = false;
    }

    public static int GetCappedPI() => _maxPi;

    public override bool AllowEndAsStart() => true;

    public override bool IsRewindAllowed() => !IsQualifying;

    public override void OnDeckSelected(int deckIndex) => _deckIndex = deckIndex;

    public override AiSetup? SelectAiSetup() => _aiDifficultyComputer.SelectAiSetup(Track, RaceModeData) ?? base.SelectAiSetup();

    /// <summary>Starts the race and sets the strength of the rivals.</summary>
    public override void StartRace()
    {
        base.StartRace();
        SingleRaceModeAiDifficultyComputer.SetAiPi(Racers, FindPiRange());
        if (!IsQualifying)
            return;
        MatchEvolvingRacer();
        SetupRival();
    }

    /// <summary>Shows the result of a race that was started for an e-sport mission.</summary>
    public void TriggerESportMissionResultFeedback(bool result)
    {
        if (RaceModeUI is not KivoRaceModeUI display)
            Logger.LogError(nameof(SingleRaceMode), "Failed to cast race mode UI as Kivo race mode UI.");
        else if (display.EndRacePanel is SingleModeEndRacePanel panel)
            panel.DisplayESportMissionResultFeedback(result);
        else
            Logger.LogError(nameof(SingleRaceMode), "Failed to cast end race panel as single mode end race panel.");
    }

    public override void FinishRace(FinishState state)
    {
        base.FinishRace(state);
        if (state != FinishState.RaceComplete)
            return;
        KivoExperienceHelpers.PerformSingleRaceEndedRequest(static success =>
        {
            if (success)
                Logger.Log(nameof(SingleRaceMode), "Single race ended request was successful");
        });
    }

    public override void OnRetry()
    {
        base.OnRetry();
        Retry();
    }

    /// <summary>Sets the speeds of all cars during the rolling start.</summary>
    public void StartVehicleRollingStartContext(float duration, float startVelocityInKmph, float endVelocityInKmph)
    {
        foreach (Racer racer in Racers)
            if (racer.Actor is { HasDynamics: true } car)
                car.Dynamics.SetRollingStartContext(duration, startVelocityInKmph, endVelocityInKmph);
    }

    protected override int GetOpponentCount() =>
        IsQualifying ? Math.Min(base.GetOpponentCount(), MaxQualifyingRivals) : base.GetOpponentCount();

    protected override IAsyncOperation? CreateOpponentsOperation()
    {
        SharedRandom.State before = SharedRandom.Current;
        if (_useEventIdAsSeed && GetEvent() is IUnique raceEvent)
            SharedRandom.Seed(raceEvent.UniqueID);
        IAsyncOperation? opponents = base.CreateOpponentsOperation();
        if (_useEventIdAsSeed)
            SharedRandom.Current = before;
        return opponents;
    }

    protected override DynamicSettings GenerateDynamicSettings(IRnDProfile profile) =>
        _maxPi == NoCap ? base.GenerateDynamicSettings(profile) : RnDHelpers.GenerateDynamicSettingsCapped(profile, _maxPi);

    protected override void OnPreStartOperationsComplete(IAsyncOperation operation)
    {
        base.OnPreStartOperationsComplete(operation);
        if (IsQualifying)
            MatchEvolvingRacer();
        SetupRival();
        SaveDeckForTrack(_deckIndex);
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (CurrentState == State.Active)
            DynamicsManager.Instance.IsFakeSimulationDisabled = DunvikDebugManager.Instance.DebugSettings.NoFakeSimulation;
    }

    protected override void SendRaceCompletedAnalytics() => CountRace(static (service, player) => service.SingleRaceCompleted(player, 0));

    protected override void SetGameModeSpecificAnalyticsData(AnalyticsRaceParameters parameters)
    {
        parameters.Difficulty = RaceModeData?.RaceDifficulty ?? GameDifficulty.Medium;
        parameters.LapCount = Race?.LapCount ?? 0;
    }

    protected override void OnGameModePostStop()
    {
        base.OnGameModePostStop();
        ClearMission();
    }

    protected override void OnGameModeAbandoned()
    {
        base.OnGameModeAbandoned();
        ClearMission();
    }

    protected override void SetupRival()
    {
        if (RivalRacer?.Pilot is { } former)
            former.IsRival = false;
        RivalRacer = IsQualifying && OpponentCount > 1 ? ChooseQualifyingRival() : GetClosestOpponent(Racers);
        if (RivalRacer?.Pilot is { } pilot)
            pilot.IsRival = true;
        else if (OpponentCount > 0)
            Logger.LogError(nameof(SingleRaceMode), "Fail to assign an rival racer");
        else
            Logger.Log(nameof(SingleRaceMode), "There are no other racers in this race.");
    }

    protected override Racer? GetClosestOpponent(List<Racer> racers)
    {
        int place = GetMainRacerStartPosition();
        List<Racer> rivals = [.. racers.Where(static racer => racer.Type != ActorType.RacePlayer)];
        if (rivals.Count == 0)
            return null;
        // If the player starts first, the rival is the car behind. Otherwise it is the car directly ahead of the player.
        return place <= 0 && place != Unset
            ? rivals[0]
            : rivals[Math.Clamp(place == Unset ? rivals.Count - 1 : place - 1, 0, rivals.Count - 1)];
    }

    /// <summary>
    /// Sorts the racers into grid order. The rival starts directly ahead of the player. If the player starts first, the rival starts second.
    /// </summary>
    protected override void SortRacers()
    {
        if (MainRacer is not { } player)
            return;
        Racer? rival = RivalRacer;
        List<Racer> others = [.. Racers.Where(racer => racer != player && racer != rival).OrderBy(static racer => racer.StartGridPosition)];
        int ahead = CountAhead(others.Count);
        Racer[] pair =
            rival is null ? [player]
            : ahead < 0 ? [player, rival]
            : [rival, player];
        others.InsertRange(Math.Max(ahead, 0), pair);
        Racers.Clear();
        Racers.AddRange(others);
        RaiseRacersSorted();
    }

    private int GetMainRacerStartPosition()
    {
        if (IsQualifying || Track is null)
            return Unset;
        int place = _aiDifficultyComputer.GetStartPosition(
            Track.UniqueID,
            RaceModeSettings?.LapCount ?? Race?.LapCount ?? 1,
            RaceModeData?.SegmentType ?? SegmentType.RaceStart
        );
        // A race with few cars may not have that position.
        return place < 0 ? Unset : Math.Min(place, OpponentCount);
    }

    /// <summary>
    /// Returns how many opponents start ahead of the rival and the player. -1 means that the player starts first and the rival second.
    /// </summary>
    /// <param name="others">The number of opponents without the rival.</param>
    internal int CountAhead(int others)
    {
        int place = GetMainRacerStartPosition();
        if (place >= 0)
        {
            _startingPosition = PlayerPosition.Manual;
            _manualStartingPosition = place;
        }
        return _startingPosition switch
        {
            PlayerPosition.First => -1,
            PlayerPosition.Random => SharedRandom.Range(0, Math.Max(others, 1)),
            PlayerPosition.Manual when _manualStartingPosition is not Unset and <= 0 => -1,
            PlayerPosition.Manual when _manualStartingPosition is not Unset && _manualStartingPosition < others => _manualStartingPosition
                - 1,
            PlayerPosition.Manual or PlayerPosition.Last => others,
            _ => throw new NotImplementedException($"Unknown starting position {_startingPosition}."),
        };
    }

    private Racer? ChooseQualifyingRival()
    {
        float share = _aiDifficultyComputer.GetQualifyingRivalPiCoef(Track, RaceModeData!.RaceDifficulty);
        IEnumerable<Racer> rivals = Racers.Where(static racer => racer is { Type: ActorType.RaceAI, Actor.Controller: not null });
        if (share <= 0f)
            return rivals.FirstOrDefault();
        if (share >= 1f)
            return rivals.LastOrDefault();
        return SingleRaceModeAiDifficultyComputer.GetEvolvingRacer(Racers) ?? rivals.FirstOrDefault();
    }

    private Vector2 FindPiRange() =>
        RaceModeData is { } data && RnDHelpers.GetRnDProfile() is { } research
            ? _aiDifficultyComputer.GetPiRange(Track, data, RnDHelpers.ComputeCarStats(research).VehiclePI)
            : Vector2.Zero;

    /// <summary>Matches the strength of one rival to the player's. Called in qualifying.</summary>
    private void MatchEvolvingRacer()
    {
        if (SingleRaceModeAiDifficultyComputer.GetQualifyingClosestStats(FindPiRange()) is { } stats)
            SingleRaceModeAiDifficultyComputer.OverrideEvolvingRacerPi(Racers, stats);
    }
}
