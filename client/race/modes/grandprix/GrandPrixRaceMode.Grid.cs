using Vehicle;
using Zorvik.AI;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.Race;

// Determines the grid. The player's result in the previous session decides the start position.
public sealed partial class GrandPrixRaceMode
{
    private const int Unknown = -1;

    /// <summary>The season's limit for the performance index of cars; negative if there is none.</summary>
    internal static int CappedPi =>
        Events.GetCurSeasonDescription()?.Restriction is { ApplyCappedPI: true, CappedPI: var cap } ? cap : Unknown;

    /// <summary>The player's start position, from 1.</summary>
    private int _beginPosition;

    public override AiSetup? SelectAiSetup() =>
        FindSeasonProfile() is { } season ? GetGPEventSession()?.AIParams?.ComputeAiSetup(season.PoolId) ?? base.SelectAiSetup() : null;

    protected override int GetOpponentCount() => IsQualifying ? 0 : base.GetOpponentCount();

    /// <summary>Creates the drivers, without the one whose position the player takes.</summary>
    protected override void GenerateRacerPilots()
    {
        base.GenerateRacerPilots();
        int count = OpponentCount + 1;
        _beginPosition = IsQualifying ? 1 : FindBeginPosition(count);
        if (GetGPEventSerie() is not { SerieType: GPEventSerieType.Race, PilotsUIDGridPosition: { } drivers } || drivers.Count < count)
            return;
        KivoRacerPilot? player = RacerPilots[^1];
        int year = KivoPlayerInfoManager.GetSeasonYear();
        for (int i = 0; i < count; i++)
        {
            if (i == _beginPosition - 1)
            {
                if (player is not null)
                    player.InitialRanking = i;
                SetRacerPilot(i, player);
                continue;
            }
            var pilot = new KivoRacerPilot(year, drivers[i], i);
            SetRacerPilot(i, pilot.IsInSeason ? pilot : null);
        }
    }

    protected override void SortRacers()
    {
        base.SortRacers();
        if (MainRacer is { } player && Racers.Remove(player))
            Racers.Insert(Math.Clamp(_beginPosition - 1, 0, Racers.Count), player);
        ChooseRival();
        RaiseRacersSorted();
    }

    protected override void PlaceVehiclesOnGrid(int seed)
    {
        base.PlaceVehiclesOnGrid(seed);
        SetAIPIs();
    }

    /// <summary>Returns the player's start position, from 1. If the result of the previous session is missing, the player starts last.</summary>
    private int FindBeginPosition(int count)
    {
        int position = ComputeBeginRacerPosition();
        if (position > count)
            Logger.LogWarning(nameof(GrandPrixRaceMode), $"Incorrect beginPosition : {position}/{count}");
        else if (position < 1)
            LogError($"Incorrect beginPosition : {position}/{count}");
        return position < 1 ? count : Math.Min(position, count);
    }

    private int ComputeBeginRacerPosition()
    {
        if (GetGPEventSerie() is not { } serie)
            return Unknown;
        GPEventSerieProfile? profile = Events.GetCurrentGPEventProfile(Events.CurrentEventUID)?.GetSerieProfile(serie.Id);
        int index = GetGPEventSessionIndex();
        if (index == 0)
            return Math.Max(profile?.Position ?? 0, 1);
        if (index < 0)
        {
            LogError($"CurSessionUID not found {Events.CurSessionUID}  in serie {serie.Id}");
            return Unknown;
        }
        if (serie.GetGPEventSessionDescriptionByIndex(index - 1) is { Objectives.ObjectiveType: KivoEventObjectiveType.Rank } previous)
            return (int)(profile?.GetSessionProfile(previous.UniqueID)?.Score ?? 0f);
        LogError("Previous session has not the good Objective type");
        return Unknown;
    }

    /// <summary>
    /// Chooses the rival: the car that starts one place behind the position in which the player has to finish. If the player starts there, the rival
    /// is the car directly ahead. In qualifying, there is no rival, because the player drives alone.
    /// </summary>
    private void ChooseRival()
    {
        if (RivalRacer?.Pilot is { } former)
            former.IsRival = false;
        RivalRacer = null;
        if (IsQualifying)
            RivalRacer = GetClosestOpponent(Racers);
        else if (Segment is SegmentType.RaceStart or SegmentType.Overtaking or SegmentType.RaceFinish)
        {
            int place = (int)GetObjectiveValue();
            if (Racers.ElementAtOrDefault(place) == MainRacer)
                place--;
            RivalRacer = Racers.ElementAtOrDefault(place);
        }
        else
            LogError($"Unmanaged segment type :{Segment}");
        if (RivalRacer == MainRacer)
            RivalRacer = null;
        if (RivalRacer?.Pilot is { } pilot)
            pilot.IsRival = true;
    }

    /// <summary>Sets the performance of the rivals' cars, which can depend on their grid positions.</summary>
    private void SetAIPIs()
    {
        if (FindSeasonProfile() is not { } season || GetGPEventSession()?.AIParams is not { } rivals)
            return;
        for (int i = 0; i < Racers.Count; i++)
        {
            if (Racers[i] == MainRacer || Racers[i].Actor is not { HasDynamics: true } car)
                continue;
            var strength = new RuntimePerformanceStats(rivals.ComputePI(season.PoolId, i + 1, Racers.Count));
            car.Dynamics.DynamicSettings = RnDHelpers.GenerateDynamicSettings(RnDHelpers.ApplyPiLimit(strength, CappedPi));
        }
    }

    protected override DynamicSettings GenerateDynamicSettings(IRnDProfile profile) =>
        RnDHelpers.GenerateDynamicSettingsCapped(profile, CappedPi);
}
