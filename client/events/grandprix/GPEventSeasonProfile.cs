using SeasonalContent;
using Vehicle;
using Zorvik.Common.Player;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Event;

/// <summary>The player's progress in a season.</summary>
public sealed class GPEventSeasonProfile : IKivoEventProfile
{
    private const int None = -1;

    /// <summary>The car with which the player has entered the season; -1 for any.</summary>
    private int _carUID = None;
    private readonly List<EventUIDPoints> _listEventUIDpoints = [];
    private int _poolId;
    private bool _seasonPassAcquired;

    /// <summary>The ID of the player's league pool: a group of leagues with the same objectives, opponents and rewards.</summary>
    public int PoolId => _poolId;
    public bool SeasonPassAcquired => _seasonPassAcquired;

    public int ComputeTotalPoints() => _listEventUIDpoints.Sum(static grandPrix => grandPrix.Points);

    public bool CanBeRanked() => ComputeTotalPoints() > 0;

    /// <summary>Gets the model of the car with which the player has entered.</summary>
    public bool TryGetSavedModelDescription(out int modelDescriptionUID)
    {
        modelDescriptionUID = None;
        if (DatabaseManager.TryGetInstance is not { } database)
            return Miss("No database manager found.");
        if (database.GetCatalog<Catalog>() is not { } cars)
            return Miss("Vehicles catalog is null.");
        return TryGetModel(cars, _carUID, GetType().Name, out modelDescriptionUID);

        bool Miss(string what)
        {
            Logger.LogError(GetType().Name, what);
            return false;
        }
    }

    public override bool SetFromJSON(JSONNode? json, IPlayerProfile? ownerProfile = null)
    {
        if (!base.SetFromJSON(json, ownerProfile))
            return false;
        if (json![Keys.GPEvents.CarUID.Value] is { } car)
            _carUID = car.AsInt;
        if (json[Keys.GPEvents.PointsArray.Value] is { } points)
        {
            _listEventUIDpoints.Clear();
            _listEventUIDpoints.AddRange(points.AsArray.Select(static entry => new EventUIDPoints(entry)));
        }
        if (json[Keys.Ranking.LeagueTier.Value] is { } pool)
            _poolId = pool.AsInt;
        if (json[Keys.GPEvents.SeasonPassFactor.Value] is { } pass)
            _seasonPassAcquired = pass.AsBool;
        return true;
    }

    public override void Copy(ISeasonalContentProfile source)
    {
        base.Copy(source);
        if (source is not GPEventSeasonProfile other)
            return;
        _carUID = other._carUID;
        _poolId = other.PoolId;
        _seasonPassAcquired = other.SeasonPassAcquired;
        _listEventUIDpoints.Clear();
        _listEventUIDpoints.AddRange(other._listEventUIDpoints);
    }

    /// <summary>Finds the first model of a car. Returns false and logs an error if there is none.</summary>
    internal static bool TryGetModel(Catalog cars, int carUID, string asking, out int model)
    {
        Description? car = cars.ContainsDescriptionId(carUID) ? cars.FindDescription(carUID) : null;
        model = car?.ModelDescriptions is [{ } first, ..] ? first.UniqueID : None;
        if (car is null)
            Logger.LogError(asking, $"No vehicle with UID {carUID} found.");
        else if (model == None)
            Logger.LogError(asking, $"Description for vehicle with UID {carUID} has not model description.");
        return model != None;
    }

    /// <summary>The player's points in one grand prix.</summary>
    public sealed class EventUIDPoints(JSONNode? json)
    {
        public int EventUID { get; } = json?[Keys.GPEvents.EventUID.Value] is { } uid ? uid.AsInt : None;
        public int Points { get; } = (json?[Keys.Value.Value]).AsInt;
    }
}
