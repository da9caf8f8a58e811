using System.Collections;
using Zorvik.Network;
using Zorvik.Races;

namespace Zorvik.TarskData;

/// <summary>Loads the starting grid and the cars' paths of a recorded race.</summary>
public sealed class RaceWayDataLoader
{
    private const int NoChassis = -1;

    private WayDataLoadingContent[] _loadingContents = [];

    /// <summary>The recorded path of one car.</summary>
    public struct WayDataLoadingContent()
    {
        public int ChassisId { get; set; } = NoChassis;
        public WebTransfer? WayDataRequest { get; set; }
        public bool IsDatavalid { get; set; }
        public int StartRank { get; set; } = -1;

        public void Clear() => this = new WayDataLoadingContent();

        /// <summary>Returns the recorded path and releases it, so that it can be taken only once.</summary>
        public byte[]? GetData()
        {
            byte[]? data = WayDataRequest?.Bytes;
            WayDataRequest = null;
            return data;
        }
    }

    public WayDataStartContext? StartContext { get; private set; }

    public bool HasWayData() => StartContext is not null;

    /// <param name="dataPath">On the web or on this machine.</param>
    public IEnumerator LoadWayDataStartContext(string dataPath)
    {
        StartContext = null;
        WebTransfer transfer = WebTransfer.Get(dataPath, mostBytes: MaxResponseSizes.GameData);
        yield return transfer;
        if (transfer.Error.Length == 0)
            StartContext = WayDataStartContext.GetStartContextFromData(transfer.Bytes);
        else
            Logger.LogError(nameof(LoadWayDataStartContext), $"Failed to load start context data : {transfer.Error}");
    }

    /// <summary>Loads the paths of the cars one after another, in the order of the grid.</summary>
    /// <param name="dataPath">The id of each car is appended to it.</param>
    public IEnumerator LoadVehiclesWayData(string dataPath)
    {
        if (StartContext is not { } context)
        {
            Logger.LogError("RaceWayDataLoder.LoadVehiclesWayDataEditor", "No start context found");
            yield break;
        }
        WayDataLoadingContent[] contents = new WayDataLoadingContent[context.GetVehiclesWithValidDataCount()];
        for (int i = 0; i < contents.Length; i++)
            contents[i].Clear();
        _loadingContents = contents;
        int next = 0;
        for (int rank = 0; rank < context.VehiclesCount; rank++)
        {
            if (!context.TryGetVehicleStartContext(rank, out bool isDataValid, out int chassisId))
                Logger.LogError(nameof(LoadVehiclesWayData), $" no Tarsk start context found for rank : {rank}");
            if (!isDataValid)
                continue;
            WebTransfer transfer = WebTransfer.Get($"{dataPath}{chassisId}", mostBytes: MaxResponseSizes.GameData);
            contents[next] = new WayDataLoadingContent
            {
                ChassisId = chassisId,
                IsDatavalid = true,
                StartRank = rank,
                WayDataRequest = transfer,
            };
            yield return transfer;
            if (transfer.Error.Length > 0)
            {
                Logger.LogError(nameof(LoadVehiclesWayData), $"error loading Tarsk data for rank : {rank}");
                contents[next].WayDataRequest = null;
            }
            next++;
        }
    }

    public bool TryGetData(int racerIndex, out int chassisId, out byte[]? data, out int startRank)
    {
        chassisId = NoChassis;
        data = null;
        startRank = 0;
        if ((uint)racerIndex >= (uint)_loadingContents.Length)
            return false;
        ref WayDataLoadingContent content = ref _loadingContents[racerIndex];
        chassisId = content.ChassisId;
        data = content.GetData();
        startRank = content.StartRank;
        return true;
    }

    /// <summary>Returns the id of the car that starts from a rank; -1 if there is none.</summary>
    public int GetChassisIdByRank(int startRank)
    {
        int index = Array.FindIndex(_loadingContents, content => content.StartRank == startRank);
        return index < 0 ? NoChassis : _loadingContents[index].ChassisId;
    }

    /// <summary>Returns the rank of a car; -1 for an unknown one.</summary>
    public int GetRankByChassisId(int chassisId)
    {
        int index = Array.FindIndex(_loadingContents, content => content.ChassisId == chassisId);
        return index < 0 ? -1 : _loadingContents[index].StartRank;
    }

    /// <summary>Returns the id of the car at each rank; -1 for cars without a recorded path. The last ranks may be missing.</summary>
    public int[] GetSortedChassisIds() => [.. Enumerable.Range(0, _loadingContents.Length).Select(GetChassisIdByRank)];

    /// <summary>Returns the ids of the cars with a recorded path, in the order of the grid. Unused entries at the end are -1.</summary>
    public int[] GetValidSortedChassisIds() => Sort(_loadingContents.Length, NoChassis);

    public int[] GetValidSortedChassisIds(int chassisIdToExclude) => Sort(Math.Max(_loadingContents.Length - 1, 0), chassisIdToExclude);

    /// <param name="racers">In the order in which their paths were loaded.</param>
    public void TrySetInitialRanking(List<Racer> racers, VehiclePlacer vehiclePlacer)
    {
        if (!HasWayData())
            return;
        int next = 0;
        foreach (WayDataLoadingContent content in _loadingContents)
            if (content.IsDatavalid && next < racers.Count)
                vehiclePlacer.AddRacerInitialRank(racers[next++], content.StartRank);
    }

    private int[] Sort(int count, int excluded)
    {
        int[] sorted = new int[count];
        Array.Fill(sorted, NoChassis);
        int next = 0;
        // The paths were loaded in the order of the grid, so they needn't be sorted.
        foreach (WayDataLoadingContent content in _loadingContents)
            if (content.ChassisId != NoChassis && content.ChassisId != excluded && next < count)
                sorted[next++] = content.ChassisId;
        return sorted;
    }
}
