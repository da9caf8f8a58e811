using System.Globalization;
using Purchase;
using Vehicle;
using Zorvik.Catalogs;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Player;
using Zorvik.Serialization;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Event;

/// <summary>Restrictions on the players and cars that can enter a season. The best league has the lowest ID.</summary>
public sealed class GPEventSeasonRestriction : StoredRecord
{
    [DtdSerializeField]
    internal bool _applyMinimumLeagueId;

    [DtdSerializeField]
    internal int _minimumLeagueId = 7;

    [DtdSerializeField, DtdFormerlySerializedAs("_applyMinimumEliteLeagueId")]
    internal bool _applyMinimumHighestEliteLeagueId;

    [DtdSerializeField, DtdFormerlySerializedAs("_minimumEliteLeagueId")]
    internal int _minimumHighestEliteLeagueId = 4;

    [DtdSerializeField]
    internal bool _applyCappedPI;

    [DtdSerializeField]
    internal int _cappedPI = -1;

    [DtdSerializeField]
    internal bool _applyForcedCarUID;

    [DtdSerializeField]
    internal int _forcedCarUID = -1;

    [DtdSerializeField]
    internal int _forcedSeasonYear = -1;

    [DtdSerializeField]
    internal bool _applyCarsUIDs;

    [DtdSerializeField]
    internal List<int> _carsUIDs = [];

    [DtdSerializeField]
    internal bool _applyLowIOSExclusion;

    [DtdSerializeField]
    internal bool _applyMinimumEsportMissionsCompleted;

    [DtdSerializeField]
    internal int _missionsCompletedCount;

    [DtdSerializeField]
    internal int _missionsType = -1;

    public bool ApplyMinimumLeagueId => _applyMinimumLeagueId;
    public int MinimumLeagueId => _minimumLeagueId;

    /// <summary>Whether players must have reached a certain tier of the elite league.</summary>
    public bool ApplyMinimumHighestEliteLeagueId => _applyMinimumHighestEliteLeagueId;
    public int MinimumHighestEliteLeagueId => _minimumHighestEliteLeagueId;
    public bool ApplyCappedPI => _applyCappedPI;

    /// <summary>The maximum performance index. Better cars, including the player's, can enter but are slowed down to it.</summary>
    public int CappedPI => _cappedPI;

    /// <summary>Whether all players drive the same car, regardless of the cars that they own.</summary>
    public bool ApplyForcedCarUID => _applyForcedCarUID;
    public int ForcedCarUID => _forcedCarUID;

    /// <summary>The season year of the prescribed car, or -1 for the player's current season.</summary>
    public int ForcedSeasonYear => _forcedSeasonYear;
    public bool ApplyCarsUIDs => _applyCarsUIDs;

    /// <summary>The cars that can enter. The player must own one of them.</summary>
    public List<int> CarsUIDs => _carsUIDs;

    /// <summary>Has no effect: the services receive this value but ignore it.</summary>
    public bool ApplyLowIOSExclusion => _applyLowIOSExclusion;
    public bool ApplyMinimumEsportMissionsCompleted => _applyMinimumEsportMissionsCompleted;
    public int MissionsCompletedCount => _missionsCompletedCount;
    public int MissionsType => _missionsType;

    /// <param name="defaultReturnValue">Returned if the player's data isn't available.</param>
    public bool IsAnyRestrictionBlocking(KivoPlayerProfile? playerProfile, bool defaultReturnValue)
    {
        if (playerProfile is null)
        {
            Logger.LogError(nameof(GPEventSeasonRestriction), "Can not check for any restriction blocking since player profile is null");
            return defaultReturnValue;
        }
        if (_applyMinimumLeagueId && playerProfile.Ranking.LeagueTier > _minimumLeagueId)
            return true;
        int best = playerProfile.Ranking.HighestEliteLeagueReached;
        if (_applyMinimumHighestEliteLeagueId && (best == 0 || best > _minimumHighestEliteLeagueId))
            return true;
        if (_applyCarsUIDs && !_carsUIDs.Exists(IsOwned))
            return true;
        return _applyMinimumEsportMissionsCompleted && playerProfile.ESportProfile.GetCompletedMissionsCount() < _missionsCompletedCount;

        bool IsOwned(int car) =>
            playerProfile.KivoInventoryProfile.IsItemOwned(car.ToString(CultureInfo.InvariantCulture), PurchaseType.Vehicle);
    }

    /// <summary>Returns whether the list of allowed cars contains the cars of all teams. Returns false if the season has no such list.</summary>
    public bool AreAllTeamsIncluded()
    {
        if (_applyForcedCarUID || !_applyCarsUIDs)
            return false;
        if (DatabaseManager.TryGetInstance is not { } database)
            return Miss("No database manager found.");
        if (database.GetCatalog<KivoDataCatalog>() is not { } series)
            return Miss("Kivo data catalog is null.");
        if (series.GetCurrentSeasonData() is not { } season)
            return Miss("Season data or teams data is null.");
        if (database.GetCatalog<Catalog>() is not { } cars)
            return Miss("Vehicle data catalog is null.");
        return season
            .Teams.Values.Where(static team => !team.IsGenericTeam)
            .Select(team => cars.FindDescriptionFromModelId(team.PurchasableCarModelDescriptionUID))
            .All(car => car is null || _carsUIDs.Contains(car.UniqueID));

        static bool Miss(string what)
        {
            Logger.LogError(nameof(GPEventSeasonRestriction), what);
            return false;
        }
    }

    /// <summary>Writes the restrictions for the services. A prescribed car replaces the list of cars that can enter.</summary>
    public JSONNode ToJSONString()
    {
        var json = new JSONClass();
        if (_applyMinimumLeagueId)
            json[Keys.RaceEvent.MinimumLeagueID.Value] = JSONNode.Text(_minimumLeagueId);
        if (_applyCappedPI)
            json[Keys.GPEvents.CappedPI.Value] = JSONNode.Text(_cappedPI);
        if (_applyForcedCarUID)
            json[Keys.GPEvents.ForcedCarUID.Value] = JSONNode.Text(_forcedCarUID);
        else if (_applyCarsUIDs && _carsUIDs.Count > 0)
            json[Keys.GPEvents.CarsUIDs.Value] = new JSONArray(_carsUIDs.Select(static car => JSONNode.Text(car)));
        if (_applyLowIOSExclusion)
            json[Keys.GPEvents.ExcludeLowIOS.Value] = JSONNode.Text(true);
        if (!_applyMinimumEsportMissionsCompleted)
            return json;
        json[Keys.GPEvents.MissionsCompletedRequired.Value] = JSONNode.Text(true);
        json[Keys.GPEvents.MissionType.Value] = JSONNode.Text(_missionsType);
        json[Keys.GPEvents.MissionsCount.Value] = JSONNode.Text(_missionsCompletedCount);
        return json;
    }
}
